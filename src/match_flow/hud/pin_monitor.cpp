/*
 * Draws the pins as round plates seen from above, with the name of their layout below.
 * SetupPinLayout puts them in their places and SetupPins colours them by who still stands; the two
 * are independent, so a new layout keeps the old colours until SetupPins is called.
 */
#include "match_flow/hud/pin_monitor.h"

#include <algorithm>

#include "gameplay/pins/pin_layout_helper.h"
#include "match_rules/records/constants.h"
#include "model/configs/match/pin_layouts.h"
#include "network/data/config_system.h"

using namespace Kit;

namespace Game {
namespace {

constexpr float NameHeight = 44;

}    // namespace

Ref<PinMonitorScreen> PinMonitorScreen::Add(SceneObject& parent, Box box) {
    SceneObject& root = AddPlate(parent, box, Framed(Plum, 36, 4, 8))->Host();
    const Ref<PinMonitorScreen> monitor = root.Add<PinMonitorScreen>();
    // The head pin lies in the middle of the area over which the pins are spread, all others above it.
    constexpr float Margin = 14;    // leaves seven columns side by side
    const float size = monitor->_pinSize = (box.Width - 2 * Margin) / 7;
    const float rows = box.Height - NameHeight - 62;
    // Twice the height of the rows, so that its middle is where the head pin belongs. In a box of
    // 294 by 300, a pin is 38 wide and rows is 194: the area starts at 26, its middle lies at 220,
    // and the name begins at 252.
    monitor->_pinRoot = &AddArea(root, {Margin, 26, box.Width - 2 * Margin, 2 * rows}, "Pins");
    for (int pin = 0; pin < Shared::Messages::Constants::PIN_COUNT; ++pin)
        monitor->_pins.push_back(
            &AddPlate(*monitor->_pinRoot, {0, 0, size, size}, Flat(size / 2, Color::White(), Color::White()))->Host());
    monitor->_lblPinLayout =
        AddText(root, {8, box.Height - NameHeight - 4, box.Width - 16, NameHeight}, "", Letters::Tiny, Plum);
    // Needs the pins, their area and the label, so it comes after all of them.
    monitor->SetupPinLayout("");
    return monitor;
}

void PinMonitorScreen::SetupPinLayout(const Text& pattern) {
    const auto config = Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::PinLayoutConfig>();
    // Without a config the name stays empty, but the pins are still placed.
    _lblPinLayout->SetText(config ? Client::PinLayoutHelper::GetPinLayoutName(config, pattern) : Text());
    for (const auto& pin : _pins) {
        const auto area = Rectangle::On(*pin);    // the layout places them around the middle
        area->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
        area->SetSize({_pinSize, _pinSize});
    }
    Client::PinLayoutHelper::SetupPinPositionsForPinLayout(Rectangle::On(*_pinRoot)->Size(), _pins, pattern);
}

void PinMonitorScreen::SetupPins(const std::vector<int>& upIndices) {
    for (std::size_t pin = 0; pin < _pins.size(); ++pin) {
        // Pins are counted from 0 in the order in which they were added. An empty list darkens
        // them all, and an index without a pin has no effect.
        const bool isUp = std::ranges::find(upIndices, static_cast<int>(pin)) != upIndices.end();
        const Color tint = isUp ? Color::White() : Color::FromHex(0x3a1467);
        _pins[pin]->Find<Engine::Plate>()->SetStyle(Flat(_pinSize / 2, tint, tint));
    }
}

}    // namespace Game
