#pragma once

#include <random>
#include <string>
#include <vector>

#include "match_rules/records/player_match_data.h"

namespace Server {

/// What somebody has thrown at one full rack: a strike, or two balls.
struct RecordedFrame {
    struct Ball {
        Ref<Shared::Messages::Models::ReplayTurnData> Turn;
        std::size_t Place;    // of the ball among those offered: the recorded finger taps there
    };
    std::string Id;
    std::vector<Ball> Balls;
};
/// The name is that of the recorded match, and tells its frames from others.
std::vector<RecordedFrame> FramesOf(const std::string& name, const Shared::Messages::Models::PlayerMatchData& match);

struct MixedMatch {
    Ref<Shared::Messages::Models::PlayerMatchData> Match;    // none when nobody has thrown at one of the racks
    std::string Id;                                          // the same for the same frames
};
/// A match on these racks, put together from frames that were thrown at such ones, whoever it was. It is told as the
/// match of one: with that player's card, and with balls from that player's rack.
MixedMatch Mix(const Shared::Messages::Models::MatchMetaData& player, const std::vector<RecordedFrame>& frames,
               const List<Ref<Shared::Messages::Models::MatchPinLayout>>& racks, std::mt19937& random);

}    // namespace Server
