#include "pve_tutorial/activities/sponsor_selected_window.h"

#include "foundation/scheduling/director.h"
#include "gameplay/looks/visual_configs.h"
#include "match_rules/records/player_shared_fame_info.h"
#include "model/configs/match/pve_levels.h"
#include "model/progression/fame.h"
#include "model/progression/sponsors.h"
#include "network/data/config_system.h"
#include "player/player_data.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/movement.h"
#include "ui/kit/window.h"

using namespace Kit;

namespace UISystem {

void SponsorSelectedWindowView::LayOut(SceneObject& root) {
    AddVeil(root)->SetAlpha(0.9f);
    AddPrizeBackdrop(root);
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    AddRays(sheet, {-420, -420, 1920, 1920}, Gold.Middle, 0.6f);
    AddGlow(sheet, {-110, -110, 1300, 1300}, Orange.Middle, 0.7f);
    AddGlow(sheet, {140, 60, 800, 800}, Gold.Middle, 0.8f);
    AddLayer(sheet, "Confetti").Add<Confetti>();

    // Small signs around the large one.
    constexpr Box signs[] = {{40, 250, 120, 120}, {900, 170, 140, 140},  {930, 640, 110, 110}, {30, 760, 140, 140},
                             {120, 1120, 96, 96}, {890, 1090, 124, 124}, {180, 60, 84, 84},    {800, 40, 76, 76}};
    float degrees = -18;
    for (const Box& place : signs) {
        const Ref<Image> sign = AddPicture(sheet, place, "");
        sign->Host().SetLocalRotation(Quaternion::FromEuler({0, 0, degrees}));
        degrees = -degrees * 0.9f;
        ComeIn(sign->Host(), Way::PopsUp, 0.4f + place.Top * 0.0003f);
        NewSponsorFX.push_back(sign);
    }
    SceneObject& bowler = AddRoundClip(sheet, {0, 0, 1080, 1330}, 0);
    ComeIn(AddPicture(bowler, {182, 516, 716, 1070}, "UI/Fame/bowler_glad")->Host(), Way::ShootsUp, 0.1f);
    Sponsor = SponsorFrame::Add(sheet, {310, 120, 460, 460}, {110, 10, 18, 10, 50, 50}, 38);
    ComeIn(Sponsor->Host(), Way::ShootsUp, 0.3f);

    AddDusk(sheet, 1130, 210, Color::FromHex(0x1a0a42));
    LblSponsorName = AddText(sheet, {40, 1340, 1000, 150}, "", Letters::Huge);
    ComeIn(LblSponsorName->Host(), Way::PopsUp, 0.6f);
    BtnClose = AddPlayButton(sheet, {300, 1620, 480, 180}, Green, "OK");
}

Text SponsorSelectedWindowController::ShownSponsor() const {
    if (!OverridedSponsor.empty()) return OverridedSponsor;
    const auto fame = _player->FameInfo.Get();
    const auto progress = fame ? fame->GetCurrent() : nullptr;
    return progress ? progress->SelectedSponsor : nullptr;
}

void SponsorSelectedWindowController::OnWindowDidShow() {
    constexpr float CelebrationSeconds = 4.5f;
    SponsorSelectedWindowView& view = Shown();
    Listen(view.BtnClose->Command().OnClick(), Bind<&SponsorSelectedWindowController::HandleClose>(this));
    view.BtnClose->Host().SetActive(false);
    const Text id = ShownSponsor();
    const auto* looks = Game::LocalConfigHolder::Default()->VisualSponsorConfig->GetSponsorData(id);
    const auto sponsors = Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::SponsorsConfig>();
    const auto sponsor = sponsors ? sponsors->GetSponsor(id) : nullptr;
    const Ref<Sprite> logo = looks ? looks->Texture : PictureAt("UI/Sponsors/ICN_unknown_sponsor");
    view.LblSponsorName->SetText(looks ? looks->Name : id.OrEmpty());
    view.Sponsor->SetupSponsor(logo, sponsor && sponsor->IsPremium);
    for (const auto& sign : view.NewSponsorFX) sign->SetSource(logo);
    Director::Instance().StateScheduler().Schedule(Bind<&SponsorSelectedWindowController::ShowCloseButton>(this),
                                                   CelebrationSeconds);
}

void SponsorSelectedWindowController::ShowCloseButton() { Shown().BtnClose->Host().SetActive(true); }

void SponsorSelectedWindowController::HandleClose(UIButton&) {
    WindowsPool::Instance().HideWindow(this);
    OnClose.Raise();
}

void SponsorSelectedWindowController::OnWindowWillHide() {
    OverridedSponsor.clear();
    Director::Instance().StateScheduler().Unschedule(Bind<&SponsorSelectedWindowController::ShowCloseButton>(this));
}

namespace {
const RegisterWindow<SponsorSelectedWindowController, SponsorSelectedWindowView> window;
}

}    // namespace UISystem
