#pragma once

#include "common/services.h"
#include "engine/core/event.h"
#include "foundation/sound/sound_behaviour.h"
#include "match_flow/hud/extra_effect_fx.h"
#include "match_flow/hud/game_result_fx.h"
#include "pve_tutorial/match/pve_pin_monitor.h"
#include "pve_tutorial/match/pve_player_monitor.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"

class BallSelectMenu;

namespace Game {
class Lifts;
class SlingshotModule;
class SpeedStreaks;
}    // namespace Game

namespace UISystem {

class WayOut;

/// All that one sees and touches over the lane in a tower.
class PVEInGameView : public BaseView {
public:
    ELEMENTS((BtnSettings, UIButton))
    void LayOut(SceneObject& root);

    Handle<Game::Lifts> Monitors;    // all that tells how the tower stands
    Handle<Game::SpeedStreaks> Streaks;
    Handle<Game::SlingshotModule> Slingshot;
    Handle<BallSelectMenu> BallSelect;
    Handle<PVE::PVEPinMonitorScreen> PinMonitor;
    Handle<PVE::PVEPlayerMonitorScreen> PlayerMonitor;
    Handle<Game::ExtraEffectFXHolder> ExtraEffects;
    Handle<Game::GameResultFXHolder> GameResultFX;
    Handle<SoundBehaviour> Sound;
};

class PVEInGameController : public BaseController {
public:
    explicit PVEInGameController(const Ref<Client::Services>& services);
    ~PVEInGameController() override;

    Event<> OnMatchLeave;    // the player is sure of it

    PVEInGameView& Shown() const { return LocalView<PVEInGameView>(); }
    void StartGame();    // until then only the hall is to be seen
    void EndGame();

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    void ShowSettings(UIButton&);
    void Leave() { OnMatchLeave.Raise(); }

    const Ref<Client::Services> _services;
    Ref<WayOut> _wayOut;
};

}    // namespace UISystem
