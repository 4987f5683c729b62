#pragma once

#include "common/services.h"
#include "engine/core/event.h"
#include "engine/core/text.h"
#include "ui/framework/lists/scroll_interfaces.h"

namespace Shared::Messages::Configs {
struct LeagueDescription;
}
namespace UISystem {
class LeaguePlayerCell;
}

namespace Client {

/// Fills a league's table: the players by place, with a row between them where a zone ends or begins. A zone that the
/// table does not reach has none.
class LeaguePlayerDataProvider : public Object, public IScrollViewDataSource, public IScrollViewDelegate {
public:
    explicit LeaguePlayerDataProvider(const Ref<Services>& services) : _services(services) {}

    void Init(const Text& leagueId, std::int32_t version);
    void Clear();

    // Rows of the list, by the index of a player in the table.
    int GetActualCellIndex(int playerIndex) const;
    int GetPlayerCellIndex() const;    // the player's own, or -1
    int GetTargetCellIndex() const;    // what to scroll to, so that the own row has some above it
    void SetupPlayerCell(UISystem::LeaguePlayerCell& cell) const;    // a copy of the player's own row

    /// Shows the table as it was before the player climbed from the one index to the other. Chests and numbers stay
    /// with their places.
    void MovePlayerCell(int movedFromIndex, int movedToIndex);
    void ResetMovedCell() { MovePlayerCell(-1, -1); }

    int GetCellsCount() override { return _totalCount; }
    Text GetCellTypeKeyForIndex(int row) override;
    void UpdateCellAtIndex(UISystem::UIScrollViewCell& cell, int row) override;
    std::optional<Vector2> GetCellSizeForIndex(UISystem::UIScrollViewCell&, int, Vector2) override { return {}; }
    void CellWillDraw(UISystem::UIScrollViewCell& cell) override;
    void CellWillHide(UISystem::UIScrollViewCell& cell) override;

    Event<const Text&> OnChestIconClicked;             // the chest's id
    Event<const Text&> OnProfileClicked;               // the player's id
    Event<bool, int> OnPlayerCellVisibilityChanged;    // of the own row, and which row it is

private:
    int OwnIndex() const;
    int PlayerIndexOf(int row) const;
    int GetModifiedPlayerIndex(int index) const;
    Text ChestForPosition(int position) const;
    std::string ChestIconPath(const Text& chestId) const;
    void HandleChest(const Text& chestId) { OnChestIconClicked.Raise(chestId); }
    void HandleProfile(const Text& playerId) { OnProfileClicked.Raise(playerId); }
    void HandleVisibility(UISystem::UIScrollViewCell& cell);

    const Ref<Services> _services;
    Ref<Shared::Messages::Configs::LeagueDescription> _league;
    Text _leagueId;
    std::int32_t _version = -1;
    int _playerCount = 0, _totalCount = 0;
    int _promotionZoneIndex = -1, _demotionZoneIndex = -1;    // rows, or -1
    int _movedFromIndex = -1, _movedToIndex = -1;
};

}    // namespace Client
