/*
 * Fills the lane with pins and keeps them matched to a layout: a pin's index in _pins is also the
 * index of its place in _pinLayoutPositions. SpawnPins has to come first, since the other methods
 * work on the pins it made. ResetPins then sets up a rack, SweepFallen and CalmFallen deal with
 * what was knocked over, and the toss methods push a single pin.
 */
#include "gameplay/pins/pin_holder.h"

#include <algorithm>

#include "engine/core/error.h"
#include "engine/math/random.h"
#include "engine/render/material.h"
#include "engine/scene/scene_object.h"
#include "gameplay/pins/pin_layout_helper.h"

using namespace Engine;

namespace Game {

void PinHolder::SpawnPins(int pinCount) {
    if (!_pins.empty()) return;
    _pinLayoutPositions = Client::PinLayoutHelper::GetDefaultPinLayoutPositions();
    for (int i = 0; i < pinCount; ++i) {
        const Ref<Pin> pin = PinTemplate->Create(&Host())->Find<Pin>();
        _pins.push_back(pin);
        // A pin without a place is kept in the list, only asleep, so it can still be used when a
        // layout with more places is set later.
        if (i < static_cast<int>(_pinLayoutPositions.size()))
            pin->ResetToPosition(_pinLayoutPositions[i]);
        else
            pin->Sleep();
    }
}

void PinHolder::SetMass(float mass) {
    _pinMass = mass;
    ApplyMassMultiplier(1);
}

void PinHolder::ApplyMassMultiplier(float multiplier) {
    // Works from the stored mass, so multipliers do not pile up: with a mass of 1.5, a call with 2
    // and then one with 3 ends at 4.5, not 9.
    for (const Ref<Pin>& pin : _pins) pin->SetMass(_pinMass * multiplier);
}

void PinHolder::SetupPinsTexture(const Ref<Picture>& texture) {
    if (_pins.empty()) return;
    // One copy serves all pins, so the new picture leaves the material they had before untouched.
    const Ref<Material> material = Make<Material>(*_pins[0]->GetRenderer()->SharedMaterial());
    material->SetMainTexture(texture);
    for (const Ref<Pin>& pin : _pins) pin->GetRenderer()->Materials = {material};
}

void PinHolder::ResetPins(const List<int>& upIndices) {
    for (std::size_t i = 0; i < _pins.size(); ++i) {
        // An empty list is not an absent one: it puts every pin to sleep.
        const bool isWanted = !upIndices.Has() || upIndices.Contains(static_cast<int>(i));
        if (isWanted && i < _pinLayoutPositions.size())
            _pins[i]->ResetToPosition(_pinLayoutPositions[i]);
        else
            _pins[i]->Sleep();
    }
    OnSetUp.Raise();
}

void PinHolder::SweepFallen() {
    OnSweep.Raise();
    for (const Ref<Pin>& pin : _pins)
        if (!pin->IsUp()) pin->Sleep();
}

void PinHolder::CalmFallen() {
    // Up().Y is the cosine of the tilt, so below 0.5 the pin leans more than 60 degrees from
    // upright.
    for (const Ref<Pin>& pin : _pins)
        if (!pin->IsSleeping() && pin->Host().Up().Y < 0.5f) pin->CalmDown();
}

void PinHolder::FreezePins() {
    for (const Ref<Pin>& pin : _pins) pin->SwitchKinematic(true);
}

Vector3 PinHolder::GetPinPosition(int index) const {
    if (index < 0 || index >= static_cast<int>(_pinLayoutPositions.size()))
        Engine::ThrowOutOfRange(static_cast<std::size_t>(index), _pinLayoutPositions.size());
    return Host().Position() + _pinLayoutPositions[index];
}

std::vector<int> PinHolder::GetPinsUpIndices() const {
    std::vector<int> indices;
    for (std::size_t i = 0; i < _pins.size(); ++i)
        if (_pins[i]->IsUp()) indices.push_back(static_cast<int>(i));
    return indices;
}

bool PinHolder::IsAllPinStops() const {
    return std::none_of(_pins.begin(), _pins.end(), [](const Ref<Pin>& pin) { return pin->IsMoving(); });
}

int PinHolder::TryTossPins(float power) {
    const std::vector<int> standing = GetPinsUpIndices();
    if (standing.empty()) return -1;
    const int index = standing[Random::Below(static_cast<int>(standing.size()))];
    TossPin(index, power);
    return index;
}

/// Upwards and away from another spot of the rack.
void PinHolder::TossPin(int index, float power) {
    const int count = static_cast<int>(_pinLayoutPositions.size());
    int other = Random::Below(count);
    // Drawing the pin's own spot moves on to the one before it. Only pin 0 can still end up with
    // itself, and Forward then stands in for a direction of zero length.
    if (other == index) other = std::max(other - 1, 0);
    const Vector3 away = GetPinPosition(index) - GetPinPosition(other);
    const Vector3 flat = other == index ? Vector3::Forward() : away;
    const Vector3 direction = (Quaternion::AngleAxis(power * 30 + 15, Cross(flat, Vector3::Up())) * flat).Normalized();

    const Ref<Pin>& pin = _pins.at(index);
    // The push grows with the mass, so that a heavier pin is not thrown more weakly: power 1 on a
    // mass of 1.5 gives 225.
    pin->TossPin(direction * (power * 150 * pin->Mass()));
}

}    // namespace Game
