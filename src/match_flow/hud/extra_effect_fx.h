#pragma once

#include "foundation/sound/sound_behaviour.h"
#include "gameplay/scene/hit_blink.h"
#include "gameplay/turn/extra_effect_helper.h"
#include "match_flow/hud/cheer_word.h"

namespace Game {

/// The light and the word of a critical ball, of focus and of luck; and the flash when a ball hits pins.
class ExtraEffectFXHolder : public Component {
public:
    /// The light lies behind what the player reads, the word above all of it.
    static Ref<ExtraEffectFXHolder> Add(SceneObject& behind, SceneObject& above);

    void PlayExtraEffectFX(ExtraEffectHelper::ExtraEffectType effect);
    void StopFullScreenFX() { _charge->Host().SetActive(false); }
    void BlinkForHit() { _hit->BlinkWithDelay(0); }

private:
    void ShowFullScreenFX(Color tint);

    Handle<CheerWord> _word;
    Handle<Image> _charge;
    Handle<HitBlink> _hit;
    Handle<SoundBehaviour> _sound;
};

}    // namespace Game
