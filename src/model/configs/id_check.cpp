/*
 * Resolves the ids that configs name and collects one line of text for each that has no target.
 * The templates of all item configs are indexed first, because the later passes look ids up in
 * that index. Each pass then walks one area of the configs and hands every lookup result to Need,
 * which appends to a shared list. A missing id therefore does not stop the run, and one call
 * reports them all. Apart from the index and that list the passes share nothing, so their order
 * only decides the order of the lines.
 */
#include "model/configs/id_check.h"

#include <set>

#include "model/configs/find.h"
#include "model/configs/match/fame_levels.h"
#include "model/configs/match/pve_levels.h"
#include "model/configs/meta/ad_placements.h"
#include "model/configs/meta/chest_rewards.h"
#include "model/configs/meta/leagues.h"
#include "model/configs/meta/player_start.h"
#include "model/configs/meta/quest_configs.h"
#include "model/configs/meta/seasons.h"
#include "model/configs/template_configs.h"
#include "model/economy/placement_templates.h"
#include "model/economy/season_templates.h"
#include "model/economy/special_offers.h"
#include "model/economy/wheel_of_fortune.h"
#include "model/economy/win_chest_templates.h"
#include "model/entities/equip_templates.h"
#include "model/entities/fallback_profiles.h"
#include "protocol/messages/achievements.h"

namespace Shared::Messages::Configs {

using namespace Entities::Templates;

namespace {

// Serves a single run: the index and the list of findings start empty and are filled along the
// way. The provider is held by reference and has to outlive the object.
class IdCheck {
public:
    explicit IdCheck(const IValidableConfig::IConfigProvider& configs) : _configs(configs) {}

    std::vector<std::string> Run() {
        // Has to come first: CheckItems walks the index itself, and NeedTemplate, NeedChest and
        // NeedLevel would find nothing in an empty one.
        IndexTemplates();
        CheckItems();
        CheckRooms();
        CheckFame();
        CheckLeaguesAndSeasons();
        CheckStore();
        CheckPlayers();
        // A member is not moved out by a plain return, so the move is spelled out. The list is
        // given away here, which is why an object is used for one run only.
        return std::move(_missing);
    }

private:
    template <class Config>
    const Config& Get() const {
        return _configs.GetConfig<Config>();
    }

    // The caller does the lookup and passes the outcome. The trailing arguments are joined into
    // the name of the user, so a room 7 named by BuyInReturnConfig gives "room '7' is missing,
    // named by BuyInReturnConfig". Repeats are not merged: an id that two rows name gives two
    // lines.
    void Need(bool isThere, const char* what, const auto& id, const auto&... user) {
        if (!isThere) _missing.push_back(Join(what, " '", id, "' is missing, named by ", user...));
    }

    /// Any item, chest, pack or group.
    void NeedTemplate(const Text& id, const auto&... user) {
        // An id without a value counts as missing too, so callers with an optional id must test it
        // beforehand, as CheckStore does for ad placements.
        Need(id.Has() && _templates.GetTemplate(id), "template", id, user...);
    }
    void NeedChest(const Text& id, const auto&... user) {
        const auto found = id.Has() ? _templates.GetTemplate(id) : nullptr;
        // The kind matters here: an id that leads to a template which is neither a chest nor a
        // chest group is reported, although the template exists.
        Need(found.As<ChestTemplate>() || found.As<ChestGroupTemplate>(), "chest", id, user...);
    }
    void NeedLevel(const Text& id, int32_t level, const auto&... user) {
        const auto item = id.Has() ? _templates.GetTemplate(id).As<IUpgradeableEntityTemplate>() : nullptr;
        // Three things must hold: the id is known, its template can be upgraded, and it has
        // parameters for exactly this level. The line quotes id and level together, as in 'some_id
        // 3'.
        Need(item && item->GetLevelParam(level), "level", Join(id, " ", level), user...);
    }
    void NeedRoom(int32_t id, const auto&... user) {
        Need(bool(Get<RoomsConfig>().GetRoomData(id)), "room", id, user...);
    }

    void IndexTemplates() {
        // A template config left out of this list has two effects: ids that lead to its templates
        // are reported as missing, and CheckItems does not look at those templates.
        _templates.BuildIndex(
            {&Get<BallTemplateConfig>(), &Get<GlovesTemplateConfig>(), &Get<ShoesTemplateConfig>(),
             &Get<CharacterTemplateConfig>(), &Get<AccessoryTemplateConfig>(), &Get<TrainingTemplateConfig>(),
             &Get<CardTemplateConfig>(), &Get<GlassesTemplateConfig>(), &Get<ChestTemplateConfig>(),
             &Get<SilverPackTemplatesConfig>(), &Get<GoldPackTemplatesConfig>(), &Get<ChestGroupTemplateConfig>(),
             &Get<CardPackTemplateConfig>(), &Get<CardPackGroupTemplateConfig>(),
             &Get<SpecialOfferItemTemplateConfig>(), &Get<ConsumableTemplateConfig>()});
    }

    // The kinds are tested one after another without else, so a template that answers to several
    // of them gets the checks of each.
    void CheckItems() {
        for (const auto& entry : _templates.Templates()) {
            if (const auto item = entry.As<IUpgradeableEntityTemplate>()) {
                // Levels count from 1 up to and including the highest. With a highest level of 3
                // the levels 1, 2 and 3 are looked up, and a gap at 2 gives a line of its own.
                for (int32_t level = 1; level <= item->GetMaxLevel(); ++level) NeedLevel(item->Id, level, item->Id);
                NeedRoom(item->CardRoomTypeId, item->Id);
            }
            if (const auto card = entry.As<CardTemplate>()) NeedTemplate(card->For, card->Id);
            if (const auto pack = entry.As<IRandomRarityPack>()) {
                for (const auto& drop : pack->RarityDropTable) NeedTemplate(drop->EntityId, pack->Id);
            }
            if (const auto offer = entry.As<SpecialOfferItemTemplate>()) {
                for (const auto& item : offer->Items) NeedTemplate(item->EntityId, offer->Id);
            }
            if (const auto chest = entry.As<ChestTemplate>()) {
                // The lookup runs from the chest to its look. A look whose chest does not exist is
                // not noticed here.
                Need(bool(FindRow(Get<ChestVisualConfig>().VisualTemplates, &ChestVisualTemplate::ChestId, chest->Id)),
                     "look of chest", chest->Id, "ChestTemplateConfig");
            }
            // A group must know what it stands for in every room.
            for (const auto& room : Get<RoomsConfig>().RoomsGame) {
                const auto id = uint32_t(room->RoomId);
                if (const auto group = entry.As<ChestGroupTemplate>()) {
                    // A room without a row passes on a Text without a value, which NeedChest
                    // reports. The gap thus shows up under the group and the room instead of being
                    // skipped.
                    const auto row = FindRow(group->ChestsInRooms, &ChestsInRoom::RoomId, id);
                    NeedChest(row ? row->ChestId : Text(), group->Id, " in room ", id);
                }
                if (const auto group = entry.As<CardPackGroupTemplate>()) {
                    const auto row = FindRow(group->CardPacksInRooms, &CardPacksInRoom::RoomId, id);
                    // Accepts any template, not just a card pack, as NeedTemplate does not look at
                    // the kind.
                    NeedTemplate(row ? row->CardPackId : Text(), group->Id, " in room ", id);
                }
            }
        }
    }

    void CheckRooms() {
        const auto& layouts = Get<PinLayoutConfig>();
        for (const auto& room : Get<RoomsConfig>().RoomsGame) {
            // GetLayout also finds layouts marked as deleted, so a room that still draws one of
            // those is not reported.
            for (const auto& layout : room->PinLayouts)
                Need(bool(layouts.GetLayout(layout->LayoutID)), "pin layout", layout->LayoutID, "room ", room->RoomId);
            // A sequence carries the layout id in Value, and GeneratePinLayouts later resolves the
            // same ids in the same config.
            for (const auto& sequence : room->Sequences) {
                for (const auto& layout : sequence->Layouts)
                    Need(bool(layouts.GetLayout(layout->Value)), "pin layout", layout->Value, "room ", room->RoomId,
                         ", sequence ", sequence->Id);
            }
            // Together with the loop over BuyInReturnItems below this checks both directions: each
            // room needs an item, and each item needs a room. Adding to one side alone gives a
            // line.
            Need(bool(FindRow(Get<BuyInReturnConfig>().BuyInReturnItems, &BuyInReturnItem::RoomId, room->RoomId)),
                 "buy-in return of room", room->RoomId, "RoomsConfig");
        }
        for (const auto& item : Get<BuyInReturnConfig>().BuyInReturnItems) NeedRoom(item->RoomId, "BuyInReturnConfig");
        for (const auto& tower : Get<PVELevelConfig>().PVELevels) {
            NeedRoom(tower->RoomId, tower->PVELevelId);
            NeedChest(tower->ChestId, tower->PVELevelId);
        }
    }

    void CheckFame() {
        for (const auto& level : Get<FameLevelConfig>().FameLevels) {
            NeedChest(level->DailyChestId, "fame level ", level->Id);
            NeedChest(level->WeeklyChestId, "fame level ", level->Id);
            // The first call splits the level's sponsor text and keeps the result in the level, so
            // this check also fills that cache.
            for (const Text& sponsor : level->GetAvailableSponsors())
                Need(bool(Get<SponsorsConfig>().GetSponsor(sponsor)), "sponsor", sponsor, "fame level ", level->Id);
            for (const auto& step : level->FameSteps) {
                // Reported under the step, since a tower id alone would not tell which part of a
                // fame level to look at.
                for (const auto& tower : step->PVELevels)
                    Need(bool(Get<PVELevelConfig>().GetPveLevel(tower->PVELevelID)), "tower", tower->PVELevelID,
                         step->FameStepId);
            }
        }
    }

    void CheckLeaguesAndSeasons() {
        const auto& leagues = Get<LeaguesConfig>();
        Need(bool(leagues.GetById(leagues.StartingLeague)), "league", leagues.StartingLeague, "LeaguesConfig");
        // OrEmpty turns a list that was not delivered into one without rows, so leagues without
        // rewards pass silently at each of the three depths.
        for (const auto& league : leagues.LeagueDescriptions.OrEmpty()) {
            for (const auto& band : league->LeagueRewards.OrEmpty()) {
                for (const auto& reward : band->Rewards.OrEmpty()) NeedTemplate(reward->EntityId, band->Id);
            }
        }
        for (const auto& range : Get<LeagueRatingsConfig>().RatingRanges)
            Need(bool(leagues.GetById(range->LeagueId)), "league", range->LeagueId, "LeagueRatingsConfig");

        for (const auto& season : Get<SeasonsConfig>().SeasonTemplates) {
            for (const auto& item : season->RewardLineTemplate->RewardLineItems) {
                // Both slots must name a template, so a free or paid slot without an id is
                // reported as well. The level number in the line tells which row of the season is
                // meant.
                NeedTemplate(item->FreeRewardSlot->RewardEnitityId, season->Id, ", free level ", item->RewardLevel);
                NeedTemplate(item->PaidRewardSlot->RewardEnitityId, season->Id, ", paid level ", item->RewardLevel);
                // The link is the level number, not an id: a season row for level 12 needs a
                // RewardLevelTemplates row whose Level is 12.
                Need(bool(FindRow(Get<RewardLevelConfig>().RewardLevelTemplates,
                                  &RewardLine::Template::RewardLevelTemplate::Level, item->RewardLevel)),
                     "reward level", item->RewardLevel, season->Id);
            }
        }
        // Only visuals are followed to their achievements; an achievement without a visual gives
        // no line.
        for (const auto& visual : Get<ProfileFeedVisualConfig>().AchievementVisuals)
            Need(bool(FindRow(Get<GlobalAchievementsConfig>().AchievementTemplates, &AchievementTemplate::Id,
                              visual->AchievementTemplateId)),
                 "achievement", visual->AchievementTemplateId, "ProfileFeedVisualConfig");
    }

    void CheckStore() {
        const auto& shop = Get<ShopItemsConfig>();
        for (const auto& item : shop.Shop) NeedTemplate(item->TemplateId, "the shop");
        for (const auto& shelf : shop.CardsShop) {
            for (const auto& item : shelf->Cards) NeedTemplate(item->TemplateId, "the card shop");
        }
        for (const auto& shelf : shop.ChestShop) {
            NeedRoom(shelf->RoomTypeId, "the chest shop");
            // Stricter than the other shelves: what stands here has to be a chest or a chest
            // group, while the rest of the shop accepts any template.
            for (const auto& item : shelf->Chests) NeedChest(item->TemplateId, "the chest shop");
        }
        for (const auto& item : shop.GoldShop->GoldPacks) NeedTemplate(item->TemplateId, "the gold shop");
        for (const auto& item : shop.SilverShop->SilverPacks) NeedTemplate(item->TemplateId, "the silver shop");

        for (const auto& chest : Get<WinChestsConfig>().ChestTemplates)
            NeedChest(chest->ChestGroupId, "WinChestsConfig");
        for (const auto& stage : Get<NoobyChestPoolConfig>().NoobyChestStages)
            NeedChest(stage->ChestId, "NoobyChestPoolConfig");
        NeedChest(Get<MainMenuChestsConfig>().ChestGroupId, "MainMenuChestsConfig");
        for (const auto& item : Get<ChestAdCardsConfig>().ItemWeigthsByRoom.OrEmpty())
            NeedTemplate(item->ItemId, "ChestAdCardsConfig");

        // A placement may come without a reward, so a blank id is left alone here.
        for (const auto& placement : Get<AdPlacementsConfig>().PlacementTemplates) {
            if (!placement->RewardEntityId.IsBlank()) NeedTemplate(placement->RewardEntityId, placement->Id);
        }
        for (const auto& item : Get<AdRewardLineConfig>().RewardItems) NeedTemplate(item->RewardId, item->Id);

        const auto& wheel = Get<WheelOfFortune::Config::WheelOfFortuneConfig>();
        // Both spinners go through the same loops. The line names the room but not the spinner, so
        // look in both when one appears.
        for (const auto& spinner : {wheel.FreeSpinner, wheel.PaidSpinner}) {
            for (const auto& room : spinner->ItemsDropTable) {
                for (const auto& item : room->ItemsDropTable)
                    NeedTemplate(item->EntityId, "the wheel in room ", room->Room);
            }
        }
        for (const auto& group : Get<SpecialOffer::Config::SpecialOfferGroupConfig>().GroupTemplate) {
            for (const auto& offer : group->SpecialOffers) {
                NeedTemplate(offer->SpecialOfferItemId, group->Id);
                // An offer needs two targets, the item that it sells and a price tier, and each
                // can be reported separately.
                Need(bool(Get<SpecialOffer::Config::SpecialOfferTiersConfig>().OfTier(offer->Tier)), "price tier",
                     offer->Tier, group->Id);
            }
        }
        for (const auto& range : Get<SpecialOffer::Config::AfterBuyOneTimeOfferConfig>().TierRange) {
            // These ids are resolved among the offer groups, not among the templates, so they do
            // not pass through NeedTemplate.
            for (const Text& id : range->GetOfferIds())
                Need(bool(Get<SpecialOffer::Config::SpecialOfferGroupConfig>().Get(id)), "offer", id, range->Id);
        }
    }

    void CheckPlayers() {
        const auto& start = Get<PlayerStartupSettings>();
        // Collects the ids of the starting inventory, against which the rack presets are compared.
        std::set<std::string> owned;
        for (const auto& item : start.Inventory) {
            NeedTemplate(item->TemplateId, "PlayerStartupSettings");
            owned.insert(item->TemplateId.OrEmpty());
        }
        // A preset has to name a ball from the starting inventory. One that exists as a template
        // but is not handed out at the start is reported.
        for (const auto& ball : start.RackspotPresets)
            Need(owned.contains(ball->BallTemplateId.OrEmpty()), "owned ball", ball->BallTemplateId,
                 "PlayerStartupSettings");
        for (const auto& quest : start.TutorialQuests) NeedChest(quest->ChestId, quest->Id);

        for (const auto& profile : Get<ProfileDataFallbackConfig>().PlayerDataFallbacks) {
            // Pointers spare a copy of the six lists and let one loop serve them all.
            for (const auto* gear : {&profile->Glasses, &profile->Shoes, &profile->Medallions, &profile->Gloves,
                                     &profile->Workout, &profile->Character}) {
                // NeedLevel covers the item and its level at once, so a known item with a level
                // beyond its parameters is reported too.
                for (const auto& item : *gear) NeedLevel(item->TemplateID, item->Level, "ProfileDataFallbackConfig");
            }
            for (const auto& ball : profile->Balls)
                NeedLevel(ball->TemplateID, ball->Level, "ProfileDataFallbackConfig");
        }
    }

    const IValidableConfig::IConfigProvider& _configs;
    EquipTemplates _templates;
    std::vector<std::string> _missing;
};

}    // namespace

// Each call builds its own index and list, so nothing carries over between calls. An empty result
// means that each id followed here has a target.
std::vector<std::string> FindMissingIds(const IValidableConfig::IConfigProvider& configs) {
    return IdCheck(configs).Run();
}

}    // namespace Shared::Messages::Configs
