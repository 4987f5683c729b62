#include "meta/progression/leagues/league_page.h"

namespace UISystem {

LeagueMenuController::LeagueMenuController(const Ref<Client::Services>& services) : _services(services) {}
LeagueMenuController::~LeagueMenuController() = default;

}    // namespace UISystem
