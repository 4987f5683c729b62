#pragma once

#include "gameplay/scene/tips_util.h"
#include "ui/framework/controls/progress_bar_view.h"
#include "ui/framework/windows/fields.h"

namespace UISystem {

class MatchLoadingView : public BaseView {
public:
    ELEMENTS((LoadingBar, UIProgressBarView), (LblTips, Label))
    void LayOut(SceneObject& root);
};

/// Covers the screen while the lane is made ready, with a bar and a word of advice.
class MatchLoadingController : public BaseController {
public:
    void UpdateLoadingProgress(float percent);    // 0 to 1

    void OnWindowDidShow() override;
    void OnWindowWillHide() override { _tips->StopTips(); }

private:
    void ShowTip(const std::string& tip) { LocalView<MatchLoadingView>().LblTips->SetText(tip); }

    const Ref<Utilities::TipsUtil> _tips = Make<Utilities::TipsUtil>();
};

}    // namespace UISystem
