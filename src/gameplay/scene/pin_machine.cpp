#include "gameplay/scene/pin_machine.h"

#include <algorithm>

#include "engine/render/paint.h"
#include "engine/render/soft_shadow.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/time.h"
#include "gameplay/hall/hall.h"
#include "gameplay/hall/hall_plan.h"
#include "gameplay/pins/pin_holder.h"

using namespace Engine;

namespace Gameplay {
namespace {

using Paint::Smooth;

// Seconds from the start of a sweep.
constexpr float BarDown = 0.25f, SweepStart = 0.35f, SweepEnd = 0.85f, BarBack = 0.95f, BarUp = 1.15f;
constexpr float PinsLower = 1.1f, SweepSeconds = 1.5f;
constexpr float SetUpSeconds = 0.55f;

constexpr float Hidden = 0.72f;    // metres above the deck; there the panel covers a pin
constexpr float BarFront = Hall::MaskNear + 0.1f, BarRear = Hall::LaneEnd + 0.05f;

// Switches off only the drawing and the shadow; the pin's object stays active and keeps its state.
void Show(const Game::Pin& pin, bool isShown) {
    pin.GetRenderer()->SetEnabled(isShown);
    const auto shadow = pin.Host().Find<SoftShadow>();
    if (shadow) shadow->SetEnabled(isShown);
}

/// What has fallen into the pit or beside the lane is gone without any sweeping.
bool LiesOnDeck(const Ref<Game::Pin>& pin) {
    const Vector3 place = pin->Host().Position();
    return !pin->IsSleeping() && !pin->IsUp() && place.Y > -0.05f && place.Z < Hall::LaneEnd;
}

Ref<Model> BuildBar(SceneObject& parent) {
    static const Ref<Mesh> mesh = Make<Mesh>("sweeping bar", [](Mesh& made) {
        const std::uint32_t dark = PackColor(Color::FromHex(0x2a2140)), bright = PackColor(Color::FromHex(0xffb627));
        AddBox(made, {0, 0.09f, 0}, {1.46f, 0.16f, 0.03f}, 0, dark);
        AddBox(made, {0, 0.13f, -0.017f}, {1.46f, 0.02f, 0.006f}, 0, bright);
    });
    const Ref<SceneObject> bar = parent.AddChild("Bar");
    bar->SetActive(false);
    return bar->Add<Model>([](Model& model) {
        model.Shape = mesh;
        model.Materials = {Make<Material>("Bowling/Figure")};
    });
}

}    // namespace

Ref<PinMachine> PinMachine::Build(SceneObject& parent, const Ref<Game::PinHolder>& pins) {
    const Ref<SceneObject> object = parent.AddChild("PinMachine");
    return object->Add<PinMachine>([&](PinMachine& machine) {
        machine._pins = pins;
        machine._bar = BuildBar(*object);
    });
}

void PinMachine::OnActivated() {
    _pins->OnSweep.Attach(Bind<&PinMachine::Sweep>(this));
    _pins->OnSetUp.Attach(Bind<&PinMachine::SetUp>(this));
}

/// What it moves in place of a pin looks like it and lies or stands where it does.
void PinMachine::Take(std::size_t number, bool stands) {
    const Game::Pin& pin = *_pins->GetPins()[number];
    while (_moved.size() <= number) {
        const Ref<SceneObject> object = Host().AddChild("Pin");
        object->SetActive(false);    // it may be another pin's
        const Ref<Model> look = object->Add<Model>();
        look->Shape = Hall::PinMesh();
        _moved.push_back({look, {}, false});
    }
    Moved& moved = _moved[number];
    moved.Place = pin.Host().Position();
    moved.Stands = stands;
    moved.Look->Materials = pin.GetRenderer()->Materials;
    moved.Look->Host().SetRotation(pin.Host().Rotation());
    moved.Look->Host().SetActive(true);
    Show(pin, false);
}

void PinMachine::Sweep() {
    if (_isSweeping) return;
    // Ends a set-up that is still running and shows the real pins again before their poses are
    // copied.
    Stop();
    const auto& pins = _pins->GetPins();
    // Noted even if nothing needs sweeping, because the next SetUp compares against it.
    _standing = _pins->GetPinsUpIndices();
    if (std::ranges::none_of(pins, LiesOnDeck)) return;
    // Standing pins are taken too, as they must be lifted out of the bar's way.
    for (std::size_t i = 0; i < pins.size(); ++i)
        if (!pins[i]->IsSleeping()) Take(i, pins[i]->IsUp());
    _isSweeping = true;
    _seconds = SweepSeconds;
    _bar->Host().SetActive(true);
    MoveTo(0);
}

/// Pins that were there before stay as they are.
void PinMachine::SetUp() {
    // Has to come before Stop, which would otherwise leave the fallen pins hidden.
    _isSweeping = false;
    Stop();
    // The rack counts as new if an index stands now that did not before: {3, 6} after {3, 6} ends
    // here, {0, 3, 6} goes on.
    const std::vector<int> before = std::exchange(_standing, _pins->GetPinsUpIndices());
    const bool hasNew =
        std::ranges::any_of(_standing, [&](int pin) { return std::ranges::find(before, pin) == before.end(); });
    if (!hasNew) return;
    for (const int pin : _standing) Take(static_cast<std::size_t>(pin), true);
    _seconds = SetUpSeconds;
    MoveTo(0);
}

void PinMachine::AfterUpdate() {
    if (_seconds <= 0) return;
    _time += Time::FrameSeconds();
    _time < _seconds ? MoveTo(_time) : Stop();
}

void PinMachine::MoveTo(float seconds) {
    // The bar moves first, since the fallen pins are placed by its position in this same frame.
    if (_isSweeping) MoveBar(seconds);
    // Share of Hidden at which standing pins hang. In a sweep it rises to 1 by 0.35 s, holds, and
    // falls back between 1.1 s and 1.5 s; in a set-up it falls from 1 to 0 within 0.55 s.
    const float lift = _isSweeping ? Smooth(0, SweepStart, seconds) - Smooth(PinsLower, SweepSeconds, seconds)
                                   : 1 - Smooth(0, SetUpSeconds, seconds);
    const float bar = _bar->Host().Position().Z;
    for (const Moved& moved : _moved) {
        SceneObject& look = moved.Look->Host();
        if (!look.IsActive()) continue;
        if (moved.Stands) {
            look.SetPosition(moved.Place + Vector3{0, lift * Hidden, 0});
            continue;
        }
        Vector3 place = moved.Place;
        // The larger value leaves a pin where it lies until the bar comes within 8 cm, and from
        // then on pushes it along.
        if (seconds > SweepStart) place.Z = std::max(place.Z, bar + 0.08f);
        // At the end of the bar's way a pushed pin is 0.13 m past the lane's end and has sunk by
        // 0.26 m.
        place.Y -= 2 * std::max(place.Z - Hall::LaneEnd, 0.0f);    // over the edge
        look.SetPosition(place);
        if (seconds > SweepEnd) look.SetActive(false);
    }
}

void PinMachine::MoveBar(float seconds) {
    // The bar is down between 0.25 s and 0.95 s, which encloses its whole way along the deck from
    // 0.35 s to 0.85 s.
    const float height = 1 - Smooth(0, BarDown, seconds) + Smooth(BarBack, BarUp, seconds);
    const float way = Smooth(SweepStart, SweepEnd, seconds);
    _bar->Host().SetPosition({0, height * Hidden, BarFront + way * (BarRear - BarFront)});
}

/// What has been swept away stays away until the next set-up.
void PinMachine::Stop() {
    _time = _seconds = 0;
    _bar->Host().SetActive(false);
    for (const Moved& moved : _moved) moved.Look->Host().SetActive(false);
    for (const Ref<Game::Pin>& pin : _pins->GetPins()) Show(*pin, !_isSweeping || pin->IsUp());
}

}    // namespace Gameplay
