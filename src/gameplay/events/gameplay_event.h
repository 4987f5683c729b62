#pragma once

#include "match_rules/records/throw_result.h"

namespace Gameplay {

/// Something that has happened in a match.
struct GameplayEvent : Object {};

ENUM(MatchEventType, int32_t, None, MatchStart)

struct MatchEvent : GameplayEvent {
    explicit MatchEvent(MatchEventType type) : EventType(type) {}
    MatchEventType EventType;
};

/// Ball and pins. Members that the kind does not name stay 0.
struct PhysicEvent : GameplayEvent {
    ENUM_MEMBER(Type, int32_t, OnThrow, OnBallHitLane, OnBallPassSpinPoint, OnBallHitFirstPin, OnBallHitPin,
                OnBallHitGutter, OnLuckyPinTossed)

    explicit PhysicEvent(Type type) : EventType(type) {}
    Type EventType;
    float BallSpeedPercent = 0;    // OnThrow
    int32_t TossStat = 0;          // OnThrow
    float ThrowPower = 0;          // OnThrow, OnBallHitFirstPin
    float TossPower = 0;           // OnBallHitLane, 0 to 1
    int32_t TossedPinIndex = 0;    // OnLuckyPinTossed
};

/// A turn has ended.
struct ThrowEvent : GameplayEvent {
    ThrowEvent(Shared::Messages::ThrowResult result, bool isPlayerTurn)
        : EventType(result), IsPlayerTurn(isPlayerTurn) {}
    Shared::Messages::ThrowResult EventType;
    bool IsPlayerTurn;    // the local player's
};

}    // namespace Gameplay
