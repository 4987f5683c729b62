#pragma once

#include "gameplay/events/event_context.h"
#include "gameplay/turn/famepoints_module.h"
#include "gameplay/turn/turn_state_machine.h"

/// Earns the fame points of a throw; nobody watches.
class FameContext final : public Gameplay::IEventContext, public Gameplay::IThrowEffects {
public:
    FameContext(const Game::TurnParts& parts, Ref<Game::FamepointsModule> fame)
        : _player(parts.PlayerData), _slingshot(parts.Slingshot), _turn(parts.StateContext), _fame(std::move(fame)) {}

    IThrowEffects& Effects() override { return *this; }
    std::int32_t BallSpin() const override { return _player->BallModel.Spin.Value(); }
    std::int32_t GetFamePoints() const override { return _turn->FamePoints; }
    void SetFamePoints(std::int32_t points) override { _turn->FamePoints = points; }
    std::int32_t CalculateFamepointValue(FamePointsValuesTypes kind, float measured) override {
        return _fame->CalculateFPValue(kind, measured);
    }
    float GetFamepointForCurrentThrowStatus() override {
        return _fame->GetAccurancyProgress(_slingshot->ThrowStatus().Get());
    }
    void AddThrowFamepoints(FamePointsValuesTypes kind, std::int32_t points, const std::string& words) override {
        _fame->AddThrowFP(kind, points, words);
    }

    void PlayThrowResultFX(Shared::Messages::ThrowResult) override {}
    void PlaySpeedFX(float) override {}
    void StopSpeedFX() override {}
    void StopFullScreenExtraFX() override {}
    void SwitchFPTableState(bool) override {}
    void PlayBlowFX() override {}
    void StartBallTrailFX() override {}
    void StopBallTrailFX() override {}
    void PlayBallHitLaneFX() override {}
    void PlayBallHitPinFX() override {}
    void PlayPinTossed(std::int32_t) override {}
    void Shake(float) override {}
    void BlinkSceneGLow() override {}
    void ContinuousTaptic(float, float, float) override {}

private:
    Handle<Client::IPlayerData> _player;
    Handle<Game::SlingshotModule> _slingshot;
    Ref<Game::TurnContext> _turn;
    Ref<Game::FamepointsModule> _fame;
};
