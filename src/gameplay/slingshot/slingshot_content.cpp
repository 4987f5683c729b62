/*
 * Builds the slingshot of a lane out of scene objects: the pulled and the carried ball, an aim for
 * each of two kinds of control, the band and the sideways arrows. BuildOnLane calls the Add
 * functions, wires what they return into a SlingshotObject and hands that back hidden. The
 * pictures of the arrow and the band are drawn once, on first use, and shared from then on.
 * DressAsFlow can also give another line the look of the band.
 */
#include "gameplay/slingshot/slingshot_content.h"

#include <algorithm>
#include <cmath>

#include "engine/render/paint.h"
#include "gameplay/hall/hall.h"
#include "gameplay/looks/ingame_fx_manager.h"
#include "ui/kit/shapes.h"
#include "ui/kit/tones.h"

using namespace Engine;

namespace Game {
namespace {

using ControlType = SlingshotObject::ControlType;

constexpr float JustAboveLane = 0.004f;
constexpr float AboveGutters = 0.045f;    // and above the strips between the lanes, over which the aim swings
constexpr float ArrowLength = 2.1f, ArrowStart = 0.2f;    // it begins at the ball

/// A long, slender arrow that points up, with an outline that is as broad everywhere to somebody who looks along it.
const Ref<Sprite>& ArrowPicture() {
    static const Ref<Sprite> arrow = [] {
        const auto picture = Make<Picture>("aim arrow", 128, 704, [](Picture& target) {
            Paint::Fill(target, [](Vector2 at) {
                constexpr Color Outline{0.24f, 0.1f, 0.04f, 1};
                // A unit takes 128 pixels across but 704 / 2.2 = 320 along, 2.5 times as many,
                // which makes up for the foreshortening of an arrow that lies flat.
                const Vector2 point{at.X - 0.5f, at.Y * 2.2f};    // as wide as high, as it is seen
                const float head = Paint::Polygon(point, {{0, 0.06f}, {0.42f, 0.7f}, {-0.42f, 0.7f}});
                const float shaft = Paint::Box(point - Vector2{0, 1.3f}, {0.16f, 0.88f});
                // The distances are negative inside a shape, so the lesser one joins head and
                // shaft without an outline where they overlap.
                const float edge = std::min(head, shaft);
                // Full up to 1.6 and gone at 2.15, just before the picture ends at 2.2, so that
                // the tail fades out.
                const float fading = Paint::Smooth(2.15f, 1.6f, point.Y);
                // White gives way to the outline around 0, the edge of the shape, and the outline
                // itself fades from 0.04 to 0.06 beyond it.
                return Lerp(Color::White(), Outline, Paint::Smooth(-0.01f, 0.01f, edge))
                    .WithAlpha(Paint::Smooth(0.06f, 0.04f, edge) * fading);
            });
        });
        return Make<Sprite>(picture, Rect{{0, 0}, {128, 704}});
    }();
    return arrow;
}

/// A sign that lies on the boards and points towards the pins. The size is its length in metres.
Ref<FlatSprite> AddSign(SceneObject& parent, const char* name, const Ref<Sprite>& source, float size, Vector3 place,
                        Color tint) {
    const Ref<SceneObject> object = parent.AddChild(name);
    object->SetLocalPosition(place);
    // A quarter turn about x lays the upright picture flat.
    object->SetLocalAngles({90, 0, 0});
    return object->Add<FlatSprite>([&](FlatSprite& sprite) {
        // The last value is metres per pixel: 2.1 m over 704 pixels is about 0.003, so the aim
        // arrow comes out 0.38 m wide.
        sprite.Image = Make<Sprite>(source->Source, source->Area, size / source->Area.Height());
        sprite.Tint = tint;
        sprite.Materials = {Make<Material>("Unlit")};
    });
}

/// An arrow on an object of its own, at whose place it begins; scaled along y that object makes it longer.
Ref<FlatSprite> AddArrow(SceneObject& parent, Color tint) {
    const Ref<SceneObject> start = parent.AddChild("Arrow");
    start->SetLocalPosition({0, AboveGutters, ArrowStart});
    start->SetLocalAngles({90, 0, 0});
    // The picture is placed by its middle, so half a length ahead puts its lower end at the
    // parent's origin, which stays put when the parent is scaled.
    const auto arrow = AddSign(*start, "Picture", ArrowPicture(), ArrowLength, {0, ArrowLength / 2, 0}, tint);
    // The parent already lies flat; with the quarter turn from AddSign on top, the picture would
    // be turned by 180 degrees.
    arrow->Host().SetLocalAngles({});
    return arrow;
}

/// Lights up around the place of the ball.
Ref<SceneObject> AddFullPower(SceneObject& parent) {
    // At 2 mm it does not share a plane with the boards, and it stays below the arrows at 45 mm.
    return &AddSign(parent, "FullPower", Kit::ShapeOf(Kit::Shape::Glow), 0.9f, {0, JustAboveLane / 2, 0},
                    Kit::Gold.Middle)
                ->Host();
}

/// An arrow to each side of the ball.
Ref<SceneObject> AddSidewaysSign(SceneObject& parent) {
    const Ref<SceneObject> sign = parent.AddChild("SidewaysSign");
    // The sign sets both place and turn: -1 goes 0.3 m to the left and points left, 1 mirrors
    // that.
    for (const float side : {-1.0f, 1.0f})
        AddSign(*sign, "Arrow", Kit::ShapeOf(Kit::Shape::Arrow), 0.24f, {side * 0.3f, AboveGutters, 0}, Color::White())
            ->Host()
            .SetLocalAngles({90, side * 90, 0});
    sign->SetActive(false);
    return sign;
}

/// A flash at the tip that marks the beat of the swing.
Ref<Particles> AddBeat(SceneObject& parent) {
    const Ref<SceneObject> object = parent.AddChild("Beat");
    // At 0.2 + 2.1 = 2.3 m, where the arrow ends at its unscaled length.
    object->SetLocalPosition({0, 0.05f, ArrowStart + ArrowLength});
    return object->Add<Particles>([](Particles& sparks) {
        // Plays when told to, not by itself; the burst then gives a single particle that stays at
        // the tip and fades within 0.3 s.
        sparks.IsLooping = sparks.PlaysWhenShown = false;
        sparks.Duration = 0.1f;
        sparks.RateOverTime = 0;
        sparks.Bursts = {{0, 1}};
        sparks.Shape = Particles::Emitter::Ball;
        sparks.ShapeScale = {};
        sparks.Speed = {0, 0};
        sparks.Lifetime = {0.15f, 0.3f};
        sparks.Size = {0.3f, 0.3f};
        sparks.ColorOverLife = Gradient::Between(Color::White(), Color::White().WithAlpha(0));
        const auto light = Make<Material>("Particles/Additive");
        light->SetMainTexture(GlowPicture());
        sparks.Materials = {light};
    });
}

Ref<BaseAimControl> AddLyingAim(SceneObject& parent) {
    const Ref<SceneObject> root = parent.AddChild("LyingAim");
    // Swing hangs inside Direction, so that a turn of the direction carries the swinging arrow
    // along.
    const Ref<SceneObject> arrowRoot = root->AddChild("Direction"), aimRoot = arrowRoot->AddChild("Swing");
    const auto fill = AddArrow(*aimRoot, Color::White());
    // Lies 2 mm below the fill, so that the arrow covers its glow.
    const auto glow =
        AddSign(*aimRoot, "Glow", Kit::ShapeOf(Kit::Shape::Shadow), ArrowLength,
                {0, AboveGutters - 0.002f, ArrowStart + ArrowLength / 2}, Kit::Gold.Middle.WithAlpha(0.4f));
    // Sits on the object at the arrow's base, the one to scale for a longer arrow.
    const auto arrow = fill->Host().Parent()->Add<SlingshotAimArrow>([&](SlingshotAimArrow& a) {
        a.ArrowFill = fill;
        a.GlowRenderer = glow;
        a.FillColor = Color::White();
        a.HighlightFillColor = Kit::Gold.Middle;
        a.GlowFillColor = Kit::Gold.Middle;
    });
    return root->Add<DefaultAimControl>([&](DefaultAimControl& control) {
        control.ArrowRoot = arrowRoot;
        control.AimRoot = aimRoot;
        control.AimArrow = arrow;
        // On Direction and not on Swing, so that the flash stays in the middle while the arrow
        // swings past it.
        control.AimCenterFX = AddBeat(*arrowRoot);
        control.MaxLoft = AddFullPower(*root);
    });
}

// The simpler aim: it has a direction to turn, but no swinging part, glow or beat.
Ref<BaseAimControl> AddStandingAim(SceneObject& parent) {
    const Ref<SceneObject> root = parent.AddChild("StandingAim"), turned = root->AddChild("Direction");
    const auto arrow = AddArrow(*turned, Color::White());
    return root->Add<OrvAimControl>([&](OrvAimControl& control) {
        control.Root = turned;
        control.Arrow = &arrow->Host();
        control.MaxLoft = AddFullPower(*root);
    });
}

/// Chevrons that point along the line, between soft edges.
const Ref<Picture>& FlowPicture() {
    static const Ref<Picture> flow = [] {
        auto picture = Make<Picture>("aim flow", 64, 64, [](Picture& target) {
            Paint::Fill(target, [](Vector2 at) {
                // Shifting the pattern by up to 0.45 of a picture towards the sides bends straight
                // stripes into chevrons.
                const float aside = std::abs(at.Y - 0.5f) * 2, along = at.X + aside * 0.45f;
                // Repeats after one picture width, so that the copies along the line join without
                // a seam.
                const float wave = std::abs(Paint::Fraction(along) * 2 - 1);
                const float light = 0.35f + 0.65f * Paint::Smooth(0.35f, 0.6f, wave);
                return Color::White().WithAlpha(light * Paint::Smooth(1, 0.7f, aside));
            });
        });
        // SlingshotAimFlow keeps moving the texture along, which needs a repeating picture.
        picture->IsRepeating = picture->IsShrunkSmoothly = true;
        return picture;
    }();
    return flow;
}

Ref<SlingshotAimFlow> AddFlow(SceneObject& parent, const Ref<SceneObject>& farEnd) {
    const Ref<SceneObject> object = parent.AddChild("Band");
    const auto line = object->Add<Line>([](Line& drawn) {
        // A picture holds one chevron, so there is one to 0.22 m of the band.
        SlingshotContent::DressAsFlow(drawn, 0.22f);
        drawn.WidthMultiplier = 1;
    });
    return object->Add<SlingshotAimFlow>([&](SlingshotAimFlow& flow) {
        flow.MovedObject = farEnd;
        flow.Renderer = line;
    });
}

}    // namespace

void SlingshotContent::DressAsFlow(Line& line, float chevronLength) {
    const auto material = Make<Material>("Unlit");
    material->SetMainTexture(FlowPicture());
    line.Materials = {material};
    line.PictureLength = chevronLength;
    line.LiesFlat = true;
}

Ref<SlingshotObject> SlingshotContent::BuildOnLane(SceneObject& parent, const Ref<Material>& ballLook) {
    const Ref<SceneObject> root = parent.AddChild("Slingshot");
    const Ref<SceneObject> ball = root->AddChild("PulledBall");
    ball->Add<Model>([&](Model& model) {
        model.Shape = Gameplay::Hall::BallMesh();
        model.Materials = {ballLook};
    });
    const auto carried = root->AddChild("CarriedBall")->Add<BallFollow>();
    const auto lying = AddLyingAim(*root), standing = AddStandingAim(*root);
    const auto flow = AddFlow(*root, ball);
    // Hangs on the parent and not on the root, so that it can be seen while the slingshot is
    // hidden.
    const auto sideways = AddSidewaysSign(parent);

    // Comes after the parts, because it takes handles to them.
    const auto slingshot = root->Add<SlingshotObject>([&](SlingshotObject& object) {
        object.Controls = {{ControlType::Slingshot, lying}, {ControlType::Swipe, standing}};
        object.AimFlow = flow;
        object.SidewaysSign = sideways;
        object.OjbSlingShotBall = ball;
        object.ObjSlingshotBallForGirlAnimation = carried;
    });
    root->SetActive(false);
    return slingshot;
}

}    // namespace Game
