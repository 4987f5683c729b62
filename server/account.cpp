// Who the player is: name, picture, attributes, identities; and the settings that the server delivers.

#include <algorithm>
#include <cmath>

#include "foundation/util/ui_utils.h"
#include "match_rules/records/player_attributes.h"
#include "match_rules/records/player_components.h"
#include "model/configs/meta/player_start.h"
#include "player_rules/names.h"
#include "protocol/messages/config_delivery.h"
#include "protocol/messages/profile.h"
#include "protocol/messages/warp_time.h"
#include "server/answers.h"
#include "server/world.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Models;
using namespace Shared::Messages::Models::Attributes;
using namespace Shared::Messages::Testing;

namespace Server {
namespace {

Ref<ConfigAnnounceResponse> Respond(Exchange& exchange, const ConfigAnnounceRequest&) {
    auto answer = Make<ConfigAnnounceResponse>();
    answer->Configs.Edit();
    for (const auto& delivery : exchange.World.Deliveries()) {
        auto config = Make<ConfigAnnounceEntity>();
        config->ConfigName = delivery.Name;
        config->Hash = delivery.Hash;
        answer->Configs.Add(config);
    }
    exchange.Player.SeenContent = exchange.World.ContentHash();
    return answer;
}

Ref<ConfigListResponse> Respond(Exchange& exchange, const ConfigListRequest& request) {
    auto answer = Make<ConfigListResponse>();
    answer->Configs.Edit();
    for (const auto& delivery : exchange.World.Deliveries()) {
        if (!request.ConfigNames.Contains(delivery.Name)) continue;
        auto config = Make<ConfigListEntity>();
        config->ConfigName = delivery.Name;
        config->Hash = delivery.Hash;
        config->ConfigData = delivery.Data;
        answer->Configs.Add(config);
    }
    return answer;
}

void CheckNick(const World& world, const std::string& nick) {
    const auto& rules = world.Get<Configs::PlayerNameSettings>();
    const ErrorType whyNot = PlayerRules::WhyNotName(nick, rules);
    Require(whyNot == ErrorType::Ok, whyNot, "the name is too short, too long, or holds symbols that no name may hold");
    const std::string lowerNick = UIUtils::GetLowerString(nick);
    for (const auto& word : world.Get<Configs::FoulDictionarySettings>().Words)
        Require(lowerNick.find(UIUtils::GetLowerString(*word->Value)) == std::string::npos,
                ErrorType::PlayerNameFoulWord, "the name holds a word that no name may hold");
}

Ref<NickAvatarResponse> Respond(Exchange& exchange, const NickAvatarRequest& request) {
    auto& info = exchange.Player.Get<PlayerSharedInfo>();
    if (request.Command == Operation::Set) {
        if (!request.Nick.IsBlank() && request.Nick != info.Nick) {
            CheckNick(exchange.World, *request.Nick);
            auto& changes = exchange.Player.Get<PlayerSharedStat>().NickChangesCount;
            Require(changes < exchange.World.Get<Configs::PlayerNameSettings>().MaxChangeCount,
                    ErrorType::MetagameException, "the name has been changed before");
            info.Nick = request.Nick;
            ++changes;
        }
        if (!request.Avatar.IsBlank()) exchange.Player.Avatar = request.Avatar;
    }
    auto answer = Make<NickAvatarResponse>();
    answer->Command = request.Command;
    answer->Nick = info.Nick;
    answer->Avatar = exchange.Player.Avatar;
    return answer;
}

Ref<PlayerAttributesResponse> Respond(Exchange& exchange, const PlayerAttributesRequest& request) {
    auto& own = exchange.Player.Get<PlayerAttributes>();
    const auto& named =
        request.Attributes ? request.Attributes->Values.OrEmpty() : std::vector<Ref<PlayerAbstractAttribute>>();
    for (const auto& attribute : named) {
        if (request.Command == Operation::Get) break;
        Require(bool(attribute), ErrorType::MetagameException, "an attribute is missing");
        std::erase_if(own.Values.Items(), [&](const auto& known) { return known->Name == attribute->Name; });
        if (request.Command == Operation::Set) own.Values.Add(attribute);
    }
    RequireWithinLimits(own);    // with those that the player had before

    auto answer = Make<PlayerAttributesResponse>();
    answer->Command = request.Command;
    answer->Attributes = Ref<PlayerAttributes>(&own);    // all of them: they replace the client's
    return answer;
}

Ref<PlayerStateResponse> Respond(Exchange& exchange, const PlayerStateRequest&) {
    auto answer = Make<PlayerStateResponse>();
    answer->LogicState = exchange.Player.Get<PlayerSharedState>().LogicState;
    return answer;
}

Ref<GetPlayerTokensResponse> Respond(Exchange& exchange, const GetPlayerTokensRequest&) {
    auto answer = Make<GetPlayerTokensResponse>();
    answer->Tokens = exchange.Player.Tokens;
    return answer;
}

Ref<SendClientInfoResponse> Respond(Exchange&, const SendClientInfoRequest&) { return Make<SendClientInfoResponse>(); }

Ref<SetPlayerSourceResponse> Respond(Exchange& exchange, const SetPlayerSourceRequest& request) {
    exchange.Player.Get<PlayerSharedStat>().PlayerSource = request.Source;
    return Make<SetPlayerSourceResponse>();
}

/// Without identities the player goes for good.
Ref<WipePlayerResponse> Respond(Exchange& exchange, const WipePlayerRequest&) {
    exchange.Player.Tokens = List<Ref<AuthToken>>::Empty();
    auto answer = Make<WipePlayerResponse>();
    answer->Player = exchange.Player.Model;
    return answer;
}

Ref<WarpTimeResponse> Respond(Exchange& exchange, const WarpTimeRequest& request) {
    constexpr double TenYears = 10 * 365 * 86400.0;    // times travel as 32 bits of seconds, which end in 2038
    const TimeSpan span = request.ParseTimeSpan().value_or(TimeSpan{});
    Require(std::abs(exchange.World.Warp.TotalSeconds() + span.TotalSeconds()) < TenYears, ErrorType::MetagameException,
            "the clock cannot go that far");
    exchange.World.Warp = exchange.World.Warp + span;
    auto answer = Make<WarpTimeResponse>();
    answer->CurrentTimeUTC = exchange.World.Now();
    return answer;
}
Ref<ResetWarpTimeResponse> Respond(Exchange& exchange, const ResetWarpTimeRequest&) {
    exchange.World.Warp = {};
    auto answer = Make<ResetWarpTimeResponse>();
    answer->CurrentTimeUTC = exchange.World.Now();
    return answer;
}

}    // namespace

void AddAccountAnswers(AnswerTable& table) {
    table.Add<ConfigAnnounceRequest>(&Respond);
    table.Add<ConfigListRequest>(&Respond);
    table.Add<NickAvatarRequest>(&Respond);
    table.Add<PlayerAttributesRequest>(&Respond);
    table.Add<PlayerStateRequest>(&Respond);
    table.Add<GetPlayerTokensRequest>(&Respond);
    table.Add<SendClientInfoRequest>(&Respond);
    table.Add<SetPlayerSourceRequest>(&Respond);
    table.Add<WipePlayerRequest>(&Respond);
    table.AddForDevelopers<WarpTimeRequest>(&Respond);
    table.AddForDevelopers<ResetWarpTimeRequest>(&Respond);
}

}    // namespace Server
