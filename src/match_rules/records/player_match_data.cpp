/*
 * Keeps one player's side of a match in step with the turns that arrive. A turn is stored if it
 * tells a result, then played into the score sheet, and the totals in the head are worked out
 * again from the sheet and the stored turns. The lookups read the stored turns by frame, ball or
 * position. The head and its score sheet must exist before a turn is added.
 */
#include "match_rules/records/player_match_data.h"

#include <algorithm>

#include "match_rules/records/constants.h"
#include "match_rules/records/match_data.h"
#include "match_rules/records/match_module_helper.h"
#include "match_rules/records/replay_turn_data.h"
#include "match_rules/records/short_player_data.h"

namespace Shared::Messages::Models {

namespace {

// The first throw command counts. A turn without one is taken as the full turn duration, which
// lowers the grade for speed.
float SecondsBeforeThrow(const ReplayTurnData& turn) {
    for (const auto& command : turn.GetCommands()) {
        if (command->Type == ReplayCommandType::ThrowBall) return command->Time;
    }
    return Constants::TURN_DURATION;
}

}    // namespace

Ref<PlayerMatchData> PlayerMatchData::Create(int32_t roomId, ControlType controlType,
                                             const Ref<ShortPlayerData>& playerData,
                                             const Ref<Rpg::PlayerRpgCharacteristics>& playerRpgCharacteristics,
                                             const List<Ref<MatchPinLayout>>& pinLayouts, const Text& sequence) {
    auto player = Make<PlayerMatchData>();
    player->MetaData =
        MatchMetaData::Create(roomId, controlType, playerData, playerRpgCharacteristics, pinLayouts, sequence);
    player->Replays.Edit();
    return player;
}

// The values passed here only fill the places until Sync overwrites them. The card has to be a
// real object, since Sync writes into it.
Ref<PlayerMatchData> PlayerMatchData::Create(const MatchMetaData& syncData) {
    auto player = Create(0, ControlType::Slingshot, Make<ShortPlayerData>(), nullptr, nullptr, nullptr);
    player->MetaData->Sync(syncData);
    return player;
}

void PlayerMatchData::AddPlayerTurn(const Ref<ReplayTurnData>& turn) {
    MatchData& match = *MetaData->MatchData;
    const int32_t throwIndex = match.GetThrowIndex(turn->Frame, turn->Throw);
    // These are the pins that stood before the ball. They remain the outcome when the turn tells
    // no result, so nothing falls.
    List<int32_t> pins = match.GetThrowPinsUp(throwIndex);
    int32_t famePoints = 0;
    if (Kesh::Match::ReplayValidator::Validate(*turn)) {
        pins = turn->GetEndPinsUpIndices();
        famePoints = turn->FamePoints;
        StoreTurn(turn);
    }
    match.SetThrowPinsUpAndProceedGame(pins, throwIndex, turn->IsPerfectThrow, turn->BallId, turn->PinLayout);
    match.SetThrowFamePoints(famePoints, throwIndex);
    // The totals are read after both the pins and the fame points are on the sheet; read earlier,
    // they would miss this ball.
    MetaData->FamePoints = match.GetFamePoints();
    MetaData->Score = match.GetScore();
    MetaData->Quality = GetMatchQuality();
}

// A turn for a ball already stored replaces the old one in place. Otherwise it goes right after
// the last earlier ball of its frame: with frame 1 ball 1 and frame 2 ball 1 stored, frame 1 ball
// 2 lands between them. Without an earlier ball it goes to the end, so frames must arrive in
// order.
void PlayerMatchData::StoreTurn(const Ref<ReplayTurnData>& turn) {
    // The first stored turn sets the format version for the whole match.
    if (Replays.IsBlank()) MetaData->ReplayVersion = turn->Version;

    auto& turns = Replays.Items();
    auto place = turns.end();
    for (auto stored = turns.begin(); stored != turns.end(); ++stored) {
        if ((*stored)->Frame != turn->Frame) continue;
        if ((*stored)->Throw == turn->Throw) {
            *stored = turn;
            return;
        }
        if ((*stored)->Throw < turn->Throw) place = stored + 1;
    }
    turns.insert(place, turn);
}

std::vector<Ref<ReplayTurnData>> PlayerMatchData::GetReplaysForFrame(int32_t frameNumber) const {
    std::vector<Ref<ReplayTurnData>> turns;
    for (const auto& turn : Replays) {
        if (turn->Frame == frameNumber) turns.push_back(turn);
    }
    return turns;
}

// If the list holds the same ball twice, the later entry wins.
Ref<ReplayTurnData> PlayerMatchData::GetReplayTurnData(int32_t frameNumber, int32_t throwNumber) const {
    Ref<ReplayTurnData> last;
    for (const auto& turn : Replays) {
        if (turn->Frame == frameNumber && turn->Throw == throwNumber) last = turn;
    }
    return last;
}

// The index counts stored turns. A turn without a result is not stored, so after one the later
// turns sit one place lower than on the score sheet.
Ref<ReplayTurnData> PlayerMatchData::GetReplayTurnData(int32_t throwIndex) const {
    return throwIndex >= 0 && throwIndex < std::ssize(Replays.Items()) ? Replays[throwIndex] : nullptr;
}

int32_t PlayerMatchData::GetMatchQuality() const {
    constexpr int32_t LowestGrade = 1;
    if (Replays.IsBlank()) return LowestGrade;

    float seconds = 0;
    for (const auto& turn : Replays) seconds += SecondsBeforeThrow(*turn);
    const float average = seconds / Replays.Count();

    int32_t grade = LowestGrade;
    // The limits must run from the longest time to the shortest, as the last one still met gives
    // the grade. With limits 10, 6 and 3 for grades 1, 2 and 3, an average of 5 meets 10 and 6 but
    // not 3 and gets grade 2.
    for (const auto& quality : Constants::ReplayQualityMap) {
        if (!(average <= quality.MostSeconds)) break;
        grade = quality.Grade;
    }
    return grade;
}

}    // namespace Shared::Messages::Models

using namespace Shared::Messages::Models;

RECORDS((PlayerMatchData))
