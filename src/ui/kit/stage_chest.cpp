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
constexpr float HalfWidth = 0.85f, Height = 0.84f, HalfDepth = 0.56f, LidHeight = 0.62f;
constexpr float Middle = -0.15f;    // of the closed chest, from the upper edge of its box

// Where the parts lie on the picture of a chest.
constexpr PatchUv LidUv{{0, 0}, {1, 0.4f}}, FrontUv{{0, 0.4f}, {1, 0.8f}}, LockUv{{0, 0.8f}, {0.2f, 1}},
    SideUv{{0.21f, 0.81f}, {0.39f, 0.99f}}, TrimUv{{0.41f, 0.81f}, {0.59f, 0.99f}},
    LightUv{{0.61f, 0.81f}, {0.99f, 0.99f}};

/// Each side has its own part of the picture.
Ref<Mesh> MakeBox(const char* name, Vector3 half, PatchUv front, PatchUv top, PatchUv sides) {
    return Make<Mesh>(name, [=](Mesh& mesh) {
        const Vector3 right{2 * half.X, 0, 0}, up{0, 2 * half.Y, 0}, back{0, 0, 2 * half.Z};
        AddPatch(mesh, {-half.X, -half.Y, -half.Z}, right, up, 0, front);
        AddPatch(mesh, {-half.X, half.Y, -half.Z}, right, back, 0, top);
        AddPatch(mesh, {half.X, -half.Y, -half.Z}, back, up, 0, sides);
        AddPatch(mesh, {-half.X, -half.Y, half.Z}, -back, up, 0, sides);
        AddPatch(mesh, {half.X, -half.Y, half.Z}, -right, up, 0, sides);
        AddPatch(mesh, {half.X, -half.Y, -half.Z}, -right, back, 0, sides);
    });
}

/// Arched, with its hinge along the x axis; it reaches forwards from there.
Ref<Mesh> MakeLid() {
    return Make<Mesh>("lid", [](Mesh& mesh) {
        constexpr int Steps = 14;
        const auto rim = [](int step) {    // from the front over the top to the hinge
            const float angle = Pi * step / Steps;
            return Vector3{0, LidHeight * std::sin(angle), -HalfDepth - HalfDepth * std::cos(angle)};
        };
        const Vector3 left{-HalfWidth, 0, 0}, across{2 * HalfWidth, 0, 0};
        for (int step = 0; step < Steps; ++step) {
            const Vector3 from = rim(step), to = rim(step + 1);
            const float low = LidUv.Max.Y * (1 - float(step) / Steps),
                        high = LidUv.Max.Y * (1 - float(step + 1) / Steps);
            AddPatch(mesh, left + from, across, to - from, 0, {{0, high}, {1, low}});
            for (const float side : {-1.0f, 1.0f}) {
                const Vector3 x{side * HalfWidth, 0, 0}, normal{side, 0, 0};
                const Vector2 uv = (SideUv.Min + SideUv.Max) * 0.5f;
                const std::uint32_t corners[] = {mesh.AddVertex({x + Vector3{0, 0, -HalfDepth}, normal, uv}),
                                                 mesh.AddVertex({x + from, normal, uv}),
                                                 mesh.AddVertex({x + to, normal, uv})};
                side > 0 ? mesh.AddTriangle(corners[0], corners[2], corners[1])
                         : mesh.AddTriangle(corners[0], corners[1], corners[2]);
            }
        }
        // Seen when it is open: planks in a frame.
        constexpr float Frame = 0.1f, Near = -2 * HalfDepth;
        const auto under = [&mesh](float x, float z, float width, float depth, PatchUv uv) {
            AddPatch(mesh, {x, 0, z}, {width, 0, 0}, {0, 0, -depth}, 0, uv);
        };
        under(-HalfWidth, 0, 2 * HalfWidth, Frame, TrimUv);
        under(-HalfWidth, Near + Frame, 2 * HalfWidth, Frame, TrimUv);
        under(-HalfWidth, -Frame, Frame, 2 * (HalfDepth - Frame), TrimUv);
        under(HalfWidth - Frame, -Frame, Frame, 2 * (HalfDepth - Frame), TrimUv);
        under(-HalfWidth + Frame, -Frame, 2 * (HalfWidth - Frame), 2 * (HalfDepth - Frame), SideUv);
    });
}

enum Part { Lid, Body, Rim, Inside, Lock, Print, PartCount };

Ref<Engine::AnimatorTable> ChestStates() {
    return Make<Engine::AnimatorTable>(std::vector<AnimatorState>{{.Name = "Stay", .Seconds = 0.1f},
                                                                  {.Name = "Drop", .Seconds = 0.7f},
                                                                  {.Name = "Jump", .Seconds = 1.2f},
                                                                  {.Name = "Open", .Seconds = 1}});
}

/// How the chest stands at a moment.
struct Pose {
    float Height = 0, Squash = 0, Tilt = 0, Lid = 0;    // units, share, degrees, degrees
};

constexpr float Landing = 0.55f, Shaking = 0.45f;    // shares of their states: until it lands, until the lid flies open

Pose Dropping(float share) {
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
    constexpr float Wide = 105;
    if (share < Shaking) {
        const float strength = share / Shaking;
        return {.Squash = 0.08f * strength, .Tilt = 5 * strength * std::sin(share * 90), .Lid = 5 * strength};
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
    Sponsor->SetMainTexture(print ? print->Source : nullptr);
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
    } sounds[] = {{"Drop", Landing, SoundTypes::ChestFallDown},
                  {"Jump", 0, SoundTypes::ChestJump},
                  {"Open", Shaking, SoundTypes::ChestExplosion}};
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
    stage.Things[Lid].Rotation = Quaternion::FromEuler({pose.Lid, 0, 0});
    // An open lid stands behind the box, a closed one lies on it; high up the chest is seen from below.
    constexpr float Eyes = 1.05f;
    const bool isOpen = pose.Lid > 40, isAbove = pose.Height > Eyes;
    stage.Things[Inside].IsSeen = isOpen;
    stage.Things[Lid].Order = isOpen || isAbove ? -1 : 2;
    stage.Things[Rim].Order = isAbove ? 0 : 1;
}

Ref<ChestOnStage> AddChest(SceneObject& parent, Box box, std::string_view texture) {
    SceneObject& object = AddArea(parent, box, "Chest");
    const Ref<Engine::Material> look = Make<Engine::Material>("Unlit"), print = Make<Engine::Material>("Unlit");
    look->SetColor(Color::White());
    print->SetColor(Color::White());
    static const Ref<Mesh> lid = MakeLid(),
                           body = MakeBox("chest", {HalfWidth, Height / 2, HalfDepth}, FrontUv, TrimUv, SideUv),
                           rim = MakeBox("rim", {HalfWidth + 0.07f, 0.085f, HalfDepth + 0.06f}, TrimUv, TrimUv, TrimUv),
                           inside = MakeBox("inside", {HalfWidth - 0.08f, 0.01f, HalfDepth - 0.08f}, LightUv, LightUv,
                                            LightUv),
                           lock = MakeBox("lock", {0.2f, 0.22f, 0.05f}, LockUv, TrimUv, TrimUv),
                           plate = MakeBox("print", {0.3f, 0.3f, 0.01f}, {}, {}, {});
    const Ref<Stage> stage = object.Add<Stage>();
    constexpr float Outline = 0.035f;
    stage->Things.resize(PartCount);
    stage->Things[Lid] = {lid, look, {0, -Middle, HalfDepth}, {}, 0.25f, Outline, 2};
    stage->Things[Body] = {body, look, {0, -Middle - Height / 2, 0}, {}, 0.15f, Outline, 1};
    stage->Things[Rim] = {rim, look, {0, -Middle, 0}, {}, 0.5f, Outline, 1};
    stage->Things[Inside] = {inside, look, {0, -Middle + 0.085f, 0}, {}, 0, 0, 1};
    stage->Things[Lock] = {lock, look, {0, -Middle - 0.1f, -HalfDepth - 0.1f}, {}, 0.6f, Outline, 3};
    stage->Things[Print] = {plate, print, {0, -Middle - 0.52f, -HalfDepth - 0.02f}, {}, 0, 0, 3, false};
    stage->FieldOfView = 27;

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
