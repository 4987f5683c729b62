#pragma once

#include <vector>

#include "core_loop/services.h"
#include "foundation/state/bind_type.h"
#include "match_rules/records/short_player_data.h"

namespace UISystem {

/// All that a profile shows of a player: of the one who plays from his own data, of others from their cards. A card
/// from the first days has neither statistics nor gear; likely ones are made up, and stay the same for the run.
class PlayerProfileDataProvider : public Object {
public:
    using ShortPlayerData = Shared::Messages::Models::ShortPlayerData;

    struct ItemInfo {
        Text TemplateID;
        std::int32_t Level = 1;
    };

    explicit PlayerProfileDataProvider(const Ref<Client::Services>& services);

    void Setup();                                    // the player's own profile
    void Setup(const Ref<ShortPlayerData>& card);    // anybody's
    void Clear();                                    // no longer follows the player's own name and picture

    BindType<Text> Nick, AvatarID;
    Text PlayerID, CurrentLeagueId;
    std::int32_t Rating = 0;
    double Charisma = 0;    // percent
    std::int64_t ProfileViews = 0;
    std::uint64_t EquipRate = 0, Silver = 0;
    std::vector<ItemInfo> Balls, Gears;
    Ref<ShortPlayerData::ShortPlayerDataStat> PlayerStats;

private:
    const Ref<Client::Services> _services;
};

}    // namespace UISystem
