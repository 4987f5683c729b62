#pragma once

#include <vector>

#include "engine/render/drawn.h"

namespace Game {
class Pin;
class PinHolder;
}    // namespace Game

namespace Gameplay {

/// The machine over the pins: its bar sweeps the fallen ones away, and a new rack comes down from above. It works for
/// the eye alone. The pins that count are settled at once and hidden until it is done.
class PinMachine : public Component {
public:
    static Ref<PinMachine> Build(SceneObject& parent, const Ref<Game::PinHolder>& pins);

    void OnActivated() override;
    void AfterUpdate() override;

private:
    struct Moved {
        Handle<Model> Look;
        Vector3 Place;
        bool Stands = false;
    };

    void Sweep();
    void SetUp();
    void Take(std::size_t pin, bool stands);
    void MoveTo(float seconds);
    void MoveBar(float seconds);
    void Stop();

    Handle<Game::PinHolder> _pins;
    Handle<Model> _bar;
    std::vector<Moved> _moved;        // one for each pin
    std::vector<int> _standing;       // after the last work
    float _time = 0, _seconds = 0;    // of the work in hand; 0: none
    bool _isSweeping = false;
};

}    // namespace Gameplay
