/*
 * Plays the player's climb on the rows that the scroll view currently shows. The rows from the new
 * place down to the old one are gathered in _movedCells, hung under a separate holder, and moved
 * from their starting places back to where the list had put them. The list must already show the
 * order after the climb, because what the cells hold on entry is where the run ends. EndAnimation
 * closes a run and raises the event; Clear breaks one off.
 */
#include "progression/leagues/league_player_cell_mover.h"

#include "progression/leagues/league_player_data_provider.h"
#include "protocol/messages/match_completed.h"

namespace UISystem {

LeaguePlayerCellMover::LeaguePlayerCellMover(const Ref<Client::LeaguePlayerDataProvider>& provider,
                                             const Ref<UIDynamicScrollView>& list, SceneObject& movedContentHolder)
    : _provider(provider), _scroll(list), _movedContentHolder(&movedContentHolder) {}

void LeaguePlayerCellMover::RunPlayerMoveAnimation(const Shared::Messages::LeagueChanges& changes,
                                                   SceneObject* blocker) {
    Clear();
    _objBlocker = blocker;
    if (blocker) blocker->SetActive(true);
    // Places count from 1 and indices from 0, so a climb from 5 to 3 collects indices 2, 3 and 4.
    // If the new place is off the screen or below the old one, nothing is collected and the run
    // ends at once.
    const bool isWhole = CollectCells(changes.CurrentChartPosition - 1, changes.LastChartPosition - 1);
    if (_movedCells.empty()) return EndAnimation();
    SetupStart(isWhole, changes.TotalEarned);
    Lift();
    Play();
}

bool LeaguePlayerCellMover::CollectCells(int firstIndex, int lastIndex) {
    for (int index = firstIndex; index <= lastIndex; ++index) {
        const auto cell = _scroll->GetCellForIndex(_provider->GetActualCellIndex(index)).As<LeaguePlayerCell>();
        // The rows collected so far are kept, so the visible part of the climb is still played.
        if (!cell) return false;
        const Ref<Rectangle> content = Rectangle::On(*cell->ObjContent);
        const Vector3 position = content->Host().Position();
        _movedCells.push_back({cell, content, index + 1, index + 1, cell->ChestIconPath, cell->ChestIconPath,
                               cell->EarnedSoft, cell->EarnedSoft, position, position});
    }
    return true;
}

/// Each player who was passed starts one row higher, and the player where the last of them is now, or below the
/// screen when the old place is not on it.
void LeaguePlayerCellMover::SetupStart(bool isWhole, std::int64_t totalEarned) {
    CellMoveData& own = _movedCells.front();
    const CellMoveData& last = _movedCells.back();
    // With the own row at Y 0 and the last one at -300, the start is -300 when the old place is in
    // view and -600 when it is not.
    const float times = isWhole ? 1 : 2;
    own.MovedPosition = {last.InitialPosition.X,
                         own.InitialPosition.Y + times * (last.InitialPosition.Y - own.InitialPosition.Y),
                         last.InitialPosition.Z};
    own.MovedLeaguePosition = last.InitialLeaguePosition;
    own.MovedChestIconPath = last.InitialChestIconPath;
    own.UpdatedSoft = totalEarned;
    for (std::size_t i = 1; i < _movedCells.size(); ++i) {
        // In a climb from 5 to 3, the rows now at 4 and 5 start at places 3 and 4, with the
        // numbers and chests of those places.
        const CellMoveData& above = _movedCells[i - 1];
        _movedCells[i].MovedPosition = above.InitialPosition;
        _movedCells[i].MovedLeaguePosition = above.InitialLeaguePosition;
        _movedCells[i].MovedChestIconPath = above.InitialChestIconPath;
    }
}

void LeaguePlayerCellMover::Lift() {
    for (const CellMoveData& row : _movedCells) row.Content->Host().SetParent(_movedContentHolder.Get());
    _movedCells.front().Content->Host().MoveToFront();
    Move(0);
}

void LeaguePlayerCellMover::Play() {
    constexpr float LiftTime = 0.2f, MoveStart = 0.15f, MoveTime = 0.15f, LandStart = 0.25f, NewOrderAt = 0.4f;
    constexpr Vector3 lifted{1.2f, 1.2f, 1.2f};
    SceneObject& own = _movedCells.front().Content->Host();
    const Ref<Engine::ValueTween<float>> move = TweenValue<float>(
        this, [] { return 0.0f; }, [this](float share) { Move(share); }, 1, MoveTime, Engine::Ease::Linear);
    const auto land = TweenScale(own, Vector3::One(), LiftTime, Engine::Ease::InOutBack);
    land->SetStart(lifted);

    ShowMovedOrder();
    _animation = Make<Engine::Sequence>();
    // The row grows from 0 to 0.2 s, slides from 0.15 to 0.3 and shrinks from 0.25 to 0.45.
    // Numbers and chests change at 0.4, and the end comes after the last tween.
    _animation->Insert(0, TweenScale(own, lifted, LiftTime, Engine::Ease::InOutBack));
    _animation->Insert(MoveStart, move);
    _animation->Insert(LandStart, land);
    _animation->InsertCall(NewOrderAt, Bind<&LeaguePlayerCellMover::ShowNewOrder>(this));
    _animation->AppendCall(Bind<&LeaguePlayerCellMover::EndAnimation>(this));
    _animation->Play();
}

void LeaguePlayerCellMover::Move(float share) {
    for (const CellMoveData& row : _movedCells) {
        row.Content->Host().SetPosition(Engine::Mix(row.MovedPosition, row.InitialPosition, share));
        // Only the player's row has two different sums: from 100 to 160 it shows 130 halfway, cut
        // to a whole number.
        const double earned = double(row.InitialSoft) + share * double(row.UpdatedSoft - row.InitialSoft);
        row.Cell->UpdateEarnedSoft(static_cast<std::int64_t>(earned));
    }
}

void LeaguePlayerCellMover::ShowMovedOrder() {
    for (const CellMoveData& row : _movedCells) {
        row.Cell->SetupForPosition(row.MovedLeaguePosition);
        row.Cell->SetupChestIcon(row.MovedChestIconPath);
    }
}

void LeaguePlayerCellMover::ShowNewOrder() {
    for (const CellMoveData& row : _movedCells) {
        row.Cell->SetupForPosition(row.InitialLeaguePosition);
        row.Cell->SetupChestIcon(row.InitialChestIconPath);
    }
}

void LeaguePlayerCellMover::EndAnimation() {
    // Rows and blocker are released before the event, so a listener finds the table whole again.
    PutBack();
    Unblock();
    OnAnimationEnded.Raise();
}

void LeaguePlayerCellMover::Unblock() {
    if (_objBlocker) _objBlocker->SetActive(false);
    _objBlocker = nullptr;
}

void LeaguePlayerCellMover::PutBack() {
    // The member is emptied before the loop, so a second call has nothing to put back.
    for (const CellMoveData& row : std::exchange(_movedCells, {})) {
        if (!row.Content || !row.Cell->HasHost()) continue;    // gone with the screen
        SceneObject& content = row.Content->Host();
        content.SetPosition(row.InitialPosition);
        content.SetLocalScale(1);
        content.SetParent(&row.Cell->Host());
    }
}

void LeaguePlayerCellMover::Clear() {
    // Stopped first, or its last call would still raise the end event.
    if (_animation) std::exchange(_animation, nullptr)->Kill();
    // The run may have been cut before 0.4 s, with the old numbers and chests still showing.
    if (!_movedCells.empty()) ShowNewOrder();
    PutBack();
    Unblock();
}

}    // namespace UISystem
