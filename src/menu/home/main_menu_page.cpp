/*
 * Joins the blocks of the home page, the windows it opens and the player's data. When the page is
 * shown it subscribes to buttons, windows and quests, sets up the blocks and draws the values it
 * has; later changes come through the handlers, which redraw the part they concern. Focus is kept
 * apart from showing: it starts and stops the journal queue and the listening for news. Hiding
 * stops the queue too and releases the blocks that were given the services.
 */
#include "menu/home/main_menu_page.h"

#include "common/constants.h"
#include "common/vocabulary.h"
#include "core_loop/states/core_loop_state_machine.h"
#include "foundation/scheduling/director.h"
#include "foundation/util/ui_utils.h"
#include "gameplay/looks/visual_configs.h"
#include "integrations/track.h"
#include "match_flow/windows/room_menu.h"
#include "menu/home/fame_bar.h"
#include "menu/home/match_result_flow.h"
#include "menu/tutorial/context_tutorial_helper.h"
#include "modules/player_visual_manager.h"
#include "modules/tutorial_module.h"
#include "player/player_data.h"
#include "progression/quests/quest_module.h"
#include "progression/quests/quest_window.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/popups/alert_window.h"
#include "ui/meta_shell/profile/profile_window.h"
#include "ui/store/wheel/wheel_window.h"

using Shared::Messages::WheelOfFortune::SpinnerType;
using Tutorial::TutorialStage;

namespace UISystem {

namespace {

void Open(const Ref<BaseController>& window, WindowLayer layer) { WindowsPool::Instance().ShowWindow(window, layer); }

/// A new player is on his way to his first match; the rest of the page comes after it.
bool IsGuided(const Client::Services& services) {
    // Guided means that the second stage is done and the fifth is not. Without a tutorial module
    // nobody is guided.
    const auto& tutorial = services.Tutorial;
    return tutorial && tutorial->IsStageCompleted(TutorialStage::Second) &&
           !tutorial->IsStageCompleted(TutorialStage::Fifth);
}

}    // namespace

// These windows are made once and opened again on later taps, so what they were last told stays in
// them.
MainMenuController::MainMenuController(const Ref<Client::Services>& services,
                                       const Ref<MetaMenuObjectProvider>& objectProvider)
    : _services(services),
      _objectProvider(objectProvider),
      _roomMenu(Make<RoomMenuController>(services)),
      _questWindow(Make<QuestWindowController>(services)),
      _profileWindow(Make<ProfileMenuController>(services)),
      _wheelWindow(Make<WheelOfFortuneController>(services)),
      _journalQueue(Make<JournalMessageQueue>(services)) {}
MainMenuController::~MainMenuController() = default;

// ---- Coming and going ----

void MainMenuController::OnWindowDidShow() {
    ListenToButtons();
    ListenToWindows();
    SetupBlocks();
    ListenToQuests();
    Client::PlayerData& player = *_services->Player;
    Listen(player.AvatarID, Bind<&MainMenuController::HandleAvatar>(this));
    Listen(player.SpecialOffersData.OnSpecialOffersUpdated, Bind<&MainMenuController::HandleOffers>(this));
    // The event tells of updates, so the offers that are there already are drawn by this call.
    HandleOffers(player.SpecialOffersData.SpecialOffers);
    Listen(player.WheelOfFortuneRewards, Bind<&MainMenuController::HandleWheelRewards>(this));
    if (_services->Journal)
        Listen(_services->Journal->HasUnviewedNews(), Bind<&MainMenuController::HandleUnviewedNews>(this));
    SetupFameProgress();
    UpdateProfileBadge();
    // The queue gets its popup here, but it takes OnPageFocus to start it.
    _journalQueue->Setup(Shown().JournalPopup.Lock());
}

void MainMenuController::ListenToButtons() {
    Listen(Shown().BtnPlay->Command().OnClick(), Bind<&MainMenuController::HandlePlay>(this));
    Listen(Shown().SeasonPass->ClaimButton->Command().OnClick(), Bind<&MainMenuController::HandleSeasonPass>(this));
    Listen(Shown().BtnQuest->Command().OnClick(), Bind<&MainMenuController::HandleQuest>(this));
    Listen(Shown().BtnFameRoadmap->Command().OnClick(), Bind<&MainMenuController::HandleFameRoadmap>(this));
    Listen(Shown().BtnProfile->Command().OnClick(), Bind<&MainMenuController::HandleProfile>(this));
    Listen(Shown().Wheel->OnWheelOfFortuneClicked, Bind<&MainMenuController::HandleWheel>(this));
}

void MainMenuController::ListenToWindows() {
    Listen(_roomMenu->OnPlay, Bind<&MainMenuController::HandleMatchStart>(this));
    Listen(_roomMenu->OnPlayPractice, Bind<&MainMenuController::HandlePracticeStart>(this));
    Listen(_roomMenu->OnNotEnoughSilverToPlayRoom, Bind<&MainMenuController::HandleNoSilver>(this));
    Listen(_wheelWindow->OnNotEnoughGoldToSpin, Bind<&MainMenuController::HandleNoGold>(this));
    Listen(_questWindow->OnWindowHide(), Bind<&MainMenuController::HandleQuestWindowHide>(this));
    Listen(_profileWindow->OnWindowHide(), Bind<&MainMenuController::HandleProfileHide>(this));
}

void MainMenuController::SetupBlocks() {
    const bool isGuided = IsGuided(*_services);
    Shown().SeasonPass->Setup(_services);
    Shown().ChestPanel->Setup(_services, _objectProvider);
    Listen(Shown().ChestPanel->OnNotEnoughCurrency, Bind<&MainMenuController::HandleNoCurrency>(this));
    Shown().FreeChest->Show(_services);
    Shown().SpecialOffer->Setup(_services);
    // Called by hand, since ListenToQuests subscribes later, and not at all without a quest
    // module.
    HandleQuests();
    for (SceneObject* block : {&Shown().BtnQuest->Host(), &Shown().FreeChest->Host(), &Shown().ChestPanel->Host()})
        block->SetActive(!isGuided);
    // HandleQuests leaves this block alone while the player is guided, so a quest update does not
    // touch it.
    if (isGuided) Shown().SeasonPass->Host().SetActive(false);
}

void MainMenuController::ListenToQuests() {
    const auto& quests = _services->Quests;
    if (!quests) return;
    Listen(quests->OnQuestsUpdated, Bind<&MainMenuController::HandleQuests>(this));
    Listen(quests->OnSeasonPassUpdated, Bind<&MainMenuController::HandleQuests>(this));
    Listen(quests->OnQuestRewardClaimed, Bind<&MainMenuController::HandleRewardClaimed>(this));
    Listen(quests->OnSeasonPassRewardClaimed, Bind<&MainMenuController::HandleRewardClaimed>(this));
    Listen(quests->OnAdRewardLineItemClaimed, Bind<&MainMenuController::HandleQuests>(this));
    Listen(_services->Player->AdRewardLine, Bind<&MainMenuController::HandleAdRewardLine>(this));
}

void MainMenuController::OnWindowWillHide() {
    // The chest blocks hold subscriptions and services of their own, which they let go of in these
    // calls.
    Shown().ChestPanel->Destroy();
    Shown().FreeChest->Hide();
    Shown().SpecialOffer->Unsetup();
    _journalQueue->Stop(true);
}

void MainMenuController::OnPageFocus() {
    // HandleUnviewedNews reads this flag to tell whether news may go to the popup.
    _isFocused = true;
    _journalQueue->Start();
    if (_services->Journal) _services->Journal->StartListeningNews();
    MetaPageController::OnPageFocus();
}

void MainMenuController::OnPageFocusLost() {
    _isFocused = false;
    // Messages that still wait are dropped and not kept for the next focus.
    _journalQueue->Stop(true);
    if (_services->Journal) _services->Journal->StopListeningNews();
}

// ---- Windows ----

void MainMenuController::HandlePlay(UIButton&) {
    Track(*_services, "home_play");
    ShowRoomMenu();
}

void MainMenuController::ShowRoomMenu() {
    using namespace Game::Vocabulary;
    const auto& coreLoop = _services->CoreLoop;
    const bool isFull =
        _services->Player->WinChestList.Get().OrEmpty().size() >= Game::Constants::MAX_WIN_CHEST_SLOT_COUNT;
    // The warning is given once: the alert kept in this controller marks it, and so does the flag
    // in the core loop, which does not depend on this controller. The first tap with full slots
    // brings the alert, and the next one opens the room menu at once, whatever the answer was.
    const bool isTold = _noSpaceForWinChest || (coreLoop && coreLoop->IsNoSpaceForChestWasShowed.Get());
    if (!isFull || isTold) return Open(_roomMenu, WindowLayer::Normal);

    // Kept as a member because the answer has to hide it, and because its presence marks the
    // warning as given.
    _noSpaceForWinChest = Make<BaseAlertWindowController>("OH NO!\nBOX SLOTS ARE FULL",
                                                          "You can’t earn more\nBoxes from matches.\nPlay anyway?");
    _noSpaceForWinChest->AddButton(HSVButtonType::Red, std::string(DONT_PLAY_LABEL),
                                   Bind(this, [this] { HandleSpaceWarningAnswer(false); }));
    _noSpaceForWinChest->AddButton(HSVButtonType::Green, std::string(PLAY_ANYWAY_LABEL),
                                   Bind(this, [this] { HandleSpaceWarningAnswer(true); }));
    _noSpaceForWinChest->SwitchWarningSign(true);
    Open(_noSpaceForWinChest, WindowLayer::Blocker);
    if (coreLoop) coreLoop->IsNoSpaceForChestWasShowed.Set(true);
    Track(*_services, "chest_slots_full_popup_show");
}

// Both answers close the alert; the one against playing ends there and leaves the player on the
// page.
void MainMenuController::HandleSpaceWarningAnswer(bool isPlaying) {
    WindowsPool::Instance().HideWindow(_noSpaceForWinChest);
    if (isPlaying) Open(_roomMenu, WindowLayer::Normal);
}

void MainMenuController::HandleSeasonPass(UIButton&) {
    Track(*_services, "home_rewards", {{"button_state", Shown().SeasonPass->QuestBtnState}});
    // One window serves this button and the quest button, so the section is set before each
    // opening. Otherwise the window would keep the one from the last tap.
    _questWindow->InitialSection = QuestWindowController::SectionType::SeasonPass;
    Open(_questWindow, WindowLayer::High);
}

void MainMenuController::HandleQuest(UIButton&) {
    Track(*_services, "mm_quests");
    _questWindow->InitialSection = QuestWindowController::SectionType::Quests;
    Open(_questWindow, WindowLayer::High);
}

void MainMenuController::HandleProfile(UIButton&) {
    Track(*_services, "mm_profile");
    Open(_profileWindow, WindowLayer::High);
    _profileWindow->ShowOwnProfile(ProfileMenuController::ProfileShowSource::mm);
}

void MainMenuController::HandleWheel() {
    const auto rewards = _services->Player->WheelOfFortuneRewards.Get();
    Track(*_services, "mm_spin", {{"spin_type", rewards ? rewards->SpinnerType : SpinnerType::None}});
    ShowWheelOfFortuneWindow();
}

Ref<BaseController> MainMenuController::ShowWheelOfFortuneWindow() {
    Open(_wheelWindow, WindowLayer::High);
    // If the window is not active after the request, the caller gets none and can tell that it did
    // not open.
    return _wheelWindow->IsActive() ? _wheelWindow : nullptr;
}

void MainMenuController::ShowOfferWindow(const Callback<>& onClose) {
    Shown().SpecialOffer->TryShowOfferWindow(onClose);
}

void MainMenuController::ShowLastMatchReward(const Callback<>& callback) {
    const auto flow = Make<MatchResultFlowController>(_services->Player, _objectProvider);
    // The flow gets the play button, the fame bar and the callback before it is shown.
    flow->Setup(Shown().BtnPlay->Host(), Shown().BarFame->Host(), callback);
    Open(flow, WindowLayer::Blocker);
}

Ref<UIButton> MainMenuController::GetPlayButton() const { return Shown().BtnPlay.Lock(); }

// ---- What the buttons show ----

void MainMenuController::HandleQuests() {
    // The two marks exclude each other, and something to collect goes first: with one finished
    // quest and one not yet seen, the check mark shows and the mark for new quests stays off.
    const auto& quests = _services->Quests;
    if (!IsGuided(*_services)) Shown().SeasonPass->UpdateRewardButton();
    const bool canCollect = quests && (quests->HasAnyCompletedQuests() || quests->HasAnyRewardForAds());
    Shown().ObjQuestCheckmark->SetActive(canCollect);
    Shown().ObjNewQuest->SetActive(!canCollect && quests && quests->HasUnviewedQuests());
}

void MainMenuController::UpdateProfileBadge() {
    const auto& visuals = _services->Visuals;
    const auto& journal = _services->Journal;
    // Either reason is enough: an avatar window not shown yet or unviewed news. A missing module
    // gives no reason.
    Shown().ObjAvatarDot->SetActive((visuals && !visuals->IsAvatarWindowShowed()) ||
                                    (journal && journal->HasUnviewedNews().Get()));
}

void MainMenuController::HandleUnviewedNews(bool) {
    // News is claimed only while the page has the focus and no other window is in front; otherwise
    // it stays unviewed and the dot points to it. The badge is updated after the claim, so it goes
    // by what is left.
    if (_isFocused && WindowsPool::Instance().FocusedWindow().Get() == this)
        for (const auto& news : _services->Journal->ClaimUnviewedMessages()) _journalQueue->Push(news);
    UpdateProfileBadge();
}

void MainMenuController::HandleAvatar(const Text& avatarId) {
    // An id without an entry keeps the picture that is there.
    if (const auto* avatar = Game::LocalConfigHolder::Default()->VisualPlayerConfig->GetAvatarData(avatarId))
        Shown().ImgAvatar->SetSource(avatar->AvatarTexture);
}

void MainMenuController::HandleOffers(const Ref<Shared::Messages::Models::PlayerSharedSpecialOffers>&) {
    // The message is not read. The player's data is asked instead, so the first call and the later
    // events give the same result.
    const bool hasOffer = _services->Player->SpecialOffersData.HasAnyOfferToShow();
    Shown().SpecialOffer->Host().SetActive(hasOffer);
    if (hasOffer) Shown().SpecialOffer->UpdateBtnVisual();
}

bool MainMenuController::CanShowWheelOfFortune() const {
    // The context tutorials have to be completed and the main one ended; without a tutorial module
    // the second condition holds.
    if (!ContextTutorialHelper::AreAllCompleted()) return false;
    return !_services->Tutorial || _services->Tutorial->IsEnded();
}

void MainMenuController::HandleWheelRewards(
    const Ref<Shared::Messages::WheelOfFortune::Requests::GetSpinnerItemsResponse>& rewards) {
    // Asked anew whenever rewards arrive, so the wheel can appear once the tutorials are over.
    Shown().Wheel->Host().SetActive(CanShowWheelOfFortune());
    Shown().Wheel->Setup(rewards ? rewards->SpinnerType : SpinnerType::None);
}

void MainMenuController::SetupFameProgress() {
    const FameProgress progress = GetFameProgress(*_services->Player);
    UIProgressBarView& bar = *Shown().BarFame;
    bar.SetStatusTitle(progress.Heading.OrEmpty() + progress.Target.OrEmpty());
    bar.SetProgressTitle(UIUtils::KiloFormatWithoutSpace(float(progress.Current)) + "/" +
                         UIUtils::KiloFormatWithoutSpace(float(progress.Range)));
    if (progress.HasNewLevel) Track(*_services, "fame_lvlup");
    // After a match that was told already, a new level or a gain larger than the bar covers, the
    // bar goes straight to its place.
    if (!progress.IsAnimated) return bar.SetProgress(progress.To);

    constexpr float DelaySeconds = 0.5f, MoveSeconds = 0.2f;
    // The old value stands during the delay, so the movement starts from what the player sees.
    bar.SetProgress(progress.From);
    // The call runs after this method has returned, so progress goes in as a copy. MoveSeconds is
    // constexpr and needs no capture.
    Director::Instance().StateScheduler().Schedule(Bind(&bar,
                                                        [&bar, progress] {
                                                            const auto values = bar.Extension();
                                                            values->SetTitleType(ProgressBarTitleType::None);
                                                            // Set again right before the movement, so that it
                                                            // starts at From whatever the bar holds by then.
                                                            values->SetCurrentValue(progress.From);
                                                            values->AnimationTime = MoveSeconds;
                                                            values->AnimationType =
                                                                ProgressBarAnimationType::ConstantTime;
                                                            values->RunAnimatedProgress(progress.To);
                                                        }),
                                                   DelaySeconds);
}

}    // namespace UISystem
