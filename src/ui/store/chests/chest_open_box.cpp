#include "ui/store/chests/chest_open_box.h"

#include "ui/kit/movement.h"
#include "ui/kit/pieces.h"
#include "ui/kit/sparks.h"
#include "ui/kit/stage.h"
#include "ui/store/chests/backlight.h"

using namespace Kit;

namespace UISystem {

namespace {
constexpr float Foot = 0.28f, OpenTop = 0.3f, Seam = 0.01f;    // from its middle, as shares of its box's height
}

Ref<ChestOpenBoxBehaviour> ChestOpenBoxBehaviour::Add(SceneObject& parent, Box box) {
    SceneObject& object = AddArea(parent, box, "Box");
    const Ref<ChestOpenBoxBehaviour> chest = object.Add<ChestOpenBoxBehaviour>();
    chest->_box = box;
    chest->_floor = &AddFloor(object, box);
    chest->_dust = &AddDust(object, box);
    chest->_chest = AddChest(object, {0, 0, box.Width, box.Height}, "win_common_chest");
    chest->_leak = &AddLeak(object, box);
    chest->_fountain = &AddFountain(object, box);
    chest->_burst = &AddBurst(object, {box.Width / 2, box.Height / 2}, box.Width, false);
    chest->_walk = Engine::TweenValue<float>(
        chest.Get(), [] { return 0.0f; },
        [chest = chest.Get()](float share) {
            chest->Place({Engine::Mix(chest->_start.Height, chest->_goal.Height, share),
                          Engine::Mix(chest->_start.Size, chest->_goal.Size, share)});
        },
        1, 0, Engine::Ease::InOutSine);
    chest->DestroyBox();
    return chest;
}

/// What its light falls on once it stands there.
SceneObject& ChestOpenBoxBehaviour::AddFloor(SceneObject& object, Box box) {
    SceneObject& floor = AddArea(object, {0, 0, box.Width, box.Height}, "Floor");
    AddGlow(floor, {box.Width * 0.15f, box.Height * 0.04f, box.Width * 0.7f, box.Height * 0.7f}, Gold.Middle, 0.9f);
    AddGlow(floor, {box.Width * 0.03f, box.Height * 0.65f, box.Width * 0.94f, box.Height * 0.32f}, Orange.Middle, 0.7f);
    AddFloorShadow(floor, {box.Width * 0.1f, box.Height * 0.74f, box.Width * 0.8f, box.Height * 0.14f})
        ->SetTint(Color::FromHex(0x5a1030, 0.85f));    // black would turn its golden light green
    ComeIn(floor, Way::Fades);
    return floor;
}

/// Where it lands.
SceneObject& ChestOpenBoxBehaviour::AddDust(SceneObject& object, Box box) {
    SceneObject& dust =
        AddArea(object, {-box.Width * 0.1f, box.Height * 0.5f, box.Width * 1.2f, box.Height * 0.6f}, "Dust");
    const Box floor{0, box.Height * 0.18f, box.Width * 1.2f, box.Height * 0.24f};
    ComeIn(AddGlow(dust, floor, Cream.Middle, 1)->Host(), Way::Flashes);
    AddArea(dust, floor, "Ring").Add<LightRing>()->SetTint(Gold.Top);
    return dust;
}

/// Between the box and its lid, while it shakes.
SceneObject& ChestOpenBoxBehaviour::AddLeak(SceneObject& object, Box box) {
    SceneObject& leak = AddArea(object, {0, box.Height * 0.42f, box.Width, box.Height * 0.12f}, "Leak");
    AddGlow(leak, {box.Width * 0.02f, 0, box.Width * 0.96f, box.Height * 0.12f}, Gold.Top);
    AddGlow(leak, {box.Width * 0.14f, box.Height * 0.03f, box.Width * 0.72f, box.Height * 0.06f}, Gold.Top);
    ComeIn(leak, Way::Fades, 0.05f);
    return leak;
}

/// As long as it is open.
SceneObject& ChestOpenBoxBehaviour::AddFountain(SceneObject& object, Box box) {
    SceneObject& fountain = AddArea(object, {0, 0, box.Width, box.Height}, "Fountain");
    AddGlow(fountain, {box.Width * 0.2f, box.Height * 0.14f, box.Width * 0.6f, box.Height * 0.44f}, Gold.Middle, 0.5f);
    AddArea(fountain, {box.Width * 0.22f, -box.Height * 0.1f, box.Width * 0.56f, box.Height * 0.62f}, "Sparks")
        .Add<Sparks>()
        ->SetTint(Gold.Top);
    ComeIn(fountain, Way::Fades);
    return fountain;
}

void ChestOpenBoxBehaviour::Spawn(std::string_view texture, const Ref<Sprite>& sponsor) {
    _chest->SetTexture(texture.empty() ? "win_common_chest" : texture);
    _chest->SetSponsor(sponsor);
    _walk->Pause();
    Place(Centre());
    for (const auto& light : {_floor, _dust, _leak, _fountain, _burst}) light->SetActive(false);
    Host().SetActive(true);
    _chest->Begin("Stay");
}

void ChestOpenBoxBehaviour::Begin(std::string_view movement, Routine course) {
    _chest->Begin(movement);
    _course.Stop();
    _course = StartRoutine(std::move(course));
}
void ChestOpenBoxBehaviour::StartDrop() { Begin("Drop", Fall()); }
void ChestOpenBoxBehaviour::StartJumping() { _chest->Begin("Jump"); }
void ChestOpenBoxBehaviour::StartOpen() { Begin("Open", BurstOpen()); }

Routine ChestOpenBoxBehaviour::Fall() {
    co_await Seconds(ChestOnStage::LandingSeconds);
    for (const auto& light : {_floor, _dust}) light->SetActive(true);
    Behind->Shine(Gold.Middle, Mouth());
    Shake(*Host().Parent(), 16);
}

Routine ChestOpenBoxBehaviour::BurstOpen() {
    constexpr float Seen = 0.12f, Walk = 0.4f, Top = 1100;    // a card lies above
    _leak->SetActive(true);
    Behind->Shine(Gold.Top, Mouth(), 1.6f);
    co_await Seconds(ChestOnStage::ShakingSeconds);
    _leak->SetActive(false);
    for (const auto& light : {_fountain, _burst}) light->SetActive(true);
    Behind->Shine(Gold.Middle, Mouth());
    Shake(*Host().Parent(), 24);
    co_await Seconds(Seen);
    const float size = (Floor - Top) / (_box.Height * (Foot + OpenTop));
    GoTo({Floor - Foot * size * _box.Height, size}, Walk);
}

void ChestOpenBoxBehaviour::Give() { Pop(_chest->Host(), 0.07f); }

void ChestOpenBoxBehaviour::StandAside() {
    constexpr float Size = 0.42f, Bottom = 345, LightAlone = 900;
    _fountain->SetActive(false);
    GoTo({Bottom - Foot * Size * _box.Height, Size}, 0.25f);
    Behind->Shine(Gold.Middle, Host().IsActive() ? _goal.Height : LightAlone);
}

float ChestOpenBoxBehaviour::Mouth() const {
    const Stand& stand = _walk->IsPlaying() ? _goal : _now;
    return stand.Height - Seam * stand.Size * _box.Height;
}

void ChestOpenBoxBehaviour::GoTo(Stand stand, float seconds) {
    _start = _now;
    _goal = stand;
    _walk->SetSeconds(seconds);
    _walk->Restart();
}

void ChestOpenBoxBehaviour::Place(Stand stand) {
    _now = stand;
    Host().SetLocalScale({stand.Size, stand.Size, 1});
    Rectangle::On(Host())->SetAnchoredPosition(
        {_box.Left + _box.Width * (1 - stand.Size) / 2, _box.Height / 2 * stand.Size - stand.Height});
}

}    // namespace UISystem
