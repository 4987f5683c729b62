#include <algorithm>
#include <cmath>

#include "engine/scene/catalogue.h"
#include "foundation/sound/sound_behaviour.h"
#include "ui/kit/stage.h"

namespace Kit {

namespace {

using Engine::Mesh;
using Engine::PatchUv;

constexpr float Pi = 3.14159265f;
constexpr float HalfWidth = 0.85f, Height = 0.84f, HalfDepth = 0.5f;
constexpr float LidHalfWidth = 0.9f, LidHeight = 0.78f, OpenLidHeight = 0.92f;
constexpr float Middle = (LidHeight - Height) / 2;    // of the closed chest, from the upper edge of its box

// Where the parts lie on the picture of a chest.
constexpr PatchUv LidUv{{0, 0}, {1, 0.4f}}, FrontUv{{0, 0.4f}, {1, 0.8f}}, LockUv{{0, 0.8f}, {0.2f, 1}},
    SideUv{{0.21f, 0.81f}, {0.39f, 0.99f}}, TrimUv{{0.41f, 0.81f}, {0.59f, 0.99f}},
    LightUv{{0.61f, 0.81f}, {0.99f, 0.99f}};

/// Its front is a picture within round, bent edges; all else has the colour in the middle of another.
Ref<Mesh> MakeBlock(const char* name, Vector3 half, float rounding, PatchUv front, PatchUv sides) {
    return Make<Mesh>(name, [=](Mesh& mesh) {
        constexpr int Steps = 5, Around = 4 * (Steps + 1);
        constexpr float Bent = 0.06f;
        const Vector2 side = (sides.Min + sides.Max) * 0.5f;
        const auto onFront = [&](Vector2 at, Vector3 normal) {
            const Vector2 share{0.5f + at.X / half.X / 2, 0.5f - at.Y / half.Y / 2};
            return mesh.AddVertex(
                {{at.X, at.Y, -half.Z}, normal.Normalized(), front.Min + (front.Max - front.Min) * share});
        };
        const std::uint32_t middle = onFront({}, {0, 0, -1});
        for (int i = 0; i < Around; ++i) {    // against the clock
            const int quarter = i / (Steps + 1);
            const float angle = Pi / 2 * (float(quarter) + float(i % (Steps + 1)) / Steps);
            const Vector2 out{std::cos(angle), std::sin(angle)};
            const Vector2 corner{(half.X - rounding) * (quarter == 0 || quarter == 3 ? 1.0f : -1.0f),
                                 (half.Y - rounding) * (quarter < 2 ? 1.0f : -1.0f)};
            const Vector2 edge = corner + out * rounding;
            onFront(corner + out * (rounding - std::min(Bent, rounding)), {0, 0, -1});
            onFront(edge, {out.X, out.Y, -1});
            for (const float z : {-half.Z, half.Z}) mesh.AddVertex({{edge.X, edge.Y, z}, {out.X, out.Y, 0}, side});
        }
        for (int i = 0; i < Around; ++i) {
            const std::uint32_t a = middle + 1 + 4 * i, b = middle + 1 + 4 * ((i + 1) % Around);
            mesh.AddTriangle(middle, a, b);
            for (const std::uint32_t ring : {0, 2}) {
                mesh.AddTriangle(a + ring, a + ring + 1, b + ring);
                mesh.AddTriangle(b + ring, a + ring + 1, b + ring + 1);
            }
        }
    });
}

/// The picture lies on a lid as one sees it from the front.
Vector2 OnLid(float x, float y) { return {0.5f + x / HalfWidth / 2, LidUv.Max.Y * (1 - y / LidHeight)}; }

/// Round to all sides, with its hinge along the x axis; it reaches forwards from there.
Ref<Mesh> MakeLid() {
    return Make<Mesh>("lid", [](Mesh& mesh) {
        constexpr int Steps = 36;
        for (int row = 0; row <= Steps; ++row)    // from the front over the top to the hinge
            for (int column = 0; column <= Steps; ++column) {
                const float x = -std::cos(Pi * column / Steps), z = -std::cos(Pi * row / Steps);
                const float y = std::sqrt(std::max(0.0f, (1 - x * x) * (1 - z * z)));
                const Vector3 normal{x * (1 - z * z) / LidHalfWidth, y / LidHeight + 0.01f,
                                     z * (1 - x * x) / HalfDepth};
                mesh.AddVertex({{x * LidHalfWidth, y * LidHeight, (z - 1) * HalfDepth},
                                normal.Normalized(),
                                OnLid(x * LidHalfWidth, y * LidHeight)});
            }
        for (int row = 0; row < Steps; ++row)
            for (int column = 0; column < Steps; ++column) {
                const std::uint32_t a = row * (Steps + 1) + column, b = a + Steps + 1;
                mesh.AddTriangle(a, a + 1, b);
                mesh.AddTriangle(b, a + 1, b + 1);
            }
        AddPatch(mesh, {-LidHalfWidth, 0, 0}, {2 * LidHalfWidth, 0, 0}, {0, 0, -2 * HalfDepth}, 0, SideUv);
    });
}

/// What one sees of an open lid, upright: its edge, or the light that fills it, which is brightest at its foot.
Ref<Mesh> MakeArch(const char* name, float size, bool isLight) {
    return Make<Mesh>(name, [=](Mesh& mesh) {
        constexpr int Steps = 32;
        const Vector2 middle = (LightUv.Min + LightUv.Max) * 0.5f, half = (LightUv.Max - LightUv.Min) * 0.5f;
        const auto add = [&](Vector2 share) {
            const Vector2 at = share * Vector2{LidHalfWidth, OpenLidHeight};
            mesh.AddVertex({{at.X, at.Y, 0},
                            {0, 0, -1},
                            isLight ? middle + half * Vector2{share.X, -share.Y} : OnLid(at.X, at.Y)});
        };
        add({});
        for (int step = 0; step <= Steps; ++step) {    // against the clock
            const float angle = Pi * step / Steps;
            add(Vector2{std::cos(angle), std::sin(angle)} * size);
            if (step > 0) mesh.AddTriangle(0, step, step + 1);
        }
    });
}

enum Part { Lid, OpenLid, Light, Body, Rim, Lock, Print, PartCount };

Ref<Engine::AnimatorTable> ChestStates() {
    return Make<Engine::AnimatorTable>(
        std::vector<AnimatorState>{{.Name = "Stay", .Seconds = 0.1f},
                                   {.Name = "Drop", .Seconds = ChestOnStage::DropSeconds},
                                   {.Name = "Jump", .Seconds = 1.2f},
                                   {.Name = "Open", .Seconds = ChestOnStage::OpenSeconds}});
}

/// How the chest stands at a moment.
struct Pose {
    float Height = 0, Squash = 0, Tilt = 0, Lid = 0;    // units, share, degrees, degrees
};

Pose Dropping(float share) {
    constexpr float Landing = ChestOnStage::LandingSeconds / ChestOnStage::DropSeconds;
    if (share < Landing) {
        const float left = 1 - share / Landing * share / Landing;
        return {.Height = 3.2f * left, .Squash = -0.06f, .Tilt = 8 * left};
    }
    const float after = (share - Landing) / (1 - Landing);
    return {.Height = 0.22f * std::max(0.0f, std::sin(after * Pi * 1.6f)) * (1 - after),
            .Squash = 0.14f * std::cos(after * Pi * 2) * (1 - after)};
}

Pose Jumping(float share) {
    constexpr float InAir = 0.35f;
    const float round = share - std::floor(share);
    if (round < InAir)
        return {.Height = 0.2f * std::sin(round / InAir * Pi), .Tilt = 4 * std::sin(round / InAir * 2 * Pi)};
    const float after = (round - InAir) / (1 - InAir);
    return {.Squash = 0.09f * std::sin(after * Pi * 3) * std::max(0.0f, 1 - after * 1.6f)};
}

Pose Opening(float share) {
    constexpr float Wide = 95, Shaking = ChestOnStage::ShakingSeconds / ChestOnStage::OpenSeconds;
    if (share < Shaking) {
        const float strength = share / Shaking;
        return {.Squash = 0.08f * strength, .Tilt = 7 * strength * std::sin(share * 90), .Lid = 5 * strength};
    }
    const float after = std::min(1.0f, (share - Shaking) / (1 - Shaking));
    const float spring = 1 - std::cos(after * Pi * 2.5f) * (1 - after) * (1 - after);
    return {.Height = 0.1f * std::sin(after * Pi),
            .Squash = -0.1f * (1 - after) * std::cos(after * 8),
            .Lid = Wide * spring};
}

Pose PoseAt(const Engine::AnimatorMoment& moment) {
    if (moment.State == "Drop") return Dropping(std::min(1.0f, moment.Share));
    if (moment.State == "Jump") return Jumping(moment.Share);
    if (moment.State == "Open") return Opening(std::min(1.0f, moment.Share));
    return {};
}

}    // namespace

void ChestOnStage::SetTexture(std::string_view name) {
    const std::string path = "Assets/AssetBundles/Textures/Items/Chests/ItmTextures/" + std::string(name) + ".png";
    Chest->SetMainTexture(Engine::Catalogue::Load<Picture>(path));
}

void ChestOnStage::SetSponsor(const Ref<Sprite>& print) {
    Sponsor->SetMainTexture(Engine::CutOut(print));
    Shown->Things[Print].IsSeen = bool(print);
}

void ChestOnStage::Begin(std::string_view movement) {
    States->Play(movement);
    Update();
}

void ChestOnStage::PlaySounds(const Engine::AnimatorMoment& now) {
    constexpr struct {
        std::string_view State;
        float Share;
        SoundTypes Sound;
    } sounds[] = {{"Drop", LandingSeconds / DropSeconds, SoundTypes::ChestFallDown},
                  {"Jump", 0, SoundTypes::ChestJump},
                  {"Open", ShakingSeconds / OpenSeconds, SoundTypes::ChestExplosion}};
    const float before = _before.State == now.State && _before.Share <= now.Share ? _before.Share : -0.001f;
    for (const auto& sound : sounds) {
        const bool isTime = std::floor(now.Share - sound.Share) > std::floor(before - sound.Share);
        const bool isOnce = now.Share < 1 || sound.State == "Jump";
        if (now.State == sound.State && isTime && isOnce) Host().GetOrAdd<SoundBehaviour>()->Play(sound.Sound, false);
    }
    _before = now;
}

void ChestOnStage::Update() {
    const Engine::AnimatorMoment now = States->Current();
    PlaySounds(now);
    const Pose pose = PoseAt(now);
    Stage& stage = *Shown;
    const float wide = 1 + pose.Squash * 0.6f, high = 1 - pose.Squash;
    stage.Stretch = {wide, high, wide};
    stage.Position.Y = pose.Height - (Height - Middle) * (1 - high);    // its foot stays on the ground
    stage.Rotation = Quaternion::FromEuler({0, 0, pose.Tilt});
    const bool isOpen = pose.Lid > 40;
    stage.Things[Lid].Rotation = Quaternion::FromEuler({pose.Lid, 0, 0});
    stage.Things[Lid].IsSeen = !isOpen;
    for (const Part part : {OpenLid, Light}) {
        stage.Things[part].Rotation = Quaternion::FromEuler({pose.Lid - 90, 0, 0});
        stage.Things[part].IsSeen = isOpen;
    }
}

Ref<ChestOnStage> AddChest(SceneObject& parent, Box box, std::string_view texture) {
    SceneObject& object = AddArea(parent, box, "Chest");
    const Ref<Engine::Material> look = Make<Engine::Material>("Unlit"), print = Make<Engine::Material>("Unlit");
    look->SetColor(Color::White());
    print->SetColor(Color::White());
    static const Ref<Mesh> lid = MakeLid(), openLid = MakeArch("open lid", 1, false),
                           light = MakeArch("light", 0.82f, true),
                           body = MakeBlock("chest", {HalfWidth, Height / 2, HalfDepth}, 0.08f, FrontUv, SideUv),
                           rim = MakeBlock("rim", {HalfWidth + 0.06f, 0.1f, 0.04f}, 0.06f, TrimUv, TrimUv),
                           lock = MakeBlock("lock", {0.21f, 0.24f, 0.05f}, 0.08f, LockUv, TrimUv),
                           plate = MakeBlock("print", {0.22f, 0.22f, 0}, 0.01f, {}, {});
    const Ref<Stage> stage = object.Add<Stage>();
    constexpr float Outline = 0.03f;
    stage->Things.resize(PartCount);
    stage->Things[Lid] = {lid, look, {0, -Middle, HalfDepth}, {}, 0.15f, Outline, 1};
    stage->Things[OpenLid] = {openLid, look, {0, -Middle, HalfDepth}, {}, 0, Outline, 0};
    stage->Things[Light] = {light, look, {0, -Middle, HalfDepth}, {}, 0, Outline, 0};
    stage->Things[Body] = {body, look, {0, -Middle - Height / 2, 0}, {}, 0, Outline, 0};
    stage->Things[Rim] = {rim, look, {0, -Middle, -HalfDepth - 0.04f}, {}, 0.3f, Outline, 2};
    stage->Things[Lock] = {lock, look, {0, -Middle - 0.12f, -HalfDepth - 0.1f}, {}, 0.3f, Outline, 3};
    stage->Things[Print] = {plate, print, {0, -Middle - 0.6f, -HalfDepth - 0.02f}, {}, 0, 0, 3, false};
    stage->FieldOfView = 27;
    stage->FromAbove = 6;
    stage->Daylight = 0.68f;

    const Ref<Engine::Animator> states = object.Add<Engine::Animator>();
    states->SetTable(ChestStates());
    const Ref<ChestOnStage> chest = object.Add<ChestOnStage>([&](ChestOnStage& made) {
        made.Shown = stage;
        made.States = states;
        made.Chest = look;
        made.Sponsor = print;
    });
    chest->SetTexture(texture);
    return chest;
}

}    // namespace Kit
