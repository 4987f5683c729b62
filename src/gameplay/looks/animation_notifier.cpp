/*
 * Carries an animator's state changes to the listeners StateEnter and StateExit. A behaviour
 * registers with the notifier on its animator's host when first entered; each later change goes
 * through PassOn, which turns unknown behaviours away and schedules the listener instead of
 * calling it at once.
 */
#include "gameplay/looks/animation_notifier.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/time.h"
#include "foundation/scheduling/director.h"

namespace Game {

void AnimationNotifier::RegisterAnimationNotifier(StateBehaviour& behaviour) {
    _notifyAnimationChangeds.push_back(&behaviour);
}

// Calls already scheduled are not withdrawn here.
void AnimationNotifier::UnRegisterAnimationNotifier(StateBehaviour& behaviour) {
    std::erase(_notifyAnimationChangeds, Handle<StateBehaviour>(&behaviour));
}

void AnimationNotifier::NotifyStateEnter(StateBehaviour& behaviour, const AnimatorMoment& info) {
    PassOn(behaviour, info, &AnimationNotifier::StateEnter);
}

void AnimationNotifier::NotifyStateExit(StateBehaviour& behaviour, const AnimatorMoment& info) {
    PassOn(behaviour, info, &AnimationNotifier::StateExit);
}

void AnimationNotifier::PassOn(StateBehaviour& behaviour, const AnimatorMoment& info,
                               Listener AnimationNotifier::*listener) {
    const auto& known = _notifyAnimationChangeds;
    if (std::find(known.begin(), known.end(), Handle<StateBehaviour>(&behaviour)) == known.end())
        return LogError("match", "Notifier does not contain state");

    // The moment is copied, as the caller's may be gone when this runs. The listener is a member
    // pointer, so the one set at that time is called.
    const auto tell = Bind(this, [this, info, listener] { (this->*listener)(info); });
    Director::Instance().StateScheduler().Schedule(tell, Time::FrameSeconds() / 2);
}

void NotifyAnimationChanged::OnStateEntered(Animator& animator, const AnimatorMoment& info) {
    auto* notifier = animator.Host().Find<IAnimationNotifier>();
    if (!notifier) return LogError("match", "Animator must contain IAnimationNotifier");
    // Registering must come before the notice, or PassOn would refuse it. The flag keeps a second
    // entry from adding the behaviour twice.
    if (!std::exchange(_isRegistered, true)) notifier->RegisterAnimationNotifier(*this);
    notifier->NotifyStateEnter(*this, info);
}

void NotifyAnimationChanged::OnStateLeft(Animator& animator, const AnimatorMoment& info) {
    auto* notifier = animator.Host().Find<IAnimationNotifier>();
    if (_isRegistered && notifier) notifier->NotifyStateExit(*this, info);
}

}    // namespace Game
