#pragma once

#include <unordered_map>

#include "engine/core/event.h"
#include "model/configs/sheets/visual_tables.h"
#include "model/entities/chest_templates.h"
#include "network/data/special_offer_datas.h"

namespace Client {

/// The client's index of every item template, with the looks of the items. Filled once all configs are
/// here, and anew after every later login. Look-ups give none for what they do not know.
class EntityTemplatesHolder final : public Object, public Shared::Messages::Entities::Templates::IEquipTemplates {
public:
    using BaseEntityTemplate = Shared::Messages::Entities::Templates::BaseEntityTemplate;
    using EntityRarity = Shared::Messages::Entities::EntityRarity;
    using EntityType = Shared::Messages::Entities::EntityType;

    void Setup();
    bool IsInited = false;
    Event<> OnInited;    // at the end of every Setup

    Ref<BaseEntityTemplate> GetTemplateById(const Text& id) const;
    Ref<BaseEntityTemplate> GetTemplate(const Text& key) const override { return GetTemplateById(key); }
    template <class T>
    Ref<T> GetCastedTemplateById(const Text& id) const {
        return GetTemplateById(id).template As<T>();
    }
    std::vector<Ref<BaseEntityTemplate>> GetTemplatesOfType(EntityType type) const;
    template <class T>    // all of that type must be of this class
    std::vector<Ref<T>> GetCastedTemplatesOfType(EntityType type) const {
        std::vector<Ref<T>> found;
        for (const Ref<BaseEntityTemplate>& entityTemplate : GetTemplatesOfType(type))
            found.push_back(entityTemplate.template As<T>());
        return found;
    }
    /// The first card that upgrades the item.
    Ref<BaseEntityTemplate> GetCardTemplateForId(const Text& itemId) const;

    /// What the id stands for in the player's last room: itself, the group's chest there, or "".
    Text GetChestFromGroup(const Text& chestId, std::int32_t lastUnlockedRoomId) const;
    Text GetCardPackFromGroup(const Text& cardPackId, std::int32_t lastUnlockedRoomId) const;

    Ref<Sheets::ballsVisualData> GetVisualBallData(const Text& id) const;
    Ref<Sheets::notBallsVisualData> GetVisualEquipData(const Text& id) const;
    Ref<Shared::Messages::Entities::Templates::ChestVisualTemplate> GetVisualChestData(const Text& id) const;
    Ref<Sheets::LeagueVisualConfigData> GetVisualLeagueData(const Text& id) const;
    Ref<Sheets::seasonsVisualData> GetVisualSeasonData(const Text& id) const;
    Ref<Pack::SpecialOfferData> GetVisualSpecialOfferData(const Text& id) const;    // or the common look

    // How many upgradeable items there are.
    std::uint64_t TotalCommonItems = 0;
    std::uint64_t TotalRareItems = 0;
    std::uint64_t TotalEpicItems = 0;

    static std::string GetPathToBallIcon(const Text& iconName);
    static std::string GetPathToEquipIcon(const Text& iconName);
    static std::string GetPathToBallTexture(const Text& texture);
    static std::string GetPathToChestIcon(const Text& iconName);
    static std::string GetPathToChestTexture(const Text& iconName);
    static std::string GetPathToLeagueIcon(const Text& iconName);
    static std::string GetPathToEmojiIcon(const Text& emojiName);
    static std::string GetPathToSponsorIcon(const Text& iconName);
    static std::string GetPathToCurrencyIcon(const Text& iconName);
    static std::string GetPathToSeasonPassBanner(const Text& bannerName);
    static std::string GetPathToSeasonPassPopupPrint(const Text& printName);
    static std::string GetPathToCardPackIcon(EntityRarity rarity);

private:
    template <class Config>
    void Add();
    void Count(const BaseEntityTemplate& entityTemplate);

    std::vector<Ref<BaseEntityTemplate>> _templates;    // in the order of the lists
    std::unordered_map<std::string, std::size_t> _placeById;

    Ref<Sheets::ballsVisual> _ballsVisual;
    Ref<Sheets::notBallsVisual> _equipVisual;
    Ref<Sheets::seasonsVisual> _seasonsVisual;
    Ref<Pack::SpecialOfferDatas> _specialOfferData;
    Ref<Sheets::LeagueVisualConfig> _leaguesVisual;
    Ref<Shared::Messages::Entities::Templates::ChestVisualConfig> _chestVisual;
};

}    // namespace Client
