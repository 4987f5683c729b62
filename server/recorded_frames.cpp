#include "server/recorded_frames.h"

#include <algorithm>

#include "engine/core/log.h"
#include "match_rules/ball_select_runtime_player_helper.h"
#include "match_rules/records/constants.h"
#include "match_rules/records/match_data.h"
#include "match_rules/records/replay_turn_data.h"
#include "model/configs/match/rooms_config.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Models;

namespace Server {
namespace {

/// The balls of a match in the order in which they are offered.
class OfferedBalls {
public:
    explicit OfferedBalls(const ShortPlayerData& card) : _owner(card.PlayerId) {
        auto balls = Make<PlayerBallsData>();
        balls->PlayerID = _owner;
        balls->State = card.Rackspot->BallsState;
        _balls.Setup(_owner, {balls});
    }
    std::size_t PlaceOf(const Text& ball) const {
        const auto offered = _balls.GetBallsForThrow(_owner);
        const auto found = std::ranges::find(offered, ball);
        return found == offered.end() ? 0 : static_cast<std::size_t>(found - offered.begin());
    }
    Text At(std::size_t place) const {
        const auto offered = _balls.GetBallsForThrow(_owner);
        return place < offered.size() ? offered[place] : Text();
    }
    void Throw(const Text& ball) { _balls.BallSelected(_owner, ball); }

private:
    Text _owner;
    Kesh::Match::BallSelectRuntimePlayerHelper _balls;
};

}    // namespace

std::vector<RecordedFrame> FramesOf(const std::string& name, const PlayerMatchData& match) {
    OfferedBalls offered(*match.MetaData->PlayerData);
    std::vector<RecordedFrame> frames;
    for (int number = 1; number <= Constants::FRAME_COUNT; ++number) {
        RecordedFrame frame{.Id = Join(name, " ", number, " "), .RoomId = match.MetaData->RoomId};
        bool isOver = false;
        for (const auto& turn : match.GetReplaysForFrame(number)) {
            if (isOver) break;    // the last frame has balls for a strike or spare, too
            frame.Balls.push_back({turn, turn->GetEndPinsUpIndices(), offered.PlaceOf(turn->BallId)});
            offered.Throw(turn->BallId);
            isOver = frame.Balls.size() == 2 || frame.Balls.back().PinsUp.IsBlank();
        }
        if (isOver) frames.push_back(std::move(frame));    // else a ball was not recorded
    }
    return frames;
}

std::string DrawnMatch::Id() const {
    std::string id;
    for (const RecordedFrame* frame : Frames) id += frame->Id;
    return id;
}

DrawnMatch Draw(const FramesByRack& frames, std::mt19937& random) {
    DrawnMatch match;
    const auto sheet = MatchData::Create();
    for (auto fitting = frames.begin(); !sheet->IsCompleted; ++fitting) {
        if (fitting == frames.end() || fitting->empty()) return {};
        const std::size_t start = random() % fitting->size();
        const RecordedFrame* frame = (*fitting)[start];
        for (std::size_t i = 1; i < fitting->size() && std::ranges::count(match.Frames, frame) > 0; ++i)
            frame = (*fitting)[(start + i) % fitting->size()];    // none comes twice if there are others
        match.Frames.push_back(frame);
        for (const auto& ball : frame->Balls)
            if (!sheet->IsCompleted)
                sheet->SetThrowPinsUpAndProceedGame(ball.PinsUp, sheet->GetLastThrow()->ThrowIndex, false, nullptr,
                                                    nullptr);
    }
    match.Score = sheet->GetScore();
    return match;
}

Ref<PlayerMatchData> Tell(const DrawnMatch& drawn, const MatchMetaData& player, const List<Ref<MatchPinLayout>>& racks,
                          const Configs::RoomsConfig& rooms) {
    const auto audienceOf = [&](std::int32_t id) {
        const auto room = rooms.GetRoomData(id);
        return room ? std::max(1, room->Audience) : 1;
    };
    const auto match = PlayerMatchData::Create(player.RoomId, player.ControlType, player.PlayerData,
                                               player.PlayerRpgCharacteristics, racks, nullptr);
    const MatchData& sheet = *match->MetaData->MatchData;
    OfferedBalls offered(*player.PlayerData);
    for (const RecordedFrame* frame : drawn.Frames) {
        const double share = double(audienceOf(player.RoomId)) / audienceOf(frame->RoomId);
        for (const auto& ball : frame->Balls) {
            if (sheet.IsCompleted) break;
            const auto turn = Make<ReplayTurnData>(*ball.Turn);
            const std::int32_t first = sheet.GetLastFrame().StartThrow->ThrowIndex;
            turn->PlayerId = player.PlayerData->PlayerId;
            turn->SetTurnInfo(static_cast<std::uint8_t>(sheet.Frames.size()),
                              static_cast<std::uint8_t>(sheet.GetLastThrow()->ThrowIndex - first + 1));
            turn->FamePoints = static_cast<std::int32_t>(turn->FamePoints * share);
            turn->BallId = offered.At(ball.Place);
            offered.Throw(turn->BallId);
            match->AddPlayerTurn(turn);
        }
    }
    return match;
}

}    // namespace Server
