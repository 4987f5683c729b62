/*
 * Makes confetti out of one particle system for each colour. The first colour sits on the parent
 * object, whose system is returned to the caller, and the others on children of it, turned about
 * the vertical axis.
 */
#include "gameplay/scene/confetti.h"

#include "engine/scene/scene_object.h"

namespace Gameplay {

Ref<Particles> AddConfetti(SceneObject& parent, Vector3 box) {
    static constexpr unsigned Colors[] = {0xffb627, 0x2fbf63, 0x3d7bff, 0xe8505b, 0xffffff};
    const auto addTo = [&box](SceneObject& object, unsigned color) {
        return object.Add<Particles>([&](Particles& paper) {
            paper.IsLooping = false;
            paper.PlaysWhenShown = false;
            paper.Duration = 0.8f;
            // 90 a second for 0.8 seconds gives about 72 pieces a colour, some 360 in all; the
            // last of them are gone after 0.8 + 2.2 = 3 seconds.
            paper.RateOverTime = 90;
            paper.Shape = Particles::Emitter::Box;
            paper.ShapeScale = box;
            paper.Speed = {0, 0.4f};
            paper.Lifetime = {1.4f, 2.2f};
            paper.Size = {0.012f, 0.022f};
            paper.SizeMultiplier = {1, 0.6f};
            paper.Angle = {0, 360};
            paper.Spin = {-400, 400};
            paper.Acceleration = {0, -1.6f, 0};
            paper.Drag = 0.3f;
            paper.StartColor = Color::FromHex(color);
            paper.Materials = {Make<Material>("Particles/Blended")};
        });
    };
    const Ref<SceneObject> rain = parent.AddChild("Confetti");
    // Starts at 1 because the first colour goes on rain itself; the children get 72, 144, 216 and
    // 288 degrees.
    for (std::size_t i = 1; i < std::size(Colors); ++i) {
        const Ref<SceneObject> color = rain->AddChild("Color");
        color->SetLocalAngles({0, 72 * static_cast<float>(i), 0});    // else all colours fly the same way
        addTo(*color, Colors[i]);
    }
    return addTo(*rain, Colors[0]);
}

}    // namespace Gameplay
