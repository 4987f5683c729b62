#include "network/data/entity_templates_holder.h"

#include "engine/scene/data_asset.h"
#include "model/configs/template_configs.h"
#include "network/data/config_system.h"

using namespace Shared::Messages::Configs;
using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Entities::Templates;

namespace Client {
namespace {

const RegisterDataAsset<Sheets::ballsVisual> BallLooks;
const RegisterDataAsset<Sheets::notBallsVisual> EquipLooks;
const RegisterDataAsset<Sheets::seasonsVisual> SeasonLooks;
const RegisterDataAsset<Sheets::LeagueVisualConfig> LeagueLooks;

template <class Table, class Row>
Ref<Row> FindLook(const Ref<Table>& table, Text Row::*key, const Text& id) {
    if (!table) return nullptr;
    for (const Ref<Row>& row : table->dataArray.OrEmpty())
        if ((*row).*key == id) return row;
    return nullptr;
}

/// The id of the group's row for that room.
template <class Row>
Text FindInGroup(const List<Ref<Row>>& rows, Text Row::*id, std::int32_t room) {
    for (const Ref<Row>& row : rows.OrEmpty())
        if (static_cast<std::int64_t>(row->RoomId) == room) return (*row).*id;
    return "";
}

}    // namespace

template <class Config>
void EntityTemplatesHolder::Add() {
    const Ref<Config> config = ConfigLocator::GetTypedConfig<Config>();
    if (!config) return;
    for (const auto& [id, entityTemplate] : config->AsEnumerable()) {
        const auto [known, isNew] = _placeById.emplace(id.OrEmpty(), _templates.size());
        if (!isNew) {
            LogWarning("templates", "there are two templates ", id, "; the first counts");
            continue;
        }
        _templates.push_back(entityTemplate);
        Count(*entityTemplate);
    }
    ConfigLocator::UnloadConfig(config);
}

void EntityTemplatesHolder::Count(const BaseEntityTemplate& entityTemplate) {
    const auto* upgradeable = dynamic_cast<const IUpgradeableEntityTemplate*>(&entityTemplate);
    if (!upgradeable || upgradeable->GetMaxLevel() < 2) return;
    switch (upgradeable->Rarity) {
        case EntityRarity::Common:
            ++TotalCommonItems;
            break;
        case EntityRarity::Rare:
            ++TotalRareItems;
            break;
        case EntityRarity::Epic:
            ++TotalEpicItems;
            break;
    }
}

void EntityTemplatesHolder::Setup() {
    _ballsVisual = Catalogue::Load<Sheets::ballsVisual>("Assets/Data/ExportData/ballsVisual.asset");
    _equipVisual = Catalogue::Load<Sheets::notBallsVisual>("Assets/Data/ExportData/notBallsVisual.asset");
    _seasonsVisual = Catalogue::Load<Sheets::seasonsVisual>("Assets/Data/ExportData/seasonsVisual.asset");
    _specialOfferData = Catalogue::Load<Pack::SpecialOfferDatas>("Assets/AssetBundles/Data/PackDatas.asset");
    _leaguesVisual = Catalogue::Load<Sheets::LeagueVisualConfig>("Assets/Data/ExportData/LeagueVisualConfig.asset");
    _chestVisual = ConfigLocator::GetTypedConfig<ChestVisualConfig>();

    _templates.clear();
    _placeById.clear();
    TotalCommonItems = TotalRareItems = TotalEpicItems = 0;
    Add<BallTemplateConfig>();
    Add<GlovesTemplateConfig>();
    Add<ShoesTemplateConfig>();
    Add<CharacterTemplateConfig>();
    Add<AccessoryTemplateConfig>();
    Add<TrainingTemplateConfig>();
    Add<CardTemplateConfig>();
    Add<GlassesTemplateConfig>();
    Add<ChestTemplateConfig>();
    Add<CardPackTemplateConfig>();
    Add<CardPackGroupTemplateConfig>();
    Add<SilverPackTemplatesConfig>();
    Add<GoldPackTemplatesConfig>();
    Add<ChestGroupTemplateConfig>();
    Add<SpecialOfferItemTemplateConfig>();

    IsInited = true;
    OnInited.Raise();
}

Ref<BaseEntityTemplate> EntityTemplatesHolder::GetTemplateById(const Text& id) const {
    const auto place = _placeById.find(id.OrEmpty());
    return place == _placeById.end() ? nullptr : _templates[place->second];
}

std::vector<Ref<BaseEntityTemplate>> EntityTemplatesHolder::GetTemplatesOfType(EntityType type) const {
    std::vector<Ref<BaseEntityTemplate>> found;
    for (const auto& entityTemplate : _templates)
        if (entityTemplate->Type == type) found.push_back(entityTemplate);
    return found;
}

Ref<BaseEntityTemplate> EntityTemplatesHolder::GetCardTemplateForId(const Text& itemId) const {
    for (const auto& entityTemplate : _templates)
        if (const auto card = entityTemplate.As<CardTemplate>(); card && card->For == itemId) return card;
    return nullptr;
}

Text EntityTemplatesHolder::GetChestFromGroup(const Text& chestId, std::int32_t lastUnlockedRoomId) const {
    const auto found = GetTemplateById(chestId);
    if (found && found->Type == EntityType::Chest) return chestId;
    const auto group = found.As<ChestGroupTemplate>();
    return group ? FindInGroup(group->ChestsInRooms, &ChestsInRoom::ChestId, lastUnlockedRoomId) : Text("");
}

Text EntityTemplatesHolder::GetCardPackFromGroup(const Text& cardPackId, std::int32_t lastUnlockedRoomId) const {
    const auto found = GetTemplateById(cardPackId);
    if (found && found->Type == EntityType::CardPack) return cardPackId;
    const auto group = found.As<CardPackGroupTemplate>();
    return group ? FindInGroup(group->CardPacksInRooms, &CardPacksInRoom::CardPackId, lastUnlockedRoomId) : Text("");
}

Ref<Sheets::ballsVisualData> EntityTemplatesHolder::GetVisualBallData(const Text& id) const {
    return FindLook(_ballsVisual, &Sheets::ballsVisualData::id, id);
}
Ref<Sheets::notBallsVisualData> EntityTemplatesHolder::GetVisualEquipData(const Text& id) const {
    return FindLook(_equipVisual, &Sheets::notBallsVisualData::id, id);
}
Ref<Sheets::LeagueVisualConfigData> EntityTemplatesHolder::GetVisualLeagueData(const Text& id) const {
    return FindLook(_leaguesVisual, &Sheets::LeagueVisualConfigData::leagueid, id);
}
Ref<Sheets::seasonsVisualData> EntityTemplatesHolder::GetVisualSeasonData(const Text& id) const {
    return FindLook(_seasonsVisual, &Sheets::seasonsVisualData::id, id);
}
Ref<Pack::SpecialOfferData> EntityTemplatesHolder::GetVisualSpecialOfferData(const Text& id) const {
    return _specialOfferData ? _specialOfferData->GetPackData(id) : nullptr;
}
Ref<ChestVisualTemplate> EntityTemplatesHolder::GetVisualChestData(const Text& id) const {
    if (!_chestVisual) return nullptr;
    for (const auto& look : _chestVisual->VisualTemplates.OrEmpty())
        if (look->ChestId == id) return look;
    return nullptr;
}

// ---- Where the pictures lie ----

namespace {

std::string PathTo(const char* folder, const Text& name) {
    return std::string("Assets/AssetBundles/Textures/") + folder + "/" + name.OrEmpty() + ".png";
}

}    // namespace

std::string EntityTemplatesHolder::GetPathToBallIcon(const Text& name) { return PathTo("Items/Balls/ItmIcons", name); }
std::string EntityTemplatesHolder::GetPathToEquipIcon(const Text& name) { return PathTo("Items/Equip/ItmIcons", name); }
std::string EntityTemplatesHolder::GetPathToBallTexture(const Text& name) {
    return PathTo("Items/Balls/ItmTextures", name);
}
std::string EntityTemplatesHolder::GetPathToChestIcon(const Text& name) {
    return PathTo("Items/Chests/ItmIcons", name);
}
std::string EntityTemplatesHolder::GetPathToChestTexture(const Text& name) {
    return PathTo("Items/Chests/ItmTextures", name);
}
std::string EntityTemplatesHolder::GetPathToLeagueIcon(const Text& name) { return PathTo("Leagues", name); }
std::string EntityTemplatesHolder::GetPathToEmojiIcon(const Text& name) { return PathTo("Emojis", name); }
std::string EntityTemplatesHolder::GetPathToSponsorIcon(const Text& name) { return PathTo("Sponsors", name); }
std::string EntityTemplatesHolder::GetPathToCurrencyIcon(const Text& name) { return PathTo("Items/Currency", name); }
std::string EntityTemplatesHolder::GetPathToSeasonPassBanner(const Text& name) {
    return PathTo("SeasonPass/Banners", name);
}
std::string EntityTemplatesHolder::GetPathToSeasonPassPopupPrint(const Text& name) {
    return PathTo("SeasonPass/Prints", name);
}
std::string EntityTemplatesHolder::GetPathToCardPackIcon(EntityRarity rarity) {
    switch (rarity) {
        case EntityRarity::Common:
            return PathTo("UI/IngameShop", "PIC_card_stat_blue");
        case EntityRarity::Rare:
            return PathTo("UI/IngameShop", "PIC_card_stat_gold");
        case EntityRarity::Epic:
            return PathTo("UI/IngameShop", "PIC_card_stat_violet");
    }
    return "";
}

}    // namespace Client
