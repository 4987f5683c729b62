/*
 * Feeds the list of leagues from the configs. Init sorts the leagues and notes which one is the
 * player's; the index methods and UpdateCellAtIndex work from these two. It therefore has to run
 * before the list asks for rows.
 */
#include "progression/leagues/league_info_data_provider.h"

#include <algorithm>

#include "model/configs/find.h"
#include "model/configs/meta/leagues.h"
#include "network/data/entity_templates_holder.h"
#include "progression/leagues/league_info_cell.h"
#include "progression/leagues/league_module.h"

using namespace Shared::Messages::Configs;

namespace Client {

void LeagueInfoDataProvider::Init(const Text& playerLeagueId) {
    _currentPlayerLeagueId = playerLeagueId;
    const auto config = _services->Leagues->LeaguesConfig();
    // The highest Order lands in row 0, so leagues above the player's come before it. Without a
    // config the earlier list stays.
    if (config) _leagues = SortedBy(config->LeagueDescriptions, &LeagueDescription::Order, std::greater<>());
}

void LeagueInfoDataProvider::Clear() {
    _currentPlayerLeagueId = "";
    _leagues.clear();
}

int LeagueInfoDataProvider::GetPlayerCellIndex() const {
    const auto isHis = [this](const auto& league) { return league->Id == _currentPlayerLeagueId; };
    const auto found = std::ranges::find_if(_leagues, isHis);
    return found == _leagues.end() ? -1 : static_cast<int>(found - _leagues.begin());
}

int LeagueInfoDataProvider::GetTargetCellIndex() const {
    // Row 7 gives 5; row 1 gives -1 and so 0, as does a league that is not found.
    constexpr int RowsAbove = 2;    // what there is to reach
    return std::max(0, GetPlayerCellIndex() - RowsAbove);
}

void LeagueInfoDataProvider::UpdateCellAtIndex(UIScrollViewCell& cell, int row) {
    auto* info = dynamic_cast<UISystem::LeagueInfoCell*>(&cell);
    if (!info) return;
    const LeagueDescription& league = *_leagues.at(row);
    const auto look = _services->Templates->GetVisualLeagueData(league.Id);
    // Without visual data the id serves as the name. The last argument marks the row just before
    // the player's, the next league to reach: with the player in row 7 it is row 6.
    info->Setup(look ? look->name : league.Id,
                look ? EntityTemplatesHolder::GetPathToLeagueIcon(look->icon) : std::string(), league.CardsMultiplyer,
                league.Id == _currentPlayerLeagueId,
                row + 1 < GetCellsCount() && _leagues[row + 1]->Id == _currentPlayerLeagueId);
}

}    // namespace Client
