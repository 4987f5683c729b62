#pragma once

#include "common/services.h"
#include "match_flow/chat/emoji_chat_output.h"
#include "match_flow/chat/emoji_chat_player_input.h"
#include "match_flow/hud/extra_effect_fx.h"
#include "match_flow/hud/fame_monitor.h"
#include "match_flow/hud/fame_point_fx.h"
#include "match_flow/hud/frame_monitor.h"
#include "match_flow/hud/game_result_fx.h"
#include "match_flow/hud/opponent_turn_notice.h"
#include "match_flow/hud/pin_monitor.h"
#include "match_flow/hud/player_monitor.h"
#include "match_flow/hud/speed_streaks.h"
#include "match_flow/hud/turn_notifier.h"
#include "match_flow/hud/tutorial_fame_ingame.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"

class BallSelectMenu;

namespace Game {
class Lifts;
class SlingshotModule;
}    // namespace Game

namespace UISystem {

class ProfileMenuController;
class WayOut;

/// All that one sees and touches over the lane.
class InGameView : public BaseView {
public:
    ELEMENTS((BtnSettings, UIButton), (BtnSkipOpponent, UIButton), (FameLesson, Game::TutorialFameIngame))
    void LayOut(SceneObject& root);

    Handle<Game::Lifts> Monitors;    // all that tells how the match stands
    Handle<Game::SlingshotModule> Slingshot;
    Handle<BallSelectMenu> BallSelect;
    Handle<Game::FrameMonitorScreen> FrameMonitor;
    Handle<Game::PinMonitorScreen> PinMonitor;
    Handle<Game::PlayerMonitorScreen> PlayerMonitor;
    Handle<Game::TurnNotifier> TurnNotifier;
    Handle<Game::GameplayFamePointModule> FamePointModule;
    Handle<Game::FamePointFXHolder> FamePointFX;
    Handle<Game::GameResultFXHolder> GameResultFX;
    Handle<Game::ExtraEffectFXHolder> ExtraEffects;
    Handle<Game::SpeedStreaks> Streaks;
    Handle<Game::InGameEmojiChatPlayerInput> InGameChatPlayerInput;
    Handle<Game::InGameEmojiChatOutput> InGameChatOutput;
    Handle<Game::OpponentTurnController> OpponentTurn;
    Handle<SoundBehaviour> Sound;

    /// Nothing is counted, nobody chats, and there is nowhere to leave to.
    void ShowLaneOnly();
};

/// The screen of a match on the lane. Its opener reaches what it needs through Shown().
class InGameController : public BaseController {
public:
    using ShortPlayerData = Shared::Messages::Models::ShortPlayerData;

    explicit InGameController(const Ref<Client::Services>& services);
    ~InGameController() override;

    Event<> OnMatchLeave;    // the player is sure of it

    InGameView& Shown() const { return LocalView<InGameView>(); }
    void SetPlayersData(std::vector<Ref<ShortPlayerData>> cards) { _cards = std::move(cards); }
    void StartGame();
    void EndGame();
    void TurnStarted(bool isPlayerTurn);
    void SwitchOpponentTurn(bool isOpponentTurn);    // the lane is not for touching
    void SwitchProfileAvailable(bool canShowProfile);

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    void ShowSettings(UIButton&);
    void Leave() { OnMatchLeave.Raise(); }
    void CloseAll();
    void HandleProfileClicked(const Text& playerId);
    void OnAimEnded() { Shown().PlayerMonitor->StopTimer(); }

    const Ref<Client::Services> _services;
    Ref<WayOut> _wayOut;
    Ref<ProfileMenuController> _profile;
    std::vector<Ref<ShortPlayerData>> _cards;
    bool _canShowProfile = false;
};

}    // namespace UISystem
