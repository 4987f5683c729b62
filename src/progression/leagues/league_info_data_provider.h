/*
 * A league list's data source and delegate in one object: the number of cells comes straight from
 * _leagues, and one type key serves for each row. Init takes the id of the player's league.
 */
#pragma once

#include <vector>

#include "common/services.h"
#include "engine/core/text.h"
#include "ui/framework/lists/scroll_interfaces.h"

namespace Shared::Messages::Configs {
struct LeagueDescription;
}

namespace Client {

/// Fills the list of all leagues, the highest on top.
class LeagueInfoDataProvider : public Object, public IScrollViewDataSource, public IScrollViewDelegate {
public:
    explicit LeagueInfoDataProvider(const Ref<Services>& services) : _services(services) {}

    void Init(const Text& playerLeagueId);
    void Clear();

    int GetPlayerCellIndex() const;    // of the player's league, or -1
    int GetTargetCellIndex() const;    // what to scroll to

    // The list is as long as the vector, so without leagues it has no cells.
    int GetCellsCount() override { return static_cast<int>(_leagues.size()); }
    Text GetCellTypeKeyForIndex(int) override { return "Info"; }
    void UpdateCellAtIndex(UISystem::UIScrollViewCell& cell, int row) override;
    // The empty optional gives no size for a cell, whatever its row.
    std::optional<Vector2> GetCellSizeForIndex(UISystem::UIScrollViewCell&, int, Vector2) override { return {}; }

private:
    const Ref<Services> _services;
    std::vector<Ref<Shared::Messages::Configs::LeagueDescription>> _leagues;
    Text _currentPlayerLeagueId = "";
};

}    // namespace Client
