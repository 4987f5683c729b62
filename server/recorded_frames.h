#pragma once

#include <random>
#include <string>
#include <vector>

#include "match_rules/records/player_match_data.h"

namespace Shared::Messages::Configs {
struct RoomsConfig;
}

namespace Server {

/// What somebody has thrown at one full rack: a strike, or two balls.
struct RecordedFrame {
    struct Ball {
        Ref<Shared::Messages::Models::ReplayTurnData> Turn;
        List<std::int32_t> PinsUp;    // after it
        std::size_t Place;            // of the ball among those offered: the recorded finger taps there
    };
    std::string Id;
    std::int32_t RoomId;
    std::vector<Ball> Balls;
};
/// The name is that of the recorded match, and tells its frames from others.
std::vector<RecordedFrame> FramesOf(const std::string& name, const Shared::Messages::Models::PlayerMatchData& match);

/// What others have thrown at each rack of a match, in the order of the racks.
using FramesByRack = std::vector<std::vector<const RecordedFrame*>>;

/// A match on these racks: a frame for each that it came to, whoever threw it.
struct DrawnMatch {
    std::vector<const RecordedFrame*> Frames;    // empty when nobody has thrown at one of the racks
    int Score = 0;

    std::string Id() const;    // the same for the same frames
};
DrawnMatch Draw(const FramesByRack& frames, std::mt19937& random);

/// Tells it as the match of one: with that player's card, balls from that player's rack, and as many followers as the
/// throws would have won in that player's room.
Ref<Shared::Messages::Models::PlayerMatchData> Tell(const DrawnMatch& match,
                                                    const Shared::Messages::Models::MatchMetaData& player,
                                                    const List<Ref<Shared::Messages::Models::MatchPinLayout>>& racks,
                                                    const Shared::Messages::Configs::RoomsConfig& rooms);

}    // namespace Server
