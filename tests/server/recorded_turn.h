#pragma once

#include "match_rules/records/player_frame_data.h"
#include "match_rules/records/replay_turn_data.h"
#include "server/storage.h"

/// A ball that leaves so many pins, as the client records it.
inline Ref<Shared::Messages::Models::ReplayTurnData> RecordedTurn(const Shared::Messages::Models::PlayerFrameData& turn,
                                                                  const Text& ball, int before, int after) {
    using namespace Shared::Messages;
    using namespace Shared::Messages::Models;
    const auto rack = [](int standing) {
        auto frame = Make<ReplayFrame>();
        for (int pin = 0; pin < standing; ++pin)
            frame->PositionDatas.Add(
                ReplayPositionData::Create(static_cast<ReplayObjectType>(pin), {0, 0, 18}, {0, 0, 0}));
        return frame;
    };
    auto recorded = Make<ReplayTurnData>(turn.PlayerID);
    recorded->SetTurnInfo(static_cast<std::uint8_t>(turn.Frame), static_cast<std::uint8_t>(turn.Throw));
    recorded->SetThrowInfo(ball);
    recorded->AddReplayCommand(Make<ReplayCommand>(ReplayCommandSource::AimBallWindow));
    recorded->AddReplayFrame(rack(before));
    recorded->AddReplayFrame(rack(after));
    recorded->SerializeInternals(::Server::Serializer());
    return recorded;
}
