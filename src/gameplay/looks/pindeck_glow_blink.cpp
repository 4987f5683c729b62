/*
 * Runs a glow along a curve for a set time and passes it to the renderers' materials. Blink only
 * sets the time left; Update does the drawing and counts down, and calling Blink again midway
 * starts the curve anew.
 */
#include "gameplay/looks/pindeck_glow_blink.h"

#include <utility>

#include "engine/scene/scene_object.h"
#include "engine/scene/time.h"
#include "gameplay/hall/hall.h"

namespace Game {

void PindeckGlowBlink::StopBlink() {
    _time = 0;
    // Update comes here in every idle frame, so the flag limits the reset to the first one.
    if (std::exchange(_isGlowing, false)) SetGlow(0);
}

void PindeckGlowBlink::Update() {
    if (_time <= 0) return StopBlink();
    _isGlowing = true;
    // With 0.7 of 1 second left the share is 0.3, where the built curve gives 0.55.
    SetGlow(BlinkCurve.At(1 - _time / Duration));
    _time -= Time::FrameSeconds();
}

void PindeckGlowBlink::SetGlow(float glow) {
    for (const Handle<Engine::Drawn>& renderer : Renderers)
        if (renderer) renderer->OwnMaterial()->SetFloat("_BallImpact", Engine::Clamp01(glow));
}

Ref<PindeckGlowBlink> BuildPindeckGlow(SceneObject& parent) {
    const Ref<Engine::Model> glow = Gameplay::Hall::AddDeckGlow(parent);
    return glow->Host().Add<PindeckGlowBlink>([&](PindeckGlowBlink& blink) {
        blink.Renderers = {glow};
        blink.BlinkCurve = Curve::Smooth({{0, 0}, {0.12f, 1}, {0.3f, 0.55f}, {1, 0}});
    });
}

}    // namespace Game
