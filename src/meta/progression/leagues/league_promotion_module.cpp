#include "meta/progression/leagues/league_promotion_module.h"

namespace Client {

bool LeaguePromotionModule::ShouldShowLeaguePromotion() const { return false; }
void LeaguePromotionModule::ShowLeaguePromotion() {}
void LeaguePromotionModule::TestShowLeaguePromotion() {}

}    // namespace Client
