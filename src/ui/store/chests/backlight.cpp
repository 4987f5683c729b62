#include "ui/store/chests/backlight.h"

#include <cmath>

#include "engine/scene/time.h"
#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {

namespace {
constexpr float Reach = 1060;    // of the rays
}

Ref<Backlight> Backlight::Add(SceneObject& sheet) {
    SceneObject& area = AddArea(sheet, {540 - Reach, 0, 2 * Reach, 2 * Reach}, "Backlight");
    const Ref<Backlight> light = area.Add<Backlight>();
    light->_rays = AddRays(area, {0, 0, 2 * Reach, 2 * Reach}, Gold.Middle);
    light->_glow = AddGlow(area, Box{0, 0, 2 * Reach, 2 * Reach}.Shrunk(Reach * 0.32f), Gold.Middle);
    light->GoOut();
    return light;
}

void Backlight::GoOut() {
    _now.Strength = _goal.Strength = 0;
    Show();
}

void Backlight::Shine(Color color, float height, float strength) {
    _goal = {color, height, strength};
    if (_now.Strength > 0) return;
    _now = {color, height, 0};    // it has not been seen elsewhere
}

void Backlight::Update() {
    constexpr float Haste = 9;
    const float share = 1 - std::exp(-Haste * Time::FrameSeconds());
    _now = {Engine::Lerp(_now.Tint, _goal.Tint, share), Engine::Lerp(_now.Height, _goal.Height, share),
            Engine::Lerp(_now.Strength, _goal.Strength, share)};
    Show();
}

void Backlight::Show() {
    const float breath = 1 + 0.1f * std::sin(2.6f * float(Time::Now()));
    _rays->SetTint(_now.Tint.WithAlpha(0.75f * _now.Strength));
    _glow->SetTint(_now.Tint.WithAlpha(0.8f * _now.Strength * breath));
    const Ref<Rectangle> area = Rectangle::On(Host());
    area->SetAnchoredPosition({area->AnchoredPosition().X, Reach - _now.Height});
}

}    // namespace UISystem
