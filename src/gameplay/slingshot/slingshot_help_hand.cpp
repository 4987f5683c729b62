/*
 * Shows a hand once a timer has run out. The timer is made on the first activation and kept, while
 * its listener is attached and detached with each activation; until then, StartTimer does nothing.
 */
#include "gameplay/slingshot/slingshot_help_hand.h"

#include "common/constants.h"
#include "engine/ui/rectangle.h"
#include "foundation/scheduling/director.h"

namespace Game {

void SlingshotHelpHand::OnActivated() {
    if (!_timer) _timer = Make<GameTimer>(Director::Instance().StateScheduler());
    _timer->OnTimerEnded.Attach(Bind<&SlingshotHelpHand::ShowHand>(this));
}

void SlingshotHelpHand::OnDeactivated() {
    StopTimer();
    if (HandRoot) HideHand();
    _timer->OnTimerEnded.Detach(Bind<&SlingshotHelpHand::ShowHand>(this));
}

void SlingshotHelpHand::StartTimer(float delay) {
    if (!_timer) return;    // not shown yet
    _timer->Reset();
    // Zero and negative delays both choose the usual one.
    _timer->Start(delay > 0 ? delay : Constants::DELAY_IN_SECONDS_FOR_SWIPE_HELP);
}

void SlingshotHelpHand::StopTimer() {
    if (_timer) _timer->Stop();
}

void SlingshotHelpHand::SetupPosition(Vector2 ball) {
    const Ref<Rectangle> own = Rectangle::On(Host());
    // From an offset to the pivot to an offset to the centre.
    Rectangle::On(*HandRoot)->SetAnchoredPosition(ball + (own->Pivot() - Vector2{0.5f, 0.5f}) * own->Size());
}

}    // namespace Game
