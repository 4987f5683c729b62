#pragma once

#include "engine/core/start_empty.h"
#include "model/configs/match/pin_layouts.h"

namespace Shared::Messages::Configs {

/// A piecewise linear curve through the points (Keys[i], Values[i]). Keys ascend, from the smallest value
/// that is ever asked for; behind the last key the last value holds.
struct CurveData : Record {
    FIELDS((Keys, List<float>), (Values, List<float>))
    CurveData() { StartEmpty(Keys, Values); }
};

/// A room and its rules: what a match costs and pays, how the lane plays, which racks stand on it.
struct RoomGame : Record {
    FIELDS((RoomId, int32_t), (EnterRating, int32_t), (WinRating, int32_t), (LooseRating, int32_t),
           (BuyInSilver, int32_t), (WinSilver, int32_t), (WinRewardPoins, int32_t), (LooseRewardPoints, int32_t),
           (DrawRewardPoints, int32_t), (BaseWinExp, int32_t), (Audience, int32_t),    // followers watching
           (AccuracyMultiplier, float),                                                // speed of the aim swing
           (PinWeightMultiplier, float), (Practice, bool), (ShowBorders, bool), (ShowFollowerScoring, bool),
           (MaxLoftFP, int32_t), (MaxSpinFP, int32_t),    // the spin that earns all of its fame points
           (PowerToBallMass, Ref<CurveData>), (PinLayouts, List<Ref<RoomPinLayout>>),
           (Sequences, List<Ref<PinLayoutSequence>>))
    RoomGame() {
        MaxLoftFP = 100;
        MaxSpinFP = 100;
        StartEmpty(PinLayouts, Sequences);
    }

    Ref<PinLayoutSequence> GetPinLayoutSequence(const Text& sequenceId) const;    // throws when there is none
    bool ContainsSequence(const Text& sequenceId) const;
};

struct RoomsConfig : BaseConfig, IValidableConfig {
    FIELDS((PathToVisualConfig, Text), (RoomsGame, List<Ref<RoomGame>>))
    RoomsConfig() {
        PathToVisualConfig = "test";
        StartEmpty(RoomsGame);
    }

    Ref<RoomGame> GetRoomData(int32_t id) const;    // or none
    /// The last room of that id, else the first room of all.
    Ref<RoomGame> GetRoomDataOfFirst(int32_t id) const;
    /// Names every sequence that is too short for a match.
    bool IsValid(const IConfigProvider* configProvider, std::string& errorMessage) const override;
};

}    // namespace Shared::Messages::Configs
