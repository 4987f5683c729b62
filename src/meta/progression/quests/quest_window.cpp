#include "meta/progression/quests/quest_window.h"

#include "ui/framework/lists/scroll_view_cell.h"

namespace UISystem {

QuestWindowController::QuestWindowController(const Ref<Client::Services>& services) : _services(services) {}
QuestWindowController::~QuestWindowController() = default;

void QuestWindowController::ToQuestSection() {}
void QuestWindowController::ToSeasonPassSection() {}
Ref<UIScrollViewCell> QuestWindowController::GetQuestCell(const Text&) const { return nullptr; }

}    // namespace UISystem
