// Who has looked at whose profile, and what others have achieved.

#include <algorithm>

#include "match_rules/records/player_components.h"
#include "model/configs/meta/quest_configs.h"
#include "model/progression/news_feed.h"
#include "protocol/messages/achievements.h"
#include "server/cards.h"
#include "server/world.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Models;
using namespace Shared::Messages::NewsFeed::Requests;

namespace Server {
namespace {

void NoteView(const World& world, Player& viewed, const Ref<Card>& viewer) {
    auto event = Make<ProfileFeedEvent>();
    event->Event = Make<ProfileEvent>();
    event->Timestamp = world.UnixNow();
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
        NoteView(exchange.World, *viewed, CardOf(exchange.Player));
        exchange.World.Players.Save(*viewed);
    }
    return Make<SendProfileViewedResponse>();
}

void InventView(World& world, Player& player) {
    NoteView(world, player, InventCard(world, world.Random(), player.Get<PlayerSharedInfo>().Rating));
}

void InventAchievement(World& world, Player& player) {
    const auto& config = world.Get<Configs::GlobalAchievementsConfig>();
    if (config.AchievementTemplates.IsBlank()) return;
    const AchievementTemplate& source =
        *config.AchievementTemplates[world.Random() % config.AchievementTemplates.Count()];
    auto news = Make<AchievementInfo>();
    news->AchievementId = source.Id;
    news->AchievementType = source.AchievementType;
    news->Timestamp = world.UnixNow();
    news->Profile = InventCard(world, world.Random(), player.Get<PlayerSharedInfo>().Rating);
    auto& told = player.Achievements.Edit();
    told.insert(told.begin(), news);
    const std::int32_t oldest = world.UnixNow() - config.AchievementDurationInHours * 3600;
    std::erase_if(told, [oldest](const auto& known) { return known->Timestamp < oldest; });
    if (std::ssize(told) > config.MaxAchievementsInFeed) told.resize(std::max(0, config.MaxAchievementsInFeed));
}

/// Few players are many to each other: from time to time somebody who does not exist comes by, or achieves something.
void InventNews(World& world, Player& player) {
    const float chance = world.Get<Configs::ProfileFeedConfig>().FakeViewChance;
    if (!std::bernoulli_distribution(std::clamp(chance, 0.0f, 1.0f))(world.Random)) return;
    std::bernoulli_distribution()(world.Random) ? InventView(world, player) : InventAchievement(world, player);
}

Ref<SendFakeProfileViewResponse> Respond(Exchange& exchange, const SendFakeProfileViewRequest&) {
    InventView(exchange.World, exchange.Player);
    return Make<SendFakeProfileViewResponse>();
}

Ref<GetProfileFeedResponse> Respond(Exchange& exchange, const GetProfileFeedRequest& request) {
    auto answer = Make<GetProfileFeedResponse>();
    answer->Events.Edit();
    Require(request.Page >= 0 && request.PageSize > 0, ErrorType::MetagameException, "there is no such page");
    if (request.Page == 0) InventNews(exchange.World, exchange.Player);
    answer->Feed = exchange.Player.Achievements;
    const auto& views = exchange.Player.ProfileViews.OrEmpty();
    const std::size_t first = std::size_t(request.Page) * request.PageSize;
    for (std::size_t i = first; i < std::min(views.size(), first + request.PageSize); ++i) answer->Events.Add(views[i]);
    return answer;
}

}    // namespace

void AddNewsAnswers(AnswerTable& table) {
    table.Add<SendProfileViewedRequest>(&Respond);
    table.AddForDevelopers<SendFakeProfileViewRequest>(&Respond);
    table.Add<GetProfileFeedRequest>(&Respond);
}

}    // namespace Server
