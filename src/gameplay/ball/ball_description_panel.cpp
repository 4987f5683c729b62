#include "gameplay/ball/ball_description_panel.h"

#include "foundation/util/ui_utils.h"

void BallDescriptionPanel::Setup(const Ref<Sprite>& icon, const Text& name, std::string_view category,
                                 std::int32_t level) {
    BallImg->SetSource(icon);
    BallNameLbl->SetText(UIUtils::GetStringWithUpperLetter(name));
    BallTypeLbl->SetText(UIUtils::GetUpperString(category));
    BallLvlLbl->SetText("LVL " + std::to_string(level));
}

void BallDescriptionPanel::SetBallActiveState(bool) { DescriptionPanelCanvasGroup->SetAlpha(0.5f); }
