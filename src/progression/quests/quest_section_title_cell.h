#pragma once

#include "engine/ui/label.h"
#include "ui/framework/lists/scroll_view_cell.h"
#include "ui/framework/windows/fields.h"

namespace UISystem {

/// Heads a part of the quest list.
class QuestSectionTitleCell : public UIScrollViewCell {
public:
    ELEMENTS((LblTitle, Engine::Label), (LblTimer, Engine::Label))
    void LayOut(SceneObject& root);

    void Setup(const Text& title, const Text& message);
};

}    // namespace UISystem
