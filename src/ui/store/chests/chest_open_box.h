#pragma once

#include <string_view>

#include "engine/animation/tween.h"
#include "engine/render/picture.h"
#include "engine/scene/routine.h"
#include "ui/kit/sheet.h"

namespace Kit {
class ChestOnStage;
}

namespace UISystem {

class Backlight;

/// The chest of an opening: it falls out of the dark into its own light, hops while it waits, shakes while light leaks
/// from it and bursts open.
class ChestOpenBoxBehaviour : public Component {
public:
    static Ref<ChestOpenBoxBehaviour> Add(SceneObject& parent, Kit::Box box);

    Handle<Backlight> Behind;
    float Floor = 0;    // where it stands while the cards lie above it, from the top of its parent

    /// The name of the chest's picture; the sponsor's print is none for most.
    void Spawn(std::string_view texture, const Ref<Sprite>& sponsor);
    void DestroyBox() { Host().SetActive(false); }

    void StartDrop();
    void StartJumping();
    void StartOpen();       // and makes room for what comes out of it
    void Give();            // something flies out of its mouth
    void StandAside();      // small, above what has come out of it
    float Mouth() const;    // where it is or will soon be, from the top of its parent

    void OnDeactivated() override { _course.Stop(); }

private:
    /// Its middle, from the top of its parent, and its size.
    struct Stand {
        float Height = 0, Size = 1;
    };
    static SceneObject& AddFloor(SceneObject& object, Kit::Box box);
    static SceneObject& AddDust(SceneObject& object, Kit::Box box);
    static SceneObject& AddLeak(SceneObject& object, Kit::Box box);
    static SceneObject& AddFountain(SceneObject& object, Kit::Box box);
    Stand Centre() const { return {_box.Top + _box.Height / 2, 1}; }
    void Begin(std::string_view movement, Routine course);
    Routine Fall();
    Routine BurstOpen();
    void GoTo(Stand stand, float seconds);
    void Place(Stand stand);

    Kit::Box _box;
    Stand _now, _start, _goal;
    Handle<Kit::ChestOnStage> _chest;
    Handle<SceneObject> _floor, _dust, _leak, _fountain, _burst;    // all of light
    Ref<Engine::ValueTween<float>> _walk;
    RoutineHandle _course;
};

}    // namespace UISystem
