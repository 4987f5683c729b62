#pragma once

#include "engine/core/start_empty.h"
#include "model/configs/base_config.h"

namespace Shared::Messages::Configs {

/// A band of match scores.
struct ScoreSegment : Record {
    FIELDS((Index, int32_t), (MinValue, int32_t), (MaxValue, int32_t))
};

/// An opponent for when no recorded match fits.
struct Bot : Record {
    FIELDS((Nick, Text), (Rating, int32_t))
    Bot() { StartEmpty(Nick); }
};

struct FallbackMatchData : Record {
    FIELDS((Score, int32_t), (DownKegs, List<uint8_t>))    // DownKegs: fallen pins, throw by throw
    FallbackMatchData() { StartEmpty(DownKegs); }
};

struct FallbackReplaysOptions : Record {
    FIELDS((Bots, List<Ref<Bot>>), (MatchData, List<Ref<FallbackMatchData>>))
    FallbackReplaysOptions() { StartEmpty(Bots, MatchData); }
};

struct ReplayGameOptions : BaseConfig {
    FIELDS((ScoreSegments, List<Ref<ScoreSegment>>), (FallbackReplays, Ref<FallbackReplaysOptions>),
           (MaxReplaysInCell, int32_t), (ReplaysInCellShrinkThreshold, int32_t), (PlayerMaxPredefinedReplays, uint32_t))
    ReplayGameOptions() {
        StartEmpty(ScoreSegments);
        FallbackReplays = Make<FallbackReplaysOptions>();
        MaxReplaysInCell = 100;
        ReplaysInCellShrinkThreshold = 130;
        PlayerMaxPredefinedReplays = 10;
    }

    /// The band that holds the score, or lies nearest to it. None only where there are no bands.
    Ref<ScoreSegment> FindSegment(int32_t score) const;
};

struct ReplayControlInterval : Record {
    ENUM_MEMBER(AlgorithmType, int32_t, BestSegmentFirst, RandomSegmentFirst)

    FIELDS((WinRateMin, int32_t), (WinRateMax, int32_t), (SegmentAdditionValue, int32_t), (Order, int32_t),
           (Algorithm, AlgorithmType))
};

struct RoomReplayControlEntity : Record {
    FIELDS((RoomId, int32_t), (ControlIntervals, List<Ref<ReplayControlInterval>>))
    RoomReplayControlEntity() { StartEmpty(ControlIntervals); }
};

struct SegementedControlOption : Record {
    FIELDS((RFMSegment, Text), (RoomOptions, List<Ref<RoomReplayControlEntity>>))
    SegementedControlOption() { StartEmpty(RoomOptions); }
};

/// Which recorded opponents a player meets, by player segment, room and win rate.
struct ReplayControlOptions : BaseConfig {
    FIELDS((ActivationGameOrder, uint64_t), (DefaultRfmName, Text),
           (SegmentedControls, List<Ref<SegementedControlOption>>))
    ReplayControlOptions() {
        DefaultRfmName = "DEFAULT";
        StartEmpty(SegmentedControls);
        ConfigTarget = ConfigTarget::ServerOnly;
    }

    /// The interval with the lowest order that holds the win rate, or none. A player whose segment is
    /// not listed uses the default segment.
    Ref<ReplayControlInterval> Get(int32_t roomId, float winRate, const Text& rfmSegment) const;
};

}    // namespace Shared::Messages::Configs
