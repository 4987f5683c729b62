/*
 * Shrinks an object over a set time and leaves it to an activator on the same host to switch it
 * off; showing it again stops that and restores the full size.
 */
#include "match_flow/hud/pop.h"

#include <algorithm>

#include "engine/scene/time.h"
#include "gameplay/scene/scene_helpers.h"

namespace Game {

void ShrinksAway::OnCreated() {
    Host().Add<GameObjectActivator>([this](GameObjectActivator& end) {
        end.PlayOnEnable = false;
        end.TimeToDeactivate = Seconds;
    });
}

void ShrinksAway::SwitchTo(bool isShown) {
    if (IsShown() == isShown) return;
    IsAway = !isShown;
    const Ref<GameObjectActivator> end = Host().Find<GameObjectActivator>();    // none before it was first seen
    // Without an activator, or on an inactive host, nothing would play, so the object is switched
    // off at once.
    if (!isShown && end && Host().IsActive()) return end->Play();
    if (end) end->Stop();
    Size = 1;
    Host().SetActive(isShown);
}

void ShrinksAway::Update() {
    if (IsAway) Size = std::max(0.0f, Size - Time::FrameSeconds() / Seconds);
}

}    // namespace Game
