#include "gameplay/physics/lane.h"

#include <cmath>

#include "common/constants.h"
#include "engine/physics/layers.h"
#include "engine/render/drawn.h"
#include "gameplay/ball/ball_render.h"
#include "gameplay/ball/ball_sound_holder.h"
#include "gameplay/ball/ball_visual_behaviour.h"
#include "gameplay/hall/hall.h"

using namespace Engine;

namespace Game {
namespace {

// Metres. x and y of the cross-section, z along the lane.
constexpr float TrackStart = -2;    // the ball is pulled back behind the foul line
constexpr float TrackEnd = Constants::TRACK_LENGTH + Constants::PINDECK_LENGTH;
constexpr float GutterEdge = Constants::GutterEdge, GutterBottom = -Constants::GutterDepth;
constexpr float BorderFoot = 0.09f, BorderHeight = 0.2f;    // a rail; the middle of a rolling ball meets it
constexpr float BoxStart = 17.9f, BoxEdge = 0.77f, BoxHeight = 0.8f;
constexpr float BackWallDistance = 0.57f;    // behind the deck
constexpr float Thickness = 0.5f;
constexpr float PitDepth = 3;

/// Pins stand this high above the deck and reach as far down, so that rounding never sinks them.
constexpr float PinFootGap = 0.002f;

/// What lies under the pins. The same boards as the track, with a grip of their own; the ball does not
/// feel them. Two pieces end to end would throw the ball up at the seam.
constexpr const char* DeckLayer = "PinDeck";

int BallLayer() { return Layers::Number(Constants::BALL_LAYER_NAME); }
int PinLayer() { return Layers::Number(Constants::PIN_LAYER_NAME); }
int TrackLayer() { return Layers::Number(Constants::TRACK_LAYER_NAME); }
int GutterLayer() { return Layers::Number(Constants::GUTTER_LAYER_NAME); }

void SetUpLayers() {
    Layers::SetMeeting(TrackLayer(), PinLayer(), false);
    Layers::SetMeeting(Layers::Number(DeckLayer), BallLayer(), false);
    const int touch = Layers::Number(Constants::BALL_TOUCH_OBJECT_LAYER_NAME);
    for (int layer = 0; layer < 32; ++layer) Layers::SetMeeting(touch, layer, false);    // for rays only
}

/// A fixed box between two corners.
Ref<SceneObject> AddBlock(SceneObject& parent, const char* name, int layer, Vector3 low, Vector3 high,
                          const Ref<PhysicsMaterial>& material) {
    const Ref<SceneObject> block = parent.AddChild(name);
    block->SetPosition((low + high) * 0.5f);
    block->SetLayer(layer);
    block->Add<Collider>([&](Collider& collider) {
        collider.Shape = BoxShape{high - low};
        collider.Material = material;
    });
    return block;
}

/// The same on both sides of the lane; `inner` and `outer` are distances from its middle.
void AddBothSides(SceneObject& parent, const char* name, int layer, float inner, float outer, Vector2 heights,
                  Vector2 along, const Ref<PhysicsMaterial>& material) {
    AddBlock(parent, name, layer, {-outer, heights.X, along.X}, {-inner, heights.Y, along.Y}, material);
    AddBlock(parent, name, layer, {inner, heights.X, along.X}, {outer, heights.Y, along.Y}, material);
}

void BuildPin(SceneObject& root, const Ref<PhysicsMaterial>& pinTop) {
    root.SetLayer(PinLayer());
    const auto body = root.Add<Body>();
    const auto look = root.Add<Model>();
    Gameplay::Hall::DressPin(*look);

    const auto foot = Make<PhysicsMaterial>(*pinTop);
    foot->RollingFriction = 0;    // it would hold a pin that leans
    const SolidShape shapes[] = {
        PostShape{0.0258f, 0.022f},
        TurnedShape{{{0.050f, 0.0470f}, {0.090f, 0.0575f}, {0.117f, 0.0605f}, {0.149f, 0.0580f}, {0.192f, 0.0405f}}},
        TurnedShape{{{0.235f, 0.0232f}, {0.3487f, 0.0323f}}},
    };
    root.Add<Pin>([&](Pin& pin) {
        pin.Body = body;
        pin.Renderer = look;
        pin.StartCenterOfMass = {0, 0.147f, 0};
        for (const SolidShape& shape : shapes) {
            const bool isFoot = pin.Colliders.empty();
            pin.Colliders.push_back(root.Add<Collider>([&](Collider& collider) {
                collider.Shape = shape;
                collider.Center = {0, isFoot ? 0.011f - PinFootGap : 0, 0};
                collider.Material = isFoot ? foot : pinTop;
            }));
        }
    });
}

Ref<BallVisualBehaviour> AddLook(SceneObject& ball, const Ref<Material>& material) {
    return ball.Add<BallVisualBehaviour>([&](BallVisualBehaviour& look) {
        look.BallMaterial = material;
        look.BallPreviewMaterial = Make<Material>("Bowling/BallOutline");
        look.BallBloomMaterial = Make<Material>("Particles/Additive");
        look.BallShadowMaterial = Make<Material>("Shadow");
    });
}

Ref<BallSoundHolder> AddSounds(SceneObject& ball) {
    const auto source = [&ball](const char* name) { return ball.AddChild(name)->Add<SoundBehaviour>(); };
    return ball.Add<BallSoundHolder>([&](BallSoundHolder& sounds) {
        sounds.BallRolling = source("RollingSound");
        sounds.BallHitPinSoft = source("SoftHitSound");
        sounds.BallHitPinMedium = source("MediumHitSound");
        sounds.BallHitPinHard = source("HardHitSound");
        for (int i = 0; i < 10; ++i) sounds.HitPool.push_back(source("HitSound"));
    });
}

}    // namespace

Ref<PhysicsMaterial> Lane::MakeTrackMaterial() { return Make<PhysicsMaterial>(0.1f, 0.1f); }
Ref<PhysicsMaterial> Lane::MakePinTopMaterial() { return Make<PhysicsMaterial>(0.3f, 0.7f, 0.003f); }
Ref<PhysicsMaterial> Lane::MakeDeckMaterial() { return Make<PhysicsMaterial>(TrackFriction::DeckFriction, 0.0f); }

Ref<SceneObject> Lane::BuildTrack(SceneObject& parent, const Ref<PhysicsMaterial>& track) {
    SetUpLayers();
    constexpr float Edge = Constants::TRACK_WIDTH_HALF;
    AddBlock(parent, "Track", TrackLayer(), {-Edge, -Thickness, TrackStart}, {Edge, 0, TrackEnd}, track);

    const Ref<SceneObject> borders = parent.AddChild("Borders");
    AddBothSides(*borders, "Border", Layers::Default, Edge, Edge + 0.2f, {BorderFoot, BorderHeight},
                 {TrackStart, BoxStart}, Make<PhysicsMaterial>(0.3f, 0.5f));
    return borders;
}

void Lane::BuildGutters(SceneObject& parent) {
    AddBothSides(parent, "Gutter", GutterLayer(), Constants::TRACK_WIDTH_HALF, GutterEdge,
                 {GutterBottom - Thickness, GutterBottom}, {TrackStart, TrackEnd}, Make<PhysicsMaterial>(0.1f, 0.0f));
    AddBothSides(parent, "GutterWall", Layers::Default, GutterEdge, GutterEdge + 0.2f, {GutterBottom - Thickness, 0},
                 {TrackStart, BoxStart}, Make<PhysicsMaterial>(0.3f, 0.1f));
}

Ref<ExperimentSceneHolder> Lane::BuildPinBox(SceneObject& parent, const Ref<PhysicsMaterial>& deck) {
    constexpr float Edge = Constants::TRACK_WIDTH_HALF;
    AddBlock(parent, "PinDeck", Layers::Number(DeckLayer), {-Edge, -Thickness, TrackStart}, {Edge, 0, TrackEnd}, deck);

    const auto sides = Make<PhysicsMaterial>(0.3f, 0.9f);
    AddBothSides(parent, "SideWall", Layers::Default, BoxEdge, BoxEdge + 0.2f, {-PitDepth, BoxHeight},
                 {BoxStart, TrackEnd + BackWallDistance + 0.2f}, sides);

    // The back wall can be moved, so it hangs on a root at the end of the deck.
    const Ref<SceneObject> root = parent.AddChild("PinBoxBack");
    root->SetPosition({0, 0, TrackEnd});
    const float z = TrackEnd + BackWallDistance;
    const auto back = Make<PhysicsMaterial>(0.3f, 0.0001f);
    const Ref<SceneObject> wall = AddBlock(*root, "BackWall", Layers::Default, {-BoxEdge - 0.2f, -PitDepth, z},
                                           {BoxEdge + 0.2f, BoxHeight, z + 0.2f}, back);
    return parent.Add<ExperimentSceneHolder>([&](ExperimentSceneHolder& holder) {
        holder.PMATPinBox = sides;
        holder.PMATPinBoxBack = back;
        holder.GOPinBoxBackWall = wall;
    });
}

Ref<Body> Lane::AddBallBody(SceneObject& object) {
    object.SetLayer(BallLayer());
    const auto body = object.Add<Body>([](Body& ball) {
        ball.SetMass(6.8f);
        ball.SetMaySleep(false);
        ball.IsTurnSmooth = false;    // the visible ball lags behind
    });
    object.Add<Collider>([](Collider& collider) {
        collider.Shape = BallShape{Constants::BallRadius};
        collider.Material = Make<PhysicsMaterial>(1.0f, 0.9f);    // the boards alone decide how it grips
    });
    return body;
}

Ref<Ball> Lane::BuildBall(SceneObject& parent) {
    const Ref<SceneObject> object = parent.AddChild("Ball");
    object->SetPosition(Constants::BallPosition);
    const auto body = AddBallBody(*object);

    const Ref<SceneObject> render = object->AddChild("Render");
    const auto mesh = render->AddChild("Mesh")->Add<Model>();
    Gameplay::Hall::DressBall(*mesh);
    const Ref<SceneObject> shadow = object->AddChild("Shadow");
    Gameplay::Hall::AddBallShadow(*shadow);
    const Ref<SceneObject> glow = object->AddChild("CriticalGlow");
    Gameplay::Hall::AddCriticalGlow(*glow);
    const auto look = AddLook(*object, mesh->OwnMaterial());
    const Ref<SceneObject> touch = object->AddChild("Touch");
    touch->SetLayer(Layers::Number(Constants::BALL_TOUCH_OBJECT_LAYER_NAME));
    touch->Add<Body>([](Body& finger) { finger.SetKinematic(true); });
    touch->Add<Collider>([](Collider& collider) { collider.Shape = BallShape{0.25f}; });

    const auto sounds = AddSounds(*object);
    return object->Add<Ball>([&](Ball& ball) {
        ball.Body = body;
        ball.Render = render->Add<BallRender>([&](BallRender& look) { look.Renderer = mesh; });
        ball.RenderRotator = render->Add<BallRenderRotator>([&](BallRenderRotator& r) { r.SoundHolder = sounds; });
        ball.Shadow = shadow;
        ball.CritFX = glow;
        ball.SoundHolder = sounds;
        ball.Visual = look;
    });
}

Ref<PinHolder> Lane::BuildPins(SceneObject& parent, const Ref<PhysicsMaterial>& pinTop) {
    const Ref<SceneObject> object = parent.AddChild("Pins");
    object->SetPosition({0, PinFootGap, Constants::TRACK_LENGTH});
    return object->Add<PinHolder>([&](PinHolder& holder) {
        holder.PinTemplate = Make<Template>("Pin", [pinTop](SceneObject& root) { BuildPin(root, pinTop); });
    });
}

Ref<TrackFriction> Lane::BuildFriction(SceneObject& parent, const Ref<PhysicsMaterial>& track,
                                       const Ref<PhysicsMaterial>& deck, const Ref<SceneObject>& borders,
                                       const Ref<Ball>& ball) {
    return parent.Add<TrackFriction>([&](TrackFriction& friction) {
        friction.TrackMaterial = track;
        friction.DeckMaterial = deck;
        friction.BorderHolder = borders;
        // Slippery for long: a ball that took hold early would roll straight again long before the pins, and have left
        // the lane if it was to meet them at an angle.
        friction.Frictions = {{"House oil", 0.03f, 0.7f, Curve::Smooth({{0, 0}, {0.5f, 0.15f}, {1, 1}})},
                              {"Dry boards", 0.2f, 0.3f, Curve::Linear(0, 0, 1, 1)}};
        friction.StartFrictionZPosition = Constants::SPIN_POINT_Z_POSITION;
        friction.TrackedObject = &ball->Host();
    });
}

}    // namespace Game
