#pragma once

#include <functional>
#include <string>
#include <vector>

#include "common/services.h"
#include "engine/ui/label.h"
#include "foundation/state/subscriptions.h"
#include "progression/leagues/league_player_cell.h"
#include "ui/framework/lists/dynamic_scroll_view.h"
#include "ui/kit/sheet.h"

class GameTimer;
class SoundBehaviour;
namespace Client {
class LeagueInfoDataProvider;
class LeaguePlayerDataProvider;
}    // namespace Client
namespace Shared::Messages {
struct LeagueChanges;
}
namespace Shared::Messages::Leagues {
struct LeagueInfo;
}

namespace UISystem {

class LeaguePlayerCellMover;

/// A league's name and time above its table, or above the list of all leagues. It lives on the league page and in the
/// league popup; Setup and Clear go with their showing.
class LeagueBody : public BaseView {
public:
    ELEMENTS((ObjPlayerHead, SceneObject), (ObjLeagueHead, SceneObject), (BtnToLeagueLayout, UIButton),
             (BtnToPlayerLayout, UIButton), (ImgLeagueIcon, Engine::Image), (LblLeagueName, Engine::Label),
             (LblTimerDigits, std::vector<Engine::Label>), (ObjCurrentLeagueHolder, SceneObject),
             (ObjPreviousLeagueHolder, SceneObject), (ObjCurrentLeagueInfoHolder, SceneObject),
             (ObjPromotedLeagueInfoHolder, SceneObject), (ObjWaiting, SceneObject), (Scroll, UIDynamicScrollView),
             (ObjMovedContentHolder, SceneObject), (PlayerCell, LeaguePlayerCell))

    struct Place {
        Kit::Box Head;                    // a panel of its own, or the upper part of one
        float ListTop, ListBottom = 0;    // from the object's edges
        float ListSides = 0;
        bool IsInPanel = false;
    };
    static Ref<LeagueBody> Add(SceneObject& object, const Place& place);

    void Setup(const Ref<Client::Services>& services, std::string leagueSource);
    void Clear();
    bool IsSetUp() const { return bool(_services); }

    // Which league is shown; nothing is redrawn.
    void ToCurrentLeague();
    void ToPreviousLeague();

    void SwitchToPlayerLayout();    // the table, or a sign that it is on its way
    void SwitchToLeagueLayout();    // all leagues
    void Refresh();                 // of these two what is open, and where it has been scrolled to

    // The table as it was before the player's climb, and as it is.
    void MovePlayerCell(int movedFromIndex, int movedToIndex);
    void ResetMovedCell() { MovePlayerCell(-1, -1); }
    /// Plays the climb, at once or when the table has come.
    void RunPlayerProgress(const Ref<Shared::Messages::LeagueChanges>& changes, SceneObject* blocker);

    void PrepareForLeaguePromotion(SceneObject* blocker);
    void RunLeaguePromotion();

    Event<> OnLeagueTimerEnded;

private:
    void LayOutHeads(const Place& place);
    void LayOutPlayerHead(Kit::Box box);
    void LayOutLeagueHead(Kit::Box box);
    void LayOutList(const Place& place);

    void ToPlayerLayout();
    void ToLeagueLayout();
    void ShowLayout(bool isPlayerLayout);
    void ShowLeague(const Ref<Shared::Messages::Leagues::LeagueInfo>& info, bool isCurrent);
    void ShowHead();
    void StartCountdown();
    void ShowTimeLeft();
    void HandleTimerEnded();
    void Track(const char* event, int position = 0) const;

    void HandleCurrentRating(bool isUpdated);
    void HandlePreviousRating(bool isUpdated);
    void HandleRating(bool isUpdated, bool isOfCurrent);
    void PlayKeptProgress();
    void HandleToLeagues(UIButton&);
    void HandleToPlayers(UIButton&);
    void HandleChest(const Text& chestId);
    void HandleProfile(const Text& playerId);
    void HandleOwnRowVisibility(bool isVisible, int row);
    void HandlePromotionEnded();

    Ref<Client::Services> _services;    // none before Setup and after Clear
    Subscriptions _subscriptions;
    Ref<Client::LeaguePlayerDataProvider> _playerDataProvider;
    Ref<Client::LeagueInfoDataProvider> _leagueDataProvider;
    Ref<LeaguePlayerCellMover> _mover;
    Ref<GameTimer> _leagueTimer;
    Handle<SoundBehaviour> _sound;
    std::string _leagueSource;

    bool _isPlayerLayout = false, _isCurrentLeague = true;
    Text _leagueId = "";
    std::int32_t _leagueVersion = -1;
    Handle<SceneObject> _objBlocker;
    Ref<Shared::Messages::LeagueChanges> _keptProgress;    // until the table comes
};

}    // namespace UISystem
