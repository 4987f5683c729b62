#pragma once

#include "engine/core/describe.h"

/// What the shared rules report about matches. The server collects it; the client drops it.
namespace Kesh::Pylk::AnalyticEvents {

struct IAnalyticEvent : Record {
    virtual std::string GetPartitionKey() const = 0;
    virtual std::string GetStreamName() const = 0;
};

ENUM(MatchEventType, int32_t, THROW, MATCH_COMPLETED)

/// One ball, or the end of a match; members that do not concern it stay 0.
struct MatchEvent : IAnalyticEvent {
    FIELDS((EventId, Guid), (EventType, Text), (PlayerId, Text), (OpponentId, Text), (ThrowNumber, int32_t),
           (Timestamp, int64_t), (RoomId, int32_t), (MatchId, Guid), (PinsDown, int32_t), (BallId, Text),
           (ControlTime, float), (ThrowTime, float), (SpinThrowValue, float), (AccuracyThrowStatus, int32_t),
           (Speed, float), (Accuracy, float), (Loft, float), (Luck, float), (Concentration, float), (Result, Text),
           (PlayerScore, int32_t), (OpponentScore, int32_t), (FollowersGained, int32_t), (GameOrder, int32_t),
           (Leave, bool), (InstallTime, int32_t), (SequenceId, Text), (LastUnlockedRoom, int32_t),
           (RoomGameOrder, int64_t), (PinLayout, Text))

    std::string GetPartitionKey() const override { return PlayerId.OrEmpty(); }
    std::string GetStreamName() const override { return "Match"; }
};

class IAnalyticEventReceiver : public Object {
public:
    virtual void AddEvent(const Ref<IAnalyticEvent>& event) = 0;
    virtual void Flush() = 0;
};

/// The client's receiver.
class AnalyticEventReceiverStub : public IAnalyticEventReceiver {
public:
    void AddEvent(const Ref<IAnalyticEvent>&) override {}
    void Flush() override {}
};

}    // namespace Kesh::Pylk::AnalyticEvents
