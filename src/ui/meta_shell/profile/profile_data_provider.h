#pragma once

#include <vector>

#include "foundation/state/subscriptions.h"
#include "match_rules/records/short_player_data.h"

namespace Client {
class PlayerData;
}

namespace Shared::Messages::Configs {
struct ProfileDataFallbackConfig;
}

namespace UISystem {

/// What a profile shows of a player.
struct PlayerProfileData {
    using ShortPlayerData = Shared::Messages::Models::ShortPlayerData;

    struct ItemInfo {
        Text TemplateID;
        std::int32_t Level = 1;
    };

    Text PlayerID, CurrentLeagueId = "";
    std::int32_t Rating = 0;
    double Charisma = 0;    // percent
    std::int64_t ProfileViews = 0;
    std::uint64_t EquipRate = 0, Silver = 0;
    std::vector<ItemInfo> Balls, Gears;
    Ref<ShortPlayerData::ShortPlayerDataStat> PlayerStats = Make<ShortPlayerData::ShortPlayerDataStat>();
};

/// Fills a profile: of the one who plays from his own data, of others from their cards. A card from the first days has
/// neither statistics nor gear; likely ones are made up, and stay the same for the run.
class PlayerProfileDataProvider : public Object, public PlayerProfileData {
public:
    explicit PlayerProfileDataProvider(const Ref<Client::PlayerData>& player) : _player(player) {}

    void Setup();                                    // the player's own profile; follows his name and picture
    void Setup(const Ref<ShortPlayerData>& card);    // anybody's
    void Clear() { _subscriptions.End(); }

    BindType<Text> Nick, AvatarID;
    PlayerProfileData& Shown = *this;    // all of it at once

private:
    void FillFrom(const ShortPlayerData& card);
    void MakeUp(const Shared::Messages::Configs::ProfileDataFallbackConfig& likely);
    void HandleNick(const Text& nick) { Nick.Set(nick); }
    void HandleAvatar(const Text& avatarId) { AvatarID.Set(avatarId); }

    const Ref<Client::PlayerData> _player;
    Subscriptions _subscriptions;
};

}    // namespace UISystem
