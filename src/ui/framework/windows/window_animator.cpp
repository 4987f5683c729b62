#include "ui/framework/windows/window_animator.h"

#include "engine/ui/graphic.h"

namespace UISystem {

void UIWindowAnimator::OnCreated() {
    if (!WindowTransform) WindowTransform = Rectangle::On(Host());
    if (!BlockingScreenParent) BlockingScreenParent = Rectangle::On(Host());
    if (!BlockingScreenEnable || _blockingScreen) return;

    const Ref<Rectangle> screen = Rectangle::Create("BlockingScreen", &BlockingScreenParent->Host());
    screen->Host().Add<Touchable>();
    _blockingScreen = &screen->Host();
}

void UIWindowAnimator::ShowBlockingScreen(bool isShown) {
    if (BlockingScreenEnable && _blockingScreen) _blockingScreen->SetActive(isShown);
}

void UIWindowAnimator::RunAnimation() {
    constexpr float Seconds[] = {0.6f, 0.5f, 0.4f};    // by speed

    WindowTransform->Host().SetLocalScale(InitialScale);
    ShowBlockingScreen(true);
    _isCompleted = false;
    if (!_openTweener) {
        _openTweener = TweenScale(WindowTransform->Host(), Vector3::One(), Seconds[int(Speed)], OpenAnimationCurve);
        _openTweener->Completed.Append(Bind<&UIWindowAnimator::Complete>(this));
    }
    _openTweener->SetStart(InitialScale);
    _openTweener->Restart();
}

void UIWindowAnimator::ForceEndAnimation() {
    if (_openTweener && !_isCompleted) _openTweener->Complete();
}

void UIWindowAnimator::Complete() {
    if (_isCompleted) return;
    _isCompleted = true;
    OnOpenTweenerCompleted.Raise();
    ShowBlockingScreen(false);
}

void UIWindowAnimator::OnDeactivated() {
    if (_openTweener) _openTweener->Pause();
    if (WindowTransform) WindowTransform->Host().SetLocalScale(InitialScale);
}

}    // namespace UISystem
