#include "engine/render/ogre/phone_motor.h"

#include <SDL.h>

namespace Engine {
namespace {

SDL_Haptic* MotorOf(void* motor) { return static_cast<SDL_Haptic*>(motor); }

}    // namespace

PhoneMotor::PhoneMotor() {
    if (SDL_InitSubSystem(SDL_INIT_HAPTIC) != 0) return;
    for (int device = 0; device < SDL_NumHaptics() && !_motor; ++device) {
        SDL_Haptic* opened = SDL_HapticOpen(device);
        if (!opened) continue;
        if (SDL_HapticRumbleInit(opened) == 0)
            _motor = opened;
        else
            SDL_HapticClose(opened);
    }
}

PhoneMotor::~PhoneMotor() {
    if (_motor) SDL_HapticClose(MotorOf(_motor));
    SDL_QuitSubSystem(SDL_INIT_HAPTIC);
}

void PhoneMotor::Shake(float strength, float seconds) {
    if (_motor) SDL_HapticRumblePlay(MotorOf(_motor), strength, static_cast<Uint32>(seconds * 1000));
}

}    // namespace Engine
