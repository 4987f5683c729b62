/*
 * Counts frame time from each activation and turns the button and its hint on together after 1.5
 * seconds; then the counting rests until the next activation. Parts the layout left unset are
 * skipped.
 */
#include "pve_tutorial/tutorial/tutorial_delayed_tap.h"

#include "engine/scene/time.h"

namespace Tutorial {

void TutorialDelayedTapToContinue::Switch(bool isReady) {
    _time = 0;
    _isReady = isReady;
    if (Button) Button->SetEnable(isReady);
    if (ObjTapToContinue) ObjTapToContinue->SetActive(isReady);
}

void TutorialDelayedTapToContinue::OnDeactivated() {
    if (ObjTapToContinue) ObjTapToContinue->SetActive(false);
}

void TutorialDelayedTapToContinue::Update() {
    if (_isReady) return;
    _time += Time::FrameSeconds();
    if (_time >= TAP_TO_CONTINUE_SHOW_DELAY) Switch(true);
}

}    // namespace Tutorial
