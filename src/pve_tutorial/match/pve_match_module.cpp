/*
 * Decides which frame of a tower is played, which pins stand, and whether frame and match are won
 * or lost. Verdicts are not stored: they are worked out from the standing pins, the throws
 * counted, the timer and _isThrowMaked, so a change to one of these can alter several answers.
 * OnThrowResultEnd counts a won frame, and the next OnTurnStart loads the one after it.
 */
#include "pve_tutorial/match/pve_match_module.h"

#include <algorithm>

#include "foundation/scheduling/director.h"
#include "match_rules/records/short_player_data.h"
#include "model/entities/presets.h"
#include "player/player_data.h"

using namespace Shared::Messages::Models;

namespace PVE {

// Numbers the pins in reading order across all groups, so that Layout, Types and UpIndices agree.
// A group "1,2" followed by a group "5" gives the layout "1,2,5", the first type twice and the
// second once, and the indices 0, 1, 2.
FramePins GeneratePinDataForFrame(const PVEFrame& frame) {
    FramePins pins;
    std::string codes;
    for (const auto& group : frame.PinLayout.OrEmpty()) {
        const std::string positions = group->Positions.OrEmpty();
        for (std::size_t from = 0; from < positions.size();) {
            // Without a further comma find returns npos, which min turns into the end of the
            // string. An empty piece, as in "3,,4", gets no index.
            const std::size_t end = std::min(positions.find(',', from), positions.size());
            if (end > from) {
                codes += (codes.empty() ? "" : ",") + positions.substr(from, end - from);
                // Count() is the size of Types, so the index has to be taken before the type is
                // added.
                pins.UpIndices.push_back(pins.Count());
                pins.Types.push_back(group->PinType);
            }
            from = end + 1;
        }
    }
    pins.Layout = codes;
    return pins;
}

PVEMatchModule::PVEMatchModule(const Ref<Client::PlayerData>& playerData)
    : FrameTimer(Make<GameTimer>(Director::Instance().StateScheduler())), _playerData(playerData) {
    FrameTimer->OnTimerEnded.Attach(Bind<&PVEMatchModule::HandleTimerEnd>(this));
    SetupBalls();
}

void PVEMatchModule::Setup(std::int32_t fameLevel, const Text& fameStep,
                           const Ref<Shared::Messages::Configs::PVELevel>& level, bool isFirstPlay,
                           std::int32_t towerType) {
    FameLevelId = fameLevel;
    FameStepId = fameStep;
    PVELevel = level;
    IsFirstPlay = isFirstPlay;
    TowerType = towerType;
    // CompletedFrames is also the index of the next frame, so the list must be in playing order.
    // Frames with equal Order keep their sequence.
    std::ranges::stable_sort(level->Frames.Items(), {}, [](const auto& frame) { return frame->Order; });
    CompletedFrames = 0;
    _isThrowMaked = false;
    MaxPinCount = 0;
    for (const auto& frame : level->Frames)
        MaxPinCount = std::max(MaxPinCount, GeneratePinDataForFrame(*frame).Count());
    OnTurnStart();
}

void PVEMatchModule::OnTurnStart() {
    if (CurrentFrame && !IsFrameCompleted()) return;    // the next throw of the same frame
    // After the last frame CurrentFrame stays as it is, and the index below stays in range.
    if (CompletedFrames >= static_cast<int>(PVELevel->Frames.Count())) return;
    CurrentFrame = PVELevel->Frames[CompletedFrames];
    FrameCompletedThrows = 0;
    FrameTimer->Stop();
    Pins = GeneratePinDataForFrame(*CurrentFrame);
}

// ---- Time ----

void PVEMatchModule::OnThrowStart() {
    // A FrameTime of 0 means no limit, and the timer is left alone.
    if (CurrentFrame->FrameTime > 0) FrameTimer->Start(static_cast<float>(CurrentFrame->FrameTime));
    _isThrowMaked = false;
}

/// A ball that still rolls may clear the frame: it is judged when the pins have settled.
void PVEMatchModule::HandleTimerEnd() {
    if (!_isThrowMaked) OnFrameTimerEnded.Raise();
}

// ---- Won or lost ----

bool PVEMatchModule::IsFrameCompleted() const {
    if (!CurrentFrame || !Pins.UpIndices.empty()) return false;
    // No pin stands here. The frame is won if it has no limit, if the clock still runs, or if the
    // ball was on its way before time ran out.
    return CurrentFrame->FrameTime == 0 || FrameTimer->IsRunning() || _isThrowMaked;
}

bool PVEMatchModule::IsOutOfThrows() const {
    // A ThrowCount below 1 sets no limit. With 3, the frame is lost once three results are in and
    // a pin still stands.
    return !Pins.UpIndices.empty() && CurrentFrame->ThrowCount >= 1 && FrameCompletedThrows >= CurrentFrame->ThrowCount;
}

bool PVEMatchModule::IsFrameFailed() const {
    if (!CurrentFrame) return false;
    // A timed frame whose timer does not run counts as run out, so ask only after OnThrowStart has
    // started it.
    if (CurrentFrame->FrameTime < 1 || FrameTimer->IsRunning()) return IsOutOfThrows();
    return !Pins.UpIndices.empty() || !_isThrowMaked;
}

bool PVEMatchModule::IsMatchCompleted() const {
    return IsFrameFailed() || CompletedFrames == static_cast<int>(PVELevel->Frames.Count());
}

// ---- Balls ----

void PVEMatchModule::SetupBalls() {
    const auto rack = Make<PlayerBallsData>();
    rack->PlayerID = _playerData->PlayerId.Get();
    const auto rackspot = _playerData->PlayerInventory.Rackspot();
    std::vector<Ref<MatchBallState>> balls;
    for (const Text& id : rackspot ? rackspot->Entities.OrEmpty() : std::vector<Text>{}) {
        const auto ball = Make<MatchBallState>();
        ball->BallTemplateId = id;
        // A ball that the inventory does not hold as an upgradeable entity plays at level 1.
        const auto owned =
            _playerData->PlayerInventory.GetCastedEntity<Shared::Messages::Entities::BaseUpgradeableEntity>(id);
        ball->Level = owned ? owned->Level : 1;
        balls.push_back(ball);
    }
    rack->State = std::move(balls);
    _ballSelectHelper.Setup(rack->PlayerID, {rack});
}

std::vector<Ref<PVEMatchModule::MatchBallState>> PVEMatchModule::GetBallsForThrow() const {
    const Text player = _playerData->PlayerId.Get();
    const auto rack = _ballSelectHelper.GetDataForID(player);
    std::vector<Ref<MatchBallState>> offered;
    // The helper yields ids only; the full state, with its level, comes from the rack. An id that
    // is not there is logged and left out.
    for (const Text& id : _ballSelectHelper.GetBallsForThrow(player)) {
        const auto& balls = rack->State.OrEmpty();
        const auto ball = std::ranges::find_if(balls, [&](const auto& state) { return state->BallTemplateId == id; });
        if (ball != balls.end())
            offered.push_back(*ball);
        else
            LogError("towers", "Can't cast item with id:", id, " in ballItem");
    }
    return offered;
}

void PVEMatchModule::OnThrowResultEnd(const Text& ballId, std::vector<int> pinUpIndices) {
    // The pins must be replaced before IsFrameCompleted reads them below.
    Pins.UpIndices = std::move(pinUpIndices);
    ++FrameCompletedThrows;
    _ballSelectHelper.BallSelected(_playerData->PlayerId.Get(), ballId);
    if (!IsFrameCompleted()) return;
    // With _isThrowMaked set, the frame still counts as completed after the pause, which
    // OnTurnStart needs to move on.
    FrameTimer->Pause();
    ++CompletedFrames;
}

void PVEMatchModule::Reset() {
    FrameCompletedThrows = 0;
    FrameTimer->Pause();
    Pins.UpIndices.clear();
    // Without a current frame OnTurnStart loads the one at CompletedFrames. That count is
    // untouched, so frames already won stay won.
    CurrentFrame = nullptr;
    SetupBalls();
    OnTurnStart();
}

void PVEMatchModule::Clear() {
    PVELevel = nullptr;
    if (!FrameTimer) return;
    // Detached before the stop, with the same binding as in the constructor. Afterwards level and
    // timer are null, and a second Clear returns early.
    FrameTimer->OnTimerEnded.Detach(Bind<&PVEMatchModule::HandleTimerEnd>(this));
    FrameTimer->Stop();
    FrameTimer = nullptr;
}

}    // namespace PVE
