#pragma once

#include <vector>

#include "engine/animation/tween.h"
#include "gameplay/pins/pin_holder.h"
#include "model/configs/match/pin_layouts.h"

namespace Game {

/// Gives a pin a nature of its own for one throw.
class IPinBehaviour : public Object {
public:
    virtual const Ref<Game::Pin>& Pin() const = 0;
    virtual int PinIndex() const = 0;
    virtual void Prepare() = 0;
    virtual void OnStartThrow() = 0;
    virtual void OnEndThrow() = 0;
    virtual void Reset() = 0;
};

/// An ordinary pin.
class PinBehaviour : public IPinBehaviour {
public:
    PinBehaviour(Ref<Game::Pin> pin, int pinIndex) : _pin(std::move(pin)), _pinIndex(pinIndex) {}

    const Ref<Game::Pin>& Pin() const override { return _pin; }
    int PinIndex() const override { return _pinIndex; }
    void Prepare() override {}
    void OnStartThrow() override {}
    void OnEndThrow() override {}
    void Reset() override {}

private:
    Ref<Game::Pin> _pin;
    int _pinIndex;
};

/// Adds something to another behaviour. A reset takes it back as often as it was prepared.
class PinBehaviourDecorator : public IPinBehaviour {
public:
    explicit PinBehaviourDecorator(Ref<IPinBehaviour> behaviour) : _behaviour(std::move(behaviour)) {}

    const Ref<Game::Pin>& Pin() const override { return _behaviour->Pin(); }
    int PinIndex() const override { return _behaviour->PinIndex(); }
    void Prepare() override;
    void OnStartThrow() override { _behaviour->OnStartThrow(); }
    void OnEndThrow() override { _behaviour->OnEndThrow(); }
    void Reset() override;
    virtual void PrepareBehaviour() { _behaviour->Prepare(); }
    virtual void ResetBehaviour() { _behaviour->Reset(); }

protected:
    Ref<IPinBehaviour> _behaviour;

private:
    int _applyCount = 0;
};

class PinBehaviourDecoratorScale : public PinBehaviourDecorator {
public:
    PinBehaviourDecoratorScale(Ref<IPinBehaviour> behaviour, float pinScale)
        : PinBehaviourDecorator(std::move(behaviour)), _pinScale(pinScale) {}

    void PrepareBehaviour() override;
    void ResetBehaviour() override;

private:
    float _pinScale;
};

class PinBehaviourDecoratorMass : public PinBehaviourDecorator {
public:
    PinBehaviourDecoratorMass(Ref<IPinBehaviour> behaviour, float pinMassScale, float centerOfMassScale)
        : PinBehaviourDecorator(std::move(behaviour)),
          _pinMassScale(pinMassScale),
          _centerOfMassScale(centerOfMassScale) {}

    void PrepareBehaviour() override;
    void ResetBehaviour() override;

private:
    void Multiply(float mass, float centerOfMass);

    float _pinMassScale, _centerOfMassScale;
};

/// A pin that is solid and a ghost by turns while the throw lasts.
class PinBehaviourDecoratorFlash : public PinBehaviourDecorator {
public:
    PinBehaviourDecoratorFlash(Ref<IPinBehaviour> behaviour, float flashInterval)
        : PinBehaviourDecorator(std::move(behaviour)), _flashInterval(flashInterval) {}

    Event<int, bool> OnStateChanged;    // pin index; solid or not

    void OnStartThrow() override;
    void OnEndThrow() override;
    void PrepareBehaviour() override;
    void ResetBehaviour() override;

private:
    void BecomeSolid();
    void BecomeGhost();
    Ref<Tween> Fade(float alpha);

    float _flashInterval;    // seconds
    Ref<Material> _matInitialShared;
    Ref<Material> _matFlash;
    Ref<Sequence> _flashSequence;
};

/// The special pins of one throw in the tower.
class PinBehaviourModule : public Object {
public:
    explicit PinBehaviourModule(Ref<PinHolder> pinHolder) : _pinHolder(std::move(pinHolder)) {}

    Event<int, bool> OnPinFlashStateChanged;

    /// A type for each pin of the holder; sleeping ones are passed over. Reset comes before the next one.
    void Prepare(const List<Shared::Messages::Configs::PinType>& pinTypes);
    void OnStartThrow();
    void OnEndThrow();
    void Reset();

private:
    Ref<IPinBehaviour> MakeBehaviour(const Ref<Pin>& pin, int index, Shared::Messages::Configs::PinType type);
    void TellFlashState(int pinIndex, bool isEnabled) { OnPinFlashStateChanged.Raise(pinIndex, isEnabled); }

    Ref<PinHolder> _pinHolder;
    std::vector<Ref<IPinBehaviour>> _behaviours;
    std::vector<Ref<PinBehaviourDecoratorFlash>> _flashBehaviours;
};

}    // namespace Game
