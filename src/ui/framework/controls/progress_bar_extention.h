#pragma once

#include <string>

#include "engine/core/event.h"
#include "engine/core/text.h"
#include "engine/math/curve.h"
#include "engine/scene/routine.h"

namespace UISystem {

class EffectView;
class UIProgressBarExtention;

enum class ProgressBarType { Sliced, Filled };
enum class ProgressBarTitleType { None, Percent, Value };
enum class ProgressBarAnimationType { ConstantSpeed, ConstantTime };

/// What any progress bar offers.
struct IProgressBar {
    virtual float Progress() const = 0;
    virtual void SetProgress(float progress) = 0;    // 0…1
    virtual void SwitchProgressVisual(bool shouldShow) = 0;
    virtual void SetProgressTitle(const Text& title) = 0;
    virtual void SetStatusTitle(const Text& status) = 0;
    virtual void Reset() = 0;

protected:
    ~IProgressBar() = default;
};

/// What its value layer needs of it.
struct IExtendedProgressBar : IProgressBar {
    virtual void RegisterAnimationFX(const Ref<EffectView>& effect) = 0;
    virtual void UnregisterAnimationFX(const Ref<EffectView>& effect) = 0;
    virtual void SetExtention(const Ref<UIProgressBarExtention>& extention) = 0;

protected:
    ~IExtendedProgressBar() = default;
};

/// The value layer of a progress bar: a current value and the most that it can be, a title written from
/// them, and the way from one value to another. It ends with the core-loop state that started it.
class UIProgressBarExtention : public Object {
public:
    UIProgressBarExtention() { Reset(true); }
    explicit UIProgressBarExtention(IExtendedProgressBar* bar);

    IExtendedProgressBar* ProgressBar() const;
    void SetProgressBar(IExtendedProgressBar* bar);

    // Settings of its layout.
    ProgressBarAnimationType AnimationType = ProgressBarAnimationType::ConstantSpeed;
    float ValueAnimationSpeed = 380;             // value units a second
    float AnimationTime = 2;                     // seconds
    Curve Course = Curve::Linear(0, 0, 1, 1);    // share of the change over share of the time

    ProgressBarTitleType TitleType() const { return _titleType; }
    void SetTitleType(ProgressBarTitleType type);
    void SetTitleFormat(std::string format);    // until the type is next applied
    void SetPercentMaxModifier(float factor);
    void SetMaxValue(float value);
    void SetCurrentValue(float value);
    float MaxValue() const { return _maxValue; }
    float CurrentValue() const { return _currValue; }

    void RunAnimatedProgress(float targetValue, const Callback<>& callback = {});
    void UpdateAnimationTime();
    void Reset(bool isInitial);
    void Hide();    // the value stops where it is, and nobody is called

private:
    float Ratio() const;    // what is shown, 0…1
    void UpdateTitleType();
    void UpdateTitle();
    void ShowRatio();
    void BeginAnimation();
    void AnimationUpdate();

    Handle<Object> _barObject;
    IExtendedProgressBar* _progressBar = nullptr;
    ProgressBarTitleType _titleType = ProgressBarTitleType::Value;
    float _percentMaxModifier = 1;
    std::string _titleFormat;
    float _maxValue = 1, _currValue = 0;
    Callback<> _animationCallback;
    RoutineHandle _beginning;    // at the end of the frame that asked for the animation
    bool _isAnimationRunning = false;
    float _updateTime = 0, _startValue = 0, _deltaValue = 0;
};

}    // namespace UISystem

using UISystem::UIProgressBarExtention;
