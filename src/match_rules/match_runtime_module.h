#pragma once

#include <map>
#include <string>
#include <vector>

#include "foundation/logging/logger.h"
#include "match_rules/ball_select_runtime_player_helper.h"
#include "match_rules/records/match_data.h"
#include "match_rules/records/player_frame_data.h"
#include "match_rules/records/player_match_data.h"

namespace Kesh::Match {

/// Keeps the turns of one match. Every player plays through it at their own pace and sees the others as
/// recordings, so the match stands at another point for each viewer: this class knows the last turn that
/// each has seen, and derives from it what comes next and what the viewer may see. The score sheets
/// themselves are handed in, and may be ahead of every viewer.
///
/// Within a frame a player throws all balls before the next in the order begins. A stranger has seen no
/// turn; asking for a stranger's turns or balls throws.
class MatchRuntimeModule {
public:
    using FrameInfo = Shared::Messages::Models::FrameInfo;
    using MatchData = Shared::Messages::Models::MatchData;
    using PlayerFrameData = Shared::Messages::Models::PlayerFrameData;
    using PlayerMatchData = Shared::Messages::Models::PlayerMatchData;
    using ShortPlayerData = Shared::Messages::Models::ShortPlayerData;
    using Players = std::vector<Ref<PlayerMatchData>>;

    explicit MatchRuntimeModule(Ref<ILogger> logger) : _logger(std::move(logger)) {}

    void Start(const std::vector<Ref<ShortPlayerData>>& players);    // in the order of turns

    /// The viewer has seen this turn. Without a time it was now.
    void UpdatePlayer(const Text& fromPlayer, const Text& playerID, int32_t frameNumber, int32_t throwNumber,
                      const Text& selectedBallId, const Text& pinLayout, int64_t time);
    /// Takes over what the server says of one viewer: the last turn and the order of turns, each if given.
    void Sync(const Text& fromPlayer, const Ref<PlayerFrameData>& playerFrameData, const List<Text>& playersTurnMap,
              const Players& players);
    void OnMatchLeaved() { MatchLeaved = true; }

    Ref<PlayerFrameData> GetPlayerFrameData(const Text& playerID) const;    // the viewer's last turn, or none
    const List<Text>& GetMapTurnsForPlayer(const Text& playerId) const;
    std::vector<Text> GetBallsForThrow(const Text& fromPlayer, const Text& forPlayer) const;
    Ref<PlayerFrameData> GetNextTurnForPlayer(const Text& playerId, const Players& players) const;
    Text GetNextPlayer(const Text& forPlayer, const Text& lastPlayer) const;

    /// The latest frame with a ball, as it stood at that ball.
    static FrameInfo GetFrameInfoForFrameThrow(const MatchData* matchData, int32_t frameNumber, int32_t throwNumber);

    // What the viewer may see, by player.
    Map<Text, std::vector<FrameInfo>> GetMatchFrameInfosForPlayer(const Text& playerId, const Players& players) const;
    Map<Text, int32_t> GetMatchFamePointsForPlayer(const Text& playerId, const Players& players) const;

    /// Frames of which the viewer will need the other players' recorded turns.
    std::vector<int32_t> GetReplayFramesForPlayer(const Text& playerId) const;

    bool IsMatchCompletedForPlayer(const Text& playerId, const Players& players) const;
    bool IsMatchCompleted(const Players& players) const;    // for every viewer

    static Ref<PlayerMatchData> FindPlayer(const Players& players, const Text& playerId);    // or none

    bool MatchLeaved = false;    // a player has left: the match is over for all

private:
    struct Viewer {
        Ref<PlayerFrameData> LastTurn;    // none before the first
        List<Text> TurnOrder;
        BallSelectRuntimePlayerHelper Balls;
    };

    const Viewer* FindViewer(const Text& playerId) const;    // null for a stranger
    const Viewer& ViewerOf(const Text& playerId) const;
    Viewer& ViewerOf(const Text& playerId);
    static int32_t SeenFramesOf(const Viewer& viewer, const Text& playerId);
    static bool HasPassed(const Viewer& viewer, const PlayerFrameData& turn);
    template <class Value, class Ask>
    Map<Text, Value> Visible(const Text& playerId, const Players& players, Ask ask) const;
    void UpdateRackspots(Viewer& viewer, const Players& players) const;
    static Text PinLayoutFor(const PlayerFrameData& turn, const Players& players);

    Ref<ILogger> _logger;
    std::map<std::string, Viewer> _viewers;
};

}    // namespace Kesh::Match
