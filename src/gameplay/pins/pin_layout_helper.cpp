/*
 * Turns a pin layout into places. A pattern is parsed into cell codes, the codes become offsets in
 * columns and rows, and the offsets are scaled either to positions on the lane or to icon anchors
 * in a picture. Each step keeps the order of the codes, because callers match pins and icons to
 * places by index.
 */
#include "gameplay/pins/pin_layout_helper.h"

#include <algorithm>

#include "common/constants.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/rectangle.h"
#include "match_rules/records/match_module_helper.h"
#include "model/configs/match/pin_layouts.h"

using namespace Engine;

namespace Client {
namespace {

using Kesh::Match::MatchModuleHelper::ParcePinLayout;

constexpr int CENTER_POSITION = 4;

void PlaceIcons(Vector2 parentSize, const std::vector<Ref<SceneObject>>& icons, const List<int>& codes) {
    if (icons.empty()) return;
    const Vector2 iconSize = icons[0]->Find<Rectangle>()->Size();
    // The outermost columns lie three steps from the middle, so six steps span the width. A parent
    // 700 wide with icons of 100 gives a step of 100; offset 3 puts the centre at 650 and the
    // icon's edge exactly at 700. The first icon's size counts for all of them.
    const Vector2 step = (parentSize - iconSize) / 6;
    const std::vector<Vector2> offsets = PinLayoutHelper::GetLayoutOffsetMap(codes);
    for (std::size_t i = 0; i < icons.size(); ++i) {
        icons[i]->SetActive(i < offsets.size());
        if (i >= offsets.size()) continue;

        const Vector2 point = parentSize * 0.5f + step * offsets[i];
        // The place becomes a share of the parent, 650 of 700 being about 0.93, and with a centred
        // pivot and no further shift the icon's middle falls on it.
        const Vector2 anchor{point.X / parentSize.X, point.Y / parentSize.Y};
        const Ref<Rectangle> rectangle = icons[i]->Find<Rectangle>();
        rectangle->SetPivot({0.5f, 0.5f});
        rectangle->SetAnchors(anchor);
        rectangle->SetAnchoredPosition(Vector2::Zero());
    }
}

}    // namespace

List<int> PinLayoutHelper::GetLayoutIndices(const Text& layoutId, const Ref<PinLayoutConfig>& config) {
    // A missing config, a blank id and an unknown id all hand the parser no pattern, so the
    // fallback is chosen there and not here.
    if (!config || layoutId.IsBlank()) return ParcePinLayout(nullptr);
    const auto layout = config->GetLayout(layoutId);
    return ParcePinLayout(layout ? layout->Pattern : Text());
}

std::vector<Vector2> PinLayoutHelper::GetLayoutOffsetMap(const List<int>& codes) {
    std::vector<Vector2> offsets;
    for (const int code : codes) {
        // Code 35 is row 3, column 5, and gives the offset (1, 1); code 44 gives (0, 0).
        const int column = code % 10, row = code / 10;
        offsets.push_back({static_cast<float>(column - CENTER_POSITION), static_cast<float>(CENTER_POSITION - row)});
    }
    return offsets;
}

std::vector<Vector3> PinLayoutHelper::PinLayoutPositionsForOffsetMap(const std::vector<Vector2>& offsets) {
    std::vector<Vector3> positions;
    for (const Vector2 offset : offsets)
        positions.push_back(
            {offset.X * Game::Constants::PinStepHorizontal, 0, offset.Y * Game::Constants::PinStepVertical});
    return positions;
}

std::vector<Vector3> PinLayoutHelper::GetPinLayoutPositions(const Text& layoutId, const Ref<PinLayoutConfig>& config) {
    return PinLayoutPositionsForOffsetMap(GetLayoutOffsetMap(GetLayoutIndices(layoutId, config)));
}
std::vector<Vector3> PinLayoutHelper::GetPinLayoutPositions(const Text& pattern) {
    return PinLayoutPositionsForOffsetMap(GetLayoutOffsetMap(ParcePinLayout(pattern)));
}
// Without a config the id is not looked up at all.
std::vector<Vector3> PinLayoutHelper::GetDefaultPinLayoutPositions() { return GetPinLayoutPositions("", nullptr); }

void PinLayoutHelper::SetupPinPositionsForPinLayout(Vector2 parentSize, const std::vector<Ref<SceneObject>>& pinObjects,
                                                    const Text& pinLayout) {
    PlaceIcons(parentSize, pinObjects, ParcePinLayout(pinLayout));
}
void PinLayoutHelper::SetupPinPositionsForPinLayout(Vector2 parentSize, const std::vector<Ref<SceneObject>>& pinObjects,
                                                    const Text& layoutId, const Ref<PinLayoutConfig>& config) {
    PlaceIcons(parentSize, pinObjects, GetLayoutIndices(layoutId, config));
}

Text PinLayoutHelper::GetPinLayoutName(const Ref<PinLayoutConfig>& config, const Text& pattern) {
    // Patterns are compared as text, and the first match wins. Unlike GetLayoutIndices, this needs
    // a config.
    for (const auto& layout : config->Layouts)
        if (layout->Pattern == pattern) return layout->Name;
    return "";
}

}    // namespace Client
