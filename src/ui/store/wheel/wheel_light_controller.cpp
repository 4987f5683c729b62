#include "ui/store/wheel/wheel_light_controller.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/time.h"
#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {

Ref<WheelLightController> WheelLightController::Add(SceneObject& wheel, float radius) {
    constexpr int Lamps = 23;    // the pin takes the place of the one on top
    constexpr float Apart = 15 * 3.14159265f / 180;
    const Vector2 size = Rectangle::On(wheel)->Size();
    SceneObject& ring = AddArea(wheel, {0, 0, size.X, size.Y}, "Lamps");
    const Ref<WheelLightController> lights = ring.Add<WheelLightController>();
    for (int i = 1; i <= Lamps; ++i)
        lights->AddLamp(size / 2 + Vector2{std::sin(float(i) * Apart), -std::cos(float(i) * Apart)} * radius);
    return lights;
}

void WheelLightController::AddLamp(Vector2 middle) {
    constexpr float Size = 32;
    constexpr Color brown = Color::FromHex(0x7a3a08), light = Color::FromHex(0xffe88a);
    const Box box{middle.X - Size / 2, middle.Y - Size / 2, Size, Size};
    PlateStyle socket = Flat(Size / 2, brown, Color::FromHex(0xb5660f));
    socket.Behind = {{Color::White().WithAlpha(0.45f), 3}};
    PlateStyle halo = Flat(Size / 2, light, light);
    halo.Behind = {{light, 0, 20, 16}};
    PlateStyle bulb = Flat(Size / 2, Color::White(), light);
    bulb.Behind = {{brown, 0, 0, 3}, {Color::Black().WithAlpha(0.35f), 6, 6, 2}};
    AddPlate(Host(), box, socket);
    const Ref<Plate> shine = AddPlate(Host(), box, halo);
    _lamps.push_back({shine, AddPlate(Host(), box, bulb)});
}

void WheelLightController::Reset(bool isPremium) {
    _isPremium = isPremium;
    _isRolling = false;
    _phase = 0;
    _loopSeconds = 1.5f;
    Show();
}

void WheelLightController::Roll() {
    _isRolling = true;
    _loopSeconds = 0.25f;
}

void WheelLightController::EndRoll() {
    _isRolling = false;
    _loopSeconds = 1.2f;
    Show();
}

void WheelLightController::Update() {
    _phase += Engine::Time::FrameSeconds() / _loopSeconds;
    if (_isPremium || _isRolling) Show();
}

void WheelLightController::Show() {
    const bool isChase = _isPremium || _isRolling;
    const int group = _isPremium ? 4 : 12;
    for (int i = 0; i < int(_lamps.size()); ++i) {
        const float place = _phase + float((int(_lamps.size()) - 1 - i) % group) / float(group);
        const float light = isChase ? std::max(0.0f, 1 - 2 * (place - std::floor(place))) : float((i + 1) % 3 == 0);
        const Lamp& lamp = _lamps[std::size_t(i)];
        lamp.Halo->SetAlpha(light);
        lamp.Bulb->SetAlpha(_isPremium ? 1 : light);
    }
}

}    // namespace UISystem
