/*
 * Builds the match screen over the lane and controls it. LayOut places controls, monitors, chat
 * and effects and fills the view's handles, through which the match code reaches them. The
 * controller makes the leave dialog and attaches its listeners when the window is shown, and
 * closes and drops what was opened when it hides. Profiles open only while _canShowProfile is set;
 * the turn code switches it, and taking it away also closes a profile that is open.
 */
#include "match_flow/windows/ingame_window.h"

#include "gameplay/ball/ball_select_content.h"
#include "gameplay/ball/ball_select_menu.h"
#include "gameplay/slingshot/skip_opponent_turn_button.h"
#include "gameplay/slingshot/slingshot_content.h"
#include "integrations/track.h"
#include "match_flow/hud/lifts.h"
#include "match_flow/windows/way_out.h"
#include "player/player_data.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/profile/profile_window.h"

using namespace Kit;

namespace UISystem {
namespace {

/// Where the opponent speaks. On the player's turn there is no button, and the pins are to be seen below.
constexpr Vector2 BelowSkip{800, 480}, BelowScore{800, 344};

}    // namespace

void InGameView::LayOut(SceneObject& root) {
    constexpr Color dusk = Color::FromHex(0x170a30);
    // The tint loses half its strength by 0.08 of the way and is gone at 0.18, so the rest of the
    // lane stays clear.
    AddTint(root, {{0, dusk.WithAlpha(0.5f)}, {0.08f, dusk.WithAlpha(0.25f)}, {0.18f, dusk.WithAlpha(0)}});
    Streaks = AddLayer(root, "Streaks").Add<Game::SpeedStreaks>();
    // Added ahead of the slingshot and the sheets, though it is only handed to ExtraEffects near
    // the end of the layout.
    SceneObject& light = AddLayer(root, "Light");
    Slingshot = Game::SlingshotContent::BuildOnScreen(root);
    BallSelect = BuildBallSelectMenu(root);
    BallSelect->SwitchState(false);
    OpponentTurn = Game::OpponentTurnController::Add(root);

    SceneObject& sheet = AddSheet(root, Edge::Top);
    Monitors = sheet.Add<Game::Lifts>([](Game::Lifts& lifts) {
        lifts.Height = 400;
        lifts.FadesAbove = true;
    });
    FrameMonitor = Game::FrameMonitorScreen::Add(sheet);
    PlayerMonitor = Game::PlayerMonitorScreen::Add(sheet);
    FamePointModule = Game::GameplayFamePointModule::Add(sheet, AddSheet(root, Edge::Middle));
    PinMonitor = Game::PinMonitorScreen::Add(sheet, {866, 362, 190, 206});
    FrameMonitor->AddFlights(sheet);
    // These take the panels of FamePointModule and PinMonitor, so both have to be made before this
    // point.
    FrameMonitor->AddBelow(FamePointModule->Panel());
    FrameMonitor->AddBelow(PinMonitor->Host());
    BtnSettings = AddSignButton(sheet, {498, 62, 84, 84}, Blue, "UI/Icons/gear");
    InGameChatPlayerInput =
        Game::InGameEmojiChatPlayerInput::Add(sheet, {908, 610}, AddSheet(root, Edge::Bottom), 1500);
    // It reaches from 378 to 462 in height, so the opponent's words at BelowSkip, 480, come just
    // under it.
    BtnSkipOpponent = AddButton(sheet, {500, 378, 350, 84}, Violet, "Skip opponent replays");
    BtnSkipOpponent->Caption->SetSize(28);    // its other words are longer
    BtnSkipOpponent->Host().Add<Game::SkipOpponentTurnButton>(
        [this](Game::SkipOpponentTurnButton& skip) { skip.Button = BtnSkipOpponent; });
    // Hidden until SwitchOpponentTurn finds an opponent to wait for.
    BtnSkipOpponent->Host().SetActive(false);
    InGameChatOutput = Game::InGameEmojiChatOutput::Add(sheet, {120, 480}, BelowScore);
    TurnNotifier = Game::TurnNotifier::Add(sheet);
    FamePointFX = Game::FamePointFXHolder::Add(root);
    ExtraEffects = Game::ExtraEffectFXHolder::Add(light, root);
    GameResultFX = Game::GameResultFXHolder::Add(root);
    FameLesson = Game::TutorialFameIngame::Add(root);
    Sound = root.Add<SoundBehaviour>();
}

// Only switches the hosts off: the parts still exist, so turn code can go on reaching them through
// the handles. Nothing in this class switches them on again.
void InGameView::ShowLaneOnly() {
    for (SceneObject* part : {&PlayerMonitor->Host(), &FrameMonitor->Host(), &PinMonitor->Host(),
                              &FamePointModule->Host(), &InGameChatPlayerInput->Host(), &BtnSettings->Host()})
        part->SetActive(false);
}

InGameController::InGameController(const Ref<Client::Services>& services) : _services(services) {}
InGameController::~InGameController() = default;

void InGameController::OnWindowDidShow() {
    _canShowProfile = false;
    // A new one for each showing, since OnWindowWillHide drops it. ShowSettings uses it unchecked
    // and relies on being called between the two.
    _wayOut = Make<WayOut>(_services,
                           "You are about to waste your \nSilver and Rating.\n\nAre you sure you want\nto leave a "
                           "match?\n");
    Listen(_wayOut->OnLeave, Bind<&InGameController::Leave>(this));
    Listen(Shown().BtnSettings->Command().OnClick(), Bind<&InGameController::ShowSettings>(this));
    Listen(Shown().Slingshot->OnAimEnded, Bind<&InGameController::OnAimEnded>(this));
    Listen(Shown().PlayerMonitor->OnProfileClick, Bind<&InGameController::HandleProfileClicked>(this));
}

void InGameController::OnWindowWillHide() {
    // Has to come before the two are dropped, because it closes them through these same members.
    CloseAll();
    _wayOut = nullptr;
    _profile = nullptr;
}

/// Whatever the player has opened over the match.
void InGameController::CloseAll() {
    SwitchProfileAvailable(false);
    if (_wayOut) _wayOut->Close();
}

/// Until now only the hall was to be seen.
void InGameController::StartGame() {
    Shown().Monitors->SwitchTo(false);
    Shown().Sound->Play(SoundTypes::IngameWelcome, false);
}
void InGameController::EndGame() {
    CloseAll();    // nobody can leave any more
    Shown().BallSelect->SwitchState(false);
    Shown().Monitors->SwitchTo(true);
}

void InGameController::TurnStarted(bool isPlayerTurn) {
    Shown().Sound->Play(isPlayerTurn ? SoundTypes::PlayerTurn : SoundTypes::OpponentTurn, false);
}

void InGameController::SwitchOpponentTurn(bool isOpponentTurn) {
    // With a single card there is no opponent to wait for, so neither the notice nor the button
    // appears, even on the opponent's turn. SetPlayersData must therefore have been called before.
    const bool canWait = isOpponentTurn && _cards.size() > 1;
    Shown().OpponentTurn->Activate(canWait);
    Shown().BtnSkipOpponent->Host().SetActive(canWait);
    // Without the button the words move up from 480 to 344, which keeps them above the pin monitor
    // that begins at 362.
    Shown().InGameChatOutput->PointOpponentAt(canWait ? BelowSkip : BelowScore);
}

// ---- Profiles

void InGameController::SwitchProfileAvailable(bool canShowProfile) {
    _canShowProfile = canShowProfile;
    if (!canShowProfile && _profile && _profile->IsActive()) WindowsPool::Instance().HideWindow(_profile);
}

void InGameController::HandleProfileClicked(const Text& playerId) {
    // On the local player's turn this opens once the turn label has been shown; TurnGameState
    // closes it on entering and on leaving a turn.
    if (!_canShowProfile) return;
    for (const auto& card : _cards) {
        // An id without a card opens nothing. The profile window is made on the first click that
        // finds one and is kept until the match window hides.
        if (card->PlayerId != playerId) continue;
        if (!_profile) _profile = Make<ProfileMenuController>(_services);
        WindowsPool::Instance().ShowWindow(_profile, WindowLayer::High);
        _profile->ShowProfile(card, ProfileMenuController::ProfileShowSource::ingame);
        return;
    }
}

void InGameController::ShowSettings(UIButton&) {
    Track(*_services, "match_settings", {{"room_id", _services->Player->LastMatchData.LastPlayedRoomId}});
    _wayOut->ShowSettings();
}

namespace {
const RegisterWindow<InGameController, InGameView> window{Leaves::AtOnce};
}

}    // namespace UISystem
