#pragma once

#include <vector>

#include "engine/core/event.h"
#include "engine/core/list.h"
#include "engine/render/picture.h"
#include "engine/scene/catalogue.h"
#include "gameplay/pins/pin.h"

namespace Game {

/// Owns the ten pins of the lane. Pin i stands on the i-th position of the layout.
class PinHolder : public Component {
public:
    Ref<Template> PinTemplate;    // set by the scene

    Event<> OnSweep;    // all is counted; what has fallen still lies there
    Event<> OnSetUp;

    /// Makes the pins, once. Those beyond the standard triangle sleep.
    void SpawnPins(int pinCount);
    const std::vector<Ref<Pin>>& GetPins() const { return _pins; }

    void SetMass(float mass);
    void ApplyMassMultiplier(float multiplier);    // on the mass set before
    void SetupPinsTexture(const Ref<Picture>& texture);

    void SetPinLayoutPositions(std::vector<Vector3> positions) { _pinLayoutPositions = std::move(positions); }
    /// Stands the pins with these indices up and takes the others out of play; an absent list means all. A
    /// pin without a place in the layout stays out.
    void ResetPins(const List<int>& upIndices = nullptr);
    /// Takes what does not stand out of play, so that one sees what was counted: a pin that leans on another
    /// counts as fallen.
    void SweepFallen();
    /// Slows what has fallen, or a pin that rolls about keeps everybody waiting.
    void CalmFallen();
    void FreezePins();    // a recorded turn moves them
    /// Where the pin stood at the start. Throws for an index beyond the layout.
    Vector3 GetPinPosition(int index) const;

    int PinsUpCount() const { return static_cast<int>(GetPinsUpIndices().size()); }
    std::vector<int> GetPinsUpIndices() const;
    bool IsAllPinStops() const;

    /// Tosses one of the standing pins; gives its index, or -1 when none stands.
    int TryTossPins(float power);
    void TossPin(int index, float power);

private:
    std::vector<Ref<Pin>> _pins;
    std::vector<Vector3> _pinLayoutPositions;
    float _pinMass = 0;
};

}    // namespace Game
