/*
 * Puts together what is seen of a bowling hall and gives pins, balls and bumpers their looks. At
 * start-up each Style is registered as a scene whose callback runs Build; that sets the shader
 * values shared by everything, then hangs the hall mesh, the neighbours' pins, rail, pit lights,
 * lane signs and crowd on one object. The Dress and Add functions work on objects that the caller
 * already has. Meshes and materials kept in function statics are shared by their users, so a
 * change to one shows wherever it is used.
 */
#include "gameplay/hall/hall.h"

#include <cmath>
#include <map>

#include "engine/math/curve.h"
#include "engine/render/paint.h"
#include "engine/render/particles.h"
#include "engine/render/soft_shadow.h"
#include "engine/scene/catalogue.h"
#include "engine/scene/content.h"
#include "gameplay/hall/crowd.h"
#include "gameplay/hall/hall_plan.h"
#include "gameplay/hall/simplified_planar_reflection.h"
#include "gameplay/looks/ingame_fx_manager.h"
#include "gameplay/pins/pin_layout_helper.h"
#include "gameplay/scene/scene_helpers.h"

using namespace Engine;

namespace Gameplay::Hall {

namespace {

/// A picture of light that the program draw_content has made.
const Ref<Picture>& Baked(const Style& style, const char* name) {
    // Keyed by style and picture name, so each picture is made once and then handed out again. The
    // returned reference stays good because a std::map does not move its entries and none is
    // erased here.
    static std::map<std::string, Ref<Picture>> pictures;
    Ref<Picture>& picture = pictures[std::string(style.Name) + "/" + name];
    if (!picture)
        picture = Make<Picture>(std::string(style.Name) + "/" + name, 1, 1, [](Picture& made) {
            // The name given to the picture doubles as its path below Assets/hall, so the key, the
            // name and the folder layout have to stay in step.
            const auto light = FindContent("Assets/hall/" + made.Name + ".png");
            const Ref<Picture> file = light ? ReadPicture(*light) : nullptr;
            // With no file, or one that cannot be read, the picture keeps the size of 1 by 1 it
            // was made with.
            if (!file) return;
            made.Width = file->Width;
            made.Height = file->Height;
            made.Pixels = std::move(file->Pixels);
        });
    return picture;
}

// These values are global, not part of a material: the hall that was built last sets them for
// everything that is drawn.
void ShareSurroundings(const Style& style) {
    ShaderValues& values = GlobalShaderValues();
    for (const auto& [value, file] : {std::pair{"_NearRoom", "view_near"},
                                      {"_FarRoom", "view_far"},
                                      {"_NearLight", "light_near"},
                                      {"_FarLight", "light_far"}})
        values.SetTexture(value, Baked(style, file));
    values.SetVector("_RoomSpan", {1, HeadPin - 1, 0, 0});
    if (!values.GetTexture("_SimplifiedPlanarReflection")) SimplifiedPlanarReflection::MirrorNothing();
}

// Makes a new material at each call. Only the two polished surfaces use the lane shader and get a
// gloss; the others just combine their paint with the baked light.
Ref<Material> MakeSurface(Surface surface, const Style& style) {
    const bool isPolished = surface == LaneBoards || surface == ApproachBoards;
    auto material = Make<Material>(isPolished ? "Bowling/Lane" : "Baked");
    material->SetMainTexture(PaintOf(surface, style));
    material->SetTexture("_LightTex", Baked(style, "light"));
    if (isPolished) material->SetFloat("_Glossiness", surface == LaneBoards ? 0.75f : 0.4f);
    if (surface == ApproachBoards) material->SetColor({1.5f, 1.42f, 1.35f, 1});    // no lamp hangs over the bowler
    return material;
}

// Builds the outline from the foot up as pairs of radius and height, then turns it about the
// upright axis. It adds to whatever the mesh already holds, so a whole rack can go into one mesh.
void AddPin(Mesh& mesh, Vector3 foot, int rings, int segments) {
    // Radius at height, between which the outline runs smoothly.
    static const Curve outline = Curve::Smooth({{0.0f, 0.0258f},
                                                {0.019f, 0.0359f},
                                                {0.057f, 0.0496f},
                                                {0.086f, 0.0573f},
                                                {0.114f, 0.0605f},
                                                {0.149f, 0.0580f},
                                                {0.184f, 0.0470f},
                                                {0.219f, 0.0314f},
                                                {0.254f, 0.0228f},
                                                {0.299f, 0.0266f},
                                                {0.343f, 0.0323f}});
    // Together 0.381 m, the full height of a pin. PaintPin and the soft shadow in DressPin use the
    // same figure, so all of them must change together.
    constexpr float Shoulder = 0.352f, HeadHeight = 0.029f;
    std::vector<Vector2> turned{{0, 0}, {0.0235f, 0}};
    for (int i = 1; i <= rings; ++i) turned.push_back({outline.At(Shoulder * i / rings), Shoulder * i / rings});
    // At least three steps, so that the head stays round on rough pins: 9 rings would give 2,
    // while 22 rings give 5.
    const int arc = std::max(rings / 4, 3);
    for (int i = 1; i <= arc; ++i) {    // the round head
        const float angle = float(M_PI) / 2 * i / arc;
        // The last point is put on the axis by hand, because the cosine of a rounded quarter turn
        // is not exactly 0 and would leave a tiny hole at the top.
        turned.push_back({i == arc ? 0 : 0.0323f * std::cos(angle), Shoulder + HeadHeight * std::sin(angle)});
    }
    // Remembers where this pin starts, so that the loop below leaves the pins already in the mesh
    // alone.
    const std::size_t first = mesh.Vertices.size();
    AddTurned(mesh, turned, segments, 0, foot);
    // Replaces the upright texture coordinate by the true height, 1 at the foot and 0 at the top.
    // PaintPin can then place its stripes in metres, however the rings are spaced.
    for (std::size_t i = first; i < mesh.Vertices.size(); ++i)
        mesh.Vertices[i].Uv.Y = 1 - (mesh.Vertices[i].Position.Y - foot.Y) / (Shoulder + HeadHeight);
}

/// White with red stripes, and the house's star on the belly, on two sides.
void PaintPin(Picture& picture) {
    // Ten corners, 36 degrees apart, lie by turns on the outer and the inner radius. The first
    // points to the top of the pin, since Y runs downwards in these coordinates.
    std::vector<Vector2> star;
    for (int corner = 0; corner < 10; ++corner) {
        const float angle = static_cast<float>(corner) * 36 * DegreesToRadians;
        const float reach = corner % 2 == 0 ? 0.026f : 0.0115f;
        star.push_back({std::sin(angle) * reach, -std::cos(angle) * reach});
    }
    const Color white = Color::FromHex(0xf7f3ea), red = Color::FromHex(0xd0202a);
    Paint::Fill(picture, [&](Vector2 at) {
        // Undoes the mapping made in AddPin: at.Y of 1 is the foot, and 0.35 is 0.65 * 0.381,
        // about 0.248 m up, at the lower edge of the first stripe.
        const float height = (1 - at.Y) * 0.381f;
        // One ramp rises at the lower edge and one falls at the upper edge, each 1.6 mm wide, so
        // that the stripes do not end in steps.
        const auto stripe = [&](float from, float to) {
            return Paint::Smooth(from - 0.0008f, from + 0.0008f, height) *
                   Paint::Smooth(to + 0.0008f, to - 0.0008f, height);
        };
        Color color = Lerp(white, red, std::max(stripe(0.247f, 0.2575f), stripe(0.2675f, 0.278f)));
        // Doubling at.X repeats the star on two opposite sides. The girth at the widest ring is 2
        // * pi * 0.0605, about 0.38 m, so each half is 0.19 m wide; the star's middle is 0.163 m
        // up.
        const Vector2 on{(at.X * 2 - std::floor(at.X * 2) - 0.5f) * 0.19f, 0.163f - height};
        color = Lerp(color, red, Paint::Smooth(0.0009f, -0.0009f, Paint::Polygon(on, star)));
        return height < 0.012f ? color * Color{0.75f, 0.73f, 0.7f, 1} : color;
    });
}

/// Lacquer that the hall is mirrored in.
const Ref<Material>& PinLook() {
    // One material for the player's pins and the neighbours' alike; setting a value on it changes
    // them all.
    static const Ref<Material> look = [] {
        const auto paint = Make<Picture>("pin", 128, 256, PaintPin);
        paint->IsShrunkSmoothly = true;
        auto material = Make<Material>("Bowling/Pin");
        material->SetMainTexture(paint);
        material->SetFloat("_Glossiness", 0.8f);
        material->SetFloat("_FresnelExp", 4);
        material->SetFloat("_ReflectionPower", 0.7f);
        return material;
    }();
    return look;
}

/// Nobody comes near them. Those on each side are one shape, which is out of sight as soon as the own pins fill the
/// picture.
void AddNeighbourPins(SceneObject& hall) {
    // One mesh holds the racks of LanesBeside lanes, starting at its own origin, and both sides of
    // the hall use it.
    static const Ref<Mesh> racks = Make<Mesh>("pins beside", [](Mesh& mesh) {
        for (int lane = 0; lane < LanesBeside; ++lane)
            for (const Vector3 place : Client::PinLayoutHelper::GetDefaultPinLayoutPositions())
                AddPin(mesh, place + Vector3{static_cast<float>(lane) * LaneDistance, 0, 0}, 9, 8);
    });
    // Where the first rack of each side goes. With LanesBeside at 2, the left shape covers lanes
    // -2 and -1 and the right one 1 and 2; lane 0 is left free for the player's pins.
    for (const int first : {-LanesBeside, 1}) {
        const Ref<SceneObject> pins = hall.AddChild("NeighbourPins");
        pins->SetLocalPosition({static_cast<float>(first) * LaneDistance, 0, HeadPin});
        pins->Add<Model>([&](Model& model) {
            model.Shape = racks;
            model.Materials = {PinLook()};
        });
    }
}

/// The spectators on the stand lean on it.
void AddRail(SceneObject& hall, const Style& style) {
    // Reaches 1 m past the middle of the outermost lane on either side.
    constexpr float Width = 2 * (LanesBeside * LaneDistance + 1);
    hall.AddChild("Rail")->Add<Model>([&](Model& model) {
        model.Shape = Make<Mesh>("rail", [&style](Mesh& made) {
            const auto add = [&](float low, float high, float near, Color tint) {
                AddBox(made, {0, (low + high) / 2, (near + MaskNear) / 2}, {Width, high - low, MaskNear - near}, 0,
                       PackColor(tint));
            };
            add(RailLow, RailHigh, RailNear, style.Rail);
            // The two trims stand 6 mm nearer to the bowler than the rail and overlap its edges,
            // so their faces never lie in the same plane as the rail's and cannot flicker against
            // it.
            add(RailLow - 0.008f, RailLow + 0.006f, RailNear - 0.006f, style.Lines);
            add(RailHigh - 0.006f, RailHigh + 0.008f, RailNear - 0.006f, style.Lines);
        });
        model.Materials = {Make<Material>("Bowling/Figure")};
    });
}

/// A lamp on the floor of each pit, so that the pins stand before something bright.
void AddPitLight(SceneObject& hall, const Style& style) {
    hall.AddChild("PitLight")->Add<Model>([&](Model& model) {
        model.Shape = Make<Mesh>("pit light", [&style](Mesh& made) {
            for (int lane = -LanesBeside; lane <= LanesBeside; ++lane) {
                const std::size_t first = made.Vertices.size();
                // Stands 2 mm in front of the back wall, as two faces in one plane would flicker.
                AddPatch(made, {lane * LaneDistance - 0.78f, -0.4f, BackWall - 0.002f}, {1.56f, 0, 0}, {0, 1.05f, 0});
                // The first two corners of a patch are its lower edge and the last two its upper
                // edge, which lets the light fade upwards.
                for (const int low : {0, 1}) made.Vertices[first + low].Color = PackColor(style.Sign);
                for (const int high : {2, 3}) made.Vertices[first + high].Color = PackColor(style.Sign.WithAlpha(0.1f));
            }
        });
        const auto look = Make<Material>("Bowling/DeckGlow");
        // The same shader as the player's deck glow, but held at a fixed strength, as nothing here
        // changes it with a throw.
        look->SetFloat("_BallImpact", 0.75f);
        model.Materials = {look};
    });
}

void AddLaneNumbers(SceneObject& hall) {
    for (int lane = -LanesBeside; lane <= LanesBeside; ++lane) {
        const Ref<SceneObject> number = hall.AddChild("LaneNumber");
        // 4 mm before the face of the rail, yet still behind the front of its trims.
        number->SetLocalPosition({lane * LaneDistance, RailLow + 0.05f, RailNear - 0.004f});
        number->Add<SpatialText>([](SpatialText& text) {
            text.LetterSize = 0.075f;    // a sign, not a score
            text.Tint = Color::FromHex(0xffe9c4);
        });
        number->Add<SplashTextVariation>([lane](SplashTextVariation& text) {
            text.Texts = {"<b>LANE 5</b>", "<b>LANE 6</b>", "<b>LANE 7</b>", "<b>LANE 8</b>", "<b>LANE 9</b>"};
            // Turns lanes -LanesBeside to LanesBeside into an index from 0. The five texts are
            // enough for LanesBeside of 2, where the player's lane 0 becomes 2, LANE 7; more lanes
            // need more texts.
            text.TextNumber = lane + LanesBeside;
        });
    }
}

}    // namespace

Ref<SceneObject> Build(const Style& style, SceneObject* parent) {
    ShareSurroundings(style);
    // Keyed by the address of the name, not by its letters. That finds the mesh again for as long
    // as the same Style is passed, as the ones from Styles() are.
    static std::map<const char*, Ref<Mesh>> meshes;
    Ref<Mesh>& mesh = meshes[style.Name];
    if (!mesh) mesh = Make<Mesh>(style.Name, [&style](Mesh& made) { MakePlan(style).AddTo(made); });

    const Ref<SceneObject> hall = SceneObject::Create("Hall", parent);
    hall->Add<Model>([&](Model& model) {
        model.Shape = mesh;
        // One material for each Surface in the order of the enumeration, so the position in this
        // list is the number of the surface.
        for (int surface = 0; surface < SurfaceCount; ++surface)
            model.Materials.push_back(MakeSurface(Surface(surface), style));
    });
    AddNeighbourPins(*hall);
    AddRail(*hall, style);
    AddPitLight(*hall, style);
    AddLaneNumbers(*hall);
    Crowd::Build(*hall);
    return hall;
}

// Sets a fine shape of 22 rings and 20 segments and, as the far shape, one of 11 and 12. Both are
// shared by all pins, as is the material.
void DressPin(Model& pin) {
    static const Ref<Mesh> rough = Make<Mesh>("pin from afar", [](Mesh& made) { AddPin(made, {}, 11, 12); });
    pin.Shape = PinMesh();
    pin.FarShape = rough;
    pin.Materials = {PinLook()};
    pin.Host().Add<SoftShadow>([](SoftShadow& shadow) {
        shadow.Radius = 0.055f;
        shadow.Height = 0.381f;
    });
}

// Unlike the pins, each ball gets a material of its own, so one can be changed without the others.
void DressBall(Model& ball) {
    ball.Shape = BallMesh();
    const auto look = Make<Material>("Bowling/Ball");
    look->SetFloat("_Glossiness", 0.9f);
    look->SetFloat("_Metallic", 0.2f);
    look->SetFloat("_FresnelExp", 3);
    look->SetFloat("_ReflectionPower", 0.7f);
    ball.Materials = {look};
}

void AddBallShadow(SceneObject& object) {
    object.Add<SoftShadow>([](SoftShadow& shadow) { shadow.Radius = Game::Constants::BallRadius; });
}

/// A halo, and embers that rise from it.
void AddCriticalGlow(SceneObject& object) {
    const auto light = Make<Material>("Particles/Additive");
    light->SetMainTexture(Game::GlowPicture());
    light->SetColor({1, 0.5f, 0.12f, 1});
    Gradient comesAndGoes = Gradient::Between(Color::White(), Color::White());
    // Clear at birth, full at half of the life, and clear again at the end, so no particle pops in
    // or out.
    comesAndGoes.Alphas = {{0, 0}, {0.5f, 1}, {1, 0}};

    object.Add<Particles>([&](Particles& halo) {
        halo.IsInWorldSpace = false;
        // Five a second that live for 0.8 s leave about four on top of each other. As they fade at
        // different times, the halo seems to glow steadily. It is not in world space, so it keeps
        // to the ball.
        halo.RateOverTime = 5;
        halo.Lifetime = 0.8f;
        halo.Speed = 0;
        halo.Size = 0.55f;
        halo.SizeOverLife = Curve::Linear(0, 0.9f, 1, 1);
        halo.Shape = Particles::Emitter::Point;
        halo.ColorOverLife = comesAndGoes;
        halo.Materials = {light};
    });
    object.AddChild("Embers")->Add<Particles>([&](Particles& embers) {
        embers.RateOverTime = 40;
        embers.Lifetime = {0.3f, 0.7f};
        embers.Speed = {0.05f, 0.25f};
        embers.Size = {0.015f, 0.04f};
        embers.Shape = Particles::Emitter::Ball;
        embers.ShapeScale = Vector3::One() * (1.2f * Game::Constants::BallRadius);
        // Pulls the embers upwards: within the longest life of 0.7 s this alone lifts one by about
        // 0.2 m.
        embers.Acceleration = {0, 0.8f, 0};
        embers.ColorOverLife = comesAndGoes;
        embers.Materials = {light};
    });
}

void DressBorders(SceneObject& borders) {
    static const Ref<Mesh> mesh = Make<Mesh>("borders", [](Mesh& made) {
        constexpr float Low = 0.09f, High = 0.2f, Width = 0.03f, PostsApart = 1.5f;
        const std::uint32_t rail = PackColor(Color::FromHex(0xf4f0e6)), post = PackColor(Color::FromHex(0x8d8a86));
        for (const float side : {-1.0f, 1.0f}) {
            // Moves the middle out by half the width, so that the inner face stands exactly on the
            // edge of the lane.
            const float x = side * (LaneHalfWidth + Width / 2);
            AddBox(made, {x, (Low + High) / 2, MaskNear / 2}, {Width, High - Low, MaskNear}, 0, rail);
            // The first post stands 0.75 m along and the others 1.5 m apart. Each reaches from the
            // bottom of the gutter up to the underside of the rail.
            for (float z = PostsApart / 2; z < MaskNear; z += PostsApart)
                AddBox(made, {x, (Low - GutterDepth) / 2, z}, {Width / 2, Low + GutterDepth, Width / 2}, 0, post);
        }
    });
    borders.Add<Model>([](Model& model) {
        model.Shape = mesh;
        model.Materials = {Make<Material>("Bowling/Figure")};
    });
}

// The mesh is shared but the material is new at each call, so whoever gets the model can drive its
// "_BallImpact" alone.
Ref<Model> AddDeckGlow(SceneObject& parent) {
    static const Ref<Mesh> mesh = Make<Mesh>("deck glow", [](Mesh& made) {
        const std::uint32_t strong = PackColor(Color::FromHex(0xffb45a)), none = PackColor(Color::FromHex(0xffb45a, 0));
        constexpr float Wall = 0.77f, High = 0.62f;
        const auto fade = [&](Vector3 corner, Vector3 right, Vector3 up) {    // bright at the bottom
            const std::size_t first = made.Vertices.size();
            AddPatch(made, corner, right, up);
            for (const int corner : {0, 1}) made.Vertices[first + corner].Color = strong;
            for (const int corner : {2, 3}) made.Vertices[first + corner].Color = none;
        };
        // Three upright patches line the back and the sides of the pit, 2 cm short of the back
        // wall.
        const Vector3 depth{0, 0, BackWall - MaskNear - 0.02f}, up{0, High, 0};
        fade({-Wall, 0, BackWall - 0.02f}, {2 * Wall, 0, 0}, up);
        fade({-Wall, 0, MaskNear}, depth, up);
        fade({Wall, 0, BackWall - 0.02f}, -depth, up);
        // Lies on the lane, 4 mm above it. Its "up" points to the bowler, so it is bright at the
        // lane's end and gone 2.6 m before it.
        fade({-LaneHalfWidth, 0.004f, LaneEnd}, {2 * LaneHalfWidth, 0, 0}, {0, 0, -2.6f});
    });
    return parent.AddChild("DeckGlow")->Add<Model>([](Model& model) {
        model.Shape = mesh;
        model.Materials = {Make<Material>("Bowling/DeckGlow")};
    });
}

const Ref<Mesh>& PinMesh() {
    static const Ref<Mesh> mesh = Make<Mesh>("pin", [](Mesh& made) { AddPin(made, {}, 22, 20); });
    return mesh;
}

const Ref<Mesh>& BallMesh() {
    static const Ref<Mesh> mesh =
        Make<Mesh>("ball", [](Mesh& made) { AddBall(made, {}, Game::Constants::BallRadius, 40); });
    return mesh;
}

namespace {
// Its constructor runs before main and registers every hall. The callbacks keep references to the
// styles, which holds because Styles() returns a static array that lives as long as the program.
const struct RegisterHalls {
    RegisterHalls() {
        for (const Style& style : Styles()) RegisterScene(style.SceneName, [&style] { Build(style); });
    }
} Registered;
}    // namespace

}    // namespace Gameplay::Hall
