/*
 * Draws a progress bar and leaves values and animation to its extension, which calls back into
 * SetProgress and SetProgressTitle. Both ends hold each other, so the link is set from either
 * side.
 */
#include "ui/framework/controls/progress_bar_view.h"

#include "ui/framework/windows/effect_view.h"

namespace UISystem {

Ref<UIProgressBarExtention> UIProgressBarView::Extension() {
    if (!_extension) _extension = Make<UIProgressBarExtention>();
    _extension->SetProgressBar(this);
    return _extension;
}

void UIProgressBarView::SetExtension(const Ref<UIProgressBarExtention>& extention) {
    _extension = extention;
    if (extention) extention->SetProgressBar(this);
}

void UIProgressBarView::SetProgress(float progress) {
    _progress = progress;
    if (!Img) return;

    Rectangle& fill = Img->Area();
    if (Type == ProgressBarType::Filled) {
        // A filled bar keeps its full width and the image cuts itself off; a sliced one moves its
        // right edge instead.
        fill.SetAnchorMax({1, fill.AnchorMax().Y});
        Img->SetFillAmount(progress);
        return;
    }
    const float borders = ProgressOffsetLeftRight.X + ProgressOffsetLeftRight.Y;
    // The borders always keep their room: with offsets 0.02 and 0.03, progress 0 gives 0.05, 0.5
    // gives 0.525 and 1 gives 1.
    fill.SetAnchorMax({borders + Engine::Clamp01(progress) * (1 - borders), fill.AnchorMax().Y});
    if (_animationFX && _animationFX->Host().IsActive()) PlaceEffect();
}

// Needs both the effect and Img. The position is local to Img, at the right edge of the fill.
void UIProgressBarView::PlaceEffect() { _animationFX->Host().SetLocalPosition({Img->Area().Area().Max.X, 0, 0}); }

void UIProgressBarView::SwitchProgressVisual(bool shouldShow) {
    if (!ImgBack) ImgBack = Host().Find<Image>();
    for (const Handle<Graphic>& part :
         {Handle<Graphic>(ImgBack), Handle<Graphic>(Img), Handle<Graphic>(LblProgressText)}) {
        if (part) part->SetEnabled(shouldShow);
    }
}

void UIProgressBarView::SetProgressTitle(const Text& title) {
    if (LblProgressText) LblProgressText->SetText(title);
}
void UIProgressBarView::SetStatusTitle(const Text& status) {
    if (LblStatusText) LblStatusText->SetText(status);
    if (LblStatusShadow) LblStatusShadow->SetText(status);
}

void UIProgressBarView::Reset() {
    _progress = 0;
    // Also stops a running animation without calling back. The fill itself keeps its width until
    // the next SetProgress.
    Extension()->Reset(false);
    _extension->SetProgressBar(this);
    SetProgressTitle("");
    SetStatusTitle("");
}

void UIProgressBarView::RegisterAnimationFX(const Ref<EffectView>& effect) {
    _animationFX = effect;
    // Img must be set by now. The parent comes before the position, which is measured in Img's
    // space.
    effect->Host().SetParent(&Img->Host(), SceneObject::Keep::Local);
    PlaceEffect();
    effect->Host().SetLocalScale(1);
    UpdateFxPriority();
}

void UIProgressBarView::HideView() {
    BaseView::HideView();
    // Without this the value would go on moving behind a hidden bar.
    if (_extension) _extension->Hide();
}

}    // namespace UISystem
