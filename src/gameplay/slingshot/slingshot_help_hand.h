#pragma once

#include "engine/scene/scene_object.h"
#include "foundation/scheduling/game_timer.h"

namespace Game {

/// Shows the player who hesitates how to pull the ball.
class SlingshotHelpHand : public Component {
public:
    Handle<SceneObject> HandRoot;

    void StartTimer(float delay = 0);    // seconds; 0: the usual delay
    void StopTimer();
    void HideHand() { HandRoot->SetActive(false); }
    void SetupPosition(Vector2 ball);

    void OnActivated() override;
    void OnDeactivated() override;

private:
    void ShowHand() { HandRoot->SetActive(true); }

    Ref<GameTimer> _timer;
};

}    // namespace Game
