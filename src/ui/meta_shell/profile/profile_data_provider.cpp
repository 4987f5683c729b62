#include "ui/meta_shell/profile/profile_data_provider.h"

namespace UISystem {

PlayerProfileDataProvider::PlayerProfileDataProvider(const Ref<Client::Services>& services)
    : PlayerStats(Make<ShortPlayerData::ShortPlayerDataStat>()), _services(services) {}
void PlayerProfileDataProvider::Setup() {}
void PlayerProfileDataProvider::Setup(const Ref<ShortPlayerData>&) {}
void PlayerProfileDataProvider::Clear() {}

}    // namespace UISystem
