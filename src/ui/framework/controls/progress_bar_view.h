#pragma once

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "ui/framework/controls/progress_bar_extention.h"
#include "ui/framework/windows/base_view.h"

namespace UISystem {

/// Every progress bar of the game. Windows set its values through Extension().
class UIProgressBarView : public BaseView, public IExtendedProgressBar {
public:
    // Settings of its layout; labels may be missing.
    ProgressBarType Type = ProgressBarType::Filled;
    Handle<Image> ImgBack;    // the one on its own object when not set
    Handle<Image> Img;        // the fill
    Handle<Label> LblProgressText, LblStatusText, LblStatusShadow;
    Vector2 ProgressOffsetLeftRight;    // widths of the fill's borders as shares of the bar's

    Ref<UIProgressBarExtention> Extension();
    void SetExtension(const Ref<UIProgressBarExtention>& extention);

    float Progress() const override { return _progress; }
    void SetProgress(float progress) override;
    void SwitchProgressVisual(bool shouldShow) override;
    void SetProgressTitle(const Text& title) override;
    void SetStatusTitle(const Text& status) override;
    void Reset() override;
    void RegisterAnimationFX(const Ref<EffectView>& effect) override;
    void UnregisterAnimationFX(const Ref<EffectView>&) override { _animationFX = nullptr; }
    void SetExtention(const Ref<UIProgressBarExtention>& extention) override { _extension = extention; }

    void HideView() override;

private:
    void PlaceEffect();

    Ref<UIProgressBarExtention> _extension;
    float _progress = 0;
    Handle<EffectView> _animationFX;    // rides on the fill's edge
};

}    // namespace UISystem

using UISystem::UIProgressBarView;
