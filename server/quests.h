#pragma once

#include <cstdint>

#include "server/player.h"

namespace Shared::Messages {
struct QuestsChangedIndirectResponse;
}
namespace Shared::Messages::Quests {
struct QuestBase;
}
namespace Shared::Messages::Quests::Template {
enum class QuestStatAttributeLabel : std::int32_t;
}

namespace Server {

class World;

/// Ends what has expired and gives new quests in its place.
void RenewQuests(World& world, Player& player);

/// Something that quests count has happened.
void Count(Player& player, Shared::Messages::Quests::Template::QuestStatAttributeLabel what, std::int64_t amount);

/// Tells the client of progress that came by the way. Takes note of the counters when it is made.
class QuestWatch {
public:
    explicit QuestWatch(const Player& player);
    Ref<Shared::Messages::QuestsChangedIndirectResponse> Changes(const Player& player) const;    // none without any

private:
    std::map<std::string, std::int64_t> _progress;    // by quest id
};

}    // namespace Server
