#pragma once

#include "engine/core/object.h"

namespace Engine {

/// Shakes the device in the hand. Without a motor nothing happens.
class PhoneMotor : public Object {
public:
    PhoneMotor();
    ~PhoneMotor() override;

    void Shake(float strength, float seconds);    // 0…1; a new one ends the one before

private:
    void* _motor = nullptr;    // the library's
};

}    // namespace Engine
