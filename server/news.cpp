#include "server/news.h"

#include <algorithm>

#include "match_rules/records/player_components.h"
#include "match_rules/records/player_shared_fame_info.h"
#include "model/configs/meta/quest_configs.h"
#include "model/entities/base_entity.h"
#include "model/progression/fame.h"
#include "model/progression/news_feed.h"
#include "protocol/messages/achievements.h"
#include "server/cards.h"
#include "server/world.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Models;
using namespace Shared::Messages::NewsFeed::Requests;

namespace Server {
namespace {

void NoteView(const World& world, Player& viewed, const Ref<Card>& viewer, std::int32_t time) {
    auto event = Make<ProfileFeedEvent>();
    event->Event = Make<ProfileEvent>();
    event->Timestamp = time;
    event->PlayerInfo = viewer;
    event->TotalEventsCount = 1;
    auto& views = viewed.ProfileViews.Edit();
    views.insert(views.begin(), event);
    const auto most = static_cast<std::size_t>(std::max(1, world.Get<Configs::ProfileFeedConfig>().MaxEventsInFeed));
    while (views.size() > most) {    // those before are told as a number
        views[views.size() - 2]->TotalEventsCount += views.back()->TotalEventsCount;
        views.pop_back();
    }
    ++viewed.Get<PlayerSharedFeed>().ProfileViews;
}

Ref<SendProfileViewedResponse> Respond(Exchange& exchange, const SendProfileViewedRequest& request) {
    const auto viewed = exchange.World.Players.Find(request.ViewedProfileId);    // or somebody invented
    if (viewed && viewed->Id() != exchange.Player.Id()) {
        NoteView(exchange.World, *viewed, CardOf(exchange.Player), exchange.World.UnixNow());
        exchange.World.Players.Save(*viewed);
    }
    return Make<SendProfileViewedResponse>();
}

void InventView(World& world, Player& player, std::int32_t time) {
    NoteView(world, player, InventCard(world, world.Random(), player.Get<PlayerSharedInfo>().Rating), time);
}

void Shorten(const Configs::GlobalAchievementsConfig& config, std::vector<Ref<AchievementInfo>>& told,
             std::int32_t now) {
    const std::int32_t oldest = now - config.AchievementDurationInHours * 3600;
    std::erase_if(told, [oldest](const auto& known) { return known->Timestamp < oldest; });
    if (std::ssize(told) > config.MaxAchievementsInFeed) told.resize(std::max(0, config.MaxAchievementsInFeed));
}

void InventAchievement(World& world, Player& player, std::int32_t time) {
    const auto& config = world.Get<Configs::GlobalAchievementsConfig>();
    if (config.AchievementTemplates.IsBlank()) return;
    const AchievementTemplate& source =
        *config.AchievementTemplates[world.Random() % config.AchievementTemplates.Count()];
    auto news = Make<AchievementInfo>();
    news->AchievementId = source.Id;
    news->AchievementType = source.AchievementType;
    news->Timestamp = time;
    news->Profile = InventCard(world, world.Random(), player.Get<PlayerSharedInfo>().Rating);
    auto& told = player.Achievements.Edit();
    told.insert(told.begin(), news);
    Shorten(config, told, world.UnixNow());
}

/// Few players are many to each other: from time to time somebody who does not exist comes by, or achieves something,
/// also while the player is away.
void InventNews(World& world, Player& player) {
    constexpr std::int32_t Pause = 4 * 3600, Most = 6;
    const std::int32_t now = world.UnixNow(), since = std::exchange(player.LastNews, now);
    const auto invent = [&](std::int32_t time) {
        std::bernoulli_distribution()(world.Random) ? InventView(world, player, time)
                                                    : InventAchievement(world, player, time);
    };
    const std::int32_t missed = since > 0 ? std::clamp((now - since) / Pause, 0, Most) : 0;
    for (std::int32_t i = missed; i > 0; --i) invent(now - i * Pause + world.Random() % (Pause / 2));
    const float chance = world.Get<Configs::ProfileFeedConfig>().FakeViewChance;
    if (std::bernoulli_distribution(std::clamp(chance, 0.0f, 1.0f))(world.Random)) invent(now);
}

/// How far the player is with what the check counts. What needs a longer memory is achieved by invented players only.
std::int64_t ProgressOf(const World& world, Player& player, AchievementChecker check) {
    const auto& items = world.Templates;
    const auto& sum = *player.Get<PlayerSharedStat>().ShortStat;
    const auto& owned = player.Get<PlayerSharedInventory>();
    const auto balls = [&] { return std::ssize(owned.GetEntitiesByType<BaseEntity>(EntityType::Ball)); };
    switch (check) {
        case AchievementChecker::CollectedAllCommons:
            return sum.EarnedCommonItems >= items.TotalCommons;
        case AchievementChecker::CollectedAllRares:
            return sum.EarnedRareItems >= items.TotalRares;
        case AchievementChecker::CollectedAllEpics:
            return sum.EarnedEpicItems >= items.TotalEpics;
        case AchievementChecker::CollectedAllBalls:
            return balls() >= items.TotalBall;
        case AchievementChecker::CollecetedAllGear:
            return std::ssize(owned.Arsenal.Items()) - balls() >= items.TotalGear;
        case AchievementChecker::WinStreak:
            return player.Get<PlayerSharedStat>().WinStreak;
        case AchievementChecker::RoomUnlocked:
            return player.Get<PlayerSharedRooms>().LastUnlockedRoomId;
        case AchievementChecker::RatingReached:
            return player.Get<PlayerSharedInfo>().Rating;
        case AchievementChecker::FameLevelReached: {
            const auto fame = player.Get<PlayerSharedFameInfo>().GetCurrent();
            return fame ? fame->FameLevel : 0;
        }
        default:
            return 0;
    }
}

Ref<SendFakeProfileViewResponse> Respond(Exchange& exchange, const SendFakeProfileViewRequest&) {
    InventView(exchange.World, exchange.Player, exchange.World.UnixNow());
    return Make<SendFakeProfileViewResponse>();
}

Ref<GetProfileFeedResponse> Respond(Exchange& exchange, const GetProfileFeedRequest& request) {
    auto answer = Make<GetProfileFeedResponse>();
    answer->Events.Edit();
    Require(request.Page >= 0 && request.PageSize > 0, ErrorType::MetagameException, "there is no such page");
    if (request.Page == 0) InventNews(exchange.World, exchange.Player);
    answer->Feed = exchange.Player.Achievements;
    for (const auto& news : exchange.World.News)
        if (news->Profile->PlayerId != exchange.Player.Id()) answer->Feed.Add(news);
    const auto& views = exchange.Player.ProfileViews.OrEmpty();
    const std::size_t first = std::size_t(request.Page) * request.PageSize;
    for (std::size_t i = first; i < std::min(views.size(), first + request.PageSize); ++i) answer->Events.Add(views[i]);
    return answer;
}

}    // namespace

void TellAchievements(World& world, Player& player) {
    const auto& config = world.Get<Configs::GlobalAchievementsConfig>();
    for (const auto& source : config.AchievementTemplates.OrEmpty()) {
        const auto condition = source->Condition.As<ComputableCondition>();
        if (!condition || player.Achieved.Contains(source->Id) ||
            ProgressOf(world, player, condition->ConditionChecker) < condition->AchivementTargetCounter)
            continue;
        player.Achieved.Add(source->Id);
        auto news = Make<AchievementInfo>();
        news->AchievementId = source->Id;
        news->AchievementType = source->AchievementType;
        news->Timestamp = world.UnixNow();
        news->Profile = CardOf(player);
        world.News.insert(world.News.begin(), news);
        Shorten(config, world.News, news->Timestamp);
    }
}

void AddNewsAnswers(AnswerTable& table) {
    table.Add<SendProfileViewedRequest>(&Respond);
    table.AddForDevelopers<SendFakeProfileViewRequest>(&Respond);
    table.Add<GetProfileFeedRequest>(&Respond);
}

}    // namespace Server
