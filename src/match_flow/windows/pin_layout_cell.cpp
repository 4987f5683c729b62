#include "match_flow/windows/pin_layout_cell.h"

#include <algorithm>

#include "gameplay/pins/pin_layout_helper.h"
#include "match_rules/records/constants.h"
#include "model/configs/match/pin_layouts.h"
#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {

Ref<PinLayoutCell> PinLayoutCell::Add(SceneObject& parent, float dotSize) {
    constexpr float Columns = 6.3f, Rows = 10.7f;    // seven of each, and pins in neighbouring columns do not touch
    const Ref<Rectangle> area = Rectangle::Create("Pins", &parent);
    area->Place({0.5f, 0.5f}, {}, {dotSize * (1 + Columns), dotSize * (1 + Rows)});
    const Ref<PinLayoutCell> cell = area->Host().Add<PinLayoutCell>();
    const PlateStyle white = Flat(dotSize / 2, Color::White(), Color::White());
    for (int i = 0; i < Shared::Messages::Constants::PIN_COUNT; ++i)
        cell->_pinDots.push_back(&AddPlate(area->Host(), {0, 0, dotSize, dotSize}, white)->Host());
    return cell;
}

/// Layouts keep to a part of the rack; its dots together take the middle.
void PinLayoutCell::SetupPattern(const Text& layoutId, const Ref<Shared::Messages::Configs::PinLayoutConfig>& config) {
    Rectangle& area = *Rectangle::On(Host());
    std::vector<Ref<SceneObject>> dots;
    for (const auto& dot : _pinDots) dots.push_back(dot.Lock());
    Client::PinLayoutHelper::SetupPinPositionsForPinLayout(area.Size(), dots, layoutId, config);
    Vector2 least = Vector2::One(), most;
    for (const auto& dot : dots) {
        const Vector2 place = Rectangle::On(*dot)->AnchorMin();
        least = {std::min(least.X, place.X), std::min(least.Y, place.Y)};
        most = {std::max(most.X, place.X), std::max(most.Y, place.Y)};
    }
    area.SetAnchoredPosition((Vector2::One() - least - most) * 0.5f * area.Size());
}

}    // namespace UISystem
