/*
 * Takes the first camera it is given, with the field of view of that moment, as the one to widen,
 * and adds 3 degrees to that view at the strongest pull.
 */
#include "gameplay/slingshot/aim_zoom.h"

#include "common/game_parameters.h"
#include "foundation/util/math_extensions.h"

namespace Game {

void AimZoom::Start(const Ref<VirtualCamera>& live) {
    if (!_camera && live) {
        _camera = live;
        _usual = live->FieldOfView;
    }
    // A new turn begins at the usual view, even if the last one was never ended.
    End();
}

void AimZoom::Follow(float power) {
    constexpr float Most = 3;    // degrees
    const float fullPower = GameParameters::Default()->AimOverpowerMaxMultiplier;
    if (_camera)
        _camera->FieldOfView = _usual + MathExtensions::MathExtensionMethods::MapValue(power, 0, fullPower, 0, Most);
}

void AimZoom::End() {
    if (_camera) _camera->FieldOfView = _usual;
}

}    // namespace Game
