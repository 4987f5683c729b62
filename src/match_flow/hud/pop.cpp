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
    if (isShown) Size = 1;
    const Ref<GameObjectActivator> end = Host().Find<GameObjectActivator>();
    if (isShown && end) end->Stop();
    const bool isSeen = end && Host().IsActive();
    isShown || !isSeen ? Host().SetActive(isShown) : end->Play();
}

void ShrinksAway::Update() {
    if (IsAway) Size = std::max(0.0f, Size - Time::FrameSeconds() / Seconds);
}

}    // namespace Game
