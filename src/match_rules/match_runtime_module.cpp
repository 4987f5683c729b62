/*
 * Keeps one Viewer for each player: the order of turns, the last turn that player has seen and the
 * racks as they stand at that moment. Players may be at different points of the same match, so
 * each question is answered from the asker's own Viewer, combined with the records that the caller
 * passes in. Start must run first, as it creates the viewers. UpdatePlayer then moves one viewer
 * on by a turn, and Sync takes over a server's state and rebuilds the racks from the records. What
 * comes next, what may be shown and whether the match is over follow from the last turn seen.
 */
#include "match_rules/match_runtime_module.h"

#include <algorithm>
#include <tuple>

#include "foundation/util/time_helper.h"
#include "match_rules/records/constants.h"

namespace Kesh::Match {

using namespace Shared::Messages;
using namespace Shared::Messages::Models;

namespace {

/// The place in the order of turns; -1 for a stranger.
int IndexOf(const List<Text>& order, const Text& playerId) {
    const auto found = std::find(order.begin(), order.end(), playerId);
    // Callers count on -1 being one before the first place: adding 1 gives index 0, so a search
    // for whoever follows a stranger starts at the head of the order.
    return found == order.end() ? -1 : static_cast<int>(found - order.begin());
}

/// Puts the balls back into the order in which they came into the match.
void SortByInitialOrder(ShortPlayerData::PlayerRackspotState& rack) {
    const List<Text>& order = rack.InitialBallsState;
    auto& balls = rack.BallsState.Items();
    // Balls with the same template id keep their relative order, and a ball that is not in the
    // initial list gets -1 and moves to the front. The sort works in place, so the player's card
    // changes too.
    std::stable_sort(balls.begin(), balls.end(), [&](const auto& a, const auto& b) {
        return IndexOf(order, a->BallTemplateId) < IndexOf(order, b->BallTemplateId);
    });
}

// Makes new PlayerBallsData objects on each call. Start calls it once for each viewer for that
// reason: viewers see different throws and must not hold the same object.
BallSelectRuntimePlayerHelper::PlayerBalls RacksOf(const std::vector<Ref<ShortPlayerData>>& players) {
    BallSelectRuntimePlayerHelper::PlayerBalls racks;
    for (const auto& player : players) {
        auto rack = Make<PlayerBallsData>();
        rack->PlayerID = player->PlayerId;
        rack->State = player->Rackspot->BallsState;
        racks.push_back(rack);
    }
    return racks;
}

Ref<MatchData> FindMatchData(const MatchRuntimeModule::Players& players, const Text& playerId) {
    const auto player = MatchRuntimeModule::FindPlayer(players, playerId);
    return player ? player->MetaData->MatchData : nullptr;
}

}    // namespace

// Works in two passes, because a viewer needs the complete order of turns and everybody's rack,
// and both are known only after each player has been checked.
void MatchRuntimeModule::Start(const std::vector<Ref<ShortPlayerData>>& players) {
    List<Text> order = List<Text>::Empty();
    for (const auto& player : players) {
        if (player->PlayerId.IsBlank()) throw Error("MatchRuntimeModule: initial player ID is null or empty");

        auto& rack = *player->Rackspot;
        // A rack with a noted initial order is put back into it: noted as a, b, c, d and now b, c,
        // d, a, it becomes a, b, c, d again. Otherwise the present order is noted as the initial
        // one, from which later rebuilds start.
        if (!rack.InitialBallsState.IsBlank())
            SortByInitialOrder(rack);
        else
            for (const auto& ball : rack.BallsState) rack.InitialBallsState.Edit().push_back(ball->BallTemplateId);

        order.Add(player->PlayerId);
        if (!_viewers.try_emplace(*player->PlayerId).second)
            throw Error("MatchRuntimeModule: player " + *player->PlayerId + " is in the match twice");
    }
    for (auto& [id, viewer] : _viewers) {
        viewer.TurnOrder = order;
        viewer.Balls.Setup(id, RacksOf(players));
    }

    std::string ids;
    for (const Text& id : order) ids += (ids.empty() ? "" : ", ") + *id;
    _logger->Log("MatchRuntimeModule: Started with data: " + ids);
}

// For questions that have a sensible answer for a stranger. A null id is looked up as empty text,
// which Start does not accept as a player, so it gives null as well.
const MatchRuntimeModule::Viewer* MatchRuntimeModule::FindViewer(const Text& playerId) const {
    const auto found = _viewers.find(playerId.OrEmpty());
    return found == _viewers.end() ? nullptr : &found->second;
}

// For callers that cannot go on without a viewer; an unknown id throws.
const MatchRuntimeModule::Viewer& MatchRuntimeModule::ViewerOf(const Text& playerId) const {
    const Viewer* viewer = FindViewer(playerId);
    if (!viewer) throw Error("MatchRuntimeModule: " + playerId.OrEmpty() + " is no player of this match");
    return *viewer;
}
MatchRuntimeModule::Viewer& MatchRuntimeModule::ViewerOf(const Text& playerId) {
    // The cast is allowed because this object is not const here. It keeps the lookup and its error
    // in one place.
    return const_cast<Viewer&>(std::as_const(*this).ViewerOf(playerId));
}

Ref<PlayerMatchData> MatchRuntimeModule::FindPlayer(const Players& players, const Text& playerId) {
    // Records without metadata or a card are skipped, so half-filled ones do no harm to the
    // search.
    const auto found = std::find_if(players.begin(), players.end(), [&](const Ref<PlayerMatchData>& player) {
        return player->MetaData && player->MetaData->PlayerData && player->MetaData->PlayerData->PlayerId == playerId;
    });
    return found == players.end() ? nullptr : *found;
}

void MatchRuntimeModule::UpdatePlayer(const Text& fromPlayer, const Text& playerID, int32_t frameNumber,
                                      int32_t throwNumber, const Text& selectedBallId, const Text& pinLayout,
                                      int64_t time) {
    // The viewer who moves on is fromPlayer; playerID is the one who threw. Throws when fromPlayer
    // is not in the match.
    Viewer& viewer = ViewerOf(fromPlayer);
    viewer.LastTurn = Make<PlayerFrameData>();    // answers that are on their way hold the old one
    viewer.LastTurn->PlayerID = playerID;
    viewer.LastTurn->Frame = frameNumber;
    viewer.LastTurn->Throw = throwNumber;
    viewer.LastTurn->PinLayout = pinLayout;
    // A time of 0 means that the caller has none, and the present moment is used.
    viewer.LastTurn->Time = time != 0 ? time : TimeHelper::UnixNow();
    // Sync passes no ball id, which matches no offered ball and leaves the rack alone. It rebuilds
    // the racks afterwards anyway.
    if (viewer.Balls.GetDataForID(playerID)) viewer.Balls.BallSelected(playerID, selectedBallId);
}

void MatchRuntimeModule::Sync(const Text& fromPlayer, const Ref<PlayerFrameData>& playerFrameData,
                              const List<Text>& playersTurnMap, const Players& players) {
    _logger->Log("MatchRuntimeModule: SYNC for PID: " + fromPlayer.OrEmpty());
    Viewer& viewer = ViewerOf(fromPlayer);
    // The order has to be replaced before HasPassed runs, since that compares places in it. A
    // blank list leaves the old order, so TurnOrder does not become empty.
    if (!playersTurnMap.IsBlank()) viewer.TurnOrder = playersTurnMap;
    // A late answer still tells of a turn before the last one.
    if (playerFrameData && !HasPassed(viewer, *playerFrameData))
        UpdatePlayer(fromPlayer, playerFrameData->PlayerID, playerFrameData->Frame, playerFrameData->Throw, {},
                     playerFrameData->PinLayout, playerFrameData->Time);
    // Runs even when the turn was too old to take over, because the records may have changed all
    // the same.
    UpdateRackspots(viewer, players);
}

// Compares frame first, then the place in the order, then the ball. With the order A, B and B's
// first ball of frame 2 as the last turn, A's second ball of frame 2 has passed: (2, 0, 2) is less
// than (2, 1, 1). The same turn again has not passed and is applied once more.
bool MatchRuntimeModule::HasPassed(const Viewer& viewer, const PlayerFrameData& turn) {
    const auto moment = [&](const PlayerFrameData& data) {
        return std::tuple(data.Frame, IndexOf(viewer.TurnOrder, data.PlayerID), data.Throw);
    };
    return viewer.LastTurn && moment(turn) < moment(*viewer.LastTurn);
}

/// How many frames of another player are over in the viewer's eyes.
int32_t MatchRuntimeModule::SeenFramesOf(const Viewer& viewer, const Text& playerId) {
    // The viewer must have a last turn. With the order A, B, C and B throwing in frame 2, A has
    // finished 2 frames and C only 1. In frame 1 the result for C is 0.
    const PlayerFrameData& last = *viewer.LastTurn;
    const bool isStillToCome = IndexOf(viewer.TurnOrder, playerId) > IndexOf(viewer.TurnOrder, last.PlayerID);
    return isStillToCome ? last.Frame - 1 : last.Frame;
}

/// Starts from the racks as they came into the match and throws what the viewer has seen.
void MatchRuntimeModule::UpdateRackspots(Viewer& viewer, const Players& players) const {
    std::vector<Ref<ShortPlayerData>> cards;
    for (const auto& player : players) {
        cards.push_back(player->MetaData->PlayerData);
        auto& rack = *cards.back()->Rackspot;
        if (!rack.InitialBallsState.IsBlank()) SortByInitialOrder(rack);
    }
    // From here the racks are as they were at the start. Without a last turn nothing has been
    // thrown in the viewer's eyes, and they stay so.
    viewer.Balls.Sync(RacksOf(cards));
    if (!viewer.LastTurn) return;

    for (const Text& id : viewer.TurnOrder) {
        const auto match = FindMatchData(players, id);
        if (!match) continue;

        int32_t frame = viewer.LastTurn->Frame;
        int32_t ball = viewer.LastTurn->Throw;
        // The player of the last turn is seen up to that very ball, the others up to the end of a
        // frame. That frame's last ball is the first one that closes it: 1 after a strike, 2 for
        // an ordinary frame, otherwise 3.
        if (id != viewer.LastTurn->PlayerID) {
            frame = SeenFramesOf(viewer, id);
            ball = match->IsFrameClosedFor(frame, 1) ? 1 : match->IsFrameClosedFor(frame, 2) ? 2 : 3;
        }
        // A frame of 0 means that this player has not thrown yet, so the rack stays untouched.
        if (frame < 1) continue;

        const List<Text> played = match->GetPlayedBalls();
        const std::size_t seen = match->GetThrowIndex(frame, ball) + 1;
        // The order matters, because a ball has to be among the first three when its turn comes.
        // Rack a, b, c, d with b and then a thrown becomes a, c, d, b and then c, d, b, a. The
        // smaller count is used because the record may hold fewer balls than the viewer's place
        // suggests.
        for (std::size_t i = 0; i < std::min(seen, played.Count()); ++i) viewer.Balls.BallSelected(id, played[i]);
    }
}

// Null for a stranger and before the first turn. UpdatePlayer replaces the object and does not
// edit it, so a caller may keep it.
Ref<PlayerFrameData> MatchRuntimeModule::GetPlayerFrameData(const Text& playerID) const {
    const Viewer* viewer = FindViewer(playerID);
    return viewer ? viewer->LastTurn : nullptr;
}

const List<Text>& MatchRuntimeModule::GetMapTurnsForPlayer(const Text& playerId) const {
    return ViewerOf(playerId).TurnOrder;
}

// fromPlayer is the one whose view counts, forPlayer the one whose rack is asked for.
std::vector<Text> MatchRuntimeModule::GetBallsForThrow(const Text& fromPlayer, const Text& forPlayer) const {
    return ViewerOf(fromPlayer).Balls.GetBallsForThrow(forPlayer);
}

Text MatchRuntimeModule::GetNextPlayer(const Text& forPlayer, const Text& lastPlayer) const {
    const List<Text>& order = ViewerOf(forPlayer).TurnOrder;
    // Wraps around: in A, B, C the one after C is (2 + 1) % 3 = 0, so A. A lastPlayer who is not
    // in the order leads to the first player.
    return order[(IndexOf(order, lastPlayer) + 1) % order.Count()];
}

Ref<PlayerFrameData> MatchRuntimeModule::GetNextTurnForPlayer(const Text& playerId, const Players& players) const {
    const Viewer& viewer = ViewerOf(playerId);
    auto next = Make<PlayerFrameData>();
    next->Frame = 1;
    next->Throw = 1;
    if (!viewer.LastTurn) {
        next->PlayerID = viewer.TurnOrder[0];
    } else {
        const PlayerFrameData& last = *viewer.LastTurn;
        const auto match = FindMatchData(players, last.PlayerID);
        next->PlayerID = last.PlayerID;
        next->Frame = last.Frame;
        next->Throw = last.Throw + 1;
        // An open frame keeps its player and takes the next ball. Once it is closed the turn
        // passes on, and the frame number grows only after the last in the order: with A, B, when
        // B closes frame 1, A comes next with frame 2, ball 1. The end of the match is not
        // considered here; IsMatchCompletedForPlayer tells it.
        if (match && match->IsFrameClosedFor(last.Frame, last.Throw)) {
            next->PlayerID = GetNextPlayer(playerId, last.PlayerID);
            next->Throw = 1;
            if (last.PlayerID == viewer.TurnOrder[viewer.TurnOrder.Count() - 1]) ++next->Frame;
        }
    }
    // Has to come last, as the layout depends on the final player, frame and ball.
    next->PinLayout = PinLayoutFor(*next, players);
    return next;
}

/// Every new rack takes the next layout; a ball that continues a rack keeps its layout.
Text MatchRuntimeModule::PinLayoutFor(const PlayerFrameData& turn, const Players& players) {
    const auto player = FindPlayer(players, turn.PlayerID);
    const bool isKnown = player && player->MetaData->MatchData && !player->MetaData->PinLayouts.IsBlank();
    if (!isKnown || (turn.Frame >= Constants::FRAME_COUNT && turn.Throw > 3))
        return Constants::PIN_LAYOUT_DEFAULT_PATTERN;

    // Counts racks from zero, so frame 1 takes layout 0, frame 2 takes layout 1.
    int32_t rack = std::max(turn.Frame - 1, 0);
    // In the last frame the index follows the ball: ball 2 takes 2, or 3 after a strike; ball 3
    // takes 3, or 4 when ball 2 was a strike. Ball 1 takes FRAME_COUNT - 1, so ball 2 keeps its
    // layout as long as that is 2. These numbers depend on the length of the match.
    if (turn.Frame >= Constants::FRAME_COUNT && turn.Throw > 1) {
        const FrameInfo frame = GetFrameInfoForFrameThrow(player->MetaData->MatchData.Get(), turn.Frame, turn.Throw);
        rack = frame.GetThrowResult(turn.Throw - 1) == ThrowResult::Strike ? turn.Throw + 1 : turn.Throw;
    }
    const auto& layouts = player->MetaData->PinLayouts;
    // When there are more racks than layouts the last layout is used again: rack 4 with three
    // layouts takes index 2. The check above guarantees at least one.
    return layouts[std::min<std::size_t>(rack, layouts.Count() - 1)]->Layout;
}

FrameInfo MatchRuntimeModule::GetFrameInfoForFrameThrow(const MatchData* matchData, int32_t frameNumber,
                                                        int32_t throwNumber) {
    if (!matchData) return {};
    const std::vector<FrameInfo> frames = matchData->GetFrameInfoTill(frameNumber, throwNumber);
    // Searches from the back for the newest valid frame, which may lie before the one asked for.
    // Without any, the result is a default FrameInfo.
    const auto latest = std::find_if(frames.rbegin(), frames.rend(), [](const FrameInfo& f) { return f.IsValid(); });
    return latest == frames.rend() ? FrameInfo() : *latest;
}

/// Asks each record with the frame and the ball up to which the viewer may see it; the ball is left out
/// when the frame is over.
template <class Value, class Ask>
Map<Text, Value> MatchRuntimeModule::Visible(const Text& playerId, const Players& players, Ask ask) const {
    auto seen = Map<Text, Value>::Empty();
    const Viewer* viewer = FindViewer(playerId);
    if (!viewer || !viewer->LastTurn) return seen;

    const PlayerFrameData& last = *viewer->LastTurn;
    // Players without match data get no entry, and before the viewer's first turn the map is
    // empty. With the order A, B and A's first ball of frame 2 as the last turn, A is asked with
    // (2, 1) and B with (1).
    for (const Text& id : viewer->TurnOrder) {
        const auto match = FindMatchData(players, id);
        if (!match) continue;
        seen.Set(id,
                 id == last.PlayerID ? ask(*match, last.Frame, last.Throw) : ask(*match, SeenFramesOf(*viewer, id)));
    }
    return seen;
}

Map<Text, std::vector<FrameInfo>> MatchRuntimeModule::GetMatchFrameInfosForPlayer(const Text& playerId,
                                                                                  const Players& players) const {
    // The open parameter list lets one lambda serve both calls made by Visible, with a ball and
    // without.
    return Visible<std::vector<FrameInfo>>(
        playerId, players, [](const MatchData& match, auto... place) { return match.GetFrameInfoTill(place...); });
}

Map<Text, int32_t> MatchRuntimeModule::GetMatchFamePointsForPlayer(const Text& playerId, const Players& players) const {
    return Visible<int32_t>(playerId, players,
                            [](const MatchData& match, auto... place) { return match.GetFamePointsTill(place...); });
}

std::vector<int32_t> MatchRuntimeModule::GetReplayFramesForPlayer(const Text& playerId) const {
    const Viewer* viewer = FindViewer(playerId);
    if (!viewer || !viewer->LastTurn) return {1, 2};

    const int32_t frame = viewer->LastTurn->Frame;
    const auto& order = viewer->TurnOrder.Items();
    // Asks whether somebody other than the viewer still has to throw in this frame. With the order
    // A, B and viewer A, the result after A's turn in frame 1 is 1 and 2, as B is still to come;
    // after B's turn it is 2 alone. In the last frame it can be empty.
    const bool isOtherToCome = std::any_of(order.begin() + IndexOf(viewer->TurnOrder, viewer->LastTurn->PlayerID) + 1,
                                           order.end(), [&](const Text& id) { return id != playerId; });
    std::vector<int32_t> frames;
    if (isOtherToCome) frames.push_back(frame);
    if (frame < Constants::FRAME_COUNT) frames.push_back(frame + 1);
    return frames;
}

bool MatchRuntimeModule::IsMatchCompletedForPlayer(const Text& playerId, const Players& players) const {
    // Comes first, so leaving ends the match for everybody, even for an id that has no viewer.
    if (MatchLeaved) return true;

    const Viewer* viewer = FindViewer(playerId);
    if (!viewer || !viewer->LastTurn) return false;
    const PlayerFrameData& last = *viewer->LastTurn;
    const auto match = FindMatchData(players, last.PlayerID);
    // It is not enough that the last thrower is done, as others may follow: with A, B the match
    // goes on after A's final ball and ends with B's.
    return match && match->IsMatchCompletedFor(last.Frame, last.Throw) &&
           last.PlayerID == viewer->TurnOrder[viewer->TurnOrder.Count() - 1];
}

// Each viewer is judged by their own last turn, so one who is still watching earlier throws holds
// this back.
bool MatchRuntimeModule::IsMatchCompleted(const Players& players) const {
    return std::all_of(_viewers.begin(), _viewers.end(),
                       [&](const auto& viewer) { return IsMatchCompletedForPlayer(viewer.first, players); });
}

}    // namespace Kesh::Match
