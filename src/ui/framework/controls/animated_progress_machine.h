#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "ui/framework/controls/progress_bar_view.h"

namespace UISystem {

/// Sets a bar to a value and lets it run to another.
class AnimationProgressAction : public Object {
public:
    float CurrentValue = -1;
    float TargetValue = -1;    // below 0: it stays at the current one
    float MaxValue = -1;
    float AnimationTime = 0;    // seconds
    Callback<> Finished;

    AnimationProgressAction() = default;
    AnimationProgressAction(float current, float max, const Ref<UIProgressBarView>& bar, const Callback<>& finished);

    void SetProgressBar(const Ref<UIProgressBarView>& bar) { _progressBar = bar; }
    void Reset();
    void Execute();

private:
    Handle<UIProgressBarView> _progressBar;
};

enum class EffectActionState { Enable, Disable };

/// Switches an effect on or off. The machine lends it the effect while its entry is at the head.
class AnimationEffectAction : public Object {
public:
    std::string FxPath;
    EffectActionState State = EffectActionState::Enable;
    Ref<EffectView> Fx;
    Callback<EffectView&> CustomFXSetup;

    AnimationEffectAction() = default;
    AnimationEffectAction(std::string fxPath, const Ref<BaseView>& holder, const Ref<SceneObject>& fxAnchor);

    void SetHolder(const Ref<BaseView>& holder);           // the view whose drawing order the effect follows
    void SetFxAnchor(const Ref<SceneObject>& fxAnchor);    // where it is shown
    void Execute();

private:
    void Place();
    void Show();
    void Hide();

    Handle<BaseView> _holder;
    Handle<SceneObject> _fxAnchor;
};

/// What happens at the start or the end of an entry; any part may be missing.
class AnimationStageInfo : public Object {
public:
    Ref<AnimationProgressAction> ExpAction;
    Ref<AnimationEffectAction> FxAction;
    Callback<> CustomAction;

    void Execute();
};

/// One entry: it lasts so long, with a stage when it begins and one when its time is up.
class AnimatedProgressInfo : public Object {
public:
    float AnimationTime = 0;    // seconds
    Ref<AnimationStageInfo> StartStageInfo, EndStageInfo;

    bool Update(float seconds);                                                            // true when it is over
    const Ref<AnimationStageInfo>& ActiveStageInfo() const { return _activeStageInfo; }    // ran last

private:
    Ref<AnimationStageInfo> _activeStageInfo;
    float _currTime = -1;
};

/// Effects that wait to be used again, by path.
class AnimatedProgressFxHolder : public Object {
public:
    Ref<EffectView> OccupyFX(const std::string& path);    // none while there is none
    void ReleaseFX(const std::string& path, const Ref<EffectView>& effect);
    void ReleaseAllFXs() { _animationFXs.clear(); }

private:
    std::map<std::string, std::vector<Ref<EffectView>>> _animationFXs;
};

/// Plays entries one after the other, one queue for each key; the heads of all queues advance
/// together. It ends with the core-loop state that started it.
class AnimatedProgressMachine : public Object {
public:
    Ref<AnimatedProgressFxHolder> FxHolder = Make<AnimatedProgressFxHolder>();

    Event<int>& OnAnimationStageComplete() { return _onStageComplete; }    // an entry of the key has ended
    Event<int>& OnAnimationComplete() { return _onComplete; }              // its queue has been played out

    void AddInfo(int key, const Ref<AnimatedProgressInfo>& info);    // does not start the machine
    void Start();
    void Stop();
    // From inside a pass these two wait until it is over.
    void Reset(bool shouldRestart);    // drops everything
    void ForcePlay(int key);           // tells the end of each entry without playing it
    bool IsRunning() const { return _hasAnimationToRun; }
    std::vector<int> Keys() const;

    void ChangeFXActionObjects(int key, const Ref<BaseView>& holder, const Ref<SceneObject>& fxAnchor);
    void ChangeProgressBar(int key, const Ref<UIProgressBarView>& bar);

private:
    using Queue = std::vector<Ref<AnimatedProgressInfo>>;

    void UpdateLoop();
    void UpdateAnimations();
    void Advance(int key);
    void PostUpdateAnimations();
    void PlayOut(int key);
    void OccupyFXs(const AnimatedProgressInfo& info) const;
    void ReleaseFXs(const AnimatedProgressInfo& info) const;

    std::map<int, Queue> _info;
    Event<int> _onStageComplete, _onComplete;
    bool _hasAnimationToRun = false, _isAnimationUpdated = false;
    std::optional<bool> _resetAfterUpdate;    // with or without restart
    std::vector<int> _shouldForcePlayAfterUpdate;
};

}    // namespace UISystem

using UISystem::AnimatedProgressInfo;
using UISystem::AnimatedProgressMachine;
using UISystem::AnimationEffectAction;
using UISystem::AnimationProgressAction;
using UISystem::AnimationStageInfo;
