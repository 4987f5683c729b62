#pragma once

#include "engine/animation/tween.h"
#include "engine/render/graphics.h"

/// Blurs the edges of the picture in the direction of flight while a strong throw is on its way. Off until
/// the first throw, and on weak devices for good.
class CustomImageEffects : public Engine::ImageEffect {
public:
    static constexpr float MAX_BLUR_POWER_PLAYER = 3, MAX_BLUR_POWER_OPPONENT = 1, MIN_BLUR_POWER = 0;

    std::string shader = "Effects/MotionBlur";
    float motionBlurPower = 0;            // 0…5
    float motionBlurOffset = 0.001f;      // 0.001…0.3
    float motionBlurScreenFade = 0.5f;    // 0…1: how much of the middle stays sharp

    void ApplyCurrentQualitySettings();
    void ChangeBlurPower(float throwPower, bool isPlayerTurn);

    void Apply(Engine::RenderTexture& source, Engine::RenderTexture* target) override;
    void OnFirstFrame() override { SetUp(); }
    void OnDestroy() override;

private:
    void SetUp();

    bool _isEnabled = true;      // the graphics level allows it
    int _prewarmedFrames = 2;    // pictures still to pass through unchanged
    Ref<Engine::RenderTexture> _copyFrame;
    Ref<Material> _material;
    Engine::Matrix _previousVP{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
    Ref<Tween> _change;
};
