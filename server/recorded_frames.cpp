#include "server/recorded_frames.h"

#include <algorithm>
#include <functional>

#include "engine/core/log.h"
#include "match_rules/ball_select_runtime_player_helper.h"
#include "match_rules/records/constants.h"
#include "match_rules/records/match_data.h"
#include "match_rules/records/replay_turn_data.h"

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
        RecordedFrame frame{.Id = Join(name, " ", number, " ")};
        bool isOver = false;
        for (const auto& turn : match.GetReplaysForFrame(number)) {
            if (isOver) break;    // the last frame has balls for a strike or spare, too
            frame.Balls.push_back({turn, offered.PlaceOf(turn->BallId)});
            offered.Throw(turn->BallId);
            isOver = frame.Balls.size() == 2 || turn->GetEndPinsUpIndices().IsBlank();
        }
        if (isOver) frames.push_back(std::move(frame));    // else a ball was not recorded
    }
    return frames;
}

MixedMatch Mix(const MatchMetaData& player, const std::vector<RecordedFrame>& frames,
               const List<Ref<MatchPinLayout>>& racks, std::mt19937& random) {
    const Text& id = player.PlayerData->PlayerId;
    const auto match = PlayerMatchData::Create(player.RoomId, player.ControlType, player.PlayerData,
                                               player.PlayerRpgCharacteristics, racks, nullptr);
    const MatchData& sheet = *match->MetaData->MatchData;
    OfferedBalls offered(*player.PlayerData);
    std::string mixedOf;
    for (const auto& rack : racks) {
        if (sheet.IsCompleted) break;
        std::vector<const RecordedFrame*> fitting;
        for (const RecordedFrame& frame : frames)
            if (frame.Balls[0].Turn->PinLayout == rack->Layout) fitting.push_back(&frame);
        if (fitting.empty()) return {};
        const auto isNew = [&](const RecordedFrame* frame) { return mixedOf.find(frame->Id) == std::string::npos; };
        if (std::ranges::any_of(fitting, isNew)) std::erase_if(fitting, std::not_fn(isNew));
        const RecordedFrame& frame = *fitting[random() % fitting.size()];
        mixedOf += frame.Id;
        for (const auto& [recorded, place] : frame.Balls) {
            if (sheet.IsCompleted) break;
            const auto turn = Make<ReplayTurnData>(*recorded);
            const std::int32_t first = sheet.GetLastFrame().StartThrow->ThrowIndex;
            turn->PlayerId = id;
            turn->SetTurnInfo(static_cast<std::uint8_t>(sheet.Frames.size()),
                              static_cast<std::uint8_t>(sheet.GetLastThrow()->ThrowIndex - first + 1));
            turn->BallId = offered.At(place);
            offered.Throw(turn->BallId);
            match->AddPlayerTurn(turn);
        }
    }
    return {match, mixedOf};
}

}    // namespace Server
