#pragma once

#include <functional>

#include "engine/core/describe.h"

/// Lets the phone shake in the player's hand, if he wants it.
namespace Vibration {

/// The patterns that phones have ready.
ENUM(PresetType, std::int32_t, Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact,
     RigidImpact, SoftImpact)

/// What shakes. A machine without such a thing has none.
struct Device {
    std::function<void()> Vibrate;
    std::function<void(PresetType)> Play;
    std::function<void(float intensity, float sharpness, float seconds)> PlayConstant;    // the first two 0…1
};
void SetDevice(Device device);

extern bool Enable;    // the player's choice

void Vibrate(bool hard);
void Taptic(PresetType preset);
void ContinuousTaptic(float intensity, float sharpness, float seconds);

}    // namespace Vibration
