#pragma once

#include "engine/core/event.h"
#include "ui/kit/pieces.h"

namespace Game {

/// "Robin, your turn!": slides over the lane at the start of each turn, and tells when the turn may begin.
class TurnNotifier : public Component {
public:
    static constexpr float TouchableDelay = 0.5f, HideDelay = 1.3f;    // seconds

    static Ref<TurnNotifier> Add(SceneObject& sheet);

    void SetupNicks(const Text& playerNick, const Text& opponentNick);
    /// Each callback is called once, or never when the next turn comes first.
    void SwitchToTurn(bool isPlayerTurn, const Callback<>& onTouchable, const Callback<>& onHidden = {});

    void Update() override;

private:
    void Slide(float from, float to);

    Handle<SceneObject> _banner;
    Handle<Engine::Plate> _plate;
    Handle<Label> _lblTurn;
    std::string _playerWords, _opponentWords;
    Callback<> _onTouchable, _onHidden;
    float _time = 0;
    bool _isUp = false;
};

}    // namespace Game
