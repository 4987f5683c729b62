/*
 * Decides whether the end of a season is to be shown, asks the server for the promotion, and then
 * leads through a chain of windows. ShowNext is the link: each window's closing calls the method
 * that shows the next, from ShowFinalTable through ShowChest, ShowNewLeague and ShowPromotedLeague
 * to End. The server's answer and the table's popup are kept as members until End, because later
 * steps need them. OnLeaguePromotionEnded is raised after the chain or on an error answer.
 */
#include "progression/leagues/league_promotion_module.h"

#include "integrations/track.h"
#include "match_rules/records/player_components.h"
#include "model/configs/meta/leagues.h"
#include "model/entities/consumables.h"
#include "model/progression/leagues.h"
#include "network/data/entity_templates_holder.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "progression/leagues/league_info_popup.h"
#include "progression/leagues/league_module.h"
#include "progression/leagues/new_league_popup.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/waiting_window.h"
#include "ui/store/chests/chest_open_window.h"

using namespace Shared::Messages::Leagues;
using Shared::Messages::Configs::LeagueDescription;
using Shared::Messages::Entities::ChestItem;

namespace Client {

namespace {

struct Seasons {
    Ref<LeagueDescription> Current, Previous;    // none when the configs do not know the league
    Ref<LeagueInfo> Result;                      // of the previous one
};

Seasons SeasonsOf(const Services& services) {
    const auto leagues = services.Player->Leagues.Get();
    const auto config = services.Leagues->LeaguesConfig();
    // Either all the data is there or the whole result is empty. So where Previous is set, Result
    // is set too, and ShouldShowLeaguePromotion can read it without a check of its own.
    if (!leagues || !config || !leagues->CurrentLeagueInfo || !leagues->PreviousLeagueInfo) return {};
    return {config->GetById(leagues->CurrentLeagueInfo->LeagueId),
            config->GetById(leagues->PreviousLeagueInfo->LeagueId), leagues->PreviousLeagueInfo};
}

}    // namespace

/// From there nobody rises.
bool LeaguePromotionModule::HasStayedAtTheTop() const {
    const Seasons seasons = SeasonsOf(*_services);
    return seasons.Current && seasons.Previous && seasons.Current->Order == seasons.Previous->Order &&
           seasons.Current->PromotionRange < 0;
}

bool LeaguePromotionModule::ShouldShowLeaguePromotion() const {
    const Seasons seasons = SeasonsOf(*_services);
    if (!seasons.Current || !seasons.Previous || !seasons.Result->Reward || seasons.Result->Reward->Claimed)
        return false;
    // A rise from order 2 to 3 is shown. Staying at 2 is shown only if that league has no
    // promotion range, and a fall is not shown.
    return seasons.Current->Order > seasons.Previous->Order || HasStayedAtTheTop();
}

// ---- Asking the server ----

void LeaguePromotionModule::ShowLeaguePromotion() {
    // The handler is in place before the request goes out. A new login sends the request again
    // while the wait lasts.
    _services->Network->RegisterHandler(Bind<&LeaguePromotionModule::HandleLeaguePromotionResponse>(this));
    _services->Network->OnLogin.Attach(Bind<&LeaguePromotionModule::AskAgain>(this));
    AskAgain();
    _waitingWindow = Make<UISystem::WaitingWindowController>();
    WindowsPool::Instance().ShowWindow(_waitingWindow, WindowLayer::System);
}

void LeaguePromotionModule::StopWaiting() {
    // More than one request may have been sent by now. With the handler removed, a further answer
    // does not start the windows a second time.
    _services->Network->UnRegisterHandler(Bind<&LeaguePromotionModule::HandleLeaguePromotionResponse>(this));
    _services->Network->OnLogin.Detach(Bind<&LeaguePromotionModule::AskAgain>(this));
    WindowsPool::Instance().HideWindow(std::exchange(_waitingWindow, nullptr));
}

void LeaguePromotionModule::AskAgain() { _services->Network->Send(Make<PromoteLeagueRequest>()); }

void LeaguePromotionModule::HandleLeaguePromotionResponse(const Ref<PromoteLeagueResponse>& answer) {
    StopWaiting();
    if (!answer->Error) return ShowFinalTable(answer);
    LogError("leagues", "the end of the season is not shown: ", answer->Error->Type, " ", answer->Error->Message);
    // Raised on failure as well, so whoever waits for the end can go on.
    OnLeaguePromotionEnded.Raise();
}

void LeaguePromotionModule::TestShowLeaguePromotion() {
    const auto chest = Make<ChestItem>();
    chest->Silver = 1400;
    chest->Items = Map<Text, std::uint32_t>::Empty();
    chest->NewItems.Edit();
    chest->TemplateId = "season_pass_common_chest_room_1";
    const auto answer = Make<PromoteLeagueResponse>();
    answer->RequestId = -1;
    answer->Rewards = {chest};
    // Joins the chain after the server's part, so there is no handler to remove and no waiting
    // window to hide.
    ShowFinalTable(answer);
}

// ---- A window after another ----

void LeaguePromotionModule::ShowNext(const Ref<UISystem::BaseController>& window, const Callback<Window>& next) {
    // The former window is let go before the new one is followed. Otherwise ShowChest, attached
    // when the table first showed, would run again when the table closes for the second time.
    StopFollowing();
    _shown = window;
    // Kept because StopFollowing must detach the same callback that is attached here.
    _next = next;
    window->OnWindowHide().Attach(next);
    WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
    // Such a window would never report its closing, so the chain is carried on by hand.
    if (!window->IsActive()) next(window);    // it has no view
}

/// The table's window comes twice, and goes on to something else each time.
void LeaguePromotionModule::StopFollowing() {
    if (_shown) _shown->OnWindowHide().Detach(_next);
    _shown = nullptr;
}

void LeaguePromotionModule::ShowFinalTable(const Ref<PromoteLeagueResponse>& answer) {
    _promoteResponse = answer;
    Track(*_services, "leagues_show_newleague_popup");
    _leagueInfoPopup = Make<UISystem::LeagueInfoPopupController>(_services->Without(&Services::Journal));
    ShowNext(_leagueInfoPopup, Bind<&LeaguePromotionModule::ShowChest>(this));
    // The popup has two layouts and is told which one after it has been shown; ShowPromotedLeague
    // does the same with the other.
    _leagueInfoPopup->ShowPreviousLeagueLayout();
}

void LeaguePromotionModule::ShowChest(Window window) {
    const auto& rewards = _promoteResponse->Rewards.OrEmpty();
    // Only the first reward counts. An empty list, or a first reward that is not a chest, leads
    // straight to the new league.
    const auto chest = rewards.empty() ? nullptr : rewards.front().As<ChestItem>();
    if (!chest) return ShowNewLeague(window);
    ShowNext(Make<UISystem::ChestOpenWindowController>(_services, chest, "league"),
             Bind<&LeaguePromotionModule::ShowNewLeague>(this));
}

void LeaguePromotionModule::ShowNewLeague(Window window) {
    const auto leagues = _services->Player->Leagues.Get();
    const auto look = leagues && leagues->CurrentLeagueInfo
                          ? _services->Templates->GetVisualLeagueData(leagues->CurrentLeagueInfo->LeagueId)
                          : nullptr;
    // Without a new league to announce, or without pictures for it, the popup is left out and the
    // chain goes on to the list of leagues.
    if (HasStayedAtTheTop() || !look) return ShowPromotedLeague(window);
    const auto popup = Make<UISystem::NewLeaguePopupController>();
    popup->SetLeagueIcon(*look);
    ShowNext(popup, Bind<&LeaguePromotionModule::ShowPromotedLeague>(this));
}

void LeaguePromotionModule::ShowPromotedLeague(Window) {
    ShowNext(_leagueInfoPopup, Bind<&LeaguePromotionModule::End>(this));
    _leagueInfoPopup->ShowLeaguePromotion();
}

void LeaguePromotionModule::End(Window) {
    // The module lets go of the window, the popup and the answer before the event, so listeners
    // find it idle.
    StopFollowing();
    _leagueInfoPopup = nullptr;
    _promoteResponse = nullptr;
    OnLeaguePromotionEnded.Raise();
}

}    // namespace Client
