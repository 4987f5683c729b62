#pragma once

#include <vector>

#include "common/services.h"
#include "engine/core/event.h"
#include "engine/core/list.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/plate.h"
#include "ui/kit/sheet.h"
#include "ui/store/wheel/wheel_light_controller.h"
#include "ui/store/wheel/wheel_pin.h"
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
    struct WheelSegment {
        Handle<Engine::Image> Icon;
        Handle<Engine::Label> Count;
    };
    void AddSegment(SceneObject& drum, int index, float radius);
    void SetLook(bool isPremium);
    void Turn(float degrees);

    WheelRoll _roll;
    std::vector<WheelSegment> _segments;
    Handle<WheelLightController> _lights;
    Handle<WheelPin> _pin;
    Handle<SceneObject> _whirl;    // turns on the golden one
    Handle<Engine::Image> _drum, _ball;
    Handle<Engine::Plate> _rim, _hub;
    int _won = 0;
};

}    // namespace UISystem
