#include "menu/tutorial/context_tutorial_helper.h"

#include <algorithm>

#include "common/vocabulary.h"
#include "foundation/config/player_storage.h"
#include "foundation/config/stored_names.h"
#include "foundation/util/format.h"
#include "integrations/ad_integration.h"
#include "integrations/track.h"
#include "menu/home/main_menu_page.h"
#include "menu/tutorial/tutorial_ad_offer.h"
#include "modules/tutorial_module.h"
#include "player/player_data.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/store/chests/chest_open_window.h"
#include "ui/store/chests/won_things.h"

using namespace Game::Vocabulary;

namespace UISystem {
namespace {

std::string KeyOf(ContextTutorialStage stage) {
    return Format(CONTEXT_TUTORIAL_CURRENT_STAGE_FORMAT, static_cast<std::int32_t>(stage));
}

struct Offer {
    ContextTutorialStage Stage;
    ContextTutorialHelper::PlacementId Placement;
    const char* Event;
};
constexpr Offer Offers[] = {
    {ContextTutorialStage::BallUpgradeAndEquip, ContextTutorialHelper::PlacementId::TutorialItem2,
     "tutor_ad_offer2_show"},
    {ContextTutorialStage::GearEquip, ContextTutorialHelper::PlacementId::TutorialItem3, "tutor_ad_offer3_show"}};

}    // namespace

ContextTutorialHelper::ContextTutorialHelper(const Ref<Client::Services>& services, const Ref<MetaMenuHolder>& menu)
    : _services(services), _menu(menu) {
    _subscriptions.Listen(services->Player->PlayerInventory.OnInventoryUpdated,
                          Bind<&ContextTutorialHelper::HandleInventoryUpdated>(this));
}

ContextTutorialHelper::~ContextTutorialHelper() = default;

void ContextTutorialHelper::Clear() {
    _subscriptions.End();
    _focus.End();
    if (_walk) WindowsPool::Instance().HideWindow(_walk);
}

// ---- What is due

ContextTutorialHelper::Condition ContextTutorialHelper::ConditionOf(Stage stage) {
    return static_cast<Condition>(PlayerStorage::GetInt(KeyOf(stage)));
}
void ContextTutorialHelper::SetCondition(Stage stage, Condition condition) {
    PlayerStorage::SetInt(KeyOf(stage), static_cast<std::int32_t>(condition));
}

bool ContextTutorialHelper::AreAllCompleted() {
    return std::ranges::all_of(AllStages, [](Stage stage) { return ConditionOf(stage) == Condition::Completed; });
}

bool ContextTutorialHelper::TryShowContextTutorial() {
    if (_walk && _walk->IsActive()) return false;
    if (_services->Tutorial && !_services->Tutorial->IsEnded()) return false;    // one guide at a time
    for (const Stage stage : AllStages) {
        const Condition condition = ConditionOf(stage);
        if (condition != Condition::None && condition != Condition::Completed) return GoOnWith(stage, condition);
    }
    if (IsBallDue()) return Begin(Stage::BallUpgradeAndEquip);
    return IsGearDue() && Begin(Stage::GearEquip);
}

/// From an earlier visit.
bool ContextTutorialHelper::GoOnWith(Stage stage, Condition condition) {
    if (condition == Condition::Running) {
        if (stage != Stage::BallUpgradeAndEquip || IsBallDue())
            ShowWalk(stage);
        else if (ConditionOf(stage) == Condition::Running)
            SetCondition(stage, Condition::None);    // the silver is spent: it begins anew when there is enough
    }
    if (condition != Condition::AdShow) return false;
    if (TryShowAdOfferForStage(stage)) return true;
    SetCondition(stage, Condition::Completed);
    return false;
}

bool ContextTutorialHelper::IsBallDue() const {
    const auto ball = _services->Player->PlayerInventory.GetInventoryItem(TUTORIAL_UPGRADE_BALL_ID);
    if (!ball || !ball->Entity) return false;
    const Ref<ItemCardData> card = MakeCard(*_services, ball->EntityTemplate, false);
    if (card->CurrentLevel >= 2) {
        SetCondition(Stage::BallUpgradeAndEquip, Condition::Completed);
        return false;
    }
    return _services->Player->CurrenrySilver.Value() >= card->SilverToUpgrade && card->CardCount >= card->CardToUpgrade;
}

bool ContextTutorialHelper::IsGearDue() const {
    const Client::PlayerInventory& inventory = _services->Player->PlayerInventory;
    const Text shoes = TUTORIAL_EQUIP_ITEM_ID;
    if (!inventory.IsEntityOwned(shoes)) return false;
    const auto preset = inventory.ActivePreset();
    const bool isWorn =
        preset && std::ranges::find(preset->Entities.OrEmpty(), shoes) != preset->Entities.OrEmpty().end();
    if (inventory.IsItemNew(shoes) && !isWorn) return true;
    SetCondition(Stage::GearEquip, Condition::Completed);
    return false;
}

// ---- A walk

bool ContextTutorialHelper::Begin(Stage stage) {
    SetCondition(stage, Condition::Running);
    ShowWalk(stage);
    return true;
}

void ContextTutorialHelper::ShowWalk(Stage stage) {
    _stage = stage;
    _walk = Make<ContextTutorialController>(_services, _menu);
    _subscriptions.Listen(_walk->OnBallUpgraded, Bind<&ContextTutorialHelper::HandleBallUpgraded>(this));
    _subscriptions.Listen(_walk->OnContextTutorialEnded, Bind<&ContextTutorialHelper::HandleWalkEnded>(this));
    WindowsPool::Instance().ShowWindow(_walk, WindowLayer::Blocker);
    _walk->ShowContextTutorial(stage);
}

void ContextTutorialHelper::HandleWalkEnded() {
    SetCondition(_stage, Condition::AdShow);
    if (TryShowAdOfferForStage(_stage)) return;
    SetCondition(_stage, Condition::Completed);
    OnContextTutorialStageEnded.Raise();
}

// ---- The offer after it

bool ContextTutorialHelper::TryShowAdOfferForStage(Stage stage) {
    const Offer* offer = std::ranges::find(Offers, stage, &Offer::Stage);
    if (offer == std::end(Offers) || !_services->Ads || !_services->Ads->IsRewardAvalible(offer->Placement))
        return false;
    Track(*_services, offer->Event);
    const auto window = Make<TutorialAdOfferController>(_services);
    _subscriptions.Listen(window->OnWindowHide(), Bind<&ContextTutorialHelper::HandleOfferHidden>(this));
    _subscriptions.Listen(window->OnWatchAdClicked, Bind<&ContextTutorialHelper::HandleOfferAnswered>(this));
    _subscriptions.Listen(window->OnCloseClicked, Bind<&ContextTutorialHelper::HandleOfferAnswered>(this));
    WindowsPool::Instance().ShowWindow(window, WindowLayer::Blocker);
    window->SetupForPlacement(offer->Placement);
    return true;
}

void ContextTutorialHelper::HandleOfferAnswered(PlacementId placement) {
    const Offer* offer = std::ranges::find(Offers, placement, &Offer::Placement);
    if (offer != std::end(Offers)) SetCondition(offer->Stage, Condition::Completed);
}

// ---- After a chest that was opened in the menu

void ContextTutorialHelper::HandleInventoryUpdated() {
    _hasSeenChest = false;
    _focus.Listen(WindowsPool::Instance().FocusedWindow(), Bind<&ContextTutorialHelper::HandleFocusedWindow>(this));
}

void ContextTutorialHelper::HandleFocusedWindow(const Ref<BaseController>& window) {
    if (window.As<ChestOpenWindowController>()) _hasSeenChest = true;
    if (!_hasSeenChest || !window.As<MainMenuController>()) return;
    _focus.End();
    TryShowContextTutorial();
}

}    // namespace UISystem
