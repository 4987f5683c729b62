#pragma once

#include "engine/animation/animator.h"
#include "foundation/scheduling/game_timer.h"
#include "foundation/sound/sound_behaviour.h"
#include "gameplay/ball/ball_button.h"
#include "gameplay/ball/ball_description_panel.h"
#include "gameplay/replay/replay_command_provider.h"
#include "gameplay/slingshot/slingshot_mode.h"
#include "gameplay/turn/extra_effect_helper.h"
#include "match_rules/records/short_player_data.h"

namespace Client {
class EntityTemplatesHolder;
}
namespace Game {
class Ball;
class SlingshotModule;
}    // namespace Game

/// The rack of balls that slides in before each throw. It also shows what the opponent picked.
class BallSelectMenu : public Component,
                       public Replayer::IReplayCommandSender,
                       public Replayer::IReplayCommandReceiver {
public:
    using MatchBallState = Shared::Messages::Models::ShortPlayerData::PlayerRackspotState::MatchBallState;

    static constexpr float RackHeight = 760;

    // Set by the scene.
    Handle<UIButton> BtnBallSelect;
    Handle<BallDescriptionPanel> PlayerDescriptionPanel, OpponentDescriptionPanel;
    std::vector<Handle<BallButton>> BallButtons;
    Handle<Label> Title, LblExtraEffect;
    Handle<SceneObject> OjbHelpHand;
    Handle<Animator> PresetMonitorAnimator;    // of the rack
    Handle<SoundBehaviour> Sound;

    Event<int> BallChanged;                  // a ball was picked
    Event<bool> OnBallSelectChanged;         // the rack begins to open or close
    Event<bool> OnBallSelectMenuSwitched;    // it has opened or closed

    void Init(const Ref<Game::Ball>& ball, const Ref<Client::EntityTemplatesHolder>& templateHolder,
              const Ref<Game::SlingshotModule>& slingshot);
    void Setup(const std::vector<Ref<MatchBallState>>& balls, bool isPlayerTurn);

    void SwitchState(bool isEnabled);
    void SwitchBallSelect(bool shouldShow);    // opens or closes the rack
    void SelectBall(int index);
    void SetupGameplayPanel(const Text& id, std::int32_t level);
    void ShowCriticalEffect(int index);
    /// Tells the player what the effect that he has just got does.
    void ExplainExtraEffect(Game::ExtraEffectHelper::ExtraEffectType effect);

    void ApplyCommand(const Ref<Replayer::ReplayCommand>& command) override;

    void OnDeactivated() override;

private:
    Ref<Sprite> IconOf(const Text& ballId) const;
    void PlaceButtons(const std::vector<Ref<MatchBallState>>& balls);
    Routine OpenRack();
    Routine CloseRack();
    void ToggleRack(UIButton&) { SwitchBallSelect(!_isPresetShowed); }
    void OnBallClicked(UIButton& button);
    void Select(int index);
    void SetIngamePanelEnable(bool isEnabled);
    void RefreshSelectButton();
    void OnSlingshotMode(Core::SlingshotMode mode);
    void OnTouchStarted();
    void OnTouchEnded();
    void ShowHelpHand() { OjbHelpHand->SetActive(true); }
    void Send(Shared::Messages::ReplayCommandType type, List<float> parameters);

    std::vector<Vector2> _places;    // of the buttons, from left to right
    Handle<BallDescriptionPanel> _activeBallDescriptionPanel;
    bool _isPresetShowed = false;    // the rack is open
    bool _isModuleEnabled = true;
    int _selectedBallIndex = -1;
    bool _isAnyControlInTouch = false;
    bool _isPlayerTurn = false;
    Handle<Client::EntityTemplatesHolder> _templateHolder;
    Handle<Game::SlingshotModule> _slingshot;
    Ref<GameTimer> _helpTimer;
    RoutineHandle _rackRoutine;
};
