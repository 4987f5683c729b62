#include "gameplay/pins/pin_behaviours.h"

#include "engine/render/material.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/time.h"

using namespace Engine;

namespace Game {
namespace {

using Shared::Messages::Configs::PinType;

constexpr float SMALL_PIN_SIZE_SCALE = 0.775f, SMALL_PIN_MASS_SCALE = 0.4f;
constexpr float BIG_PIN_SIZE_SCALE = 1.4f, BIG_PIN_MASS_SCALE = 1.6f;
constexpr float FLASH_PIN_DURATION = 3;
constexpr float GhostAlpha = 0.5f;

}    // namespace

void PinBehaviourDecorator::Prepare() {
    ++_applyCount;
    PrepareBehaviour();
}

void PinBehaviourDecorator::Reset() {
    for (; _applyCount > 0; --_applyCount) ResetBehaviour();
}

// ---- Size and mass. The inner behaviour is prepared first and reset last.

void PinBehaviourDecoratorScale::PrepareBehaviour() {
    PinBehaviourDecorator::PrepareBehaviour();
    SceneObject& object = Pin()->Host();
    object.SetLocalScale(object.LocalScale() * _pinScale);
}

void PinBehaviourDecoratorScale::ResetBehaviour() {
    SceneObject& object = Pin()->Host();
    object.SetLocalScale(object.LocalScale() / _pinScale);
    PinBehaviourDecorator::ResetBehaviour();
}

void PinBehaviourDecoratorMass::PrepareBehaviour() {
    PinBehaviourDecorator::PrepareBehaviour();
    Multiply(_pinMassScale, _centerOfMassScale);
}

void PinBehaviourDecoratorMass::ResetBehaviour() {
    Multiply(1 / _pinMassScale, 1 / _centerOfMassScale);
    PinBehaviourDecorator::ResetBehaviour();
}

void PinBehaviourDecoratorMass::Multiply(float mass, float centerOfMass) {
    Pin()->SetMass(Pin()->Mass() * mass);
    Pin()->SetCenterOfMass(Pin()->CenterOfMass() * centerOfMass);
}

// ---- Flashing

void PinBehaviourDecoratorFlash::PrepareBehaviour() {
    PinBehaviourDecorator::PrepareBehaviour();
    const Ref<Engine::Drawn> renderer = Pin()->GetRenderer();
    _matInitialShared = renderer->SharedMaterial();
    _matFlash = Make<Material>("Bowling/Pin/PinTransparent");
    _matFlash->SetMainTexture(_matInitialShared->MainTexture());
    _matFlash->SetFloat("_Metallic", 0);
    _matFlash->SetFloat("_Glossiness", 0.93f);
    _matFlash->SetFloat("_FresnelExp", 3);
    renderer->Materials = {_matFlash};

    _flashSequence = Make<Sequence>();
    _flashSequence->Times = Tween::Endless;
    _flashSequence->AppendCall(Bind<&PinBehaviourDecoratorFlash::BecomeSolid>(this))
        .Append(Fade(1))
        .AppendPause(_flashInterval)
        .AppendCall(Bind<&PinBehaviourDecoratorFlash::BecomeGhost>(this))
        .Append(Fade(GhostAlpha))
        .AppendPause(_flashInterval);
}

/// Within one frame.
Ref<Tween> PinBehaviourDecoratorFlash::Fade(float alpha) {
    const Ref<Material> material = _matFlash;
    return TweenValue<float>(
        this, [material] { return material->GetColor().A; },
        [material](float now) { material->SetColor(material->GetColor().WithAlpha(now)); }, alpha,
        Time::FrameSeconds());
}

void PinBehaviourDecoratorFlash::OnStartThrow() {
    PinBehaviourDecorator::OnStartThrow();
    _flashSequence->Restart();
}

void PinBehaviourDecoratorFlash::OnEndThrow() {
    _flashSequence->Pause();
    PinBehaviourDecorator::OnEndThrow();
}

void PinBehaviourDecoratorFlash::ResetBehaviour() {
    _flashSequence->Rewind();
    _flashSequence->Kill();
    Pin()->GetRenderer()->Materials = {_matInitialShared};
    BecomeSolid();
    PinBehaviourDecorator::ResetBehaviour();
}

void PinBehaviourDecoratorFlash::BecomeSolid() {
    Pin()->SwitchTrigger(false);
    Pin()->SwitchKinematic(false);
    OnStateChanged.Raise(PinIndex(), true);
}

void PinBehaviourDecoratorFlash::BecomeGhost() {
    Pin()->SwitchKinematic(true);
    Pin()->SwitchTrigger(true);
    OnStateChanged.Raise(PinIndex(), false);
}

// ---- The pins of a throw

void PinBehaviourModule::Prepare(const List<PinType>& pinTypes) {
    _behaviours.clear();
    _flashBehaviours.clear();
    int index = -1;
    for (const Ref<Pin>& pin : _pinHolder->GetPins()) {
        ++index;
        if (pin->IsSleeping()) continue;
        const Ref<IPinBehaviour> behaviour = MakeBehaviour(pin, index, pinTypes[index]);
        _behaviours.push_back(behaviour);
        if (const auto flash = behaviour.As<PinBehaviourDecoratorFlash>()) _flashBehaviours.push_back(flash);
    }
    for (const auto& behaviour : _behaviours) behaviour->Prepare();    // only now: a type may have been missing
}

Ref<IPinBehaviour> PinBehaviourModule::MakeBehaviour(const Ref<Pin>& pin, int index, PinType type) {
    const auto resized = [](Ref<IPinBehaviour> behaviour, float size, float mass) {
        return Make<PinBehaviourDecoratorMass>(Make<PinBehaviourDecoratorScale>(std::move(behaviour), size), mass,
                                               size);
    };
    Ref<IPinBehaviour> behaviour = Make<PinBehaviour>(pin, index);
    if (type == PinType::SmallPin || type == PinType::SmallFlashPin)
        behaviour = resized(behaviour, SMALL_PIN_SIZE_SCALE, SMALL_PIN_MASS_SCALE);
    if (type == PinType::BigPin || type == PinType::BigFlashPin)
        behaviour = resized(behaviour, BIG_PIN_SIZE_SCALE, BIG_PIN_MASS_SCALE);
    if (type == PinType::StandartFlashPin || type == PinType::SmallFlashPin || type == PinType::BigFlashPin)
        behaviour = Make<PinBehaviourDecoratorFlash>(behaviour, FLASH_PIN_DURATION);
    return behaviour;
}

void PinBehaviourModule::OnStartThrow() {
    for (const auto& behaviour : _behaviours) behaviour->OnStartThrow();
    for (const auto& flash : _flashBehaviours)
        flash->OnStateChanged.Attach(Bind<&PinBehaviourModule::TellFlashState>(this));
}

void PinBehaviourModule::OnEndThrow() {
    for (const auto& behaviour : _behaviours) behaviour->OnEndThrow();
    for (const auto& flash : _flashBehaviours)
        flash->OnStateChanged.Detach(Bind<&PinBehaviourModule::TellFlashState>(this));
}

void PinBehaviourModule::Reset() {
    for (const auto& behaviour : _behaviours) behaviour->Reset();
    _behaviours.clear();
    _flashBehaviours.clear();
}

}    // namespace Game
