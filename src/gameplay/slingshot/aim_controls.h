#pragma once

#include <limits>

#include "engine/render/flat_sprite.h"
#include "engine/render/particles.h"
#include "engine/scene/scene_object.h"

namespace Game {

/// The arrow that grows and brightens as the swinging aim nears the middle.
class SlingshotAimArrow : public Component {
public:
    // Set by the scene.
    Handle<FlatSprite> ArrowFill;
    Handle<Engine::Drawn> GlowRenderer;
    Color FillColor, HighlightFillColor, GlowFillColor;    // outside the snap window, in its middle, there with glow
    float CenteredScale = 1, MaxDeviationScale = 0.6f;     // its length at the snap edge and at full deviation
    float MaxDeviationAngle = 45;

    void UpdateArrowVisualForAngle(float angle, float snapAngle);
    void SwitchGlow(bool isGlow);

private:
    bool _isGlow = false;
};

/// Shows where a throw would go. Each way of control has one.
class BaseAimControl : public Component {
public:
    Handle<SceneObject> MaxLoft;      // marks full power
    Handle<Particles> AimCenterFX;    // when the swing crosses the middle; may be missing

    virtual void SetRootYRotation(float) {}
    virtual void SetAimYRotation(float, float) {}    // the swing, and the aim itself
    virtual void UpdateArrowVisualForAngle(float angle, float snapAngle);
    virtual void SwitchGlow(bool) {}

    void SwitchState(bool isEnabled) { Host().SetActive(isEnabled); }
    void SwitchMaxLoft(bool isEnabled) { MaxLoft->SetActive(isEnabled); }
    Vector3 GetPosition() const { return Host().Position(); }

    void OnActivated() override { _previousAimAngle = NoAngle; }

private:
    static constexpr float NoAngle = std::numeric_limits<float>::lowest();
    float _previousAimAngle = NoAngle;
};

/// An arrow that lies on the lane.
class DefaultAimControl : public BaseAimControl {
public:
    Handle<SceneObject> ArrowRoot, AimRoot;
    Handle<SlingshotAimArrow> AimArrow;

    void SetRootYRotation(float angle) override;
    void SetAimYRotation(float angle, float directionAngle) override;
    void UpdateArrowVisualForAngle(float angle, float snapAngle) override;
    void SwitchGlow(bool isGlow) override { AimArrow->SwitchGlow(isGlow); }
};

/// An arrow that stands upright.
class OrvAimControl : public BaseAimControl {
public:
    Handle<SceneObject> Root, Arrow;

    void SetRootYRotation(float angle) override;
    void SetAimYRotation(float angle, float directionAngle) override;
};

}    // namespace Game
