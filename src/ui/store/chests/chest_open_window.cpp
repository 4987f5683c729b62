#include "ui/store/chests/chest_open_window.h"

#include "engine/scene/scene.h"
#include "foundation/scheduling/director.h"
#include "gameplay/looks/visual_configs.h"
#include "integrations/ad_integration.h"
#include "integrations/track.h"
#include "match_rules/records/player_components.h"
#include "model/entities/chest_templates.h"
#include "model/entities/items.h"
#include "modules/tutorial_module.h"
#include "network/data/entity_templates_holder.h"
#include "player/player_data.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/movement.h"
#include "ui/kit/stage.h"
#include "ui/meta_shell/frame/navigation_menu.h"
#include "ui/store/arsenal/item_card.h"
#include "ui/store/chests/chest_open_window_view.h"

using namespace Shared::Messages::Entities;
using Shared::Messages::Entities::Templates::ChestTemplate;
using Shared::Messages::Entities::Templates::ChestVisualTemplate;
using Shared::Messages::Placements::Configs::PlacementId;
using Tutorial::TutorialStage;

namespace UISystem {

namespace {

Client::AnalyticData OriginOf(const Client::Services& services, const ChestItem& chest, std::string_view source) {
    const auto stats = services.Player->Stats.Get();
    return {{"chest_order", stats ? stats->ChestOrder : 0},
            {"chest_source", source},
            {"chest_template_id", chest.TemplateId}};
}

}    // namespace

ChestOpenWindowController::ChestOpenWindowController(const Ref<Client::Services>& services,
                                                     const Ref<ChestItem>& chestItem, std::string_view source)
    : _services(services),
      _chestItem(chestItem),
      _analyticData(!source.empty() ? OriginOf(*services, *chestItem, source) : Client::AnalyticData{}) {}

ChestOpenWindowView& ChestOpenWindowController::Shown() const { return LocalView<ChestOpenWindowView>(); }

bool ChestOpenWindowController::IsFirstChest() const {
    return TutorialModule && TutorialModule->IsStageActive(TutorialStage::Third);
}
void ChestOpenWindowController::TrackChest(const char* event) const {
    if (!_analyticData.IsBlank() && !_chestItem->TemplateId.IsBlank()) Track(*_services, event, _analyticData);
}

// ---- Opening and closing ----

void ChestOpenWindowController::OnWindowDidShow() {
    ChestOpenWindowView& view = Shown();
    TrackChest("chest_open");
    const std::vector<WonThing> things = ThingsIn(*_services, *_chestItem);
    view.ObjSummary->SetActive(false);
    view.BtnClose->Host().SetActive(true);
    view.Prepare(!_chestItem->TemplateId.IsBlank(), IsFirstChest(), HasAdCard());
    view.Cards->Layer = Layer;
    view.Cards->Setup(_services, things, false);
    view.FlyCardBehaviour->SetupData(_services, things);
    Listen(view.FlyCardBehaviour->OnAllCardOpened, Bind<&ChestOpenWindowController::HandleAllCardOpened>(this));
    Listen(view.BtnNext->Command().OnClick(), Bind<&ChestOpenWindowController::HandleNext>(this));
    Listen(view.BtnClose->Command().OnClick(), Bind<&ChestOpenWindowController::HandleClose>(this));
    Listen(view.BtnOk->Command().OnClick(), Bind<&ChestOpenWindowController::HandleClose>(this));
    Listen(view.BtnAdWatch->Command().OnClick(), Bind<&ChestOpenWindowController::HandleWatchAd>(this));
    if (!_chestItem->TemplateId.IsBlank()) return ShowChest();

    view.BoxBehaviour->DestroyBox();
    Expect(Tap::DealsCard);
    view.FlyCardBehaviour->ToNextCard();
}

void ChestOpenWindowController::OnWindowWillHide() {
    _course.Stop();
    Shown().BoxBehaviour->DestroyBox();
    Shown().FlyCardBehaviour->HideCard();
}

void ChestOpenWindowController::OnWindowDidHide() { _services->Player->OneTimeOfferData.CanShowOneTimeOffer.Set(true); }

void ChestOpenWindowController::Close() {
    if (IsFirstChest()) {
        Track(*_services, "tutor_5_4");
        TutorialModule->CompleteStage(TutorialStage::Third);
    }
    std::vector<Ref<SceneObject>> cards;
    for (const auto& card : Shown().Cards->Cards())
        if (card->Item->Host().IsActive()) cards.push_back(&card->Host());
    WindowsPool::Instance().HideWindow(this);
    SendToInventory(cards);
}

/// The cards are seen going where they will be found, below a window that opens meanwhile.
void ChestOpenWindowController::SendToInventory(const std::vector<Ref<SceneObject>>& cards) {
    const auto menu = Scenes::FindFirst<NavigationMenuView>();
    const auto front = WindowsPool::Instance().FocusedWindow().Get();
    if (!menu || !front || front->Layer != WindowLayer::Default) return;    // nobody sees the inventory's button
    SceneObject& inventory = menu->Navigation->BtnPages[NavigationMenuView::ArsenalPage]->Host();
    const int belowNext = WindowsPool::Instance().CalculatePriority(WindowLayer::Normal) - 1;
    for (const auto& card : cards) Kit::FlyTo(*card, inventory, "UI/Icons/card", 1, 150, belowNext);
}

// ---- The chest ----

void ChestOpenWindowController::ShowChest() {
    ChestOpenWindowView& view = Shown();
    const auto look = _services->Templates->GetVisualChestData(_chestItem->TemplateId);
    const bool isTower = look && look->Size == ChestVisualTemplate::ChestSize::pve;
    view.BoxBehaviour->Spawn(look ? look->MainTexture.OrEmpty() : "", isTower ? GetSponsorIcon() : nullptr);
    _course = Director::Instance().StartRoutine(Drop());
}

Ref<Sprite> ChestOpenWindowController::GetSponsorIcon() const {
    if (SelectedSponsorId.IsBlank()) return nullptr;
    const auto* sponsor = Game::LocalConfigHolder::Default()->VisualSponsorConfig->GetSponsorData(SelectedSponsorId);
    return sponsor ? sponsor->Texture : nullptr;
}

bool ChestOpenWindowController::HasAdCard() const {
    const auto chest = _services->Templates->GetCastedTemplateById<ChestTemplate>(_chestItem->TemplateId);
    return chest && chest->GiveAdCard && CanWatchAd(*_services, PlacementId::ChestExtraCard);
}

Routine ChestOpenWindowController::Drop() {
    Expect(Tap::Nothing);
    Shown().BoxBehaviour->StartDrop();
    co_await Seconds(Kit::ChestOnStage::DropSeconds);
    Shown().BoxBehaviour->StartJumping();
    Expect(Tap::OpensChest);
}

Routine ChestOpenWindowController::Open() {
    Expect(Tap::Nothing);
    Shown().BoxBehaviour->StartOpen();
    co_await Seconds(Kit::ChestOnStage::OpenSeconds);
    Expect(Tap::DealsCard);
    Shown().FlyCardBehaviour->ToNextCard();
}

// ---- The cards ----

void ChestOpenWindowController::Expect(Tap tap) {
    _tap = tap;
    Shown().BtnNext->Host().SetActive(tap != Tap::Nothing);
    Shown().ShowWords(tap == Tap::OpensChest ? "TAP TO OPEN" : "TAP TO COLLECT");
}

void ChestOpenWindowController::HandleNext(UIButton&) {
    if (_tap == Tap::OpensChest) _course = Director::Instance().StartRoutine(Open());
    if (_tap == Tap::DealsCard) Shown().FlyCardBehaviour->ToNextCard();
}

void ChestOpenWindowController::HandleAllCardOpened() {
    if (Shown().Cards->TotalCardCount() < 2) return Close();
    _tap = Tap::Nothing;
    Shown().BtnNext->SetText("");
    _course = Director::Instance().StartRoutine(ShowSummary());
}

/// Whoever has tapped once too often still taps on nothing, not on the card that has come there.
Routine ChestOpenWindowController::ShowSummary() {
    constexpr float CardLeaves = 0.2f, Seen = 0.4f;
    co_await Seconds(CardLeaves);
    TrackChest("chest_open_summary");
    Shown().ShowSummary();
    co_await Seconds(Seen);
    Expect(Tap::Nothing);
}

void ChestOpenWindowController::HandleWatchAd(UIButton&) {
    Track(*_services, "chest_open_summary_ad_watch");
    if (_services->Ads) _services->Ads->TryShowRewardedVideo(PlacementId::ChestExtraCard);
    WindowsPool::Instance().HideWindow(this);
}

// ---- What is opened ----

Ref<ChestOpenWindowController> OpenChest(const Ref<Client::Services>& services, const Ref<BaseEntity>& given,
                                         std::string_view source) {
    const auto chest = given.As<ChestItem>();
    if (!chest) return nullptr;
    const auto window = Make<ChestOpenWindowController>(services, chest, source);
    WindowsPool::Instance().ShowWindow(window, WindowLayer::Blocker);
    return window;
}

Ref<ChestItem> AsChest(const Ref<BaseEntity>& reward) {
    auto chest = reward.As<ChestItem>();
    if (chest || !reward) return chest;
    chest = Make<ChestItem>();
    chest->TemplateId = "";
    chest->Items = Map<Text, std::uint32_t>::Empty();
    if (const auto silver = reward.As<SilverPackItem>()) {
        chest->Silver = silver->SilverAmount;
    } else if (const auto gold = reward.As<GoldPackItem>()) {
        chest->Gold = gold->GoldAmount;
    } else if (const auto cards = reward.As<CardPack>()) {
        chest->Items = cards->Items;
        chest->NewItems = cards->NewItems;
    } else {
        chest->Items.Set(reward->TemplateId, 1);
    }
    return chest;
}

}    // namespace UISystem
