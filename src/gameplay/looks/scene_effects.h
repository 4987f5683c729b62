#pragma once

#include "engine/render/bloom.h"
#include "engine/scene/scene_object.h"
#include "foundation/quality/quality_controls.h"
#include "gameplay/scene/view_helpers.h"
#include "ui/framework/controls/button.h"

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

class ComixIntro;

/// The comic's controls, on a root of its scene.
class ComixUI : public Component {
public:
    Handle<::ComixIntro> ComixIntro;
    Handle<UISystem::UIButton> BtnContinue, BtnSkip;
    Handle<SceneObject> ObjSkipExplainRoot;
    std::vector<std::vector<Handle<SceneObject>>> Steps;    // what each one adds to the page
    int Step = 0;                                           // the first is the intro

    void Advance();
};

/// The comic of the first visit: goes away two seconds after its text has been written.
class ComixIntro : public Component {
public:
    Callback<> OnHide;
    Handle<TextTyping> Typing;

    void OnCreated() override;
    void OnTypeEnded() { StartRoutine(Hide()); }

private:
    Routine Hide();
};
