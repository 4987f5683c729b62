#include "match_flow/score_sheet.h"

#include <iomanip>
#include <sstream>
#include <vector>

#include "match_rules/records/constants.h"
#include "match_rules/records/match_data.h"

namespace Game {

using Shared::Messages::ThrowResult;
using Shared::Messages::Models::FrameInfo;
using Shared::Messages::Models::MatchData;
using Shared::Messages::Models::ThrowInfo;

namespace {

using Shared::Messages::Constants::FRAME_COUNT;

std::string MarkOf(const ThrowInfo& ball) {
    switch (ball.Result) {
        case ThrowResult::Strike:
            return "X";
        case ThrowResult::Spare:
        case ThrowResult::SpareAfterSplit:
            return "/";
        default:
            return ball.Score == 0 ? "-" : std::to_string(ball.Score);
    }
}

bool IsThrown(const MatchData& match, int frame) {
    return frame <= static_cast<int>(match.Frames.size()) && match.Frames[frame - 1].Info().IsValid();
}

/// The sum up to this frame, as far as it has got.
int TotalAfter(const MatchData& match, int frame) {
    int total = 0;
    for (int i = 0; i < frame; ++i) total += match.Frames[i].Info().FullScore();
    return total;
}

/// "X", "/", "-" or the pins of each ball that belongs to the frame, from 1; the last frame counts its
/// extra balls too.
std::vector<std::string> BallMarks(const MatchData& match, int frame) {
    std::vector<std::string> marks;
    if (!IsThrown(match, frame)) return marks;
    for (const ThrowInfo& ball : match.Frames[frame - 1].Info().Throws) {
        if (ball.Score == FrameInfo::INVALID_SCORE) break;
        if (frame < FRAME_COUNT && ball.Type != ThrowInfo::ThrowScoreType::CurrentFrame) break;
        marks.push_back(MarkOf(ball));
    }
    return marks;
}

}    // namespace

std::string WriteScoreSheet(const MatchData& match) {
    std::ostringstream balls, totals;
    for (int frame = 1; frame <= FRAME_COUNT; ++frame) {
        std::string marks;
        for (const std::string& mark : BallMarks(match, frame)) marks += (marks.empty() ? "" : " ") + mark;
        balls << "| " << std::left << std::setw(6) << marks;
        totals << "| " << std::left << std::setw(6)
               << (IsThrown(match, frame) ? std::to_string(TotalAfter(match, frame)) : "");
    }
    return "|   1   |   2   |   3   |\n" + balls.str() + "|\n" + totals.str() + "|  total " +
           std::to_string(match.GetScore()) + "\n";
}

}    // namespace Game
