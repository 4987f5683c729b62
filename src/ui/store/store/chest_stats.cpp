#include "ui/store/store/chest_stats.h"

#include <algorithm>
#include <cmath>

#include "common/vocabulary.h"
#include "foundation/util/format.h"
#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {

namespace {
constexpr Vector2 GroupSize{208, 220};
}

Ref<ChestStats> ChestStats::Add(SceneObject& parent, Box box) {
    constexpr const char* Pictures[Groups] = {"Items/Chests/ItmIcons/card_pack_common", "UI/Icons/card_blue",
                                              "UI/Icons/card_gold", "UI/Icons/card_violet"};
    SceneObject& well = AddWell(parent, box)->Host();
    const Ref<ChestStats> stats = well.Add<ChestStats>();
    for (int i = 0; i < Groups; ++i) {
        SceneObject& group = AddArea(well, {12, 8, GroupSize.X, GroupSize.Y}, "Stat");
        AddPicture(group, {30, 10, 148, 128}, Pictures[i]);
        if (i == 1) AddTag(group, {112, 4, 92, 46}, Pink, "NEW");
        const Ref<Engine::Label> words = AddText(group, {0, 140, GroupSize.X, 70}, "", Letters::Title);
        words->SetSize(54);
        if (i == 0) words->SetTint(WarmLetters);
        stats->_groups[i] = {&group, words};
    }
    return stats;
}

void ChestStats::Setup(std::uint32_t totalCount, float newChance, std::uint32_t rareCount, std::uint32_t epicCount,
                       bool needShowNew) {
    const auto count = [](std::uint32_t cards) { return Format(Game::Vocabulary::COUNT_CARD_FORMAT, cards); };
    const std::string words[Groups] = {count(totalCount), Format("{0}%", int(std::nearbyint(newChance * 100))),
                                       count(rareCount), count(epicCount)};
    const bool isShown[Groups] = {true, needShowNew, rareCount > 0, epicCount > 0};
    const float shown = float(std::ranges::count(isShown, true)), width = Rectangle::On(Host())->Width();
    float middle = width / shown / 2;
    for (int i = 0; i < Groups; ++i) {
        _groups[i].Words->SetText(words[i]);
        _groups[i].Root->SetActive(isShown[i]);
        if (!isShown[i]) continue;
        Rectangle::On(*_groups[i].Root)->SetAnchoredPosition({middle - GroupSize.X / 2, -8});
        middle += width / shown;
    }
}

}    // namespace UISystem
