#include "core_loop/states/menu_tutorial.h"

#include <algorithm>

#include "common/vocabulary.h"
#include "engine/scene/scene.h"
#include "foundation/scheduling/director.h"
#include "gameplay/looks/unit_main_menu_animator.h"
#include "integrations/ad_integration.h"
#include "integrations/track.h"
#include "menu/meta_menu_holder.h"
#include "menu/tutorial/meta_tutorial_window.h"
#include "menu/tutorial/tutorial_ad_offer.h"
#include "model/entities/consumables.h"
#include "modules/tutorial_module.h"
#include "player/player_data.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/movement.h"
#include "ui/meta_shell/popups/transparent_blocker.h"
#include "ui/store/chests/chest_open_window.h"

namespace Client::CoreLoop {
namespace {

using Shared::Messages::Entities::ChestItem;
using Shared::Messages::Placements::Configs::PlacementId;
using Tutorial::TutorialStage;
using UISystem::ChestOpenWindowController;

constexpr const char* WelcomeChest = "season_pass_common_chest_room_1";
constexpr std::uint64_t WelcomeSilver = 1400;

}    // namespace

MenuTutorial::MenuTutorial(const Ref<Client::Services>& services, const Ref<UISystem::MetaMenuHolder>& menu)
    : _services(services), _menu(menu), _shield(Make<UISystem::TransparentBlockerWindowController>()) {}

MenuTutorial::~MenuTutorial() = default;

void MenuTutorial::Stop() {
    _waiting.End();
    _gift.Stop();
    WindowsPool::Instance().HideWindow(_shield);
    if (_window) WindowsPool::Instance().HideWindow(_window);
}

bool MenuTutorial::TryShowTutorail() {
    const TutorialStage stage = _services->Tutorial->CurrentTutorialStage();
    if (stage == TutorialStage::Third) {
        if (const auto bowler = Scenes::FindFirst<Game::UnitMainMenuAnimator>()) bowler->StopTimer();
        _menu->Counters().ShowSilverWithout(WelcomeSilver);    // on the server he has it; he has yet to see it come
        ShowWindow();
        _waiting.Listen(_window->OnWindowHide(), Bind<&MenuTutorial::HandleMetaTutorialAfterComixClosed>(this));
        return true;
    }
    if (stage == TutorialStage::Fourth) return TryShowAdOffer();
    if (stage == TutorialStage::Fifth || stage == TutorialStage::Eight) {
        ShowWindow();
        return true;
    }
    if (stage == TutorialStage::Six) {
        ShowWindow();
        _waiting.Listen(_window->OnWindowHide(), Bind<&MenuTutorial::HandleMetaTutorialAfterChestClosed>(this));
        return true;
    }
    return stage == TutorialStage::Seven && TryShowSpin();
}

void MenuTutorial::ShowWindow() {
    _window = Make<UISystem::MetaTutorialWindowController>(_services, _menu);
    WindowsPool::Instance().ShowWindow(_window, WindowLayer::Blocker);
    _window->SetTutorialStage(_services->Tutorial->CurrentTutorialStage());
}

// ---- After the comic

void MenuTutorial::HandleMetaTutorialAfterComixClosed(const Ref<BaseController>&) {
    _waiting.End();
    if (!_services->Tutorial->IsStageActive(TutorialStage::Third))
        return _menu->Counters().ShowSilverWithout(0);    // skipped
    const auto chest = Make<ChestItem>();
    chest->TemplateId = WelcomeChest;
    chest->Silver = WelcomeSilver;
    chest->Items = Map<Text, std::uint32_t>::Empty();
    const auto window = Make<ChestOpenWindowController>(_services, chest);
    window->TutorialModule = _services->Tutorial;
    _waiting.Listen(window->OnWindowHide(), Bind<&MenuTutorial::HandleChestAfterComixClosed>(this));
    WindowsPool::Instance().ShowWindow(window, WindowLayer::Blocker);
}

void MenuTutorial::HandleChestAfterComixClosed(const Ref<BaseController>&) {
    _waiting.End();
    _services->Tutorial->CompleteStage(TutorialStage::Third);
    if (const auto bowler = Scenes::FindFirst<Game::UnitMainMenuAnimator>()) bowler->PlayCallAnimation();
    _gift = Director::Instance().StartRoutine(PutGiftIntoPurse());
}

Routine MenuTutorial::PutGiftIntoPurse() {
    constexpr float Flight = 0.7f, Counting = 0.9f;
    constexpr int Coins = 12;
    WindowsPool::Instance().ShowWindow(_shield, WindowLayer::Blocker);
    if (const auto& purse = _menu->Counters().SilverCoinRoot)
        Kit::FlyTo(_menu->GetPlayButton()->Host(), *purse, "UI/Icons/silver", Coins);
    co_await Seconds(Flight);
    _menu->Counters().ShowSilverWithout(0);
    co_await Seconds(Counting);
    WindowsPool::Instance().HideWindow(_shield);
    TryShowTutorail();
}

// ---- An item for an advertisement

/// Without one the next step comes at once.
bool MenuTutorial::TryShowAdOffer() {
    if (!_services->Ads || !_services->Ads->IsRewardAvalible(PlacementId::TutorialItem)) {
        _services->Tutorial->CompleteStage(TutorialStage::Fourth);
        return TryShowTutorail();
    }
    Track(*_services, "tutor_ad_offer_show");
    const auto offer = Make<UISystem::TutorialAdOfferController>(_services);
    _waiting.Listen(offer->OnWindowHide(), Bind<&MenuTutorial::HandleTutorialAdOfferClosed>(this));
    WindowsPool::Instance().ShowWindow(offer, WindowLayer::Blocker);
    offer->SetupForPlacement(PlacementId::TutorialItem);
    return true;
}

void MenuTutorial::HandleTutorialAdOfferClosed(const Ref<BaseController>&) {
    _waiting.End();
    _services->Tutorial->CompleteStage(TutorialStage::Fourth);
    TryShowTutorail();
}

// ---- The spin ball

/// It comes out of the first chest. Until the player has seen it there, he is looked after every now and then.
bool MenuTutorial::TryShowSpin() {
    constexpr float Interval = 0.3f;
    const Callback<> lookAgain = Bind<&MenuTutorial::LookForSpinBall>(this);
    const bool isOpening = bool(WindowsPool::Instance().GetActiveController<ChestOpenWindowController>());
    if (isOpening || !_services->Player->PlayerInventory.IsEntityOwned(Game::Vocabulary::TUTORIAL_SPIN_BALL_ID)) {
        Director::Instance().StateScheduler().ScheduleUpdate(lookAgain, Interval);
        return false;
    }
    Director::Instance().StateScheduler().Unschedule(lookAgain);
    _services->Tutorial->CompleteStage(TutorialStage::Seven);
    ShowWindow();
    return true;
}

void MenuTutorial::LookForSpinBall() {
    if (_services->Tutorial->IsStageActive(TutorialStage::Seven)) return void(TryShowSpin());
    Director::Instance().StateScheduler().Unschedule(Bind<&MenuTutorial::LookForSpinBall>(this));    // skipped
}

}    // namespace Client::CoreLoop
