/*
 * Draws a frame's pins from above and, on the full panel, the throws and the time. SetupPinLayout
 * creates, places and scales the icons; later SetupPins and ShowFlash change only the two flags of
 * a pin, and Paint turns these into its look. Icons are reused from frame to frame, so _pins may
 * be longer than the present frame, with the surplus hidden. A monitor made by AddPins has no rule
 * holders or labels, so the timer and rule methods belong to one made by Add.
 */
#include "pve_tutorial/match/pve_pin_monitor.h"

#include <algorithm>

#include "foundation/util/format.h"
#include "gameplay/pins/pin_layout_helper.h"
#include "match_rules/records/match_module_helper.h"
#include "ui/kit/pieces.h"

using namespace Kit;

namespace PVE {

std::string FrameTimeText(int minutes, int seconds, bool isRunning) {
    // Below one minute the running and the resting form are the same; above it only the running
    // one has a colon, as in "01m : 30s".
    if (minutes < 1) return Format("{0:00}s", seconds);
    return Format(isRunning ? "{0:00}m : {1:00}s" : "{0:00}m {1:00}s", minutes, seconds);
}

Ref<PVEPinMonitorScreen> PVEPinMonitorScreen::AddPins(SceneObject& parent, Box box, float pinSize) {
    SceneObject& root = AddArea(parent, box, "Pins");
    Rectangle::On(root)->SetPivot({0.5f, 0.5f});    // it grows around its middle
    // With the pivot in the middle the position must name the middle too, and Y grows upwards. The
    // box {16, 16, 222, 194} gives 127 and -113.
    Rectangle::On(root)->SetAnchoredPosition({box.Left + box.Width / 2, -box.Top - box.Height / 2});
    const Ref<PVEPinMonitorScreen> monitor = root.Add<PVEPinMonitorScreen>();
    monitor->_pinRoot = &root;
    // Only this inner layer is scaled to fit, so the root keeps the size that PlacePins measures
    // against.
    monitor->_fit = &AddLayer(root, "Rack");
    monitor->_pinSize = pinSize;
    return monitor;
}

Ref<PVEPinMonitorScreen> PVEPinMonitorScreen::Add(SceneObject& parent, Box box) {
    SceneObject& panel = AddPlate(parent, box, Framed(Night, 44, 4, 8))->Host();
    const Ref<PVEPinMonitorScreen> monitor = AddPins(panel, {16, 16, 222, box.Height - 32}, 40);
    // Fills the label passed by reference and returns the holder. On a panel 524 wide the rule is
    // 252 wide and its text 152, which leaves 16 free at the right.
    const auto addRule = [&](float top, const char* picture, Handle<Engine::Label>& label) {
        constexpr float Left = 250, Height = 84;
        SceneObject& rule = AddPlate(panel, {Left, top, box.Width - Left - 22, Height}, Pill(Height))->Host();
        AddPicture(rule, {12, 8, 68, 68}, picture);
        label = AddText(rule, {84, 6, box.Width - Left - 122, Height - 14}, "", Letters::Title);
        return &rule;
    };
    monitor->_objShotRuleHolder = addRule(20, "UI/Icons/ball", monitor->_lblShotCount);
    monitor->_objTimerRuleHolder = addRule(118, "UI/Icons/clock", monitor->_lblTimer);
    monitor->_lblTimer->SetTint(WarmLetters);
    return monitor;
}

// ---- Rules ----

void PVEPinMonitorScreen::SetFrameTimer(const Ref<GameTimer>& timer) {
    const auto tick = Bind<&PVEPinMonitorScreen::ShowRunningTime>(this);
    // Letting go of the old timer first keeps the label from following two timers, or the same one
    // twice.
    if (_frameTimer) _frameTimer->Extention.OnTick.Detach(tick);
    _frameTimer = timer;
    if (!timer) return;
    timer->Extention.OnTick.Attach(tick);
    if (timer->IsRunning()) ShowRunningTime();
}

void PVEPinMonitorScreen::ShowRunningTime() {
    const GameTimerExtention& left = _frameTimer->Extention;
    _lblTimer->SetText(FrameTimeText(left.MinutesLeft, left.SecondsLeft, true));
}

void PVEPinMonitorScreen::SetupFrameRules(const Shared::Messages::Configs::PVEFrame& frame, int completedThrows) {
    _objShotRuleHolder->SetActive(frame.ThrowCount > 0);
    _objTimerRuleHolder->SetActive(frame.FrameTime > 0);
    PlaceRules(frame.ThrowCount > 0, frame.FrameTime > 0);
    _lblShotCount->SetText(std::to_string(frame.ThrowCount - completedThrows));
    // A running clock shows what is left; otherwise the label shows the frame's whole allowance.
    if (_frameTimer && _frameTimer->IsRunning()) return ShowRunningTime();
    // FrameTime is in seconds: 90 gives 1 minute and 30 seconds. Whole hours drop out, so limits
    // are expected to stay below 3600.
    _lblTimer->SetText(FrameTimeText(frame.FrameTime / 60 % 60, frame.FrameTime % 60));
}

/// One alone stands in the middle.
void PVEPinMonitorScreen::PlaceRules(bool hasShots, bool hasTime) {
    // Two rules stand at 20 and 118, a single one at 69.
    constexpr float First = 20, Second = 118, Middle = (First + Second) / 2;
    const auto place = [](SceneObject& rule, float top) {
        Rectangle& area = *Rectangle::On(rule);
        area.SetAnchoredPosition({area.AnchoredPosition().X, -top});
    };
    place(*_objShotRuleHolder, hasTime ? First : Middle);
    place(*_objTimerRuleHolder, hasShots ? Second : Middle);
}

// ---- Pins ----

void PVEPinMonitorScreen::AddPin() {
    const Ref<SceneObject> icon = &AddPlate(*_fit, {0, 0, _pinSize, _pinSize}, {})->Host();
    // Pivot and anchors in the middle make position 0, 0 the centre of the rack, from which
    // PlacePins counts its offsets.
    Rectangle::On(*icon)->SetPivot({0.5f, 0.5f});
    Rectangle::On(*icon)->SetAnchors({0.5f, 0.5f});
    _pins.push_back({icon});
}

void PVEPinMonitorScreen::SetupPinLayout(const Text& layout, const std::vector<PinType>& types) {
    constexpr float BigPinScale = 1.4f, SmallPinScale = 0.65f;
    while (_pins.size() < types.size()) AddPin();
    PlacePins(layout, types.size());

    for (std::size_t i = 0; i < _pins.size(); ++i) {
        // Surplus icons from a larger frame have no entry in types and fall back to the standard
        // pin.
        const PinType type = i < types.size() ? types[i] : PinType::StandartPin;
        const bool isSmall = type == PinType::SmallPin || type == PinType::SmallFlashPin;
        const bool isBig = type == PinType::BigPin || type == PinType::BigFlashPin;
        _pins[i].Icon->SetLocalScale(isSmall ? SmallPinScale : isBig ? BigPinScale : 1);
        // Flashing pins start as rings and are filled when ShowFlash reports them visible.
        _pins[i].IsFilled = type == PinType::StandartPin || type == PinType::SmallPin || type == PinType::BigPin;
        _pins[i].IsUp = true;
        Paint(i);
    }
}

/// The frame's pins stand in the middle, close together; many rows are drawn smaller.
void PVEPinMonitorScreen::PlacePins(const Text& layout, std::size_t count) {
    for (std::size_t i = 0; i < _pins.size(); ++i) _pins[i].Icon->SetActive(i < count);
    if (count == 0) return;
    const auto places =
        Client::PinLayoutHelper::GetLayoutOffsetMap(Kesh::Match::MatchModuleHelper::ParcePinLayout(layout));
    // front() needs at least one place, hence the return above for no pins. Layout and types must
    // describe the same frame.
    Vector2 least = places.front(), most = least;
    for (const Vector2 place : places) {
        least = {std::min(least.X, place.X), std::min(least.Y, place.Y)};
        most = {std::max(most.X, place.X), std::max(most.Y, place.Y)};
    }
    const Vector2 step{_pinSize * 0.72f, _pinSize * 1.15f}, middle = (least + most) * 0.5f;
    for (std::size_t i = 0; i < std::min(count, places.size()); ++i)
        Rectangle::On(*_pins[i].Icon)->SetAnchoredPosition((places[i] - middle) * step);
    // Offsets run from centre to centre, so one pin size is added for the outer halves. With pins
    // of 40, a spread of 4 in Y needs 4 * 46 + 40 = 224.
    const Vector2 size = Rectangle::On(*_pinRoot)->Size(), needed = (most - least) * step + Vector2{_pinSize, _pinSize};
    // The tighter direction decides, and 1 is the ceiling, so small racks are not enlarged. A need
    // of 224 in a height of 194 gives about 0.87.
    _fit->SetLocalScale(std::min({1.0f, size.X / needed.X, size.Y / needed.Y}));
}

void PVEPinMonitorScreen::SetupPins() {
    for (std::size_t i = 0; i < _pins.size(); ++i) {
        _pins[i].IsUp = true;
        Paint(i);
    }
}

void PVEPinMonitorScreen::SetupPins(const std::vector<int>& upIndices) {
    for (std::size_t i = 0; i < _pins.size(); ++i) {
        _pins[i].IsUp = std::ranges::find(upIndices, static_cast<int>(i)) != upIndices.end();
        // Paint lets the ring win over a fallen pin, so a flashing pin that went down has to be
        // filled to show as down.
        if (!_pins[i].IsUp) _pins[i].IsFilled = true;
        Paint(i);
    }
}

void PVEPinMonitorScreen::ShowFlash(int pin, bool isVisible) {
    if (pin < 0 || pin >= static_cast<int>(_pins.size())) return;
    _pins[pin].IsFilled = isVisible;
    Paint(pin);
}

void PVEPinMonitorScreen::Paint(std::size_t pin) {
    constexpr Color down = Color::FromHex(0x3a1467), rim = Color::FromHex(0x7a4fb8), shade = Color::FromHex(0xd9cdf2);
    const float round = _pinSize / 2;
    PlateStyle style = _pins[pin].IsUp ? Flat(round, Color::White(), shade) : Flat(round, down, down);
    if (!_pins[pin].IsUp) style.Inside = {{rim, 0, 0, _pinSize * 0.07f}};
    // Checked last, because it replaces the style chosen above whether the pin stands or not.
    if (!_pins[pin].IsFilled) {    // a ring
        style = Flat(round, Color::Clear(), Color::Clear());
        style.Inside = {{Color::White(), 0, 0, _pinSize * 0.16f}};
    }
    _pins[pin].Icon->Find<Engine::Plate>()->SetStyle(std::move(style));
}

}    // namespace PVE
