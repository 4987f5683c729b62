#pragma once

#include "core_loop/services.h"
#include "match_rules/records/short_player_data.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

/// A player's profile. Show the window first, then say whose.
class ProfileMenuController : public BaseController {
public:
    using ShortPlayerData = Shared::Messages::Models::ShortPlayerData;

    ENUM_MEMBER(ProfileViewType, std::int32_t, ViewOnly, Changeable)
    ENUM_MEMBER(ProfileShowSource, std::int32_t, none = -1, mm, league, ingame, postmatch, journal)

    explicit ProfileMenuController(const Ref<Client::Services>& services);

    void ShowOwnProfile(ProfileShowSource source);    // here the player changes name and picture
    void ShowProfile(const Ref<ShortPlayerData>& card, ProfileShowSource source = ProfileShowSource::none);

private:
    const Ref<Client::Services> _services;
};

}    // namespace UISystem
