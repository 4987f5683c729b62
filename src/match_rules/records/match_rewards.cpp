/*
 * Lists the two reward records for registration; there is no logic here.
 */
#include "match_rules/records/match_rewards.h"

using namespace Shared::Messages::Models;

RECORDS((MatchRewardsData), (OpponentRewardsData))
