#include "server/drops.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "match_rules/records/player_components.h"
#include "match_rules/records/player_shared_fame_info.h"
#include "model/configs/match/pve_levels.h"
#include "model/configs/meta/leagues.h"
#include "model/entities/chest_templates.h"
#include "model/entities/items.h"
#include "model/progression/fame.h"
#include "model/progression/leagues.h"
#include "model/progression/sponsors.h"
#include "server/inventory.h"
#include "server/world.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Models;

namespace Server {
namespace {

using Rows = std::vector<Ref<DropItemInfo>>;

template <class Value>
Value SumOf(const auto& rows, EntityRarity rarity) {
    Value sum = 0;
    for (const auto& row : rows)
        if (row->Rarity == rarity) sum += row->Value;
    return sum;
}

/// Takes one row by weight: with that chance of an item that the player has not got, else of one that the player
/// has, as far as there are such.
Text Draw(World& world, const PlayerSharedInventory& inventory, Rows& rows, float newChance) {
    const bool isNew = std::bernoulli_distribution(newChance)(world.Random);
    auto end = std::partition(rows.begin(), rows.end(),
                              [&](const auto& row) { return bool(inventory.GetArsenalItem(row->EntityId)) != isNew; });
    if (end == rows.begin()) end = rows.end();
    std::vector<double> weights;
    for (auto row = rows.begin(); row != end; ++row) weights.push_back((*row)->Weight);
    const auto drawn = rows.begin() + std::discrete_distribution<int>(weights.begin(), weights.end())(world.Random);
    const Text id = (*drawn)->EntityId;
    rows.erase(drawn);
    return id;
}

}    // namespace

Bonus BonusOf(const World& world, Player& player) {
    Bonus bonus;
    const auto& league = player.Get<PlayerSharedLeagues>().CurrentLeagueInfo;
    const auto description = league ? world.Get<Configs::LeaguesConfig>().GetById(league->LeagueId) : nullptr;
    if (description) bonus.Cards += description->CardsMultiplyer;

    const auto fame = player.Get<PlayerSharedFameInfo>().GetCurrent();
    const auto sponsor = fame ? world.Get<Configs::SponsorsConfig>().GetSponsor(fame->SelectedSponsor) : nullptr;
    if (!sponsor) return bonus;
    for (const auto& offered : sponsor->Bonuses) {
        const bool isCards = offered->SponsorBonusType == Sponsors::SponsorBonusType::CardMultiplier;
        (isCards ? bonus.Cards : bonus.NewCardChance) += offered->Value;
    }
    return bonus;
}

Contents Open(World& world, Player& player, const Templates::IRandomRarityPack& pack, const Bonus& bonus) {
    const auto& inventory = player.Get<PlayerSharedInventory>();
    Contents contents;
    for (const EntityRarity rarity : Engine::EnumValues<EntityRarity>()) {
        Rows rows;
        for (const auto& row : pack.RarityDropTable)
            if (row->Rarity == rarity && row->Weight > 0) rows.push_back(row);
        const auto canGrow = [&](const auto& row) { return CanGrow(world, player, row->EntityId); };
        if (std::ranges::any_of(rows, canGrow)) std::erase_if(rows, std::not_fn(canGrow));
        auto cards = static_cast<std::size_t>(std::lround(pack.GetCardsCountByRarity(rarity) * (1 + bonus.Cards)));
        std::size_t items = std::max<std::size_t>(1, SumOf<std::uint32_t>(pack.RarityUniques, rarity));
        const float newChance = std::clamp(SumOf<float>(pack.RarityChances, rarity) + bonus.NewCardChance, 0.0f, 1.0f);

        // Each item gets about its share of the cards, and at least one.
        for (items = std::min({items, cards, rows.size()}); items > 0; --items) {
            const std::size_t most = std::min(cards - items + 1, std::max<std::size_t>(1, cards * 2 / items - 1));
            const std::size_t share =
                items == 1 ? cards : std::uniform_int_distribution<std::size_t>(1, most)(world.Random);
            const Text id = Draw(world, inventory, rows, newChance);
            const bool isNew = !inventory.GetArsenalItem(id);
            const auto given = Give(world, player, id, static_cast<std::uint32_t>(share));
            cards -= share;
            if (const auto silver = given.As<SilverPackItem>()) {
                contents.Silver += silver->SilverAmount;
                continue;
            }
            if (isNew) contents.NewItems.Add(id);
            contents.Items.Set(id, static_cast<std::uint32_t>(share));
        }
    }
    return contents;
}

}    // namespace Server
