#pragma once

#include <string_view>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/math/quaternion.h"
#include "engine/render/material.h"
#include "engine/render/mesh.h"
#include "engine/ui/graphic.h"
#include "ui/kit/sheet.h"

namespace Kit {

/// Things with depth among the flat elements of a window: they lie over and under the others, are cut and fade as all
/// do, and are there without a display too. x runs to the right, y up, z away from the player; a thing is about two
/// units large. A lamp stands at the upper left, as in the game's pictures.
class Stage : public Engine::Graphic {
public:
    /// Without dents, or its far sides shine through.
    struct Thing {
        Ref<Engine::Mesh> Shape;
        Ref<Engine::Material> Look;    // its _MainTex and _Color
        Vector3 Position;
        Quaternion Rotation;    // around its own zero point
        float Gloss = 0;        // 1: polished
        float Outline = 0;      // width of a dark line around it
        int Order = 0;          // lower ones lie behind
        bool IsSeen = true;
    };
    std::vector<Thing> Things;

    // The camera looks at the middle.
    float Distance = 7;
    float FieldOfView = 20;    // degrees, from the lower to the upper edge of the element
    float FromAbove = 10;      // degrees

    float Daylight = 0.5f;    // where the lamp does not reach

    // Of all things together.
    Vector3 Position;
    Quaternion Rotation;
    Vector3 Stretch{1, 1, 1};

    void Paint(const Engine::Painting& painting) override;

private:
    struct Eye;
    void PaintThing(const Thing& thing, const Eye& eye, const Engine::Painting& painting) const;
};

/// A chest that falls, waits, hops and opens.
class ChestOnStage : public Component {
public:
    static constexpr float DropSeconds = 0.7f, LandingSeconds = 0.385f;    // until it stands still, and until it lands
    static constexpr float OpenSeconds = 1, ShakingSeconds = 0.45f;        // the second until its lid flies open

    Handle<Stage> Shown;
    Handle<Engine::Animator> States;
    Ref<Engine::Material> Chest, Sponsor;    // the second is the print on a tower's chest

    /// The name of a chest's picture, such as "win_rare_chest".
    void SetTexture(std::string_view name);
    void SetSponsor(const Ref<Engine::Sprite>& print);    // none: without a print

    /// "Drop", "Jump", "Open" or "Stay", seen from this frame on.
    void Begin(std::string_view movement);

    void Update() override;

private:
    void PlaySounds(const Engine::AnimatorMoment& now);

    Engine::AnimatorMoment _before;
};
/// The chest fills two thirds of the box's height, so that it can fall and hop in it.
Ref<ChestOnStage> AddChest(SceneObject& parent, Box box, std::string_view texture);

/// A ball's colour in a direction from its middle. The paint, whose pixels must be there, takes the ball's own colour
/// where it is opaque; none leaves that alone. Three holes are drilled into it.
Color BallColor(const Engine::Picture* paint, Color color, Vector3 way);

/// A ball that slowly turns.
class BallOnStage : public Component {
public:
    Handle<Stage> Shown;
    float DegreesPerSecond = 40;

    /// Its paint is one of "Items/Balls/ItmTextures"; without one the ball has its colour alone.
    void SetLook(std::string_view paint, Color color);

    void Update() override;

private:
    float _degrees = 0;
};
Ref<BallOnStage> AddBall(SceneObject& parent, Box box, std::string_view paint, Color color);

}    // namespace Kit
