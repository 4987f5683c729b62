#include "server/inventory.h"

#include <algorithm>

#include "match_rules/records/player_components.h"
#include "model/configs/template_configs.h"
#include "model/entities/consumables.h"
#include "model/entities/items.h"
#include "model/entities/offers.h"
#include "model/progression/quest_templates.h"
#include "player_rules/purchases.h"
#include "server/drops.h"
#include "server/progress.h"
#include "server/quests.h"
#include "server/world.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Entities::Templates;
using namespace Shared::Messages::Models;
using Shared::Messages::Quests::Template::QuestStatAttributeLabel;

namespace Server {
namespace {

void CountCards(Player& player, const IEntityTemplate& item, std::uint32_t count) {
    const bool isBall = item.Type == EntityType::Ball;
    constexpr QuestStatAttributeLabel ByRarity[] = {
        QuestStatAttributeLabel::CommonCards, QuestStatAttributeLabel::RareCards, QuestStatAttributeLabel::EpicCards};
    Count(player, QuestStatAttributeLabel::Cards, count);
    Count(player, ByRarity[static_cast<int>(item.Rarity)], count);
    Count(player, isBall ? QuestStatAttributeLabel::BallCards : QuestStatAttributeLabel::NoballCards, count);
}

/// A kind of gear that the player had none of is put on, and free places of the rack are filled: the client
/// only ever exchanges what is equipped.
void Equip(PlayerSharedInventory& inventory, const BaseEntity& item) {
    const auto& ofSameKind = inventory.GetEntitiesByType<BaseEntity>(item.Type);
    if (item.Type == EntityType::Ball) {
        const int places = ArsenalPresetLimits::RackspotPresetTypeLimits.at(EntityType::Ball);
        if (static_cast<int>(inventory.Rackspot->Entities.Count()) < places)
            inventory.Rackspot->Entities.Add(item.TemplateId);
    } else if (ofSameKind.size() == 1) {
        for (const auto& preset : inventory.Presets) preset->Entities.Add(item.TemplateId);
    }
}

Ref<BaseEntity> GiveItem(World& world, Player& player, const Ref<IUpgradeableEntityTemplate>& item,
                         std::uint32_t count) {
    if (!CanGrow(world, player, item->Id)) {
        auto silver = Make<SilverPackItem>();
        silver->SilverAmount = SilverFor(world, item->Id, count);
        FillPurse(player, {.Silver = silver->SilverAmount});
        CountCards(player, *item, count);
        return silver;
    }
    auto& inventory = player.Get<PlayerSharedInventory>();
    Ref<BaseUpgradeableEntity> owned = inventory.GetArsenalItem(item->Id).As<BaseUpgradeableEntity>();
    std::uint32_t cards = count;
    if (!owned) {
        owned = item->CreateEntity().As<BaseUpgradeableEntity>();
        inventory.Arsenal.Add(owned);
        Equip(inventory, *owned);
        --cards;

        auto& stat = *player.Get<PlayerSharedStat>().ShortStat;
        std::uint16_t* const ByRarity[] = {&stat.EarnedCommonItems, &stat.EarnedRareItems, &stat.EarnedEpicItems};
        ++*ByRarity[static_cast<int>(item->Rarity)];
    }
    owned->CardsCount += cards;
    CountCards(player, *item, count);
    return owned;
}

std::uint32_t Draw(World& world, std::uint32_t least, std::uint32_t most) {
    return std::uniform_int_distribution<std::uint32_t>(least, std::max(least, most))(world.Random);
}

Ref<BaseEntity> GiveChest(World& world, Player& player, const Ref<ChestTemplate>& chest) {
    const std::uint32_t gold = Draw(world, chest->MinGold, chest->MaxGold);
    const std::uint32_t silver = Draw(world, chest->MinSilver, chest->MaxSilver);
    FillPurse(player, {.Gold = gold, .Silver = silver});
    Count(player, QuestStatAttributeLabel::Chests, 1);
    Contents contents = Open(world, player, *chest, BonusOf(world, player));
    return ChestItem::CreateNew(chest, gold, silver + contents.Silver, std::move(contents.Items),
                                std::move(contents.NewItems));
}

Ref<BaseEntity> GiveBundle(World& world, Player& player, const Ref<SpecialOfferItemTemplate>& offer) {
    auto bundle = offer->CreateEntity().As<SpecialOfferItem>();
    FillPurse(player, {.Gold = bundle->Gold, .Silver = bundle->Silver});
    for (const auto& item : offer->Items) {
        const auto given = Give(world, player, item->EntityId, item->Count);
        if (const auto silver = given.As<SilverPackItem>())
            bundle->Silver += silver->SilverAmount;
        else
            bundle->Items.Set(given, item->Count);
    }
    return bundle;
}

Ref<BaseEntity> GivePack(World& world, Player& player, const Ref<CardPackTemplate>& pack) {
    Contents contents = Open(world, player, *pack, {});
    if (!contents.Items.IsBlank())
        return CardPack::CreateNew(pack, std::move(contents.Items), std::move(contents.NewItems));
    auto silver = Make<SilverPackItem>();
    silver->TemplateId = pack->Id;    // the wheel stops there
    silver->SilverAmount = contents.Silver;
    return silver;
}

}    // namespace

bool CanGrow(const World& world, Player& player, const Text& templateId) {
    const auto item = world.Templates.GetTemplate(templateId).As<IUpgradeableEntityTemplate>();
    const auto owned = player.Get<PlayerSharedInventory>().GetArsenalItem(templateId).As<BaseUpgradeableEntity>();
    return !item || !owned || !PlayerRules::HasAllCards(*owned, *item);
}

std::uint32_t SilverFor(const World& world, const Text& templateId, std::uint32_t count) {
    const auto item = world.Templates.GetTemplate(templateId).As<IUpgradeableEntityTemplate>();
    const auto upgrade = item ? item->GetLevelParam(2) : nullptr;
    return upgrade ? count * upgrade->UpgradeSilver / std::max<std::uint32_t>(1, upgrade->UpgradeCards) : 0;
}

Ref<BaseEntity> Give(World& world, Player& player, const Text& templateId, std::uint32_t count) {
    const Ref<IEntityTemplate> found = world.Templates.GetTemplate(templateId);
    Require(found && count > 0, ErrorType::EntityNotFound, "there is no such item");
    const std::int32_t room = player.Get<PlayerSharedRooms>().LastUnlockedRoomId;

    if (const auto item = found.As<IUpgradeableEntityTemplate>()) return GiveItem(world, player, item, count);
    if (const auto card = found.As<CardTemplate>()) return Give(world, player, card->For, count);
    if (const auto group = found.As<ChestGroupTemplate>())
        return Give(world, player, group->GetChestTemplate(room, world.Templates)->Id, count);
    if (const auto group = found.As<CardPackGroupTemplate>())
        return Give(world, player, group->GetCardPackTemplate(room, world.Templates)->Id, count);

    Ref<BaseEntity> last;
    for (std::uint32_t i = 0; i < count; ++i) {
        if (const auto chest = found.As<ChestTemplate>()) {
            last = GiveChest(world, player, chest);
        } else if (const auto pack = found.As<CardPackTemplate>()) {
            last = GivePack(world, player, pack);
        } else if (const auto offer = found.As<SpecialOfferItemTemplate>()) {
            last = GiveBundle(world, player, offer);
        } else {
            last = found->CreateEntity();
            if (const auto gold = last.As<GoldPackItem>())
                FillPurse(player, {.Gold = gold->GoldAmount});
            else if (const auto silver = last.As<SilverPackItem>())
                FillPurse(player, {.Silver = silver->SilverAmount});
            else
                player.Get<PlayerSharedInventory>().Arsenal.Add(last);
        }
    }
    return last;
}

Ref<BaseEntity> GiveInChest(World& world, Player& player, const Text& templateId) {
    const bool isNew = !player.Get<PlayerSharedInventory>().GetArsenalItem(templateId);
    const Ref<BaseEntity> given = Give(world, player, templateId);
    if (given.As<ChestItem>()) return given;

    auto chest = Make<ChestItem>();
    chest->TemplateId = "";
    chest->Items = Map<Text, std::uint32_t>::Empty();
    chest->NewItems.Edit();
    if (const auto pack = given.As<CardPack>()) {
        chest->Items = pack->Items;
        chest->NewItems = pack->NewItems;
    } else if (const auto gold = given.As<GoldPackItem>()) {
        chest->Gold = gold->GoldAmount;
    } else if (const auto silver = given.As<SilverPackItem>()) {
        chest->Silver = silver->SilverAmount;
    } else {
        chest->Items.Set(templateId, 1);
        if (isNew) chest->NewItems.Add(templateId);
    }
    return chest;
}

Text ChestOf(const World& world, Player& player, const Text& templateId) {
    const auto group = world.Templates.GetTemplate(templateId).As<ChestGroupTemplate>();
    const std::int32_t room = player.Get<PlayerSharedRooms>().LastUnlockedRoomId;
    const auto chest = group ? group->GetChestTemplate(room, world.Templates) : nullptr;
    return chest ? chest->Id : templateId;
}

void UpdateEquipRate(const World& world, Player& player) {
    auto& inventory = player.Get<PlayerSharedInventory>();
    List<Text> equipped = inventory.Rackspot->Entities;
    if (static_cast<std::size_t>(inventory.ActivePreset) < inventory.Presets.Count())
        for (const Text& id : inventory.Presets[inventory.ActivePreset]->Entities) equipped.Add(id);

    std::uint64_t rate = 0;
    double charisma = 0;
    for (const Text& id : equipped) {
        const auto item = inventory.GetArsenalItem(id).As<BaseUpgradeableEntity>();
        const auto known = world.Templates.GetTemplate(id);    // the content may have lost it
        const auto param = item && known ? item->GetParams(known).As<IEntityLevelParam>() : nullptr;
        if (!param) continue;
        rate += param->EquipRate;
        charisma += param->Charisma;
    }
    inventory.EquipRate = rate;
    inventory.Charisma = static_cast<float>(charisma);
    player.Get<PlayerSharedInfo>().EquipRate = static_cast<std::int64_t>(rate);
}

}    // namespace Server
