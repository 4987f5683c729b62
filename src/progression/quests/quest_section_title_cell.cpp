#include "progression/quests/quest_section_title_cell.h"

#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {

void QuestSectionTitleCell::LayOut(SceneObject& root) {
    Rectangle::On(root)->SetSizeDelta({1010, 52});
    LblTitle = AddLeftText(root, {39, 0, 400, 56}, "", Letters::Head, Wine);
    LblTimer = AddText(root, {440, 4, 527, 48}, "", Letters::Text);
    LblTimer->SetAlign(Engine::TextAlign::Right);
    LblTimer->SetSize(30);
    LblTimer->SetTint(SoftLetters);
}

void QuestSectionTitleCell::Setup(const Text& title, const Text& message) {
    LblTitle->SetText(title);
    LblTimer->SetText(message);
}

}    // namespace UISystem
