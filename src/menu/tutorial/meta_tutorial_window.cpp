/*
 * Plays one step of the menu tutorial as a coroutine chosen by the stage. The comic step loads a
 * scene, turns its pages and unloads it; the match step goes round between two play buttons until
 * the second is pressed; the chest step asks the server for a chest and follows its slot until it
 * is collected; the spin step hands over to match loading. The scripts share _isPressed, which
 * Press and Tap clear and then set, so one press can be awaited at a time.
 */
#include "menu/tutorial/meta_tutorial_window.h"

#include "common/constants.h"
#include "core_loop/states/core_loop_state_machine.h"
#include "foundation/config/project_configuration.h"
#include "foundation/resources/resource_system.h"
#include "match_flow/windows/room_menu.h"
#include "menu/home/chest_cell.h"
#include "menu/meta_menu_holder.h"
#include "menu/tutorial/comix_ui.h"
#include "model/economy/chests.h"
#include "modules/tutorial_module.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/store/chests/shop_buy_window.h"

using Shared::Messages::RewardLine::GiveTutorialWinChestRequest;
using Shared::Messages::RewardLine::GiveTutorialWinChestResponse;
using Tutorial::TutorialStage;

namespace UISystem {
namespace {

// The result can be empty when the window is not open, so callers test it first or fetch it right
// after such a test.
template <class Window>
Ref<Window> Find() {
    return WindowsPool::Instance().GetActiveController<Window>();
}

}    // namespace

MetaTutorialWindowController::MetaTutorialWindowController(const Ref<Client::Services>& services,
                                                           const Ref<MetaMenuHolder>& menu)
    : GuideController(services), _menu(menu) {}
MetaTutorialWindowController::~MetaTutorialWindowController() = default;

void MetaTutorialWindowController::OnWindowDidShow() {
    Shown().ObjTutorialComplete->SetActive(false);
    Shown().ObjSpinTutorial->SetActive(false);
    Shown().Btn_Skip->Host().SetActive(ProjectConfiguration::Instance().UserDebugUIEnable);
    Listen(Shown().Btn_Skip->Command().OnClick(), Bind<&MetaTutorialWindowController::OnSkip>(this));
}

// This can come during any step, so the comic's scene is unloaded without asking whether this step
// loaded it. Leaving the window then stops the script.
void MetaTutorialWindowController::OnSkip(UIButton&) {
    Client::ResourceSystem::Instance()->UnloadLevel(Game::Constants::COMIX_SCENE_NAME);
    _services->Tutorial->Skip();
    Leave();
}

void MetaTutorialWindowController::SetTutorialStage(TutorialStage stage) {
    if (stage == TutorialStage::Third) Follow(ShowComic());
    if (stage == TutorialStage::Fifth) Follow(LeadToFirstMatch());
    if (stage == TutorialStage::Six) Follow(LeadThroughFirstChest());
    if (stage == TutorialStage::Eight) Follow(InviteToSpin());
}

// ---- The comic

Routine MetaTutorialWindowController::ShowComic() {
    constexpr std::string_view Scene = Game::Constants::COMIX_SCENE_NAME;
    constexpr float LongestLoad = 20;
    // The scene may be there already or on its way, and is then not asked for a second time.
    if (!Scenes::Find(Scene) && !Scenes::IsLoading(Scene)) Client::ResourceSystem::Instance()->LoadLevel(Scene, true);
    const std::function<bool()> hasCome = [] { return bool(Scenes::FindFirst<ComixUI>()); };
    co_await Wait(hasCome, LongestLoad);
    // If the comic has not come after 20 seconds, the step goes on to the completion panel without
    // it, so a slow load can't hold the player here for good.
    if (const Ref<ComixUI> comic = Scenes::FindFirst<ComixUI>()) co_await ReadComic(comic);

    Track("tutor_5_1_last_page");
    Client::ResourceSystem::Instance()->UnloadLevel(Scene);
    Track("tutor_5_2");
    Shown().ObjTutorialComplete->SetActive(true);
    co_await Tap(&Shown().BtnTutorialCompleteClose->Command().OnClick());
    Track("tutor_5_3");
    Shown().ObjTutorialComplete->SetActive(false);
    Leave();
}

// Returns after the last page or once the player skips. The handlers write to locals of this
// coroutine, so they are bound to the reading object; it is declared after the flags and therefore
// destroyed before them.
Routine MetaTutorialWindowController::ReadComic(Ref<ComixUI> comic) {
    static constexpr const char* PageEvents[] = {nullptr, "tutor_5_1_1st_page", "tutor_5_1_2nd_page",
                                                 "tutor_5_1_3rd_page", "tutor_5_1_4th_page"};
    Track("tutor_5_1_preview");
    bool isSkipped = false, isIntroOver = false;
    const Ref<Object> reading = Make<Object>();
    comic->BtnSkip->Command().OnClick().Attach(
        Bind(this, [&isSkipped](UIButton&) { isSkipped = true; }).During(*reading));
    comic->ComixIntro->OnHide = Bind(this, [&isIntroOver] { isIntroOver = true; }).During(*reading);
    const std::function<bool()> hasBegun = [&] { return isSkipped || isIntroOver; };
    co_await Until(hasBegun);
    comic->ObjSkipExplainRoot->SetActive(false);

    const std::function<bool()> isTurned = [&] { return isSkipped || _isPressed; };
    comic->BtnContinue->Command().OnClick().Attach(
        Bind(this, [this](UIButton&) { _isPressed = true; }).During(*reading));
    // One press turns one page. With six steps, a press at step 5 ends the loop, because 5 + 1 >=
    // 6, and Advance is not called again.
    for (comic->Advance(); !isSkipped; comic->Advance()) {
        _isPressed = false;
        co_await Until(isTurned);
        if (isSkipped || comic->Step + 1 >= std::ssize(comic->Steps)) break;
        // Pages beyond the table go untracked: it has five entries, so step 5 and later send
        // nothing.
        if (comic->Step < std::ssize(PageEvents)) Track(PageEvents[comic->Step]);
    }
    if (isSkipped) Track("comics_skip");
}

// ---- The first match

Routine MetaTutorialWindowController::LeadToFirstMatch() {
    const std::function<bool()> areRoomsOpen = [] {
        const auto rooms = Find<RoomMenuController>();
        return rooms && rooms->GetCurrentRoomPlayButton();
    };
    // Wherever the player strays, he is led back to the menu's play button. A press on the room's
    // button is the one way out of the loop.
    while (true) {
        const Ref<UIButton> play = _menu->GetPlayButton();
        co_await Press(&play->Host(), &play->Command().OnClick(), Spotlight());
        // Press has just hidden the mask, so it is put back to catch taps while the rooms open.
        BlockInputs();
        co_await Wait(areRoomsOpen);
        // The wait gives up after its default three seconds, and then the first button is shown
        // again.
        if (!areRoomsOpen()) continue;
        const Ref<UIButton> roomPlay = Find<RoomMenuController>()->GetCurrentRoomPlayButton();
        const Spotlight room{.Subject = roomPlay->Host().Parent()};    // its card
        co_await Press(&roomPlay->Host(), &roomPlay->Command().OnClick(), room);
        // Press also ends when the button has gone with its window. The flag is false then, and
        // the round starts over.
        if (_isPressed) break;
    }
    Leave();
}

// ---- The first chest

Routine MetaTutorialWindowController::LeadThroughFirstChest() {
    BlockInputs();
    co_await WaitForChest();
    const Ref<ChestMMCell> slot = _menu->GetChestMMCell(0);
    bool isCollected = false;
    // Each round reads the slot afresh: ReadyToStart leads to UnlockChest, and other states except
    // Empty to the wait for collecting. A slot that has lost its chest ends the loop with nothing
    // collected.
    while (!isCollected && slot->Chest() && slot->CurrentState() != ChestStatesMM::Empty) {
        // At least one frame passes in each round, so the loop can't spin in place when the rest
        // returns at once.
        co_await NextFrame();
        if (slot->CurrentState() == ChestStatesMM::ReadyToStart) {
            co_await UnlockChest();
            continue;
        }
        // Lives for this round, so that tooltip handlers from earlier rounds don't pile up on the
        // mask.
        const Ref<Object> unlocking = Make<Object>();
        Mask().OnInteractionUnlocked.Attach(
            Bind(this, [this] { Mask().UpdateTooltip("<color={0}>COLLECT!</color>"); }).During(*unlocking));
        // The mask asks this frame by frame once its hole has closed. If the slot falls back to
        // ReadyToStart, blocking the inputs drops the target, so Press ends unpressed and the next
        // round goes to UnlockChest.
        const std::function<bool()> isReady = [this, slot] {
            if (slot->CurrentState() == ChestStatesMM::ReadyToStart) Mask().BlockInputs();    // the server knew nothing
            return slot->CurrentState() == ChestStatesMM::ReadyToOpen;
        };
        const Spotlight holdOn{.Tooltip = "<color={0}>HOLD ON!</color>", .IsReady = isReady};
        co_await Press(&slot->Host(), &slot->OnChestClicked, holdOn);
        isCollected = _isPressed;
    }
    if (isCollected) Track("tutor_7_3");
    if (_services->Tutorial->IsStageActive(TutorialStage::Six)) _services->Tutorial->CompleteStage(TutorialStage::Six);
    Leave();
}

/// The server gives it once. It may have done so before this window opened, and the player may have opened it already.
Routine MetaTutorialWindowController::WaitForChest() {
    bool hasAnswer = false;
    const Ref<Object> waiting = Make<Object>();
    const Callback<const Ref<GiveTutorialWinChestResponse>&> onAnswer =
        Bind(this, [&hasAnswer](const Ref<GiveTutorialWinChestResponse>&) { hasAnswer = true; });
    // The handler is in place before the request goes out, so the answer can't slip past it.
    _services->Network->RegisterHandler(onAnswer.During(*waiting));
    const auto& chests = _services->Player->WinChestList;
    // Runs now and again whenever answers are lost. Once the list holds a chest it sends nothing.
    const auto ask = [this, &chests] {
        if (chests.Value().IsBlank()) _services->Network->Send(Make<GiveTutorialWinChestRequest>());
    };
    _services->Network->OnAnswersLost.Attach(Bind(this, ask).During(*waiting));
    ask();
    const std::function<bool()> isHere = [&] { return hasAnswer || !chests.Value().IsBlank(); };
    co_await Until(isHere);
    co_await NextFrame();    // the slots take it over
}

// Reports no result. The caller looks at the slot again and comes back here while it is still
// ReadyToStart, so a popup that stays away or closes early just repeats the step.
Routine MetaTutorialWindowController::UnlockChest() {
    const Ref<ChestMMCell> slot = _menu->GetChestMMCell(0);
    const Spotlight reward{.Tooltip = "Here’s your reward\nfor winning the match.\n<color={0}>OPEN IT!</color>"};
    co_await Press(&slot->Host(), &slot->OnChestClicked, reward);
    Track("tutor_7_1");
    BlockInputs();
    const std::function<bool()> isOpen = [] {
        const auto popup = Find<ShopBuyWindowController>();
        return popup && popup->BtnStartUnlocking() && popup->BtnStartUnlocking()->Host().IsActive();
    };
    co_await Wait(isOpen);
    if (!isOpen()) co_return;
    const Ref<ShopBuyWindowController> popup = Find<ShopBuyWindowController>();
    const Ref<UIButton> start = popup->BtnStartUnlocking();
    const Spotlight quicker{.Tooltip = "Let’s see <color={0}>WHAT’S INSIDE…</color>\nQuicker!",
                            .Subject = &popup->Panel()};
    co_await Press(&start->Host(), &start->Command().OnClick(), quicker);
    Track("tutor_7_2");
    BlockInputs();
    // Gives the state time to change; otherwise the caller would find ReadyToStart and begin this
    // step again while the start is still under way.
    const std::function<bool()> isStarted = [slot] { return slot->CurrentState() != ChestStatesMM::ReadyToStart; };
    co_await Wait(isStarted);
}

// ---- Spin

Routine MetaTutorialWindowController::InviteToSpin() {
    Shown().ObjSpinTutorial->SetActive(true);
    co_await Tap(&Shown().BtnTrySpin->Command().OnClick());
    Client::ResourceSystem::Instance()->LoadLevel(Game::Constants::MATCH_LOADING_SCENE_NAME, false);
    _services->CoreLoop->SwitchState(Client::CoreLoop::CoreLoopState::MatchLoading);
}

}    // namespace UISystem
