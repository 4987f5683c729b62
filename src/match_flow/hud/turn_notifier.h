#pragma once

#include "engine/core/event.h"
#include "match_flow/hud/pin_monitor.h"

namespace Game {

/// "Robin, your turn!": slides over the lane at the start of each turn, with the pins that wait there when the rack is
/// fresh, and tells when the turn may begin.
class TurnNotifier : public Component {
public:
    static constexpr float TouchableDelay = 0.1f, HideDelay = 1.0f;    // seconds

    static Ref<TurnNotifier> Add(SceneObject& sheet);

    void SetupNicks(const Text& playerNick, const Text& opponentNick);
    void SetupPinLayout(const Text& pinLayout);
    void SwitchPinLayoutPreview(bool shouldShow);
    /// Each callback is called once, or never when the next turn comes first.
    void SwitchToTurn(bool isPlayerTurn, const Callback<>& onTouchable, const Callback<>& onHidden = {});

    void Update() override;

private:
    void Arrange();
    void ShowSlide();

    Handle<SceneObject> _banner;
    Handle<Engine::Appearance> _slide;
    Handle<Engine::Plate> _plate;
    Handle<Label> _lblTurn;
    Handle<PinMonitorScreen> _pinPreview;
    std::string _playerWords, _opponentWords;
    Callback<> _onTouchable, _onHidden;
    float _time = 0;
    bool _isUp = false;
    bool _isPlayer = true;
};

}    // namespace Game
