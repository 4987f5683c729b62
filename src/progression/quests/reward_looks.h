#pragma once

#include <string>

#include "common/services.h"
#include "engine/core/text.h"
#include "engine/render/picture.h"

namespace Shared::Messages::Entities::Templates {
struct ChestTemplate;
}

namespace Client {

/// How the lists show a thing that can be won.
struct RewardLook {
    std::string Title, Subtitle;
    Ref<Sprite> Icon;    // none for a kind that has no picture of its own
};

/// Groups look like what they give in the player's last room.
RewardLook LookOfReward(const Services& services, const Text& entityId);
Ref<Sprite> ChestIcon(const Services& services, const Text& chestId);
/// The chest that the player would get; none for what is no chest.
Ref<Shared::Messages::Entities::Templates::ChestTemplate> ChestOfReward(const Services& services, const Text& entityId);

/// Shows what is in the chest that a reward is; nothing for other rewards.
void ShowRewardInfo(const Ref<Services>& services, const Text& entityId);

}    // namespace Client
