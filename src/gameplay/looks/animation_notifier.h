#pragma once

#include <vector>

#include "engine/animation/animator.h"

namespace Game {

/// Passes on what the behaviours of an animator's states report.
class IAnimationNotifier {
public:
    virtual void RegisterAnimationNotifier(StateBehaviour& behaviour) = 0;
    virtual void UnRegisterAnimationNotifier(StateBehaviour& behaviour) = 0;
    virtual void NotifyStateEnter(StateBehaviour& behaviour, const AnimatorMoment& info) = 0;
    virtual void NotifyStateExit(StateBehaviour& behaviour, const AnimatorMoment& info) = 0;

protected:
    virtual ~IAnimationNotifier() = default;
};

/// Sits on an animator's object. Its listeners hear of a state half a frame later, on the state
/// scheduler, so that they may change the animator.
class AnimationNotifier : public Component, public IAnimationNotifier {
public:
    using Listener = Callback<const AnimatorMoment&>;
    Listener StateEnter;
    Listener StateExit;

    void RegisterAnimationNotifier(StateBehaviour& behaviour) override;
    void UnRegisterAnimationNotifier(StateBehaviour& behaviour) override;
    void NotifyStateEnter(StateBehaviour& behaviour, const AnimatorMoment& info) override;
    void NotifyStateExit(StateBehaviour& behaviour, const AnimatorMoment& info) override;

private:
    void PassOn(StateBehaviour& behaviour, const AnimatorMoment& info, Listener AnimationNotifier::*listener);

    std::vector<Handle<StateBehaviour>> _notifyAnimationChangeds;
};

/// On a state of an animator: reports to the notifier on the animator's object.
class NotifyAnimationChanged : public StateBehaviour {
public:
    void OnStateEntered(Animator& animator, const AnimatorMoment& info) override;
    void OnStateLeft(Animator& animator, const AnimatorMoment& info) override;

private:
    bool _isRegistered = false;
};

}    // namespace Game
