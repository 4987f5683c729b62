#pragma once

#include <vector>

#include "core_loop/services.h"
#include "engine/core/event.h"
#include "engine/core/list.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/plate.h"
#include "ui/kit/sheet.h"
#include "ui/store/wheel/wheel_roll.h"

namespace UISystem {

/// The wheel with its ten prizes and the lamps around it. Golden while it is paid for.
class WheelController : public Component {
public:
    static Ref<WheelController> Add(SceneObject& parent, Kit::Box box);

    Event<> OnRollEnd;

    void SetupData(const Client::Services& services, const List<Text>& rewardIds);
    void ToNormal() { SetLook(false); }
    void ToPremium() { SetLook(true); }
    void RollToIndex(int index);
    void ResetPosition() { Turn(0); }
    bool IsRolling() const { return _roll.IsRolling(); }

    void Update() override;

private:
    struct Segment {
        Handle<Engine::Image> Icon;
        Handle<Engine::Label> Count;
    };
    struct Lamp {
        Handle<Engine::Plate> Halo, Bulb;
    };
    void AddSegment(SceneObject& drum, int index, float radius);
    void AddLamps(SceneObject& rim, float radius);
    void SetLook(bool isPremium);
    void Turn(float degrees);
    void KnockPin(float seconds);
    void ShowLamps();

    WheelRoll _roll;
    std::vector<Segment> _segments;
    std::vector<Lamp> _lamps;
    Handle<SceneObject> _pin, _whirl;    // the last turns on the golden one
    Handle<Engine::Image> _drum, _ball;
    Handle<Engine::Plate> _rim, _hub;
    bool _isPremium = false;
    float _lampPhase = 0, _lampLoop = 1;    // of their chase, in loops; seconds of one
    int _won = 0, _passedKnobs = 0, _clicks = 0;
    float _sinceClick = 0;    // seconds
};

}    // namespace UISystem
