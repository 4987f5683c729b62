/*
 * Draws a row of running lamps and, for a while after Shine, a turning fan of rays, all in one
 * mesh with additive light. Update moves the clock and counts the remaining time down. MeshFor
 * builds the mesh anew from these two at each call, so nothing else has to be kept in step.
 */
#include "gameplay/hall/wall_lights.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/scene_object.h"
#include "engine/scene/time.h"
#include "gameplay/hall/hall_plan.h"
#include "gameplay/looks/ingame_fx_manager.h"

namespace Game {

namespace Hall = Gameplay::Hall;

Ref<WallLights> WallLights::Build(SceneObject& parent) {
    return parent.AddChild("WallLights")->Add<WallLights>([](WallLights& lights) {
        const auto look = Make<Material>("Particles/Additive");
        look->SetMainTexture(GlowPicture());
        lights.Materials = {look};
    });
}

void WallLights::Shine(Color tint, float seconds) {
    // A new call replaces rays that still shine. With 0 seconds _left is 0 too, so AddRays is not
    // reached and never divides by zero.
    _tint = tint;
    _seconds = _left = seconds;
}

void WallLights::Update() {
    _time += Time::FrameSeconds();
    _left = std::max(0.0f, _left - Time::FrameSeconds());
}

const Mesh* WallLights::MeshFor(const Engine::View&) {
    _mesh.Clear();
    if (_left > 0) AddRays();
    AddLamps();
    return &_mesh;
}

/// Every third one is bright, and the bright ones run to both sides; all of them are while the rays shine.
void WallLights::AddLamps() {
    constexpr float Apart = 0.09f, Size = 0.075f, RunsPerSecond = 2.2f;
    constexpr int Beside = 40;
    for (int i = -Beside; i <= Beside; ++i) {
        // The distance from the middle counts, so both sides run alike. Three lamps make one wave,
        // and 2.2 waves a second move the light 6.6 lamps outwards.
        const float turn = static_cast<float>(std::abs(i)) / 3 - _time * RunsPerSecond;
        const float run = 0.5f + 0.5f * std::cos(2 * float(M_PI) * turn);
        // Squaring narrows the bright part: when one lamp is at 1, its neighbours are at about
        // 0.39.
        const float light = _left > 0 ? 1 : 0.35f + 0.65f * run * run;
        const Vector3 middle{static_cast<float>(i) * Apart, Hall::RailHigh, Hall::RailNear - 0.012f};
        // Two patches on each other: a wide amber glow and a paler core a little under half its
        // size.
        for (const auto& [size, tint] :
             {std::pair{Size, Color::FromHex(0xffb040, light)}, {Size * 0.45f, Color::FromHex(0xfff2c8, light)}})
            AddPatch(_mesh, middle - Vector3{size / 2, size / 2, 0}, {size, 0, 0}, {0, size, 0}, 0, {},
                     Engine::PackColor(tint));
    }
}

/// A fan that opens upwards; it turns, and its rays fade where they come and go.
void WallLights::AddRays() {
    constexpr int Rays = 11;
    constexpr float Reach = 2.2f, Apart = float(M_PI) / Rays, TurnsPerSecond = 0.9f;
    // Falls slowly at first and faster at the end: after half the time the light is still at three
    // quarters of its 0.85.
    const float faded = 1 - _left / _seconds, light = 0.85f * (1 - faded * faded);
    const Vector3 middle{0, Hall::RailLow, Hall::MaskNear - 0.012f};
    // When this wraps to 0, each ray stands where the next one was, so no jump is seen. As it
    // stays below 1, the angles stay below pi and the root of the sine below is defined.
    const float turned = std::fmod(_time * TurnsPerSecond, 1.0f);
    for (int ray = 0; ray < Rays; ++ray) {
        const float angle = (static_cast<float>(ray) + turned) * Apart;
        const float strength = light * std::sqrt(std::sin(angle));
        const auto add = [&](float side, float distance, float share) {
            // A quarter of a step to each side: rays and the gaps between them are equally wide.
            const float at = angle + side * Apart / 4;
            const Vector3 place = middle + Vector3{std::cos(at), std::sin(at), 0} * distance;
            return _mesh.AddVertex(
                {place, -Vector3::Forward(), {0.5f, 0.5f}, {}, Engine::PackColor(_tint.WithAlpha(strength * share))});
        };
        // Full strength 5 cm from the middle and none at 2.2 m, so the rays have no outer edge.
        const auto a = add(-1, 0.05f, 1), b = add(1, 0.05f, 1), c = add(-1, Reach, 0), d = add(1, Reach, 0);
        _mesh.AddTriangle(a, c, d);
        _mesh.AddTriangle(a, d, b);
    }
}

}    // namespace Game
