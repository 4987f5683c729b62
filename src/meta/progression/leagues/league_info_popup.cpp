#include "meta/progression/leagues/league_info_popup.h"

namespace UISystem {

LeagueInfoPopupController::LeagueInfoPopupController(const Ref<Client::Services>& services) : _services(services) {}
LeagueInfoPopupController::~LeagueInfoPopupController() = default;

void LeagueInfoPopupController::RunPlayerProgress(const Ref<Shared::Messages::LeagueChanges>&) {}
void LeagueInfoPopupController::ShowPreviousLeagueLayout() {}
void LeagueInfoPopupController::ShowLeaguePromotion() {}

}    // namespace UISystem
