/*
 * Declares the view that QuestWindowController drives: LayOut fills the listed elements, and the
 * three public methods after it restyle or move what is already there.
 */
#pragma once

#include "progression/quests/quest_tab_holder.h"
#include "ui/framework/controls/progress_bar_view.h"
#include "ui/framework/lists/dynamic_scroll_view.h"

namespace UISystem {

/// The season's name, banner and time above its bar; below, the list of the chosen tab.
class QuestWindowView : public BaseView {
public:
    // The controller reaches these elements directly, so a renamed or dropped one has to be
    // changed there and in LayOut together.
    ELEMENTS((BtnClose, UIButton), (ImgBackWall, Engine::Image), (SeasonName, Engine::Label),
             (SeasonNumber, Engine::Label), (TimerBack, Engine::Plate), (SeasonTimerHours, Engine::Label),
             (SeasonTimerMinutes, Engine::Label), (SeasonTimerSeconds, Engine::Label), (ProgressBar, UIProgressBarView),
             (LblNextLevel, Engine::Label), (ObjNextLevel, SceneObject), (TabHolder, Client::QuestTabHolder),
             (ScrollView, UIDynamicScrollView))
    void LayOut(SceneObject& root);

    void SetTimerColor(Color color);
    void MakeRoomForColumnHeads(bool hasHeads);
    void JumpNextLevel();

private:
    void LayOutSeason(SceneObject& panel);
    void LayOutBar(SceneObject& panel);

    // Empty until the first JumpNextLevel, then reused.
    Ref<Engine::Tween> _jump;
};

}    // namespace UISystem
