/*
 * Numbers the kinds of player component in one union, so that a component held by its base can be
 * told apart by kind. The kinds are only named here, and their records are listed elsewhere with
 * this base.
 */
#include "match_rules/records/player_shared_component.h"

namespace Shared::Messages::CardRecommendations {
// Names are enough for the union below, which keeps this code free of the components' own headers.
struct PlayerSharedRecommendations;
}
namespace Shared::Messages::WheelOfFortune {
struct PlayerSharedWheelOfFortuneTickets;
}
namespace Shared::Messages::Models {
namespace Attributes {
struct PlayerAttributes;
}
struct PlayerSharedAdRewardLine;
struct PlayerSharedFameInfo;
struct PlayerSharedFeed;
struct PlayerSharedInfo;
struct PlayerSharedInventory;
struct PlayerSharedLeagues;
struct PlayerSharedPlacements;
struct PlayerSharedQuests;
struct PlayerSharedRewardLine;
struct PlayerSharedRooms;
struct PlayerSharedSpecialOffers;
struct PlayerSharedStat;
struct PlayerSharedState;
struct PlayerSharedWallet;
struct PlayerSharedWinChests;
}    // namespace Shared::Messages::Models

using namespace Shared::Messages;
using namespace Shared::Messages::Models;

// The base is listed without a parent. In the union below, a new kind needs a number of its own;
// reusing or shifting one changes which component that number means.
RECORDS((IPlayerSharedComponent))
UNION(IPlayerSharedComponent, (0, PlayerSharedInfo), (1, PlayerSharedInventory), (2, PlayerSharedStat),
      (3, PlayerSharedQuests), (4, PlayerSharedRooms), (5, PlayerSharedWallet), (6, PlayerSharedState),
      (7, Attributes::PlayerAttributes), (8, PlayerSharedRewardLine), (9, PlayerSharedSpecialOffers),
      (10, WheelOfFortune::PlayerSharedWheelOfFortuneTickets), (11, CardRecommendations::PlayerSharedRecommendations),
      (12, PlayerSharedLeagues), (13, PlayerSharedFeed), (14, PlayerSharedPlacements), (15, PlayerSharedAdRewardLine),
      (16, PlayerSharedWinChests), (17, PlayerSharedFameInfo))
