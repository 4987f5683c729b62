#pragma once

#include "engine/ui/image.h"
#include "foundation/state/subscriptions.h"
#include "gameplay/slingshot/touch_control.h"

namespace Game {

/// Shows a signed value as a bar that fills to either side, with a knob at its end.
class ReleaseBar : public Component {
public:
    Handle<Image> PositiveSide, PositiveBack, NegativeSide, NegativeBack;
    Handle<SceneObject> Knob;

    void SetMaxValue(float progress);    // first
    void SetValue(float signedProgress);
    /// From end to end, if all of it could be reached: the little spin of a first ball takes up nearly half of the
    /// bar, or nobody would see it change.
    float StretchedWidth() const { return Rectangle::On(Host())->Width() * _stretch; }

private:
    float _stretch = 1;
};

/// The two pads below the ball: one turns the aim, the other spins the ball.
class SlingshotControlHolder : public Component {
public:
    // Set by the scene.
    Handle<Utilities::TouchControl> DirectionControl, TwistControl;
    Handle<ReleaseBar> TwistBar;

    Event<> OnAnyControlStarted;
    Event<float> OnDirectionProgressChanged;
    Event<float> OnTwistProgressChagned;
    Event<> OnAllControlStopped;

    bool IsAnyControlActive() const { return _activeControlsCount > 0; }
    bool IsPlayerTurn() const { return _isPlayerTurn; }

    // Pads show only on the player's turn, while they are enabled as a whole and by themselves.
    void SetPlayerTurn(bool isPlayerTurn) { Switch(_isPlayerTurn, isPlayerTurn); }
    void SwitchControl(bool isEnabled) { Switch(_isControlsEnabled, isEnabled); }
    void SwitchTwistControl(bool isEnabled) { Switch(_isTwistEnabled, isEnabled); }
    void SwitchDirectionControl(bool isEnabled) { Switch(_isDirectionEnabled, isEnabled); }
    void SwitchTwistLogic(bool isEnabled) { _isTwistLogicEnabled = isEnabled; }    // whether its moves are passed on

    /// The spin that the tutorial asks for then fills the whole pad.
    bool ShouldModifyTwistToMax = false;

    void SetTwistMask(float positive, float negative);
    void SetDirectionProgress(float progress);
    void SetTwistProgress(float current, float max);
    void ResetControls();
    void SetupPosition(Vector2 ball);    // in the slingshot's rectangle

    void OnActivated() override;
    void OnDeactivated() override { _heard.End(); }

private:
    void Switch(bool& flag, bool isOn);
    void UpdateControlVisibility();
    void OnStarted();
    void OnEnded();
    void OnDirectionMoved(Vector2 progress) { OnDirectionProgressChanged.Raise(progress.X); }
    void OnTwistMoved(Vector2 progress);
    void ShowTwist(float current, float max);

    int _activeControlsCount = 0;
    bool _isTwistEnabled = true, _isDirectionEnabled = true, _isTwistLogicEnabled = true;
    bool _isControlsEnabled = false, _isPlayerTurn = false;
    float _twistModifierToMax = 1;
    Subscriptions _heard;    // of the pads
};

}    // namespace Game
