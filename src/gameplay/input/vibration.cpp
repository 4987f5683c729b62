/*
 * Hands each request to shake to the matching function of the current device, and drops it while
 * Enable is off.
 */
#include "gameplay/input/vibration.h"

#include <utility>

namespace Vibration {
namespace {

Device g_device;

// Calling an empty std::function throws, so a pattern that the device lacks has to be stopped
// here.
template <class Do, class... Args>
void Ask(const Do& action, Args... args) {
    if (Enable && action) action(args...);
}

}    // namespace

bool Enable = true;

void SetDevice(Device device) { g_device = std::move(device); }

void Vibrate(bool hard) { hard ? Ask(g_device.Vibrate) : ContinuousTaptic(1, 0.8f, 0.3f); }
void Taptic(PresetType preset) { Ask(g_device.Play, preset); }
void ContinuousTaptic(float intensity, float sharpness, float seconds) {
    Ask(g_device.PlayConstant, intensity, sharpness, seconds);
}

}    // namespace Vibration
