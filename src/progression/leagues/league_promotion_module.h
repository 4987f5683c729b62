#pragma once

#include "common/services.h"
#include "engine/core/event.h"

namespace Shared::Messages::Leagues {
struct PromoteLeagueResponse;
}
namespace UISystem {
class BaseController;
class LeagueInfoPopupController;
class WaitingWindowController;
}    // namespace UISystem

namespace Client {

/// Plays the end of a league season that the player has finished well, a window after another: the final table, his
/// chest, the new league, and that league in the list of all. Made anew with each visit of the menu.
class LeaguePromotionModule : public Object {
public:
    explicit LeaguePromotionModule(const Ref<Services>& services) : _services(services) {}

    bool ShouldShowLeaguePromotion() const;
    void ShowLeaguePromotion();
    void TestShowLeaguePromotion();    // with a made-up chest, without the server

    Event<> OnLeaguePromotionEnded;    // also when the server refuses

private:
    using Window = const Ref<UISystem::BaseController>&;

    bool HasStayedAtTheTop() const;
    void HandleLeaguePromotionResponse(const Ref<Shared::Messages::Leagues::PromoteLeagueResponse>& answer);
    void AskAgain();    // the answer may have gone down with the connection
    void StopWaiting();
    void ShowFinalTable(const Ref<Shared::Messages::Leagues::PromoteLeagueResponse>& answer);
    void ShowChest(Window);
    void ShowNewLeague(Window);
    void ShowPromotedLeague(Window);
    void End(Window);
    void ShowNext(const Ref<UISystem::BaseController>& window, const Callback<Window>& next);
    void StopFollowing();

    const Ref<Services> _services;
    Ref<UISystem::WaitingWindowController> _waitingWindow;
    Ref<UISystem::LeagueInfoPopupController> _leagueInfoPopup;
    Ref<Shared::Messages::Leagues::PromoteLeagueResponse> _promoteResponse;
    Ref<UISystem::BaseController> _shown;
    Callback<Window> _next;    // when that closes
};

}    // namespace Client
