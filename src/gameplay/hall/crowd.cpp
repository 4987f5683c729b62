/*
 * Builds the spectators and lets them breathe, jump and clap. Crowd::Build sets up a gallery of
 * rough figures and below it a stand of finer ones; each spectator has a bust, arms, an animator
 * and a controller. The controller feeds the animator a phase and the wish to applaud, and the
 * clips move bust and arms from that. Meshes are shared by all spectators of one look. From afar a
 * Row joins its figures into one mesh, and near the camera a figure with a fine shape draws
 * itself.
 */
#include "gameplay/hall/crowd.h"

#include <array>
#include <cmath>

#include "engine/render/clay.h"
#include "engine/render/drawn.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/time.h"
#include "gameplay/hall/hall_plan.h"

using namespace Engine;

// The place serves as the spectator's own offset in time, so that neighbours do not breathe in
// step. It is read once; moving the spectator later does not change it.
void crowdController::OnFirstFrame() {
    const Vector3 place = Host().Position();
    _type = place.X + place.Y + place.Z;
}

void crowdController::Update() {
    // The clock moves in whole physics steps, so frames that fall within the same step get the
    // same phase.
    const double clock = std::floor(Time::Now() / Time::PhysicsStep()) * Time::PhysicsStep();
    const double phase = _type + clock;
    // Only the fraction is turned into a float, after the subtraction in double, so it stays exact
    // however long the game runs. With floor a negative sum works too: -1.3 gives 0.7.
    Animator->SetFloat("Type", float(phase - std::floor(phase)));
    Animator->SetBool("Applause", Applause);
    // Applause is a wish for one frame. It is cleared only after the animator has got it, and the
    // next Update passes false unless somebody has set it again.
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

/// Most are seen from 15 metres and more; those who are seen from near have a face.
enum class Finish { Rough, Fine };

// The parts are placed to fit the head that MakeBust shapes, whose face looks towards -Z; whoever
// changes that egg must move them along.
void MakeFace(Mesh& mesh, const Clay& head, const Look& look) {
    const auto add = [&](const Clay& part, float cell, Color tint) {
        part.AddTo(mesh, {.Cell = cell, .Tint = tint, .Beside = {&head}});
    };
    for (const float side : {-1.0f, 1.0f}) {
        Clay eye, glint, brow, ear;
        eye.Egg({side * 0.048f, 0.4f, -0.108f}, {0.019f, 0.028f, 0.014f});
        glint.Egg({side * 0.048f + 0.006f, 0.411f, -0.12f}, {0.007f, 0.009f, 0.006f});
        brow.Roll({side * 0.032f, 0.452f, -0.108f}, 0.008f, {side * 0.07f, 0.4495f, -0.096f}, 0.006f);
        ear.Egg({side * 0.126f, 0.375f, -0.005f}, {0.02f, 0.032f, 0.022f});
        add(eye, 0.008f, Color::FromHex(0x2a1a20));
        add(glint, 0.007f, Color::White());
        add(brow, 0.007f, look.Hair);
        add(ear, 0.021f, look.Skin);
    }
    Clay smile, teeth;
    smile.Egg({0, 0.348f, -0.105f}, {0.056f, 0.052f, 0.02f}).CutFlat({0, 0.345f, 0}, {0, 1, 0});
    teeth.Egg({0, 0.342f, -0.115f}, {0.042f, 0.012f, 0.014f});
    add(smile, 0.008f, Color::FromHex(0x8a2230));
    add(teeth, 0.011f, Color::FromHex(0xfff6ea));
}

void MakeBust(Mesh& mesh, const Look& look, Finish finish) {
    // A smaller cell gives a finer mesh: the head's 0.055 becomes about 0.03 in the fine finish.
    const float cell = finish == Finish::Fine ? 0.55f : 1;
    Clay shirt(0.05f), head, hair;
    shirt.Egg({0, 0.06f, 0}, {0.17f, 0.2f, 0.1f});
    if (finish == Finish::Fine) shirt.Egg({0, -0.05f, 0}, {0.165f, 0.27f, 0.1f});    // seen when they hop
    shirt.CutFlat({0, finish == Finish::Fine ? -0.15f : 0, 0}, {0, -1, 0});
    head.Egg({0, 0.38f, 0}, {0.125f, 0.14f, 0.12f}).Roll({0, 0.18f, 0}, 0.045f, {0, 0.3f, 0}, 0.045f);
    hair.Egg({0, 0.435f, 0.03f}, {0.138f, 0.115f, 0.125f});
    shirt.AddTo(mesh, {.Cell = 0.075f * cell, .Tint = look.Shirt});
    head.AddTo(mesh, {.Cell = 0.055f * cell, .Tint = look.Skin, .Beside = {&shirt, &hair}});
    hair.AddTo(mesh, {.Cell = 0.06f * cell, .Tint = look.Hair, .Beside = {&head}});
    if (finish == Finish::Fine) MakeFace(mesh, head, look);
}

/// Both, lifted beside the head; narrowed until the hands meet above it they clap.
void MakeArms(Mesh& mesh, const Look& look, Finish finish) {
    const float cell = finish == Finish::Fine ? 0.7f : 1;
    // Both arms go into one mesh around X = 0, so that scaling a single object along X moves the
    // hands towards each other.
    for (const float side : {-1.0f, 1.0f}) {
        const Vector3 shoulder{side * 0.12f, 0.16f, 0}, elbow{side * 0.245f, 0.33f, -0.03f};
        const Vector3 wrist{side * 0.15f, 0.54f, -0.03f};
        Clay sleeve, arm;
        sleeve.Roll(shoulder, 0.06f, Lerp(shoulder, elbow, 0.62f), 0.05f);
        arm.Roll(shoulder, 0.035f, elbow, 0.035f).Roll(elbow, 0.035f, wrist, 0.03f);
        arm.Egg(wrist + Vector3{side * -0.008f, 0.045f, 0}, {0.046f, 0.055f, 0.036f});
        sleeve.AddTo(mesh, {.Cell = 0.05f * cell, .Tint = look.Shirt});
        arm.AddTo(mesh, {.Cell = 0.05f * cell, .Tint = look.Skin});
    }
}

/// Hops so often in a second and so high; arms are only lifted to cheer.
AnimatorState Moving(const char* name, float seconds, float hops, float high, bool isCheering) {
    const auto move = [=](SceneObject& spectator, float time) {
        const float phase = spectator.Find<Animator>()->Value("Type"), turn = 2 * float(M_PI) * phase;
        // While watching, hops is 0 and the running phase alone drives the breath; the sine's
        // absolute value is the same at phase 0 and 1, so the wrap does not show. While cheering,
        // time drives the hops, and the fixed place only sets neighbours apart.
        const float own = isCheering ? spectator.LocalPosition().X * 2.3f : phase;
        const float hop = std::abs(std::sin(float(M_PI) * (hops * time + own)));
        // The names must be those that AddSpectator gives to the children.
        spectator.FindChild("Bust")->SetLocalPosition({0, high * hop, 0});
        const Ref<SceneObject> arms = spectator.FindChild("Arms");
        arms->SetActive(isCheering);
        arms->SetLocalPosition({0, high * hop, 0});
        // The width swings between 0.56 and 1, which brings the wrists from 0.15 to 0.084 off the
        // middle.
        arms->SetLocalScale({0.78f + 0.22f * std::sin(turn + time * 17), 1, 1});
    };
    return {.Name = name, .Seconds = seconds, .Clip = Make<AnimationClip>(name, seconds, move)};
}

const Ref<AnimatorTable>& Moves() {
    static const Ref<AnimatorTable> table = [] {
        const auto made = Make<AnimatorTable>(std::vector{Moving("Watching", 1, 0, 0.012f, false),
                                                          Moving("Jumping", 2.2f, 1.8f, 0.1f, true),
                                                          Moving("Clapping", 5, 1.8f, 0.1f, true)});
        // OnValue and OnTrigger name the state to enter and then the one to leave; AtEnd names the
        // state that has ended first. Clapping is left only at its end, so a single frame of
        // Applause plays the whole clip, and Jump counts only while watching.
        made->OnValue("Applause", 1, "Clapping", "Watching")
            .OnValue("Applause", 1, "Clapping", "Jumping")
            .OnTrigger("Jump", "Jumping", "Watching")
            .AtEnd("Watching", "Watching")
            .AtEnd("Jumping", "Watching")
            .AtEnd("Clapping", "Watching");
        return made;
    }();
    return table;
}

/// The rough ones of both first.
struct Shapes {
    std::array<Ref<Mesh>, 2> Bust, Arms;
};
const std::array<Shapes, Looks.size()>& AllShapes() {
    static const auto shapes = [] {
        std::array<Shapes, Looks.size()> made;
        for (std::size_t i = 0; i < made.size(); ++i)
            for (const Finish finish : {Finish::Rough, Finish::Fine}) {
                const auto make = [&](const char* name, void (*build)(Mesh&, const Look&, Finish)) {
                    // The builder captures by value, because the mesh keeps it beyond this loop
                    // and may be shaped only when Need asks for it.
                    return Make<Mesh>(name, [i, finish, build](Mesh& mesh) { build(mesh, Looks[i], finish); });
                };
                made[i].Bust[std::size_t(finish)] = make("spectator", MakeBust);
                made[i].Arms[std::size_t(finish)] = make("spectator's arms", MakeArms);
            }
        return made;
    }();
    return shapes;
}

/// Fine ones take some milliseconds each: one in a frame, while nobody is near yet.
void KneadAhead() {
    static std::size_t next = 0;
    static int frame = 0;
    // Many figures call this in one frame, and the check lets only the first through. After both
    // shapes of all five looks, ten in total, nothing is left to do.
    if (next >= 2 * Looks.size() || frame == Time::FrameCount()) return;
    frame = Time::FrameCount();
    // Even numbers are busts and odd ones arms: 7 gives the arms of look 3. The look has to be
    // taken before next is raised.
    const Shapes& shapes = AllShapes()[next / 2];
    (next++ % 2 == 0 ? shapes.Bust : shapes.Arms)[std::size_t(Finish::Fine)]->Need();
}

/// Rough from afar, as most frames see it. There its row shows it, if it stands in one.
class Figure : public Model {
public:
    Ref<Mesh> FineShape;    // none: nobody comes near
    bool IsInRow = false;

    bool IsSeenFinely(const Engine::View& view) const {
        constexpr float Near = 6;
        return FineShape && (view.Position - Host().Position()).Length() < Near;
    }
    const Mesh* MeshFor(const Engine::View& view) override {
        // A near figure draws itself even when it stands in a row. The row asks the same
        // IsSeenFinely and leaves it out, so it is not drawn twice.
        if (IsSeenFinely(view)) return &FineShape->Need();
        if (FineShape) KneadAhead();
        const Mesh* rough = Model::MeshFor(view);
        return IsInRow ? nullptr : rough;
    }
};

/// The rough figures below its object in one shape: drawn one by one, and again for the mirror, they would take up half
/// of all draw calls.
class Row : public Engine::Drawn {
public:
    void Take(Figure& figure) {
        figure.IsInRow = true;
        _places.push_back({&figure});
    }

    const Mesh* MeshFor(const Engine::View& view) override {
        bool hasChanged = false;
        // The |= does not stop at the first change: each place has to take in this view, or it
        // would be joined with an outdated state.
        for (Place& place : _places) hasChanged |= place.Update(view);
        if (hasChanged) Join();
        return _shape->Vertices.empty() ? nullptr : _shape.Get();
    }

private:
    struct Place {
        Handle<Figure> Shown;
        bool IsRough = false;
        Vector3 Hand;    // moves most

        /// Says whether one sees it: from afar a breath does not show.
        bool Update(const Engine::View& view) {
            const SceneObject& figure = Shown->Host();
            const bool isRough = Shown->IsLive() && !Shown->IsSeenFinely(view);
            const Vector3 hand = figure.ToWorld({0.25f, 0.55f, 0});
            constexpr float Pixel = 0.001f;    // its size at one metre
            // A movement counts once it exceeds a thousandth of the distance: at 15 metres that is
            // 1.5 centimetres, more than the 1.2 of a breath. Hand is stored only when something
            // counts, so slow drift adds up until it shows. For a figure that is not rough, before
            // and now, movement does not matter.
            const bool isSame =
                isRough == IsRough && (!isRough || (hand - Hand).Length() < Pixel * (hand - view.Position).Length());
            if (isSame) return false;
            IsRough = isRough;
            Hand = hand;
            return true;
        }
    };

    void Join() {
        _shape->Clear();
        // One part means one material for the whole row, which is why StandInRow gives it a single
        // cloth.
        _shape->Parts.resize(1);
        for (const Place& place : _places) {
            if (!place.IsRough) continue;
            const SceneObject& figure = place.Shown->Host();
            const Mesh& one = place.Shown->Shape->Need();
            const Vector3 middle = figure.ToWorld({});
            const auto first = static_cast<std::uint32_t>(_shape->Vertices.size());
            for (Engine::MeshVertex vertex : one.Vertices) {
                vertex.Position = figure.ToWorld(vertex.Position);
                // ToWorld treats the normal as a point; taking off the figure's origin leaves the
                // direction without the shift.
                vertex.Normal = figure.ToWorld(vertex.Normal) - middle;
                _shape->Vertices.push_back(vertex);
            }
            // Corners count from the start of their own mesh. After a first figure with 300
            // vertices, corner 5 of the second becomes 305.
            for (const std::uint32_t corner : one.Parts[0]) _shape->Parts[0].push_back(first + corner);
        }
    }

    std::vector<Place> _places;
    Ref<Mesh> _shape = Make<Mesh>("row of spectators");
};

Ref<Material> MakeCloth(Color light) {
    auto material = Make<Material>("Bowling/Figure");
    material->SetColor(light);
    return material;
}

/// What they wear, in the gallery's shade and in full light.
const Ref<Material>& Cloth(Finish finish) {
    // The order follows Finish, which is the index: rough ones get the shade, fine ones full
    // light.
    static const std::array cloths{MakeCloth({0.62f, 0.57f, 0.66f, 1}), MakeCloth(Color::White())};
    return cloths[std::size_t(finish)];
}

SceneObject& AddSpectator(SceneObject& gallery, Vector3 place, int kind, Finish finish) {
    const Ref<SceneObject> spectator = gallery.AddChild("Spectator");
    spectator->SetLocalPosition(place);
    const auto show = [&](const char* name, const std::array<Ref<Mesh>, 2>& shapes) {
        spectator->AddChild(name)->Add<Figure>([&](Figure& figure) {
            figure.Shape = shapes[0];
            // Without a fine shape the figure stays rough at any distance and does not start
            // KneadAhead.
            if (finish == Finish::Fine) figure.FineShape = shapes[1];
            figure.Materials = {Cloth(finish)};
        });
    };
    // Kinds wrap around the five looks: 16 gives look 1.
    const Shapes& look = AllShapes()[static_cast<std::size_t>(kind) % Looks.size()];
    show("Bust", look.Bust);
    show("Arms", look.Arms);
    // The arms start hidden, and the clips show them while the spectator cheers.
    spectator->FindChild("Arms")->SetActive(false);
    const auto animator = spectator->Add<Animator>([](Animator& made) { made.SetTable(Moves()); });
    // The controller uses its animator without a check, so it has to get one here.
    spectator->Add<crowdController>([&](crowdController& one) { one.Animator = animator; });
    return *spectator;
}

void StandInRow(SceneObject& spectators, Finish finish) {
    // Takes the figures that exist now, busts and arms alike, so it must run after the last
    // spectator has been added.
    const auto figures = spectators.FindAllBelow<Figure>();
    const Ref<Row> row = spectators.Add<Row>([&](Row& made) { made.Materials = {Cloth(finish)}; });
    for (const Ref<Figure>& figure : figures) row->Take(*figure);
}

/// Always the same for a place, -0.5…0.5.
float Chance(int place) {
    const float chance = std::sin(static_cast<float>(place) * 12.9898f) * 43758.547f;
    return chance - std::floor(chance) - 0.5f;
}

/// Right above the pins, where the view ends after a throw: as small as people are who sit some way behind the lanes.
void AddStand(SceneObject& gallery) {
    constexpr int Count = 13;
    constexpr float Apart = 0.27f, Size = 0.5f;
    const Ref<SceneObject> stand = gallery.AddChild("Stand");
    stand->SetPosition({0, Hall::RailHigh - 0.03f, Hall::MaskNear - 0.08f});
    for (int i = 0; i < Count; ++i) {
        // i - Count / 2 runs from -6 to 6 and centres the row. Chance shifts each place sideways
        // by at most 0.15 of the spacing; the 50 gives the height a different value than the side.
        const Vector3 place{(static_cast<float>(i - Count / 2) + 0.3f * Chance(i)) * Apart, 0.02f * Chance(i + 50), 0};
        // 3 and the five looks share no factor, so any five neighbours all look different; the 1
        // sets this row off from the gallery's.
        AddFan(*stand, place, i * 3 + 1, Size);
    }
    StandInRow(*stand, Finish::Fine);
}

}    // namespace

// The place is in the parent's coordinates. The scale sits on the whole spectator, so the hops
// shrink with it: at size 0.5 a hop of 0.1 rises 0.05.
SceneObject& AddFan(SceneObject& parent, Vector3 place, int kind, float size) {
    SceneObject& fan = AddSpectator(parent, place, kind, Finish::Fine);
    fan.SetLocalScale(size);
    return fan;
}

Ref<Crowd> Crowd::Build(SceneObject& hall) {
    constexpr int Count = 13;
    constexpr float Apart = 0.66f;
    const Ref<SceneObject> gallery = hall.AddChild("Gallery");
    gallery->SetLocalPosition({0, Hall::MaskHigh + 0.05f, Hall::MaskNear - 0.13f});
    for (int i = 0; i < Count; ++i) {
        const float off = Chance(i);
        AddSpectator(*gallery, {static_cast<float>(i - Count / 2) * Apart + 0.2f * off, 0.06f * off + 0.03f, 0}, i * 3,
                     Finish::Rough);
    }
    // This has to come before AddStand. The stand hangs below the gallery, so its figures would
    // otherwise be taken into this row as well as into their own.
    StandInRow(*gallery, Finish::Rough);
    AddStand(*gallery);
    // Sitting on the gallery, the Crowd reaches the spectators of both rows when it looks below
    // its host.
    return gallery->Add<Crowd>();
}

void Crowd::Applaud() {
    // Sets the wish only; each controller hands it on in its next Update. For applause that
    // outlasts the clip, call this again.
    for (const auto& one : Host().FindAllBelow<crowdController>()) one->Applause = true;
}
void Crowd::Jump() {
    for (const auto& one : Host().FindAllBelow<crowdController>()) one->Animator->SetTrigger("Jump");
}

}    // namespace Gameplay
