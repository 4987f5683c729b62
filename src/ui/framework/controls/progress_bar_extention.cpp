/*
 * Keeps a value and its maximum, and writes both to the bar as a share and a title. An animation
 * waits for the end of the frame, then AnimationUpdate moves the value at each update until the
 * time is up, and one update later calls back. Hide breaks this off at either stage.
 */
#include "ui/framework/controls/progress_bar_extention.h"

#include <algorithm>

#include "engine/scene/time.h"
#include "foundation/scheduling/director.h"
#include "foundation/util/format.h"

namespace UISystem {

UIProgressBarExtention::UIProgressBarExtention(IExtendedProgressBar* bar) : UIProgressBarExtention() {
    _barObject = dynamic_cast<Object*>(bar);
    _progressBar = bar;
}

// The raw pointer can't tell when the bar is gone, so the handle is asked first. A bar that is no
// Object counts as none.
IExtendedProgressBar* UIProgressBarExtention::ProgressBar() const { return _barObject ? _progressBar : nullptr; }

void UIProgressBarExtention::SetProgressBar(IExtendedProgressBar* bar) {
    _barObject = dynamic_cast<Object*>(bar);
    _progressBar = bar;
    if (bar) bar->SetExtention(this);
}

// 30 of 120 gives 0.25 and 150 of 120 gives 1. A maximum of zero or less shows a full bar.
float UIProgressBarExtention::Ratio() const { return _maxValue > 0 ? Engine::Clamp01(_currValue / _maxValue) : 1; }

void UIProgressBarExtention::ShowRatio() {
    if (ProgressBar()) _progressBar->SetProgress(Ratio());
}

void UIProgressBarExtention::UpdateTitleType() {
    switch (_titleType) {
        case ProgressBarTitleType::None:
            _titleFormat = "";
            break;
        case ProgressBarTitleType::Percent:
            _titleFormat = "{0:0}%";
            break;
        case ProgressBarTitleType::Value:
            _titleFormat = "{0:0}/{1:0}";
            break;
    }
}

void UIProgressBarExtention::UpdateTitle() {
    if (!ProgressBar() || _titleType == ProgressBarTitleType::None) return;
    if (_titleType == ProgressBarTitleType::Value)
        return _progressBar->SetProgressTitle(Format(_titleFormat, _currValue, _maxValue));

    const float share = _maxValue > 0 ? _currValue / _maxValue : 1;    // full, as the bar is
    // The share isn't clamped here: with a modifier of 100, 150 of 120 is written as 125 while the
    // bar stops at full.
    _progressBar->SetProgressTitle(Format(_titleFormat, share * _percentMaxModifier));
}

void UIProgressBarExtention::SetTitleType(ProgressBarTitleType type) {
    _titleType = type;
    UpdateTitleType();
}
void UIProgressBarExtention::SetTitleFormat(std::string format) {
    _titleFormat = std::move(format);
    UpdateTitle();
}
void UIProgressBarExtention::SetPercentMaxModifier(float factor) {
    _percentMaxModifier = factor;
    UpdateTitle();
}
void UIProgressBarExtention::SetMaxValue(float value) {
    _maxValue = value;
    // Puts the type's own format back, so a custom one has to be set after the maximum.
    UpdateTitleType();
    UpdateTitle();
    ShowRatio();
}
void UIProgressBarExtention::SetCurrentValue(float value) {
    _currValue = value;
    UpdateTitle();
    ShowRatio();
}

void UIProgressBarExtention::UpdateAnimationTime() {
    if (AnimationType != ProgressBarAnimationType::ConstantSpeed) return;
    // A rise of 190 at speed 380 takes 0.5 seconds. A fall gives a negative time, which
    // AnimationUpdate treats as none, so the value goes to its end at once.
    AnimationTime = ValueAnimationSpeed > 0 ? _deltaValue / ValueAnimationSpeed : _deltaValue != 0 ? 1 : 0;
}

void UIProgressBarExtention::RunAnimatedProgress(float targetValue, const Callback<>& callback) {
    Hide();    // one that runs stops where it is
    // Replaces the callback of an animation stopped above, which is then never called.
    _animationCallback = callback;
    _startValue = _currValue;
    _deltaValue = std::min(targetValue, _maxValue) - _currValue;
    UpdateAnimationTime();
    // The routine may outlive this object, so it holds a handle and checks it after the wait.
    const Handle<UIProgressBarExtention> self = this;
    _beginning = Director::Instance().StartRoutine(Routine::Of([self]() -> Routine {
        co_await EndOfFrame();
        if (self) self->BeginAnimation();
    }));
}

void UIProgressBarExtention::BeginAnimation() {
    _isAnimationRunning = true;
    _updateTime = 0;
    Director::Instance().StateScheduler().ScheduleUpdate(Bind<&UIProgressBarExtention::AnimationUpdate>(this), 0);
}

void UIProgressBarExtention::AnimationUpdate() {
    if (!_isAnimationRunning) {
        Hide();
        // Copied first, because the callback may start another animation and so replace the
        // member.
        const Callback<> callback = _animationCallback;
        return callback();
    }
    _currValue = _startValue + _deltaValue * Course.At(AnimationTime > 0 ? _updateTime / AnimationTime : 1);
    UpdateTitle();
    ShowRatio();
    // Judged by the time just shown, before it advances. With 0.05 seconds and frames of 0.02 the
    // shares are 0, 0.4, 0.8 and 1; the other order would end at 0.8.
    _isAnimationRunning = _updateTime < AnimationTime;
    _updateTime = std::max(0.0f, std::min(_updateTime + Time::FrameSeconds(), AnimationTime));
}

void UIProgressBarExtention::Reset(bool isInitial) {
    _deltaValue = _updateTime = _startValue = _currValue = 0;
    _isAnimationRunning = false;
    _maxValue = 1;
    // A new object has nothing scheduled, so the constructor needs no Hide.
    if (isInitial) return;
    Hide();
    UpdateTitleType();
}

void UIProgressBarExtention::Hide() {
    _beginning.Stop();
    Director::Instance().StateScheduler().Unschedule(Bind<&UIProgressBarExtention::AnimationUpdate>(this));
}

}    // namespace UISystem
