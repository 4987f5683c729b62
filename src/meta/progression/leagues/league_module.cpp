#include "meta/progression/leagues/league_module.h"

#include "model/configs/meta/leagues.h"
#include "model/progression/leagues.h"

namespace Client {

LeagueModule::LeagueModule(const Ref<Services>&) {}
LeagueModule::~LeagueModule() = default;

Ref<Shared::Messages::Configs::LeaguesConfig> LeagueModule::LeaguesConfig() const { return nullptr; }
LeagueModule::LeagueAppearanceState LeagueModule::LeagueAppearance() const { return LeagueAppearanceState::Closed; }
void LeagueModule::SetLeagueAppearance(LeagueAppearanceState) {}
void LeagueModule::CheckLeagues() {}
void LeagueModule::RequestLeagueInfo(const Text&, std::int32_t) {}
int LeagueModule::GetLeaguePlayerCount(const Text&, std::int32_t) const { return 0; }
Ref<LeagueModule::RatingSlot> LeagueModule::GetLeagueRatingSlotByIndex(const Text&, std::int32_t, int) const {
    return nullptr;
}
int LeagueModule::GetLeagueRatingSlotIndexForPlayerId(const Text&, std::int32_t, const Text&) const { return -1; }

}    // namespace Client
