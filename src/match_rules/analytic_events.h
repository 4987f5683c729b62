#pragma once

#include "engine/core/describe.h"
#include "match_rules/records/player_components.h"
#include "model/economy/season_pass.h"

/// What client and server report alike about matches and players. The server collects it; the client drops it.
namespace Kesh::Pylk::AnalyticEvents {

struct IAnalyticEvent : Record {
    virtual std::string GetData() const = 0;    // the record as JSON
    virtual std::string GetPartitionKey() const = 0;
    virtual std::string GetStreamName() const = 0;
};

/// A report on its way to where it is collected.
struct AnalyticEventPayload {
    std::string Data, StreamName, PartitionKey;

    static AnalyticEventPayload FromAnalyticEvent(const IAnalyticEvent& event) {
        return {event.GetData(), event.GetStreamName(), event.GetPartitionKey()};
    }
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

    std::string GetData() const override;
    std::string GetPartitionKey() const override { return PlayerId.OrEmpty(); }
    std::string GetStreamName() const override { return "Match"; }
};

struct LogEvent : IAnalyticEvent {
    FIELDS((EventId, Guid), (PlayerId, Text), (Message, Text))

    std::string GetData() const override;
    std::string GetPartitionKey() const override { return PlayerId.OrEmpty(); }
    std::string GetStreamName() const override { return _streamName; }
    void SetStreamName(std::string name) { _streamName = std::move(name); }

private:
    std::string _streamName;
};

ENUM(MetaEventType, int32_t, MATCH_START, MATCH_COMPLETED, DISCONNECT, NEW_ROOM_UNLOCK, FAME_LEVEL_UP, USERNAME_CHANGE,
     REGISTER, LOGIN, CLAIM_SEASON_PASS_REWARD, ITEM_UPGRADE, CLAIM_QUEST_REWARD, CHEST_OPEN, SHOP_BUY = 13, ITEM_EQUIP,
     ITEM_ADDED = 16, WHEEL_OF_FORTUNE_BUY = 18, ER_IMPROVER_CALCULATED)

/// What a player does between matches; members that do not concern it stay 0.
struct MetaEvent : IAnalyticEvent {
    FIELDS((EventType, Text), (EventId, Guid), (PlayerId, Text), (Silver, uint64_t), (Gold, uint64_t),
           (InstallTime, int32_t), (Rating, int64_t), (LastUnlockedRoom, int32_t),
           (Status, Shared::Messages::Models::Status), (FameLevel, int32_t), (Winrate, float), (TotalGames, uint64_t),
           (Speed, float), (Accuracy, float), (Loft, float), (Luck, float), (Concentration, float),
           (BallsUnlocked, uint64_t), (GearUnlocked, uint64_t), (UserName, Text), (SeasonPassLevel, int32_t),
           (SeasonPassId, Text), (SeasonPassType, Shared::Messages::RewardLine::RewardLineType), (ItemId, Text),
           (ItemLevel, int32_t), (NewItemLevel, int32_t), (HardPrice, uint64_t), (SoftPrice, uint64_t),
           (RoomId, int32_t), (PlayerScore, int32_t), (ChestOrder, uint64_t), (ChestSource, Text), (ChestId, Text),
           (NewUsername, Text), (AddSoft, int32_t), (AddHard, int32_t), (BalanceChangeReason, Text), (Username, Text),
           (Timestamp, int32_t), (FailReason, Text), (MatchId, Text), (EquipRate, uint64_t), (Charisma, double),
           (Platform, Text), (OfferId, Text), (ERImproverItemType, Text), (ERImproverItemId, Text), (RfmLetters, Text),
           (RfmTier, int32_t), (ProfileViews, int64_t), (QuestId, Text), (QuestType, Text), (AbTestGroup, Text),
           (CollectedCommonItems, uint64_t), (CollectedRareItems, uint64_t), (CollectedEpicItems, uint64_t),
           (CollectedBalls, uint64_t), (CollectedGear, uint64_t), (EquippedGearId, Text), (EquippedGearLvl, Text),
           (EquippedGearER, Text), (EquippedBallsId, Text), (EquippedBallsLvl, Text), (EquippedBallsER, Text),
           (RoomGameOrder, int64_t), (SequenceId, Text))

    std::string GetData() const override;
    std::string GetPartitionKey() const override { return PlayerId.OrEmpty(); }
    std::string GetStreamName() const override { return "Meta"; }
};

class IAnalyticEventReceiver : public Object {
public:
    virtual void AddEvent(const Ref<IAnalyticEvent>& event) = 0;
    void AddEvents(const std::vector<Ref<IAnalyticEvent>>& events) {
        for (const auto& event : events) AddEvent(event);
    }
    virtual void Flush() = 0;
};

/// The client's receiver.
class AnalyticEventReceiverStub : public IAnalyticEventReceiver {
public:
    void AddEvent(const Ref<IAnalyticEvent>&) override {}
    void Flush() override {}
};

}    // namespace Kesh::Pylk::AnalyticEvents
