#include "pve_tutorial/activities/sponsor_select_window.h"

#include "engine/animation/tween.h"
#include "foundation/util/format.h"
#include "gameplay/looks/visual_configs.h"
#include "integrations/track.h"
#include "match_rules/records/player_shared_fame_info.h"
#include "model/configs/match/fame_levels.h"
#include "model/configs/match/pve_levels.h"
#include "model/economy/season_pass.h"
#include "model/progression/fame.h"
#include "model/progression/sponsors.h"
#include "network/data/config_system.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "progression/quests/quest_module.h"
#include "progression/quests/season_pass_popup.h"
#include "pve_tutorial/tower/rules_window.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/movement.h"
#include "ui/kit/window.h"
#include "ui/meta_shell/popups/alert_window.h"

using namespace Kit;
using Shared::Messages::Sponsors::SponsorBonusType;

namespace UISystem {

// ---- A card ----

Handle<Engine::Label> SponsorSelectButton::AddBonus(SceneObject& face, Box box, const char* picture,
                                                    const char* words) {
    SceneObject& bonus = AddPlate(face, box, Pill(72))->Host();
    const float side = box.Width > 300 ? 104 : 76, left = side + (box.Width > 300 ? 28 : 18);
    AddPicture(bonus, {12, (box.Height - side) / 2, side, side}, picture);
    AddLeftText(bonus, {left, 82, box.Width - left - 8, 36}, words, Letters::Tiny)->SetOutline(0, Color::Clear());
    const Ref<Engine::Label> value = AddLeftText(bonus, {left, 8, box.Width - left - 8, 76}, "", Letters::Title);
    value->SetTint(WarmLetters);
    return value;
}

void SponsorSelectButton::LayOutCard(Vector2 size, bool isPremium, bool hasCards, bool hasNewCards) {
    const Tone& tone = isPremium ? Gold : Violet;
    SceneObject& face = this->Face->Host();
    if (isPremium) {
        SceneObject& clip = AddRoundClip(face, {4, 4, size.X - 8, size.Y - 8}, 28);
        AddRays(clip, {-300, -300, 900, 900}, Cream.Middle, 0.6f);
    }
    _sponsor = SponsorFrame::Add(face, {28, (size.Y - 228) / 2 - 6, 228, 228}, {56, 6, 8, 5, 20, 20}, 18);
    _sponsor->SetupSponsor(nullptr, isPremium);
    _isPremium = isPremium;
    _lblTitle = AddLeftText(face, {296, 34, isPremium ? 460.0f : 560, 76}, "", Letters::Title, tone);
    const float width = hasCards && hasNewCards ? 280 : 380, top = size.Y - 176;
    if (hasCards)
        _lblCardMult = AddBonus(face, {292, top, width, 132}, "Items/Chests/ItmIcons/card_pack_common", "MORE CARDS");
    if (hasNewCards)
        _lblNewCardChance = AddBonus(face, {hasCards ? 588.0f : 292.0f, top, width, 132},
                                     "Items/Chests/ItmIcons/card_pack_rare", "NEW CARDS");
    const Box mark = isPremium ? Box{776, 48, 92, 92} : Box{758, 112, 104, 104};
    _objChosen = &AddPlate(face, mark, Raised(Green, {36, 4, 0, 4, 8, 12}))->Host();
    AddPicture(*_objChosen, {8, 8, mark.Width - 16, mark.Height - 16}, "UI/Icons/check");
}

void SponsorSelectButton::Setup(const Text& sponsorID, const std::string& sponsorName, const Ref<Sprite>& logo,
                                float cardMult, float newCardChance) {
    SponsorID = sponsorID;
    _sponsor->SetupSponsor(logo, _isPremium);
    _lblTitle->SetText(sponsorName);
    if (_lblNewCardChance) _lblNewCardChance->SetText(Format("+{0}%", newCardChance * 100));
    if (_lblCardMult) _lblCardMult->SetText(Format("+{0}%", cardMult * 100));
}

// ---- The window ----

namespace {

constexpr float CardLeft = 48, CardWidth = 892;

Ref<SponsorSelectButton> AddSponsorCard(SceneObject& panel, float top, float height, bool isPremium, bool hasCards,
                                        bool hasNewCards) {
    SceneObject& object = AddArea(panel, {CardLeft, top, CardWidth, height}, "Sponsor");
    object.Add<Touchable>();
    const Ref<SponsorSelectButton> card = object.Add<SponsorSelectButton>();
    card->Face = AddPlate(object, {0, 0, CardWidth, height}, {});
    card->Dress(isPremium ? Gold : Violet, {44, 4, 8, 4, 20, 26});
    card->LayOutCard({CardWidth, height}, isPremium, hasCards, hasNewCards);
    return card;
}

}    // namespace

void SponsorSelectWindowView::LayOut(SceneObject& root) {
    AddBackdrop(root, ActivityKind);
    AddVeil(root)->SetAlpha(0.35f);
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    SceneObject& panel = AddPanel(sheet, {46, 170, 988, 1440}, Wine)->Host();
    ComeIn(panel, Way::Grows);
    AddRibbon(panel, {134, -66, 720, 132}, Pink, "YOUR SPONSOR");

    const Ref<Engine::Plate> frame = AddPlate(panel, {26, 104, 936, 356}, Raised(Green, {62, 6, 10, 5, 10, 40}));
    Selector = Rectangle::On(frame->Host());
    SCard1 = AddSponsorCard(panel, 126, 312, false, false, true);
    SCard2 = AddSponsorCard(panel, 510, 312, false, true, false);
    SCardPremium = AddSponsorCard(panel, 894, 330, true, true, true);
    SceneObject& tag = *AddTag(panel, {730, 862, 224, 60}, Orange, "SEASON PASS")->Host().Parent();
    FollowEachOther({&SCard1->Host(), &SCard2->Host(), &SCardPremium->Host()});
    ComeIn(frame->Host(), Way::Fades, 0.4f);    // around a card that is there
    ComeIn(tag, Way::PopsUp, 0.4f);

    BtnSign = AddPlayButton(sheet, {230, 1540, 620, 184}, Green, "SIGN");
    BtnInfo = AddSignButton(sheet, {952, 44, 92, 88}, Blue, "UI/Icons/question");
}

void SponsorSelectWindowController::OnWindowDidShow() {
    SponsorSelectWindowView& view = Shown();
    Listen(view.BtnInfo->Command().OnClick(), Bind<&SponsorSelectWindowController::HandleInfo>(this));
    Listen(view.BtnSign->Command().OnClick(), Bind<&SponsorSelectWindowController::HandleSign>(this));
    for (const auto& card : {view.SCard1, view.SCard2, view.SCardPremium})
        Listen(card->Command().OnClick(), Bind<&SponsorSelectWindowController::HandleCard>(this));
    Setup(OfferedSponsors());
    Track(*_services, "pve_sponsorchoosing_show");
}

std::vector<Ref<SponsorSelectWindowController::SponsorTemplate>> SponsorSelectWindowController::OfferedSponsors()
    const {
    using namespace Shared::Messages::Configs;
    std::vector<Ref<SponsorTemplate>> offered;
    const auto fame = _services->Player->FameInfo.Get();
    const auto progress = fame ? fame->GetCurrent() : nullptr;
    const auto levels = Client::ConfigLocator::GetTypedConfig<FameLevelConfig>();
    const auto sponsors = Client::ConfigLocator::GetTypedConfig<SponsorsConfig>();
    const auto level = progress && levels ? levels->GetFameLevelById(progress->FameLevel) : nullptr;
    if (!level || !sponsors) return offered;
    for (const Text& id : level->GetAvailableSponsors())
        if (const auto sponsor = sponsors->GetSponsor(id)) offered.push_back(sponsor);
    return offered;
}

void SponsorSelectWindowController::Setup(const std::vector<Ref<SponsorTemplate>>& sponsors) {
    SponsorSelectWindowView& view = Shown();
    for (const Ref<SponsorTemplate>& sponsor : sponsors) {
        if (sponsor->Bonuses.IsBlank()) {
            LogError("towers", "SPONSOR ", sponsor->Id, " do not have bonuses");
            continue;
        }
        float cardMult = 0, newCardChance = 0;
        for (const auto& bonus : sponsor->Bonuses) {
            (bonus->SponsorBonusType == SponsorBonusType::CardMultiplier ? cardMult : newCardChance) = bonus->Value;
            if (!sponsor->IsPremium) break;    // of the others only the first bonus counts
        }
        SponsorSelectButton& card = sponsor->IsPremium  ? *view.SCardPremium
                                    : newCardChance > 0 ? *view.SCard1
                                                        : *view.SCard2;
        const auto* looks = Game::LocalConfigHolder::Default()->VisualSponsorConfig->GetSponsorData(sponsor->Id);
        card.Setup(sponsor->Id, looks ? looks->Name : sponsor->Id.OrEmpty(), looks ? looks->Texture : nullptr, cardMult,
                   newCardChance);
    }
    Select(HasSeasonPass() ? *view.SCardPremium : *view.SCard1);
}

bool SponsorSelectWindowController::HasSeasonPass() const {
    const auto season = _services->Quests ? _services->Quests->CurrentSeason() : nullptr;
    return season && season->PaidRewardLineUnlocked;
}

void SponsorSelectWindowController::Select(SponsorSelectButton& card) {
    constexpr float Rim = 22;
    _selectedSponsorID = card.SponsorID;
    Rectangle& place = *Rectangle::On(card.Host());
    Shown().Selector->SetAnchoredPosition(place.AnchoredPosition() + Vector2{-Rim, Rim});
    Shown().Selector->SetHeight(place.Height() + 2 * Rim);
    for (const auto& other : {Shown().SCard1, Shown().SCard2, Shown().SCardPremium})
        other->ShowChosen(other.Get() == &card);
}

void SponsorSelectWindowController::HandleCard(UIButton& button) { Select(static_cast<SponsorSelectButton&>(button)); }

void SponsorSelectWindowController::HandleInfo(UIButton&) {
    Track(*_services, "pve_sponsorchoosing_rules");
    WindowsPool::Instance().ShowWindow(Make<PVERulesWindowController>(), WindowLayer::High);
}

// ---- Signing ----

void SponsorSelectWindowController::HandleSign(UIButton&) {
    const auto sponsors = Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::SponsorsConfig>();
    const auto sponsor = sponsors ? sponsors->GetSponsor(_selectedSponsorID) : nullptr;
    if (!sponsor) return LogWarning("towers", "there is no sponsor ", _selectedSponsorID, " to sign");
    if (!sponsor->IsPremium) return AskFirst();
    if (HasSeasonPass()) return SignSponsor();
    WindowsPool::Instance().ShowWindow(Make<SeasonPassBuyPopupController>(_services), WindowLayer::High);
}

void SponsorSelectWindowController::AskFirst() {
    _alert = Make<BaseAlertWindowController>("ARE YOU SURE?", "You won’t be able to change it\nuntil next fame level!");
    _alert->SwitchWarningSign(true);
    _alert->AddButton(HSVButtonType::Red, "NO", Bind<&SponsorSelectWindowController::HideAlert>(this));
    _alert->AddButton(HSVButtonType::Green, "YES, I'M SURE", Bind<&SponsorSelectWindowController::HandleYes>(this));
    WindowsPool::Instance().ShowWindow(_alert, WindowLayer::High);
}

void SponsorSelectWindowController::HideAlert() {
    if (_alert) WindowsPool::Instance().HideWindow(std::exchange(_alert, nullptr));
}

void SponsorSelectWindowController::HandleYes() {
    HideAlert();
    SignSponsor();
}

void SponsorSelectWindowController::SignSponsor() {
    if (!_services->Network) return;
    _signedSponsorId = _selectedSponsorID;
    const auto request = Make<Shared::Messages::Fame::SelectSponsorRequest>();
    request->SponsorId = _signedSponsorId;
    Ask(*_services->Network, request, Bind<&SponsorSelectWindowController::SponsorSigned>(this));
}

void SponsorSelectWindowController::OnAwaitingChanged() { Shown().BtnSign->SetEnable(!IsAwaiting()); }

void SponsorSelectWindowController::SponsorSigned(const Ref<Shared::Messages::Fame::SelectSponsorResponse>& answer) {
    if (answer->Error) return;
    Track(*_services, "pve_sponsorchoosing_choose", {{"sponsor_id", _signedSponsorId}});
    if (IsActive()) OnSigneed.Raise();
}

namespace {
const RegisterWindow<SponsorSelectWindowController, SponsorSelectWindowView> window;
}

}    // namespace UISystem
