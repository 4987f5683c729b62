/*
 * Holds two small scene helpers: one sets the bloom's strength by quality level, and the other
 * turns its object steadily.
 */
#include "gameplay/looks/scene_effects.h"

#include "engine/scene/time.h"

void FastMobileBloomEnabler::OnQualityChanged(Client::Quality::LevelOfQuality level) {
    if (MobileBloom) MobileBloom->Intensity = level > Client::Quality::LevelOfQuality::Low ? Intensity : 0;
}

void FastMobileBloomEnabler::Update() {
    if (!MobileBloom) return;
    const bool isShining = MobileBloom->Intensity > 0;
    // Follows the strength itself, so bloom set to zero by any code is switched off too.
    if (MobileBloom->IsEnabled() != isShining) MobileBloom->SetEnabled(isShining);
}

void Rotater::Update() {
    constexpr float DegreesPerSecond = 100;
    Angle.Y += DegreesPerSecond * Time::FrameSeconds();
    Host().SetLocalAngles(Angle);
}
