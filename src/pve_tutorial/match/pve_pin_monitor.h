#pragma once

#include "engine/ui/label.h"
#include "foundation/scheduling/game_timer.h"
#include "model/configs/match/pve_levels.h"
#include "ui/kit/sheet.h"

namespace PVE {

/// The time that is left, or that a frame allows: "09s", "01m 30s".
std::string FrameTimeText(int minutes, int seconds, bool isRunning = false);

/// The pins of a tower's frame from above, large and small as they are. Those that flash are rings while they cannot
/// be hit. Below them stand the shots and the time that are left.
class PVEPinMonitorScreen : public Component {
public:
    using PinType = Shared::Messages::Configs::PinType;

    /// The pins alone, spread over the box.
    static Ref<PVEPinMonitorScreen> AddPins(SceneObject& parent, Kit::Box box, float pinSize);
    /// A panel with the rules.
    static Ref<PVEPinMonitorScreen> Add(SceneObject& parent, Kit::Box box);

    void SetFrameTimer(const Ref<GameTimer>& timer);    // or none
    void SetupFrameRules(const Shared::Messages::Configs::PVEFrame& frame, int completedThrows);
    void SetupPinLayout(const Text& layout, const std::vector<PinType>& types);
    void SetupPins();    // all stand
    void SetupPins(const std::vector<int>& upIndices);
    void ShowFlash(int pin, bool isVisible);

private:
    void AddPin();
    void PlacePins(const Text& layout, std::size_t count);
    void Paint(std::size_t pin);
    void ShowRunningTime();
    void PlaceRules(bool hasShots, bool hasTime);

    struct Pin {
        Ref<SceneObject> Icon;
        bool IsUp = true, IsFilled = true;
    };
    std::vector<Pin> _pins;
    float _pinSize = 26;
    Handle<SceneObject> _pinRoot, _fit, _objShotRuleHolder, _objTimerRuleHolder;
    Handle<Engine::Label> _lblShotCount, _lblTimer;
    Handle<GameTimer> _frameTimer;
};

}    // namespace PVE
