#pragma once

#include "engine/animation/tween.h"
#include "engine/render/particles.h"
#include "foundation/sound/sound_behaviour.h"
#include "match_flow/hud/cheer_word.h"
#include "match_rules/records/throw_result.h"

namespace Game {

/// A word for each throw, with sound, light and, when it is deserved, confetti over the pins.
class GameResultFXHolder : public Component {
public:
    static Ref<GameResultFXHolder> Add(SceneObject& parent);

    /// Once after each throw, also after one that nobody cheers.
    Event<> OnFXEnded;

    /// Without a throw the time has run out.
    void PlayThrowResultFX(Shared::Messages::ThrowResult result, int pinsDown, bool wasThrown = true);
    void PlayTowerClearedFX();
    bool IsAnimated() const { return _timeToEnd > 0; }

    void Update() override;

private:
    void LightUp(Color tint, float seconds);    // the hall, with confetti
    void Shine(Color tint, float seconds);
    void Flash(Color tint);

    Handle<CheerWord> _word;
    Handle<Engine::Glow> _flash;
    Handle<Engine::Glow> _shine;    // on the lane
    Handle<Particles> _confetti;
    Handle<SoundBehaviour> _sound;
    float _shineSeconds = 1, _shineLeft = 0;
    float _timeToEnd = 0;
};

}    // namespace Game
