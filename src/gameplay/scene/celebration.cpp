/*
 * Stages the victory scene around the bowler. Build hangs fans, two turning pins and confetti
 * below an inactive object, then adds the component that drives them. Activation restarts the
 * clock and the paper; Update then keeps both going frame by frame, and MeshFor draws the light
 * from the same clock.
 */
#include "gameplay/scene/celebration.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/scene_object.h"
#include "engine/scene/time.h"
#include "gameplay/hall/crowd.h"
#include "gameplay/hall/hall.h"
#include "gameplay/looks/scene_effects.h"
#include "gameplay/scene/confetti.h"

namespace Gameplay {
namespace {

/// A pin, larger than life, that turns beside the winner.
void AddTurningPin(SceneObject& parent, float aside) {
    constexpr float Size = 2.2f;
    const Ref<SceneObject> pin = parent.AddChild("TurningPin");
    pin->SetLocalPosition({aside, 0, 0.25f});
    pin->SetLocalScale(Size);
    pin->Add<Rotater>();
    Hall::DressPin(*pin->Add<Engine::Model>());
}

}    // namespace

Ref<Celebration> Celebration::Build(SceneObject& parent) {
    const Ref<SceneObject> object = parent.AddChild("Celebration");
    object->SetActive(false);
    // At the lower edge of the picture, turned to him.
    constexpr int Fans = 11;
    constexpr float Apart = 0.2f, Size = 0.42f;
    // Fans / 2 is 5, so aside runs from -1 to 1 in steps of 0.2. Odd ones stand 0.12 further along
    // z and 0.03 lower, which makes two rows.
    for (int i = 0; i < Fans; ++i) {
        const float aside = static_cast<float>(i - Fans / 2) * Apart, further = i % 2 == 0 ? 0 : 0.12f;
        AddFan(*object, {0.23f + aside, 0.56f - further / 4, -1.35f + further}, i * 2, Size)
            .SetLocalAngles({0, 180, 0});
    }
    for (const float aside : {-0.58f, 0.58f}) AddTurningPin(*object, aside);
    const Ref<SceneObject> air = object->AddChild("Air");
    air->SetLocalPosition({0, 2.1f, -0.3f});
    const Ref<Particles> confetti = AddConfetti(*air, {2.4f, 0.5f, 1.4f});
    // The object has to be inactive until this is done: OnActivated plays _confetti, which is set
    // here.
    return object->Add<Celebration>([&](Celebration& made) {
        made._confetti = confetti;
        made.Materials = {Make<Material>("Particles/Additive")};
    });
}

void Celebration::OnActivated() {
    Drawn::OnActivated();
    _time = 0;
    _confetti->Play();
}

void Celebration::Update() {
    _time += Time::FrameSeconds();
    if (!_confetti->IsPlaying()) _confetti->Play();
    // crowdController clears the flag in its own Update, so it is set anew each frame.
    for (const auto& fan : Host().FindAllBelow<crowdController>()) fan->Applause = true;
}

/// They turn around a warm light behind his head.
const Mesh* Celebration::MeshFor(const Engine::View&) {
    constexpr int Rays = 14, Sides = 28;
    constexpr float Reach = 3.4f, Glow = 1.5f, DegreesPerSecond = 14, ComesIn = 0.25f;
    // Fades in: 0.1 s after activation light is 0.4.
    const float light = std::min(1.0f, _time / ComesIn);
    const Vector3 middle{0, 1.25f, 0.5f};
    _mesh.Clear();
    const auto add = [&](float degrees, float distance, float strength) {
        const float angle = degrees * Engine::DegreesToRadians;
        const Vector3 place = middle + Vector3{std::cos(angle), std::sin(angle), 0} * distance;
        const Color tint = Color::FromHex(0xffb347, strength * light);
        return _mesh.AddVertex({place, -Vector3::Forward(), {0.5f, 0.5f}, {}, Engine::PackColor(tint)});
    };
    // Bright at the middle and of strength 0 at both outer corners, so the light dies away
    // outwards.
    const auto addFan = [&](float degrees, float half, float reach, float strength) {
        const auto a = add(degrees, 0, strength), b = add(degrees - half, reach, 0), c = add(degrees + half, reach, 0);
        _mesh.AddTriangle(a, b, c);
    };
    // 28 triangles, 12.9 degrees wide and as far apart, close to a round glow. The 14 rays below
    // are as wide but 25.7 degrees apart, which leaves equal gaps.
    for (int side = 0; side < Sides; ++side) addFan(side * 360.0f / Sides, 180.0f / Sides, Glow, 0.75f);
    for (int ray = 0; ray < Rays; ++ray)
        addFan(ray * 360.0f / Rays + _time * DegreesPerSecond, 90.0f / Rays, Reach, 0.6f);
    return &_mesh;
}

}    // namespace Gameplay
