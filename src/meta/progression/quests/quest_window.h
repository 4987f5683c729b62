#pragma once

#include "core_loop/services.h"
#include "engine/core/describe.h"
#include "engine/core/text.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

class UIScrollViewCell;

/// What there is to win by playing: the season pass and the quests, a tab each. Made once and shown again.
class QuestWindowController : public BaseController {
public:
    ENUM_MEMBER(SectionType, std::int32_t, SeasonPass, Quests)

    explicit QuestWindowController(const Ref<Client::Services>& services);
    ~QuestWindowController() override;

    SectionType InitialSection = SectionType::SeasonPass;    // of the next showing only

    void ToQuestSection();
    void ToSeasonPassSection();
    /// The cell on the screen of the first quest made from this template, or none.
    Ref<UIScrollViewCell> GetQuestCell(const Text& templateId) const;

private:
    const Ref<Client::Services> _services;
};

}    // namespace UISystem
