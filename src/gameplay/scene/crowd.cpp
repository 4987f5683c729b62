/*
 * Builds a row of spectators and moves them. Each has a bust and a pair of arms as child objects,
 * an Animator with a table shared by all, and a controller that feeds it two values per frame: a
 * phase that depends on the place, and whether to clap. The clips read the phase back and move the
 * two children, which they find by name. Applaud sets the flag on each controller, and the
 * controller's next Update passes it on and clears it.
 */
#include "gameplay/scene/crowd.h"

#include <array>
#include <cmath>

#include "engine/render/clay.h"
#include "engine/render/drawn.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/time.h"
#include "gameplay/scene/hall_plan.h"

using namespace Engine;

void crowdController::OnFirstFrame() {
    const Vector3 place = Host().Position();
    _type = place.X + place.Y + place.Z;
}

void crowdController::Update() {
    // The clock moves in whole physics steps, so frames drawn within one step get the same phase.
    const double clock = std::floor(Time::Now() / Time::PhysicsStep()) * Time::PhysicsStep();
    const double phase = _type + clock;
    // The fraction runs from 0 to 1 once a second: place 2.3 at clock 4.5 gives 0.8. Taking off
    // the floor keeps it in that range for negative sums too, as -1.3 gives 0.7.
    Animator->SetFloat("Type", float(phase - std::floor(phase)));
    Animator->SetBool("Applause", Applause);
    // Whoever wants longer applause has to set it again in each frame.
    Applause = false;
}

namespace Gameplay {

namespace {

struct Look {
    Color Skin, Hair, Shirt;
};
const std::array Looks{
    Look{Color::FromHex(0xf0bb94), Color::FromHex(0x5a3a20), Color::FromHex(0xd0604a)},
    Look{Color::FromHex(0x9a6644), Color::FromHex(0x241c22), Color::FromHex(0xe0b050)},
    Look{Color::FromHex(0xffd2b0), Color::FromHex(0xd8a850), Color::FromHex(0x5a70c8)},
    Look{Color::FromHex(0xc88a60), Color::FromHex(0x38241c), Color::FromHex(0x4aa070)},
    Look{Color::FromHex(0xf6c8a4), Color::FromHex(0xa0401c), Color::FromHex(0x9058b0)},
};

// They are seen from 15 metres and more.
void MakeBust(Mesh& mesh, const Look& look) {
    Clay shirt(0.05f), head, hair;
    shirt.Egg({0, 0.06f, 0}, {0.17f, 0.2f, 0.1f}).CutFlat({0, 0, 0}, {0, -1, 0});
    head.Egg({0, 0.38f, 0}, {0.115f, 0.135f, 0.115f}).Roll({0, 0.18f, 0}, 0.045f, {0, 0.3f, 0}, 0.045f);
    hair.Egg({0, 0.425f, 0.025f}, {0.128f, 0.115f, 0.12f});
    shirt.AddTo(mesh, {.Cell = 0.075f, .Tint = look.Shirt});
    head.AddTo(mesh, {.Cell = 0.055f, .Tint = look.Skin, .Beside = {&shirt, &hair}});
    hair.AddTo(mesh, {.Cell = 0.06f, .Tint = look.Hair, .Beside = {&head}});
}

/// Both, lifted; narrowed until the hands meet they clap.
void MakeArms(Mesh& mesh, const Look& look) {
    for (const float side : {-1.0f, 1.0f}) {
        Clay arm;
        arm.Roll({side * 0.17f, 0.12f, -0.04f}, 0.045f, {side * 0.2f, 0.3f, -0.12f}, 0.034f);
        // The forearm starts at the point and thickness where the upper arm ends, so the elbow has
        // no step.
        arm.Roll({side * 0.2f, 0.3f, -0.12f}, 0.034f, {side * 0.13f, 0.52f, -0.14f}, 0.04f);
        arm.AddTo(mesh, {.Cell = 0.05f, .Tint = look.Skin});
    }
}

AnimatorState Moving(const char* name, float seconds, float high, bool isClapping) {
    const auto move = [=](SceneObject& spectator, float time) {
        // A full turn for each run of Type, so its jump from 1 back to 0 does not show in the
        // sines below.
        const float turn = 2 * float(M_PI) * spectator.Find<Animator>()->Value("Type");
        spectator.FindChild("Bust")->SetLocalPosition({0, high * std::sin(turn), 0});
        const Ref<SceneObject> arms = spectator.FindChild("Arms");
        arms->SetActive(isClapping);
        // The width swings between 0.44 and 1, which brings hands at 0.13 from the middle to
        // within 0.06 of it and out again.
        arms->SetLocalScale({0.72f + 0.28f * std::sin(turn + time * 17), 1, 1});
    };
    return {.Name = name, .Seconds = seconds, .Clip = Make<AnimationClip>(name, seconds, move)};
}

// One table can serve all spectators, since the clips keep no state and are handed the one to
// move.
const Ref<AnimatorTable>& Moves() {
    static const Ref<AnimatorTable> table = [] {
        const auto made =
            Make<AnimatorTable>(std::vector{Moving("Watching", 1, 0.006f, false), Moving("Clapping", 5, 0.03f, true)});
        // Both states lead to Watching at their end, so watching repeats and clapping stops by
        // itself after its 5 seconds.
        made->OnValue("Applause", 1, "Clapping", "Watching")
            .AtEnd("Watching", "Watching")
            .AtEnd("Clapping", "Watching");
        return made;
    }();
    return table;
}

void AddSpectator(SceneObject& gallery, Vector3 place, int kind) {
    struct Shapes {
        Ref<Mesh> Bust, Arms;
    };
    // Made once, at the first spectator: those of the same kind share their meshes. kind is used
    // as an index without a check and has to be below Looks.size().
    static const auto shapes = [] {
        std::array<Shapes, Looks.size()> made;
        for (std::size_t i = 0; i < Looks.size(); ++i)
            made[i] = {Make<Mesh>("spectator", [i](Mesh& mesh) { MakeBust(mesh, Looks[i]); }),
                       Make<Mesh>("spectator's arms", [i](Mesh& mesh) { MakeArms(mesh, Looks[i]); })};
        return made;
    }();
    static const Ref<Material> dim = [] {
        auto material = Make<Material>("Bowling/Figure");
        material->SetColor(Color{0.62f, 0.57f, 0.66f, 1});    // the light is on the lanes
        return material;
    }();

    const Ref<SceneObject> spectator = gallery.AddChild("Spectator");
    spectator->SetLocalPosition(place);
    const auto show = [&](const char* name, const Ref<Mesh>& shape) {
        spectator->AddChild(name)->Add<Model>([&](Model& model) {
            model.Shape = shape;
            model.Materials = {dim};
        });
    };
    show("Bust", shapes[kind].Bust);
    show("Arms", shapes[kind].Arms);
    spectator->FindChild("Arms")->SetActive(false);
    const auto animator = spectator->Add<Animator>([](Animator& made) { made.SetTable(Moves()); });
    spectator->Add<crowdController>([&](crowdController& one) { one.Animator = animator; });
}

}    // namespace

Ref<Crowd> Crowd::Build(SceneObject& hall) {
    constexpr int Count = 13;
    constexpr float Apart = 0.66f;
    const Ref<SceneObject> gallery = hall.AddChild("Gallery");
    gallery->SetLocalPosition({0, Hall::MaskHigh + 0.05f, Hall::MaskNear - 0.13f});
    for (int i = 0; i < Count; ++i) {
        // Scattered but the same in each run, as it depends on i alone. off lies from 0 up to 1
        // and shifts a spectator by at most 0.1 sideways and 0.06 upwards.
        const float chance = std::sin(i * 12.9898f) * 43758.547f;
        const float off = chance - std::floor(chance);
        // Steps of 3 through 5 looks give 0, 3, 1, 4, 2 and so on: neighbours differ, and each
        // look gets its turn.
        AddSpectator(*gallery, {(i - Count / 2) * Apart + 0.2f * (off - 0.5f), 0.06f * off, 0}, (i * 3) % Looks.size());
    }
    return gallery->Add<Crowd>();
}

void Crowd::Applaud() {
    for (const auto& one : Host().FindAllBelow<crowdController>()) one->Applause = true;
}

}    // namespace Gameplay
