#include "ui/store/chests/chest_open_box.h"

#include "ui/kit/movement.h"
#include "ui/kit/pieces.h"
#include "ui/kit/stage.h"
#include "ui/store/chests/sparks.h"

using namespace Kit;

namespace UISystem {

Ref<ChestOpenBoxBehaviour> ChestOpenBoxBehaviour::Add(SceneObject& parent, Box box) {
    SceneObject& object = AddArea(parent, box, "Box");
    const Ref<ChestOpenBoxBehaviour> chest = object.Add<ChestOpenBoxBehaviour>();
    AddGlow(object, {box.Width * 0.14f, box.Height * 0.09f, box.Width * 0.72f, box.Height * 0.72f}, Gold.Middle, 0.9f);
    AddFloorShadow(object, {box.Width * 0.1f, box.Height * 0.74f, box.Width * 0.8f, box.Height * 0.14f});
    chest->_box = box;
    chest->_dust = &AddDust(object, box);
    chest->_light = &AddLight(object, box);
    chest->_chest = AddChest(object, {0, 0, box.Width, box.Height}, "win_common_chest");
    chest->_burst = &AddBurst(object, box);
    chest->_makesRoom = chest->MakeRoom();
    chest->DestroyBox();
    return chest;
}

/// Where it lands.
SceneObject& ChestOpenBoxBehaviour::AddDust(SceneObject& object, Box box) {
    SceneObject& dust =
        AddArea(object, {-box.Width * 0.1f, box.Height * 0.5f, box.Width * 1.2f, box.Height * 0.6f}, "Dust");
    const Box floor{0, box.Height * 0.18f, box.Width * 1.2f, box.Height * 0.24f};
    ComeIn(AddGlow(dust, floor, Cream.Middle, 1)->Host(), Way::Flashes, LandingSeconds);
    return dust;
}

/// Behind it, or its lid would drown in it.
SceneObject& ChestOpenBoxBehaviour::AddLight(SceneObject& object, Box box) {
    SceneObject& light = AddArea(object, {0, 0, box.Width, box.Height}, "Light");
    AddGlow(light, {box.Width * 0.1f, -box.Height * 1.1f, box.Width * 0.8f, box.Height * 2}, Gold.Top, 0.55f);
    ComeIn(light, Way::Fades, BurstSeconds);
    return light;
}

SceneObject& ChestOpenBoxBehaviour::AddBurst(SceneObject& object, Box box) {
    SceneObject& burst = AddArea(object, {0, 0, box.Width, box.Height}, "Burst");
    const Box mouth{box.Width * 0.2f, box.Height * 0.2f, box.Width * 0.6f, box.Height * 0.36f};
    ComeIn(AddGlow(burst, mouth, Gold.Middle, 0.15f)->Host(), Way::Fades, BurstSeconds);
    SceneObject& flash =
        AddGlow(burst, {-box.Width, -box.Height, box.Width * 3, box.Height * 3}, Color::White(), 1)->Host();
    ComeIn(flash, Way::Flashes, BurstSeconds);
    AddArea(burst, {-box.Width * 0.3f, -box.Height * 0.5f, box.Width * 1.6f, box.Height * 1.8f}, "Sparks")
        .Add<Sparks>([](Sparks& sparks) {
            sparks.IsBurst = true;
            sparks.Count = 44;
            sparks.Reach = 40;
            sparks.DelaySeconds = BurstSeconds;
            sparks.SetTint(Gold.Top);
        });
    return burst;
}

void ChestOpenBoxBehaviour::Spawn(std::string_view texture, const Ref<Sprite>& sponsor) {
    _chest->SetTexture(texture.empty() ? "win_common_chest" : texture);
    _chest->SetSponsor(sponsor);
    _makesRoom->Pause();
    Place({_box.Left, _box.Top}, 1);
    Host().SetActive(true);
    Start("Stay");
}

void ChestOpenBoxBehaviour::Start(std::string_view movement) {
    _dust->SetActive(movement == "Drop");
    for (const auto& light : {_light, _burst}) light->SetActive(movement == "Open");
    _chest->Begin(movement);
}
void ChestOpenBoxBehaviour::StartDrop() { Start("Drop"); }
void ChestOpenBoxBehaviour::StartJumping() { Start("Jump"); }
void ChestOpenBoxBehaviour::StartOpen() {
    Start("Open");
    _makesRoom->Restart();
}

/// Below the cards, as soon as it has burst open.
Ref<Engine::Tween> ChestOpenBoxBehaviour::MakeRoom() {
    constexpr float Scale = 0.66f, Lower = 360, Seconds = 0.4f;
    const auto place = [this](float share) {
        const float scale = Engine::Mix(1, Scale, share);
        Place({_box.Left + _box.Width * (1 - scale) / 2, _box.Top + _box.Height * (1 - scale) / 2 + Lower * share},
              scale);
    };
    const auto tween = Engine::TweenValue<float>(
        this, [] { return 0.0f; }, place, 1, Seconds, Engine::Ease::InOutSine);
    tween->Delay = BurstSeconds;
    return tween;
}

void ChestOpenBoxBehaviour::StandAside() {
    constexpr float Scale = 0.38f;
    _makesRoom->Pause();
    Place({_box.Left + _box.Width * (1 - Scale) / 2, -75}, Scale);
}
void ChestOpenBoxBehaviour::Place(Vector2 corner, float scale) {
    Host().SetLocalScale({scale, scale, 1});
    Rectangle::On(Host())->SetAnchoredPosition({corner.X, -corner.Y});
}

}    // namespace UISystem
