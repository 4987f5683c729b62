#include "match_rules/records/short_player_data.h"

namespace Shared::Messages::Models {

ShortPlayerData::ShortPlayerData() { Rackspot = Make<PlayerRackspotState>(); }

}    // namespace Shared::Messages::Models

using namespace Shared::Messages::Models;
using Rack = ShortPlayerData::PlayerRackspotState;
using Inventory = ShortPlayerData::PlayerInventoryState;

RECORDS((ShortPlayerData), (Rack), (Rack::MatchBallState), (Inventory), (Inventory::InventoryEntryState),
        (ShortPlayerData::ShortPlayerDataStat), (PlayerBallsData))
