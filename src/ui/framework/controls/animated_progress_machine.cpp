/*
 * Plays timed entries from one queue for each key. On each frame the pass advances the head of
 * every queue: its start stage runs, time adds up, then its end stage runs and the next entry
 * moves up. Effects are borrowed from a shared pool for the head alone and go back when it leaves.
 * Handlers may call the machine during a pass; a reset or a forced play is then noted and carried
 * out after it, so that queues do not vanish under the loop.
 */
#include "ui/framework/controls/animated_progress_machine.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/scene/time.h"
#include "foundation/scheduling/director.h"
#include "ui/framework/windows/effect_view.h"

namespace UISystem {

// ---------------------------------------------------------------- steps

AnimationProgressAction::AnimationProgressAction(float current, float max, const Ref<UIProgressBarView>& bar,
                                                 const Callback<>& finished)
    : CurrentValue(current), MaxValue(max), Finished(finished), _progressBar(bar) {}

// The target goes below 0 as well, so an `Execute` after this would only set the bar and not let
// it run.
void AnimationProgressAction::Reset() {
    Finished = {};
    CurrentValue = TargetValue = MaxValue = -1;
    AnimationTime = 0;
    if (_progressBar) _progressBar->Reset();
}

void AnimationProgressAction::Execute() {
    _progressBar->Reset();
    const Ref<UIProgressBarExtention> values = _progressBar->Extension();
    values->SetTitleType(ProgressBarTitleType::Value);
    values->AnimationType = ProgressBarAnimationType::ConstantTime;
    values->AnimationTime = AnimationTime;
    values->SetMaxValue(MaxValue);
    values->SetCurrentValue(CurrentValue);
    // A target of 0 still runs, for instance to empty a bar. Below 0 `Finished` is not handed
    // over, so nothing here calls it.
    if (TargetValue >= 0) values->RunAnimatedProgress(TargetValue, Finished);
}

AnimationEffectAction::AnimationEffectAction(std::string fxPath, const Ref<BaseView>& holder,
                                             const Ref<SceneObject>& fxAnchor)
    : FxPath(std::move(fxPath)), _holder(holder), _fxAnchor(fxAnchor) {}

void AnimationEffectAction::Place() {
    Fx->Host().SetParent(_fxAnchor.Get());
    Fx->Host().SetLocalPosition({0, 0, -1});
    Fx->Host().SetLocalScale(1);
}
void AnimationEffectAction::Show() {
    // The effect is registered before the priorities are updated, so that the update counts it. It
    // becomes active last, once it is placed and set up.
    _holder->RegisterNewFX(Fx);
    _holder->UpdateFxPriority();
    Place();
    if (CustomFXSetup) CustomFXSetup(*Fx);
    Fx->Host().SetActive(true);
}
void AnimationEffectAction::Hide() {
    Fx->Host().SetActive(false);
    _holder->UnregisterFX(Fx);
    _holder->UpdateFxPriority();
}

void AnimationEffectAction::Execute() {
    // `Fx` is null when the pool had no idle effect for the path; the stage then goes on without
    // one.
    if (!_holder || !Fx) return;
    if (State == EffectActionState::Enable)
        Show();
    else
        Hide();
}

void AnimationEffectAction::SetHolder(const Ref<BaseView>& holder) {
    // Hiding has to come before the change, because the effect must be unregistered from the view
    // that it was registered with.
    if (_holder && Fx) Hide();
    _holder = holder;
    if (_holder && Fx && State == EffectActionState::Enable) Show();
}

void AnimationEffectAction::SetFxAnchor(const Ref<SceneObject>& fxAnchor) {
    _fxAnchor = fxAnchor;
    // An inactive effect needs no move now, since `Show` places it at the new anchor.
    if (Fx && Fx->Host().IsActiveSelf()) Place();
}

// The order is bar, effect, custom action. An exception in one skips those after it, and
// `ExecuteGuarded` logs it.
void AnimationStageInfo::Execute() {
    if (ExpAction) ExpAction->Execute();
    if (FxAction) FxAction->Execute();
    CustomAction();
}

namespace {

/// A stage that fails must not keep its entry, and the rest of the pass, from ending.
void ExecuteGuarded(const Ref<AnimationStageInfo>& stage) {
    if (!stage) return;
    try {
        stage->Execute();
    } catch (const std::exception& error) {
        LogError("interface", "a stage of a progress animation failed: ", error.what());
    }
}

}    // namespace

// The time starts at -1, which marks an entry that has not begun. With a length of 0.5 and frames
// of 0.2 it reads 0.2, 0.4 and 0.6, so the third call runs the end stage and returns true. A
// length of 0 runs both stages in one call. What runs over is not carried to the next entry.
bool AnimatedProgressInfo::Update(float seconds) {
    if (_currTime <= 0) {
        // This is set before the stage runs, so that a handler inside it can already reach the
        // stage through `ActiveStageInfo`.
        _activeStageInfo = StartStageInfo;
        _currTime = 0;
        ExecuteGuarded(StartStageInfo);
    }
    _currTime += seconds;
    if (_currTime < AnimationTime) return false;
    _activeStageInfo = EndStageInfo;
    ExecuteGuarded(EndStageInfo);
    return true;
}

Ref<EffectView> AnimatedProgressFxHolder::OccupyFX(const std::string& path) {
    // Nothing is created here: the pool holds only what `ReleaseFX` has put in. Effects leave at
    // the front and return at the back, so they take turns.
    auto& idle = _animationFXs[path];
    if (idle.empty()) return nullptr;
    const Ref<EffectView> effect = idle.front();
    idle.erase(idle.begin());
    return effect;
}
void AnimatedProgressFxHolder::ReleaseFX(const std::string& path, const Ref<EffectView>& effect) {
    _animationFXs[path].push_back(effect);
}

// ---------------------------------------------------------------- the machine

std::vector<int> AnimatedProgressMachine::Keys() const {
    std::vector<int> keys;
    for (const auto& [key, queue] : _info) keys.push_back(key);
    return keys;
}

void AnimatedProgressMachine::AddInfo(int key, const Ref<AnimatedProgressInfo>& info) {
    Queue& queue = _info[key];
    // Only the head holds effects. An entry behind others gets its own in `Advance`, when it moves
    // up.
    if (queue.empty()) OccupyFXs(*info);
    queue.push_back(info);
    _hasAnimationToRun = true;
}

void AnimatedProgressMachine::Start() {
    Director::Instance().StateScheduler().ScheduleUpdate(Bind<&AnimatedProgressMachine::UpdateLoop>(this), 0);
}
void AnimatedProgressMachine::Stop() {
    Director::Instance().StateScheduler().Unschedule(Bind<&AnimatedProgressMachine::UpdateLoop>(this));
}

void AnimatedProgressMachine::UpdateLoop() {
    UpdateAnimations();
    PostUpdateAnimations();
}

void AnimatedProgressMachine::UpdateAnimations() {
    if (_info.empty()) return;
    _hasAnimationToRun = false;
    _isAnimationUpdated = true;
    // The keys are copied because handlers may add new ones. A key added during the pass first
    // advances in the next one.
    for (const int key : Keys()) {
        try {
            Advance(key);
        } catch (const std::exception& error) {
            LogError("interface", "a handler of progress animation ", key, " failed: ", error.what());
        }
        // The flag is combined, not overwritten, so that an `AddInfo` from a handler still counts.
        _hasAnimationToRun = _hasAnimationToRun || !_info[key].empty();
    }
    _isAnimationUpdated = false;
}

void AnimatedProgressMachine::Advance(int key) {
    // Handlers may add other keys while this reference is held, as `std::map` does not move its
    // elements. Keys are erased only after the pass.
    Queue& queue = _info[key];
    if (queue.empty()) return;
    const Ref<AnimatedProgressInfo> head = queue.front();
    if (!head->Update(Time::FrameSeconds())) return;

    // Effects go back before the next head asks for its own, so two entries with the same path can
    // share a single effect.
    ReleaseFXs(*head);
    queue.erase(queue.begin());
    if (!queue.empty()) OccupyFXs(*queue.front());
    const bool isPlayedOut = queue.empty();
    _onStageComplete.Raise(key);
    // A stage handler may have added a follow-up entry. The queue is then not played out, and
    // completion waits for that entry.
    if (isPlayedOut && queue.empty()) _onComplete.Raise(key);
}

void AnimatedProgressMachine::PostUpdateAnimations() {
    std::erase_if(_info, [](const auto& entry) { return entry.second.empty(); });
    // A waiting reset goes before waiting forced plays and discards them, since their entries are
    // dropped. Of several resets in one pass the last decides on the restart.
    if (const std::optional<bool> restart = std::exchange(_resetAfterUpdate, std::nullopt)) {
        _shouldForcePlayAfterUpdate.clear();
        Reset(*restart);
    }
    if (_shouldForcePlayAfterUpdate.empty()) return;
    Stop();
    for (const int key : std::exchange(_shouldForcePlayAfterUpdate, {})) PlayOut(key);
    Start();
}

void AnimatedProgressMachine::Reset(bool shouldRestart) {
    if (_isAnimationUpdated) {
        _resetAfterUpdate = shouldRestart;
        return;
    }
    Stop();
    // The map is emptied before the entries are released. They end without either event, and their
    // bars' `Finished` callbacks are cleared.
    for (const auto& [key, queue] : std::exchange(_info, {})) {
        for (const Ref<AnimatedProgressInfo>& info : queue) {
            ReleaseFXs(*info);
            for (const Ref<AnimationStageInfo>& stage : {info->StartStageInfo, info->EndStageInfo}) {
                if (stage && stage->ExpAction) stage->ExpAction->Reset();
            }
        }
    }
    _hasAnimationToRun = false;
    if (shouldRestart) Start();
}

void AnimatedProgressMachine::ForcePlay(int key) {
    if (_isAnimationUpdated) {
        _shouldForcePlayAfterUpdate.push_back(key);
        return;
    }
    // The machine runs afterwards even if it was stopped before the call.
    Stop();
    PlayOut(key);
    Start();
}

void AnimatedProgressMachine::PlayOut(int key) {
    const auto found = _info.find(key);
    if (found == _info.end()) return;
    // The queue is taken out first, so an entry that a handler adds lands in an empty queue, gets
    // its effects and plays normally. No stage runs here: three waiting entries raise three stage
    // completions and no `OnAnimationComplete`.
    for (const Ref<AnimatedProgressInfo>& info : std::exchange(found->second, {})) {
        ReleaseFXs(*info);
        _onStageComplete.Raise(key);
    }
    _hasAnimationToRun =
        std::any_of(_info.begin(), _info.end(), [](const auto& entry) { return !entry.second.empty(); });
}

void AnimatedProgressMachine::OccupyFXs(const AnimatedProgressInfo& info) const {
    // The start stage is served first. If both stages name one path and a single effect is idle,
    // the end stage gets none.
    for (const Ref<AnimationStageInfo>& stage : {info.StartStageInfo, info.EndStageInfo}) {
        if (stage && stage->FxAction) stage->FxAction->Fx = FxHolder->OccupyFX(stage->FxAction->FxPath);
    }
}

void AnimatedProgressMachine::ReleaseFXs(const AnimatedProgressInfo& info) const {
    for (const Ref<AnimationStageInfo>& stage : {info.StartStageInfo, info.EndStageInfo}) {
        if (!stage || !stage->FxAction || !stage->FxAction->Fx) continue;
        AnimationEffectAction& action = *stage->FxAction;
        // The action may be meant to show its effect, so it is turned to `Disable` before
        // `Execute` to hide it ahead of its return to the pool.
        action.State = EffectActionState::Disable;
        action.Execute();
        FxHolder->ReleaseFX(action.FxPath, action.Fx);
        action.Fx = nullptr;
    }
}

void AnimatedProgressMachine::ChangeFXActionObjects(int key, const Ref<BaseView>& holder,
                                                    const Ref<SceneObject>& fxAnchor) {
    // Waiting entries have no active stage yet and are passed over, so this reaches only a head
    // that has begun.
    for (const Ref<AnimatedProgressInfo>& info : _info[key]) {
        const Ref<AnimationStageInfo>& stage = info->ActiveStageInfo();
        if (!stage || !stage->FxAction) continue;
        stage->FxAction->SetHolder(holder);
        stage->FxAction->SetFxAnchor(fxAnchor);
    }
}

void AnimatedProgressMachine::ChangeProgressBar(int key, const Ref<UIProgressBarView>& bar) {
    for (const Ref<AnimatedProgressInfo>& info : _info[key]) {
        const Ref<AnimationStageInfo>& stage = info->ActiveStageInfo();
        if (stage && stage->ExpAction) stage->ExpAction->SetProgressBar(bar);
    }
}

}    // namespace UISystem
