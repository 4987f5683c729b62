#pragma once

#include "engine/render/bloom.h"
#include "engine/scene/scene_object.h"
#include "foundation/quality/quality_controls.h"

/// Lets bright things shine, and switches that off where they do not: on weak devices.
class FastMobileBloomEnabler : public Client::Quality::QualityControl {
public:
    Handle<Engine::Bloom> MobileBloom;
    float Intensity = 0.5f;

    void Update() override;

protected:
    void OnQualityChanged(Client::Quality::LevelOfQuality level) override;
};

/// Spins about the upright axis.
class Rotater : public Component {
public:
    Vector3 Angle;    // degrees

    void OnFirstFrame() override { Angle = Host().LocalAngles(); }
    void Update() override;
};
