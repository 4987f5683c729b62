#include "server/cards.h"

#include <algorithm>

#include "match_rules/records/player_components.h"
#include "model/configs/meta/leagues.h"
#include "model/entities/base_entity.h"
#include "model/entities/fallback_profiles.h"
#include "model/progression/leagues.h"
#include "model/progression/sponsors.h"
#include "server/world.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Models;

namespace Server {
namespace {

constexpr struct {
    const char* FirstName;
    int Avatar;    // fits the name; the first face is every new player's own
} People[] = {{"Ada", 2},  {"Bertie", 6}, {"Carla", 5}, {"Dewey", 3}, {"Edda", 4},  {"Fitz", 6},
              {"Gwen", 8}, {"Hugo", 7},   {"Iris", 5},  {"Jonas", 3}, {"Kit", 4},   {"Lena", 8},
              {"Milo", 6}, {"Nora", 2},   {"Otis", 7},  {"Pia", 8},   {"Quinn", 5}, {"Rosa", 4},
              {"Sam", 3},  {"Tilda", 2},  {"Uwe", 7},   {"Vera", 5},  {"Wim", 3},   {"Zoe", 4}};
constexpr const char* LastNames[] = {"Split", "Spare",  "Hook",    "Lane",  "Strike", "Gutter", "Turkey",  "Pin",
                                     "Curve", "Roll",   "Oilman",  "Arrow", "Deck",   "Frame",  "Thunder", "Loft",
                                     "Foul",  "Double", "Headpin", "Wax",   "Baker",  "Pocket", "Release", "Kingpin"};

int LevelOf(const PlayerSharedInventory& inventory, const Text& id) {
    const auto item = inventory.GetArsenalItem(id).As<Entities::BaseUpgradeableEntity>();
    return item ? item->Level : 1;
}

void AddBall(Card& card, const Text& id, int level) {
    auto ball = Make<ShortPlayerData::PlayerRackspotState::MatchBallState>();
    ball->BallTemplateId = id;
    ball->Level = level;
    card.Rackspot->BallsState.Add(ball);
    card.Rackspot->InitialBallsState.Add(id);
}
void AddGear(Card& card, const Text& id, int level) {
    auto item = Make<ShortPlayerData::PlayerInventoryState::InventoryEntryState>();
    item->TemplateId = id;
    item->Level = level;
    card.Inventory->InventoryState.Add(item);
}

Ref<Card> EmptyCard() {
    auto card = Make<Card>();
    card->Rackspot = Make<ShortPlayerData::PlayerRackspotState>();
    card->Inventory = Make<ShortPlayerData::PlayerInventoryState>();
    card->Stat = Make<ShortPlayerData::ShortPlayerDataStat>();
    return card;
}

}    // namespace

Ref<Card> CardOf(Player& player) {
    const auto& info = player.Get<PlayerSharedInfo>();
    const auto& inventory = player.Get<PlayerSharedInventory>();
    const auto card = EmptyCard();
    card->PlayerId = player.Id();
    card->Nick = info.Nick;
    card->Avatar = player.Avatar;
    card->Rating = info.Rating;
    card->EquipRate = inventory.EquipRate;
    card->Charisma = inventory.Charisma;
    *card->Stat = *player.Get<PlayerSharedStat>().ShortStat;
    card->ProfileViews = player.Get<PlayerSharedFeed>().ProfileViews;
    if (const auto& league = player.Get<PlayerSharedLeagues>().CurrentLeagueInfo)
        card->CurrentLeagueId = league->LeagueId;
    for (const Text& ball : inventory.Rackspot->Entities) AddBall(*card, ball, LevelOf(inventory, ball));
    for (const Text& item : inventory.Presets[inventory.ActivePreset]->Entities)
        AddGear(*card, item, LevelOf(inventory, item));
    return card;
}

Ref<Card> InventCard(const World& world, std::uint32_t seed, std::int32_t rating) {
    std::mt19937 random(seed);
    const auto draw = [&](const Ref<Entities::ProfailMinMaxPair>& range) {
        return std::uniform_int_distribution(range->Min, std::max(range->Min, range->Max))(random);
    };
    // Who has played for longer has more of everything.
    const double experience = std::uniform_real_distribution(0.0, 1.0)(random);
    const auto grown = [&](const Ref<Entities::ProfailMinMaxPair>& range) {
        return range->Min + static_cast<std::int32_t>(experience * std::max(0, range->Max - range->Min));
    };
    rating = std::min(rating, 1'000'000);    // developers may have any
    rating = std::uniform_int_distribution(rating * 3 / 4, rating * 5 / 4 + 20)(random);
    const auto& profile = *world.Get<Configs::ProfileDataFallbackConfig>().GetFallbackByRating(rating);

    const auto card = EmptyCard();
    card->PlayerId = Join("stranger_", seed);
    const auto& person = People[random() % std::size(People)];
    card->Nick = Join(person.FirstName, " ", LastNames[random() % std::size(LastNames)]);
    card->Avatar = Join("avatar_", person.Avatar);
    card->Rating = rating;
    card->ProfileViews = draw(profile.ProfieViews);

    auto& stat = *card->Stat;
    stat.TotalSilverEarned = grown(profile.LifetimeSilver);
    stat.TotalFollowers = grown(profile.LifetimeFollowers);
    stat.Followers = grown(profile.Followers);
    stat.TotalMatches = grown(profile.GamesPlayed);
    stat.WinRate = static_cast<float>(draw(profile.Winrate)) / 100;
    stat.TotalWins = static_cast<std::uint32_t>(static_cast<float>(stat.TotalMatches) * stat.WinRate);
    stat.IdealMatches = grown(profile.PerfectGame);
    stat.TotalStrikes = grown(profile.Strikes);
    stat.TotalSpares = grown(profile.Spares);
    stat.LongestWinStreak = grown(profile.LongestWinstreak);
    stat.DownedPins = grown(profile.Pins);
    stat.EarnedCommonItems = static_cast<std::uint16_t>(grown(profile.CommonCollected));
    stat.EarnedRareItems = static_cast<std::uint16_t>(grown(profile.RareCollected));
    stat.EarnedEpicItems = static_cast<std::uint16_t>(grown(profile.EpicCollected));

    constexpr std::size_t RackSize = 6;
    auto balls = profile.Balls.OrEmpty();
    std::shuffle(balls.begin(), balls.end(), random);
    balls.resize(std::min(balls.size(), RackSize));
    for (const auto& ball : balls) AddBall(*card, ball->TemplateID, ball->Level);
    for (const auto* gear : {&profile.Character, &profile.Shoes, &profile.Gloves, &profile.Glasses, &profile.Medallions,
                             &profile.Workout}) {
        if (gear->IsBlank()) continue;
        const auto& worn = (*gear)[random() % gear->Count()];
        AddGear(*card, worn->TemplateID, worn->Level);
    }
    SumUp(world, *card);
    return card;
}

void SumUp(const World& world, Card& card) {
    card.EquipRate = 0;
    card.Charisma = 0;
    const auto add = [&](const Text& id, std::int32_t level) {
        const auto item = world.Templates.GetTemplate(id).As<Entities::Templates::IUpgradeableEntityTemplate>();
        const auto param = item ? item->GetLevelParam(level) : nullptr;
        if (!param) return;
        card.EquipRate += param->EquipRate;
        card.Charisma += param->Charisma;
    };
    for (const auto& ball : card.Rackspot->BallsState) add(ball->BallTemplateId, ball->Level);
    for (const auto& item : card.Inventory->InventoryState) add(item->TemplateId, item->Level);

    const auto range = world.Get<Configs::LeagueRatingsConfig>().GetRangeByRating(card.Rating);
    card.CurrentLeagueId = range ? range->LeagueId : world.Get<Configs::LeaguesConfig>().StartingLeague;
}

Ref<Rpg::PlayerRpgCharacteristics> CharacteristicsOf(const World& world, const Card& card) {
    auto sum = Make<Rpg::PlayerRpgCharacteristics>();
    for (const auto& item : card.Inventory->InventoryState) {
        const auto found =
            world.Templates.GetTemplate(item->TemplateId).As<Entities::Templates::IUpgradeableEntityTemplate>();
        const auto level = found ? found->GetLevelParam(item->Level).As<Entities::EquipLevelParam>() : nullptr;
        if (!level) continue;
        sum->Accuracy += static_cast<float>(level->Accuracy);
        sum->Speed += static_cast<float>(level->Speed);
        sum->Loft += static_cast<float>(level->Loft);
        sum->Stamina += static_cast<float>(level->Stamina);
        sum->Concentration += static_cast<float>(level->Concentration);
    }
    return sum;
}

}    // namespace Server
