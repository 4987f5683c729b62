#pragma once

#include <string_view>

#include "engine/render/picture.h"
#include "ui/kit/sheet.h"

namespace Kit {
class ChestOnStage;
}

namespace UISystem {

/// The chest of an opening: it falls, hops while it waits, shakes and bursts open with light.
class ChestOpenBoxBehaviour : public Component {
public:
    static constexpr float DropSeconds = 0.7f, OpenSeconds = 1.0f;

    static Ref<ChestOpenBoxBehaviour> Add(SceneObject& parent, Kit::Box box);

    /// The name of the chest's picture; the sponsor's print is none for most.
    void Spawn(std::string_view texture, const Ref<Sprite>& sponsor);
    void DestroyBox() { Host().SetActive(false); }

    void StartDrop();
    void StartJumping();
    void StartOpen();

private:
    void Start(std::string_view movement, bool isOpen);

    Handle<Kit::ChestOnStage> _chest;
    Handle<SceneObject> _burst;    // of light
};

}    // namespace UISystem
