#pragma once

#include <vector>

#include "engine/animation/tween.h"
#include "engine/core/event.h"
#include "progression/leagues/league_player_cell.h"
#include "ui/framework/lists/dynamic_scroll_view.h"

namespace Client {
class LeaguePlayerDataProvider;
}
namespace Shared::Messages {
struct LeagueChanges;
}

namespace UISystem {

/// Lets the player's row climb in the league table that is on the screen: lifted above the others, it slides from its
/// old place to its new one, and those it passes move down.
class LeaguePlayerCellMover : public Object {
public:
    LeaguePlayerCellMover(const Ref<Client::LeaguePlayerDataProvider>& provider, const Ref<UIDynamicScrollView>& list,
                          SceneObject& movedContentHolder);

    /// The blocker keeps taps away meanwhile; it may be absent.
    void RunPlayerMoveAnimation(const Shared::Messages::LeagueChanges& changes, SceneObject* blocker);
    void Clear();    // ends a run without telling

    Event<> OnAnimationEnded;

private:
    /// A row that takes part. "Moved" is what it shows before the climb, at the place of the row below it.
    struct CellMoveData {
        Ref<LeaguePlayerCell> Cell;
        Handle<Rectangle> Content;
        int InitialLeaguePosition, MovedLeaguePosition;
        std::string InitialChestIconPath, MovedChestIconPath;
        std::int64_t InitialSoft, UpdatedSoft;
        Vector3 InitialPosition, MovedPosition;
    };

    bool CollectCells(int firstIndex, int lastIndex);    // false when some are off the screen
    void SetupStart(bool isWhole, std::int64_t totalEarned);
    void Lift();
    void Play();
    void Move(float share);
    void ShowMovedOrder();
    void ShowNewOrder();
    void EndAnimation();
    void Unblock();
    void PutBack();

    const Ref<Client::LeaguePlayerDataProvider> _provider;
    const Handle<UIDynamicScrollView> _scroll;
    const Handle<SceneObject> _movedContentHolder;
    std::vector<CellMoveData> _movedCells;    // the player's row first
    Ref<Engine::Sequence> _animation;
    Handle<SceneObject> _objBlocker;
};

}    // namespace UISystem
