#pragma once

#include <vector>

#include "foundation/scheduling/game_timer.h"
#include "match_rules/ball_select_runtime_player_helper.h"
#include "model/configs/match/pve_levels.h"

namespace Client {
class PlayerData;
}

namespace PVE {

using Shared::Messages::Configs::PinType;
using Shared::Messages::Configs::PVEFrame;

/// The pins of one frame of a tower; each is known by its index.
struct FramePins {
    Text Layout;    // cells with commas
    std::vector<PinType> Types;
    std::vector<int> UpIndices;    // still standing

    int Count() const { return static_cast<int>(Types.size()); }
};
FramePins GeneratePinDataForFrame(const PVEFrame& frame);    // all of them stand

/// The rules of one tower: its frames must be cleared one after another, each within its shots and its time. A frame
/// that is lost ends the tower, unless the player pays to play it again.
class PVEMatchModule : public Object {
public:
    using MatchBallState = Shared::Messages::Models::ShortPlayerData::PlayerRackspotState::MatchBallState;

    explicit PVEMatchModule(const Ref<Client::PlayerData>& playerData);

    void Setup(std::int32_t fameLevel, const Text& fameStep, const Ref<Shared::Messages::Configs::PVELevel>& level,
               bool isFirstPlay, std::int32_t towerType);

    // For each throw, in this order.
    void OnTurnStart();
    std::vector<Ref<MatchBallState>> GetBallsForThrow() const;
    void OnThrowStart();    // the countdown of the frame begins with its first throw
    void OnThrowMaked() { _isThrowMaked = true; }
    void OnThrowResultEnd(const Text& ballId, std::vector<int> pinUpIndices);

    bool IsFrameCompleted() const;
    bool IsFrameFailed() const;
    bool IsMatchCompleted() const;    // won or lost

    void Reset();    // the lost frame once more
    void Clear();

    int CompletedFrames = 0;
    int MaxPinCount = 0;    // of any frame
    int FrameCompletedThrows = 0;
    FramePins Pins;    // of the current frame
    Ref<PVEFrame> CurrentFrame;
    Ref<Shared::Messages::Configs::PVELevel> PVELevel;
    std::int32_t FameLevelId = 0;
    Text FameStepId;
    Ref<GameTimer> FrameTimer;
    bool IsFirstPlay = false;    // its chest has not been won yet
    std::int32_t TowerType = 0;
    bool IsPlayerLeave = false;
    Event<> OnFrameTimerEnded;    // while no ball rolled

private:
    void SetupBalls();
    void HandleTimerEnd();
    bool IsOutOfThrows() const;

    const Ref<Client::PlayerData> _playerData;
    Kesh::Match::BallSelectRuntimePlayerHelper _ballSelectHelper;
    bool _isThrowMaked = false;    // since the last throw began
};

}    // namespace PVE
