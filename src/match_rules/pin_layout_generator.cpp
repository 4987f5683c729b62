/*
 * Draws the racks of a match one after another and keeps a running sum of their weights. A free
 * draw picks evenly among all candidates, while a fitting draw looks at the sum so far and steers
 * the average towards the target. The order of rounds therefore matters. Chosen candidates stay in
 * the list, so a layout can come up again.
 */
#include "match_rules/pin_layout_generator.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/math/whole.h"
#include "foundation/logging/logger.h"
#include "match_rules/pcg_random.h"
#include "match_rules/records/constants.h"
#include "model/configs/find.h"

namespace Kesh::Pylk::Common::Misc::PinLayoutGenerator {

using namespace Shared::Messages;
using Configs::RoomPinLayout;
using Candidates = std::vector<Ref<RoomPinLayout>>;

namespace {

constexpr float TargetWeight = 50;

Ref<RoomPinLayout> PickAny(const Candidates& candidates, double draw) {
    float sum = 0;
    for (const auto& candidate : candidates) {
        sum += 1.0f / candidates.size();
        if (draw <= sum) return candidate;
    }
    throw Error("Can not select pin layout!!!");
}

/// One of those that bring the average weight of `count` layouts nearest to the target.
Ref<RoomPinLayout> PickFitting(Candidates candidates, double draw, float weight, int count) {
    // The order matters only among layouts at equal distance: the heavier come first when the
    // average is too light.
    const bool isLight = weight / count < TargetWeight;
    if (isLight) std::reverse(candidates.begin(), candidates.end());

    std::map<int32_t, Candidates> byDistance;
    for (const auto& candidate : candidates) {
        const float average = (candidate->Weight + weight) / (count + 1);
        // Rounding lets near averages tie. After one layout of weight 80, candidates of 20 and 30
        // give averages of 50 and 55, hence distances 0 and 5, and the first wins.
        byDistance[ToWhole<int32_t>(std::abs(TargetWeight - std::nearbyint(average)))].push_back(candidate);
    }
    if (byDistance.empty()) return PickAny({}, draw);
    const Candidates& nearest = byDistance.begin()->second;
    return nearest.size() == 1 ? nearest.front() : PickAny(nearest, draw);
}

}    // namespace

List<Ref<Models::MatchPinLayout>> GeneratePinLayouts(const List<Ref<RoomPinLayout>>& pinLayouts,
                                                     const Configs::PinLayoutConfig& layoutConfig,
                                                     const Ref<ILogger>& logger) {
    const Candidates candidates = Configs::SortedBy(pinLayouts, &RoomPinLayout::Weight);    // lightest first
    auto layouts = List<Ref<Models::MatchPinLayout>>::Empty();
    std::string report = "[GeneratePinLayouts]";
    PcgRandom random;
    float weight = 0;
    for (int i = 0; i < Constants::PIN_LAYOUT_MAX_COUNT; ++i) {
        const double draw = random.GetDouble();
        // The first round has to be free, because PickFitting divides by the number of layouts
        // before it. The weight of the free fourth still counts when the fifth is fitted.
        const bool isFree = i == 0 || i == 3;
        const auto chosen = isFree ? PickAny(candidates, draw) : PickFitting(candidates, draw, weight, i);
        const auto layout = layoutConfig.GetLayout(chosen->LayoutID);
        auto rack = Make<Models::MatchPinLayout>();
        rack->Id = layout->Id;
        rack->Layout = layout->Pattern;
        layouts.Add(rack);

        weight += chosen->Weight;
        report += Format("\n{0} of {1} layouts: {2}. New avg weight {3}", i + 1, candidates.size(), *chosen->LayoutID,
                         weight / (i + 1));
    }
    if (logger) logger->Log(report);
    return layouts;
}

}    // namespace Kesh::Pylk::Common::Misc::PinLayoutGenerator
