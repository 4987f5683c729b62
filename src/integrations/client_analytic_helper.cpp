/*
 * Adds the player's state to an event: identity, balances, progress, league, items and season
 * pass. FillBaseAnalyticParams first follows the references from the player down to the single
 * records, testing each for null, and then adds its keys from these locals. Where a record is
 * missing a default is sent, so an event has the same keys before and after the player's data has
 * arrived. The fame level is worked out from the followers with a config that is fetched when
 * first needed.
 */
#include "integrations/client_analytic_helper.h"

#include "foundation/util/format.h"
#include "foundation/util/time_helper.h"
#include "match_rules/records/player_components.h"
#include "model/configs/match/fame_levels.h"
#include "model/economy/season_pass.h"
#include "model/progression/leagues.h"
#include "modules/tutorial_module.h"
#include "network/data/config_system.h"
#include "player/player_data.h"

using namespace Shared::Messages;

namespace Client {
namespace {

// Pads day and month to two digits and the year to four, so day 7 of month 3 begins with "07.03.".
std::string FormatDate(std::int32_t timestamp) {
    const DateTime date = TimeHelper::FromUnixTimestamp(timestamp);
    return Format("{0:00}.{1:00}.{2:0000}", date.Day(), date.Month(), date.Year());
}

}    // namespace

ClientAnalyticHelper::ClientAnalyticHelper(const Ref<PlayerData>& player, const Ref<Tutorial::TutorialModule>& tutorial)
    : _playerData(player), _tutorial(tutorial) {}

void ClientAnalyticHelper::FillBaseAnalyticParams(AnalyticData& data) {
    // Each local below is null when the one it hangs on is null. The keys further down therefore
    // test only the nearest record and not the whole chain.
    const PlayerData* player = _playerData.Get();
    const Ref<Models::PlayerSharedStat> stats = player ? player->Stats.Value() : nullptr;
    const auto shortStats = stats ? stats->ShortStat : nullptr;
    const Ref<Models::PlayerSharedLeagues> leagues = player ? player->Leagues.Value() : nullptr;
    const auto league = leagues ? leagues->CurrentLeagueInfo : nullptr;
    const auto offers = player ? player->SpecialOffersData.SpecialOffers : nullptr;
    // Without a tutorial module the player counts as not having reached stage Six.
    const bool isCounting = _tutorial && _tutorial->CurrentTutorialStage() >= Tutorial::TutorialStage::Six;
    const auto rewardLine = player ? player->RewardLine.Get() : nullptr;
    const auto season = rewardLine ? rewardLine->CurrentSeason : nullptr;
    const std::int64_t followers = shortStats ? shortStats->Followers : 0;

    // The defaults differ by key. The ID, the rating, the league position and the collected items
    // use -1, which tells "not known" from a real zero; the balances use 0, so there the two look
    // alike.
    data.Add("player_id", player ? player->PlayerId.Value() : "-1");
    data.Add("rating", player ? player->Rating.Value() : -1);
    data.Add("soft_balance", player ? player->CurrenrySilver.Value() : 0);
    data.Add("hard_balance", player ? player->CurrenryGold.Value() : 0);
    data.Add("cur_room", player ? player->LastUnlockerRoomId.Value() : 1);
    data.Add("status", stats ? stats->Status : Models::Status::NonPaying);
    data.Add("fame_lvl", shortStats ? FameLevelOf(followers) : 0);
    data.Add("winrate", shortStats ? shortStats->WinRate : 0.0f);
    // Three cases: 0 without statistics, -1 before tutorial stage Six, and the real total from
    // then on. A player with 12 matches in an earlier stage is sent as -1.
    data.Add("games", !shortStats ? 0 : isCounting ? std::int64_t(shortStats->TotalMatches) : -1);
    data.Add("date_of_join", stats ? FormatDate(stats->DateOfJoin) : "-");
    data.Add("cur_league", league ? league->LeagueId : "");
    data.Add("cur_league_position", league ? league->Place : -1);
    data.Add("cur_equipRate", player ? player->PlayerItemStats.EquipRate.Value() : 0);
    data.Add("cur_charisma", player ? player->PlayerItemStats.Charisma.Value() : 0.0f);
    data.Add("cur_profileViews", player ? player->ProfileViewCount.Value() : 0);
    data.Add("cur_rfm_segment", offers ? offers->TierLetters : "");
    data.Add("cur_followers", followers);
    // False without a season too, just as for a season whose paid line is still locked.
    data.Add("spass_status", season && season->PaidRewardLineUnlocked);
    data.Add("collected_common_items", shortStats ? shortStats->EarnedCommonItems : -1);
    data.Add("collected_rare_items", shortStats ? shortStats->EarnedRareItems : -1);
    data.Add("collected_epic_items", shortStats ? shortStats->EarnedEpicItems : -1);
    data.Add("collected_balls_items", player ? std::int64_t(player->PlayerInventory.OwnedBalls) : -1);
    data.Add("collected_gear_items", player ? std::int64_t(player->PlayerInventory.OwnedGears) : -1);
    data.Add("interstitial_disable_status", player && player->AdsDisabled.Value());
    data.Add("lt_day", stats ? TimeHelper::NowDaysFrom(stats->DateOfJoin) : 0);
}

// While the config is missing the level is 0 and the next event asks for it again; once found it
// is kept. A follower count for which the config has no level gives 0 as well.
std::int32_t ClientAnalyticHelper::FameLevelOf(std::int64_t followers) {
    // The first events come before the first configs.
    if (!_fameLevels) _fameLevels = ConfigLocator::GetConfig<Configs::FameLevelConfig>("FameLevelConfig");
    const auto level = _fameLevels ? _fameLevels->GetFameLevel(followers) : nullptr;
    return level ? level->Id : 0;
}

}    // namespace Client
