#pragma once

#include <string_view>

#include "engine/animation/tween.h"
#include "engine/render/picture.h"
#include "ui/kit/sheet.h"

namespace Kit {
class ChestOnStage;
}

namespace UISystem {

/// The chest of an opening: it falls into its own dust, hops while it waits, shakes and bursts open with light.
class ChestOpenBoxBehaviour : public Component {
public:
    static constexpr float LandingSeconds = 0.4f, DropSeconds = 0.7f, OpenSeconds = 1.0f;

    static Ref<ChestOpenBoxBehaviour> Add(SceneObject& parent, Kit::Box box);

    /// The name of the chest's picture; the sponsor's print is none for most.
    void Spawn(std::string_view texture, const Ref<Sprite>& sponsor);
    void DestroyBox() { Host().SetActive(false); }

    void StartDrop();
    void StartJumping();
    void StartOpen();     // and makes room for what comes out of it
    void StandAside();    // small, above what has come out of it

private:
    static SceneObject& AddDust(SceneObject& object, Kit::Box box);
    static constexpr float BurstSeconds = 0.45f;    // after it has begun to shake
    static SceneObject& AddLight(SceneObject& object, Kit::Box box);
    static SceneObject& AddBurst(SceneObject& object, Kit::Box box);
    void Start(std::string_view movement);
    Ref<Engine::Tween> MakeRoom();
    void Place(Vector2 corner, float scale);

    Kit::Box _box;
    Handle<Kit::ChestOnStage> _chest;
    Handle<SceneObject> _dust, _light, _burst;    // all of light
    Ref<Engine::Tween> _makesRoom;
};

}    // namespace UISystem
