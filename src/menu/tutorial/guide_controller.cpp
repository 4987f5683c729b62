/*
 * Runs a tutorial script as one routine for as long as its window is open, with a mask that leaves
 * a single control free to press. The window holds back the one-time offer while it shows; hiding
 * it stops the script and lets the offer come again.
 */
#include "menu/tutorial/guide_controller.h"

#include "engine/scene/time.h"
#include "foundation/scheduling/director.h"
#include "integrations/track.h"
#include "player/player_data.h"
#include "ui/framework/windows/windows_pool.h"

namespace UISystem {

void GuideController::Follow(Routine script) { _script = Director::Instance().StartRoutine(std::move(script)); }

void GuideController::OnWindowWillShow() { _services->Player->OneTimeOfferData.CanShowOneTimeOffer.Set(false); }

void GuideController::OnWindowWillHide() {
    _script.Stop();
    _services->Player->OneTimeOfferData.CanShowOneTimeOffer.Set(true);
    if (View()) Mask().Host().SetActive(false);    // or the scene goes
}

void GuideController::Track(const char* event) const { Client::Track(*_services, event); }
void GuideController::Leave() { WindowsPool::Instance().HideWindow(this); }

void GuideController::BlockInputs() const {
    Mask().Host().SetActive(true);
    Mask().BlockInputs();
}

void GuideController::ShowControl(const Handle<SceneObject>& control, Spotlight spotlight) const {
    Mask().Host().SetActive(true);
    if (control)
        Mask().RunShowAnimation(*control, std::move(spotlight));
    else
        Mask().BlockInputs();
}

// Ends at whichever comes first and does not say which, so a caller that cares tests the condition
// again afterwards.
Routine GuideController::Wait(std::function<bool()> hasCome, float atMostSeconds) {
    const double end = Time::Now() + atMostSeconds;
    while (!hasCome() && Time::Now() < end) co_await NextFrame();
}

}    // namespace UISystem
