#include "ui/store/chests/chest_open_box.h"

#include "foundation/sound/sound_behaviour.h"
#include "ui/kit/movement.h"
#include "ui/kit/pieces.h"
#include "ui/kit/stage.h"

using namespace Kit;

namespace UISystem {

Ref<ChestOpenBoxBehaviour> ChestOpenBoxBehaviour::Add(SceneObject& parent, Box box) {
    constexpr float Bursts = 0.45f;    // seconds after it has begun to shake
    SceneObject& object = AddArea(parent, box, "Box");
    const Ref<ChestOpenBoxBehaviour> chest = object.Add<ChestOpenBoxBehaviour>();
    AddFloorShadow(object, {box.Width * 0.1f, box.Height * 0.74f, box.Width * 0.8f, box.Height * 0.14f});
    chest->_chest = AddChest(object, {0, 0, box.Width, box.Height}, "win_common_chest");
    SceneObject& burst = AddArea(object, {0, 0, box.Width, box.Height}, "Burst");
    const Ref<Engine::Glow> light =
        AddGlow(burst, {0, -box.Height * 0.1f, box.Width, box.Height * 0.8f}, Gold.Middle, 0.8f);
    ComeIn(light->Host(), Way::Fades, Bursts);
    const Ref<Engine::Glow> flash =
        AddGlow(burst, {-box.Width, -box.Height, box.Width * 3, box.Height * 3}, Color::White(), 1);
    ComeIn(flash->Host(), Way::Flashes, Bursts);
    chest->_burst = &burst;
    burst.SetActive(false);
    chest->DestroyBox();
    return chest;
}

void ChestOpenBoxBehaviour::Spawn(std::string_view texture, const Ref<Sprite>& sponsor) {
    _chest->SetTexture(texture.empty() ? "win_common_chest" : texture);
    _chest->SetSponsor(sponsor);
    Host().SetActive(true);
    Start("Stay", false);
}

void ChestOpenBoxBehaviour::Start(std::string_view movement, bool isOpen) {
    _burst->SetActive(isOpen);
    _chest->States->SetTrigger(movement);
}
void ChestOpenBoxBehaviour::StartDrop() {
    Start("Drop", false);
    Host().GetOrAdd<SoundBehaviour>()->Play(SoundTypes::ChestFallDown, false);
}
void ChestOpenBoxBehaviour::StartJumping() { Start("Jump", false); }
void ChestOpenBoxBehaviour::StartOpen() {
    Start("Open", true);
    Host().GetOrAdd<SoundBehaviour>()->Play(SoundTypes::ChestExplosion, false);
}

}    // namespace UISystem
