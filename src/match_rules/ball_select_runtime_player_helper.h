#pragma once

#include <vector>

#include "match_rules/records/short_player_data.h"

namespace Kesh::Match {

/// The balls of every player of a match, in the order in which one viewer has seen them thrown. The
/// first three of a rack are offered for a throw; the one thrown goes to the back.
class BallSelectRuntimePlayerHelper {
public:
    using PlayerBalls = std::vector<Ref<Shared::Messages::Models::PlayerBallsData>>;
    static constexpr std::size_t THROW_BALL_COUNT = 3;

    void Setup(const Text& playerId, PlayerBalls playersData);
    void Sync(PlayerBalls playersData) { PlayersData = std::move(playersData); }

    Ref<Shared::Messages::Models::PlayerBallsData> GetDataForID(const Text& playerID) const;    // or none
    std::vector<Text> GetBallsForThrow(const Text& forPlayerId) const;    // template ids; none from a shorter rack
    /// A ball that was not offered changes nothing.
    void BallSelected(const Text& forPlayerId, const Text& ballID);

    Text PlayerID;    // the viewer
    PlayerBalls PlayersData;
};

}    // namespace Kesh::Match
