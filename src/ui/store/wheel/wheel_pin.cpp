#include "ui/store/wheel/wheel_pin.h"

#include <utility>

#include "engine/math/random.h"
#include "engine/scene/catalogue.h"
#include "engine/scene/time.h"
#include "foundation/sound/sound_behaviour.h"
#include "ui/store/wheel/wheel_roll.h"

namespace UISystem {

/// At full speed the knobs pass faster than one hears.
void WheelPin::Follow(float degrees) {
    constexpr float Shortest = 0.05f;    // seconds between two clicks
    constexpr const char* Clicks[] = {"Assets/sounds/wheel_pin_1.ogg", "Assets/sounds/wheel_pin_2.ogg",
                                      "Assets/sounds/wheel_pin_3.ogg"};
    const int knobs = int(degrees / WheelRoll::SegmentDegrees + 0.5f);
    const bool isHit = std::exchange(_passedKnobs, knobs) != knobs;
    Host().SetLocalAngles({0, 0, isHit ? -14.0f : 0.0f});
    if (!isHit || _sinceClick < Shortest) return;
    _sinceClick = 0;
    const float volume = 0.35f + 0.15f * float(Random::Below(4));
    Host().GetOrAdd<SoundBehaviour>()->PlayOneShot(Engine::Catalogue::Load<AudioClip>(Clicks[_clicks++ % 3]), volume);
}

void WheelPin::Rest() {
    _passedKnobs = 0;
    Host().SetLocalAngles({});
}

void WheelPin::Update() { _sinceClick += Engine::Time::FrameSeconds(); }

}    // namespace UISystem
