/*
 * Serves a league's table to the scroll view as data source and delegate. Init must come first: it
 * reads the league and works out which rows are zone borders, and the other methods convert
 * between rows and player indices from that. Three countings meet here: rows include the borders,
 * player indices start at 0 without them, and shown positions start at 1. Clicks and visibility
 * changes of the cells are passed on through the provider's own events.
 */
#include "progression/leagues/league_player_data_provider.h"

#include <algorithm>

#include "match_rules/records/short_player_data.h"
#include "model/configs/find.h"
#include "model/configs/meta/leagues.h"
#include "model/entities/item_templates.h"
#include "model/progression/leagues.h"
#include "network/data/entity_templates_holder.h"
#include "player/player_data.h"
#include "progression/leagues/league_module.h"
#include "progression/leagues/league_player_cell.h"
#include "progression/leagues/league_zone_cell.h"

using namespace Shared::Messages::Configs;
using UISystem::LeaguePlayerCell;
using UISystem::LeagueZoneCell;

namespace Client {

void LeaguePlayerDataProvider::Init(const Text& leagueId, std::int32_t version) {
    const LeagueModule& module = *_services->Leagues;
    _leagueId = leagueId;
    _version = version;
    const auto config = module.LeaguesConfig();
    _league = config ? config->GetById(leagueId) : nullptr;
    ResetMovedCell();
    _playerCount = module.GetLeaguePlayerCount(leagueId, version);

    // A border lies in the table when there are players on both sides of it.
    const auto borderAt = [this](std::int32_t range) { return range >= 0 && range < _playerCount ? range : -1; };
    _promotionZoneIndex = _league ? borderAt(_league->PromotionRange) : -1;
    _demotionZoneIndex = _league ? borderAt(_league->DemotionRange) : -1;
    // The border's index becomes a row here, one lower because of the promotion border above it.
    // With 30 players and ranges 10 and 25, the borders are rows 10 and 26 and the table has 32
    // rows.
    if (_promotionZoneIndex >= 0 && _demotionZoneIndex >= 0) ++_demotionZoneIndex;
    _totalCount = _playerCount + (_promotionZoneIndex >= 0) + (_demotionZoneIndex >= 0);
}

void LeaguePlayerDataProvider::Clear() {
    ResetMovedCell();
    _promotionZoneIndex = _demotionZoneIndex = -1;
    _playerCount = _totalCount = 0;
    _league = nullptr;
}

// ---- Rows and players ----

int LeaguePlayerDataProvider::GetActualCellIndex(int playerIndex) const {
    int row = playerIndex;
    if (_promotionZoneIndex >= 0 && row >= _promotionZoneIndex) ++row;
    // This tests the row already shifted by the promotion border, so the order of the two lines
    // matters. With borders at 10 and 26, player 25 goes to 26 and then to 27.
    if (_demotionZoneIndex >= 0 && row >= _demotionZoneIndex) ++row;
    return row;
}

int LeaguePlayerDataProvider::PlayerIndexOf(int row) const {
    // The reverse of GetActualCellIndex: with borders at 10 and 26, row 27 is player 25. It is
    // meant for player rows; a border row gives the index of the player below it.
    return row - (_promotionZoneIndex >= 0 && row > _promotionZoneIndex) -
           (_demotionZoneIndex >= 0 && row > _demotionZoneIndex);
}

int LeaguePlayerDataProvider::OwnIndex() const {
    return _services->Leagues->GetLeagueRatingSlotIndexForPlayerId(_leagueId, _version,
                                                                   _services->Player->PlayerId.Get());
}

int LeaguePlayerDataProvider::GetPlayerCellIndex() const {
    const int index = OwnIndex();
    return index < 0 ? -1 : GetActualCellIndex(index);
}

int LeaguePlayerDataProvider::GetTargetCellIndex() const {
    constexpr int RowsAbove = 3;
    // Own row 12 gives 9, and row 2 gives 0, as does a player who is not in the table. The inner
    // max keeps the upper bound from falling below the lower one when the table is empty, which
    // std::clamp does not allow.
    return std::clamp(GetPlayerCellIndex() - RowsAbove, 0, std::max(0, _totalCount - 1));
}

void LeaguePlayerDataProvider::MovePlayerCell(int movedFromIndex, int movedToIndex) {
    _movedFromIndex = movedFromIndex;
    _movedToIndex = movedToIndex;
}

/// Who stood at that place before the player's climb.
int LeaguePlayerDataProvider::GetModifiedPlayerIndex(int index) const {
    // From is where the league data holds the player, to is the place where he is to be shown.
    // With 2 and 5, place 5 shows the player held at 2, while places 2, 3 and 4 show those held at
    // 3, 4 and 5. A negative value on either side turns this off.
    const int from = _movedFromIndex, to = _movedToIndex;
    if (from < 0 || to < 0) return index;
    if (index == to) return from;
    if (index >= from && index < to) return index + 1;
    if (index > to && index <= from) return index - 1;
    return index;
}

// ---- What the cells show ----

Text LeaguePlayerDataProvider::GetCellTypeKeyForIndex(int row) {
    return row == _promotionZoneIndex || row == _demotionZoneIndex ? "PlayerZone" : "Player";
}

void LeaguePlayerDataProvider::UpdateCellAtIndex(UIScrollViewCell& cell, int row) {
    if (auto* zone = dynamic_cast<LeagueZoneCell*>(&cell))
        return row == _promotionZoneIndex ? zone->SetupPromotion() : zone->SetupDemotion();
    auto* player = dynamic_cast<LeaguePlayerCell*>(&cell);
    if (!player) return;

    using Zone = LeaguePlayerCell::Zone;
    const int index = PlayerIndexOf(row);
    LeaguePlayerCell::Content content;
    // Only the slot follows the moved order; position, chest and zone below come from the place
    // itself.
    content.Slot = _services->Leagues->GetLeagueRatingSlotByIndex(_leagueId, _version, GetModifiedPlayerIndex(index));
    content.Position = index + 1;
    content.ChestId = ChestForPosition(content.Position);
    content.ChestIconPath = ChestIconPath(content.ChestId);
    content.IsPlayer =
        content.Slot && content.Slot->Profile && content.Slot->Profile->PlayerId == _services->Player->PlayerId.Get();
    if (_league && index < _league->PromotionRange) content.InZone = Zone::Promotion;
    // A negative range means no zone. The promotion test fails by itself then, but this one would
    // put every row in the zone without the extra check. With ranges 10 and 25, index 9 rises, 10
    // to 24 stay and 25 falls.
    if (_league && _league->DemotionRange >= 0 && index >= _league->DemotionRange) content.InZone = Zone::Demotion;
    content.IsFirst = index == 0;
    content.IsLast = index + 1 == _playerCount;
    player->Setup(content);
}

void LeaguePlayerDataProvider::SetupPlayerCell(LeaguePlayerCell& cell) const {
    const int index = OwnIndex();
    if (index < 0) return;
    LeaguePlayerCell::Content content;
    // Taken by the own index directly, so this copy shows the place in the league data even while
    // MovePlayerCell has the table altered.
    content.Slot = _services->Leagues->GetLeagueRatingSlotByIndex(_leagueId, _version, index);
    content.Position = index + 1;
    content.ChestId = ChestForPosition(content.Position);
    content.ChestIconPath = ChestIconPath(content.ChestId);
    content.IsPlayer = true;
    cell.Setup(content);
}

Text LeaguePlayerDataProvider::ChestForPosition(int position) const {
    // The reward id found for the position picks a row of the league's rewards, and the first
    // reward in it is the chest. Without a league, a row or rewards the id is empty.
    const auto band =
        _league ? FindRow(_league->LeagueRewards.OrEmpty(), &LeagueRewards::Id, _league->GetRewardId(position))
                : nullptr;
    return band && !band->Rewards.IsBlank() ? band->Rewards[0]->EntityId : Text("");
}

std::string LeaguePlayerDataProvider::ChestIconPath(const Text& chestId) const {
    const EntityTemplatesHolder& templates = *_services->Templates;
    // The id names a group; the player's last unlocked room decides which chest of it gives the
    // icon.
    const auto look =
        templates.GetVisualChestData(templates.GetChestFromGroup(chestId, _services->Player->LastUnlockerRoomId.Get()));
    return look ? EntityTemplatesHolder::GetPathToChestIcon(look->Icon) : "";
}

// ---- What the player does with them ----

void LeaguePlayerDataProvider::CellWillDraw(UIScrollViewCell& cell) {
    auto* player = dynamic_cast<LeaguePlayerCell*>(&cell);
    if (!player) return;
    player->OnChestIconClicked.Attach(Bind<&LeaguePlayerDataProvider::HandleChest>(this));
    player->OnProfileClicked.Attach(Bind<&LeaguePlayerDataProvider::HandleProfile>(this));
    player->OnVisibilityChanged().Attach(Bind<&LeaguePlayerDataProvider::HandleVisibility>(this));
}

void LeaguePlayerDataProvider::CellWillHide(UIScrollViewCell& cell) {
    auto* player = dynamic_cast<LeaguePlayerCell*>(&cell);
    if (!player) return;
    // The two click events lose all their handlers, but the visibility event only the one attached
    // in CellWillDraw.
    player->OnChestIconClicked.Clear();
    player->OnProfileClicked.Clear();
    player->OnVisibilityChanged().Detach(Bind<&LeaguePlayerDataProvider::HandleVisibility>(this));
}

void LeaguePlayerDataProvider::HandleVisibility(UIScrollViewCell& cell) {
    // The cast to a reference throws on another cell type, so this handler belongs on player cells
    // only, as CellWillDraw ensures.
    const auto& player = dynamic_cast<LeaguePlayerCell&>(cell);
    if (player.PlayerId == _services->Player->PlayerId.Get())
        OnPlayerCellVisibilityChanged.Raise(cell.IsVisible(), GetPlayerCellIndex());
}

}    // namespace Client
