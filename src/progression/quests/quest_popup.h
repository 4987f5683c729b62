#pragma once

#include <string>

#include "engine/animation/tween.h"
#include "engine/ui/label.h"
#include "engine/ui/plate.h"
#include "ui/framework/controls/progress_bar_view.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/framework/windows/fields.h"

namespace UISystem {

/// How far a quest has come since the player last heard of it.
struct QuestInfo {
    std::string Title;
    std::int64_t PrevValue = 0, CurrentValue = 0, TargetValue = 0;

    bool IsCompleted() const { return TargetValue > 0 ? CurrentValue >= TargetValue : CurrentValue > 0; }
};

/// A card at the upper edge of the screen; nothing on it can be pressed.
class QuestPopupView : public BaseView {
public:
    ELEMENTS((Title, Engine::Label), (Bar, UIProgressBarView), (BackShine, SceneObject), (ObjTick, SceneObject))
    void LayOut(SceneObject& root);

    /// Golden, with light behind it and a green bar.
    void ShowCompleted(bool isCompleted);
    /// Small where something else is looked at: who has won, or what has been won.
    void StepBack(bool isSmall);

    Handle<Engine::Appearance> Slide;    // of the card, for the eye alone

private:
    Handle<Engine::Plate> _card, _fill;
    Handle<SceneObject> _rays, _veil, _middle;
};

/// Slides in, fills its bar from the old count to the new one and leaves by itself.
class QuestPopupController : public BaseController {
public:
    void Setup(QuestInfo progress) { _progress = std::move(progress); }

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    void Play();
    void FillBar();
    void ShowCompletion();
    void Close();

    QuestInfo _progress;
    Ref<Engine::Sequence> _course;
};

}    // namespace UISystem
