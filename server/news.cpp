// Who has looked at whose profile.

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
    views.insert(views.begin(), event);    // the latest first
    const auto most = static_cast<std::size_t>(std::max(1, world.Get<Configs::ProfileFeedConfig>().MaxEventsInFeed));
    if (views.size() > most) views.resize(most);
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

Ref<SendFakeProfileViewResponse> Respond(Exchange& exchange, const SendFakeProfileViewRequest&) {
    InventView(exchange.World, exchange.Player);
    return Make<SendFakeProfileViewResponse>();
}

Ref<GetProfileFeedResponse> Respond(Exchange& exchange, const GetProfileFeedRequest& request) {
    auto answer = Make<GetProfileFeedResponse>();
    answer->Events.Edit();
    answer->Feed.Edit();
    Require(request.Page >= 0 && request.PageSize > 0, ErrorType::MetagameException, "there is no such page");
    // Few players are many to each other: from time to time somebody comes by who does not exist.
    const float chance = exchange.World.Get<Configs::ProfileFeedConfig>().FakeViewChance;
    if (request.Page == 0 && std::bernoulli_distribution(std::clamp(chance, 0.0f, 1.0f))(exchange.World.Random))
        InventView(exchange.World, exchange.Player);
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
