#include "server/world.h"

#include <algorithm>
#include <limits>

#include "engine/core/json.h"
#include "engine/core/limits.h"
#include "engine/core/log.h"
#include "engine/core/type_name.h"
#include "engine/platform/hash.h"
#include "foundation/util/time_helper.h"
#include "match_rules/records/player_attributes.h"
#include "match_rules/records/player_components.h"
#include "model/configs/match/replay_selection.h"
#include "model/configs/match/rooms_config.h"
#include "model/configs/template_configs.h"
#include "protocol/messages/achievements.h"
#include "protocol/messages/match_completed.h"
#include "protocol/messages/shop.h"
#include "server/ads.h"
#include "server/leagues.h"
#include "server/match_result.h"
#include "server/new_player.h"
#include "server/progress.h"

using namespace Shared::Messages;

namespace Server {

World::World(const std::string& contentFolder, const std::string& dataFolder)
    : Saves(dataFolder),
      Players(Saves),
      Matches(contentFolder, dataFolder, Saves),
      _configs(contentFolder + "/configs") {
    for (const std::string& fault : _configs.Faults()) LogWarning("server", "content: ", fault);

    std::vector<const Configs::IEntityTemplateList*> templates;
    for (const auto& config : _configs.All()) {
        if (const auto* list = dynamic_cast<const Configs::IEntityTemplateList*>(config.Get()))
            templates.push_back(list);
        if (config->ConfigTarget == Configs::ConfigTarget::ServerOnly) continue;
        Packet data = Serializer().Compress(config);
        const std::string hash = Engine::Md5(TextOf(data));
        _deliveries.push_back({ShortTypeName(typeid(*config)), hash, std::move(data)});
        _contentHash = Engine::Md5(_contentHash + hash);
    }
    Templates.BuildIndex(templates);

    const std::string attributes = contentFolder + "/server/PlayerAttributes.json";
    const auto json = Files::Read(attributes);
    if (!json) throw Error(attributes + " is missing");
    try {
        _firstAttributes = FromJson<Models::Attributes::PlayerAttributes>(*json);
    } catch (const Error& error) {
        throw Error(attributes + ": " + error.what());
    }

    for (const auto add : {&AddAccountAnswers, &AddAdAnswers, &AddArsenalAnswers, &AddCareerAnswers, &AddCheatAnswers,
                           &AddChestAnswers, &AddLeagueAnswers, &AddMatchAnswers, &AddNewsAnswers, &AddOfferAnswers,
                           &AddQuestAnswers, &AddSeasonPassAnswers, &AddStoreAnswers})
        add(_answers);
}

std::int32_t World::UnixNow() const { return TimeHelper::ToUnixTimestamp(Now()); }

std::vector<Packet> World::Receive(Connection& connection, std::span<const std::uint8_t> message) {
    Letter letter{&connection, message, {}, {}};
    Receive({&letter, 1});
    if (letter.Failure) std::rethrow_exception(letter.Failure);
    return std::move(letter.Answers);
}

void World::Receive(std::span<Letter> letters) {
    for (Letter& letter : letters) {
        try {
            letter.Answers = Reply(*letter.From, letter.Message);
        } catch (const std::exception&) {
            letter.Failure = std::current_exception();
        }
    }
    const std::set<std::string> failed = Keep();
    for (Letter& letter : letters) {
        const Text& id = letter.From->PlayerId;
        if (id.IsBlank() || letter.Failure) continue;
        if (failed.contains(*id))
            Refuse(letter);
        else if (const Ref<Player> player = Players.Find(id))
            PutAway(player);
    }
    Keep();
}

/// Gives the players of whom something could not be kept; for them nothing has happened.
std::set<std::string> World::Keep() {
    std::set<std::string> failed = Saves.Finish();
    for (const std::string& id : failed) Players.TakeBack(id);
    Players.HasKept();
    return failed;
}

/// What could not be kept has not happened. Who wanted to log in keeps trying: a FailReason would blame the player.
void World::Refuse(Letter& letter) {
    const Ref<BaseMessage> request = Serializer().Deserialize(letter.Message);
    if (!request) return;    // it is refused already
    if (request.As<AuthMessageRequest>()) letter.From->PlayerId = Text();
    letter.Answers = {Serializer().Serialize(
        _answers.Refuse(request, ErrorType::UnknownException, "the server cannot keep players at present"))};
}

std::vector<Packet> World::Reply(Connection& connection, std::span<const std::uint8_t> message) {
    const Ref<BaseMessage> request = Serializer().Deserialize(message);
    if (request)
        connection.LastRequestId = request->RequestId;
    else if (connection.LastRequestId < std::numeric_limits<std::int32_t>::max())
        ++connection.LastRequestId;    // a client counts what it sends

    std::vector<Ref<BaseMessage>> answers;
    const Ref<Player> player = Players.Find(connection.PlayerId);
    if (const auto login = request.As<AuthMessageRequest>()) {
        answers.push_back(LogIn(connection, *login));
        const Ref<Player> known = Players.Find(connection.PlayerId);
        if (known && known->Result && !known->IsResultSeen) answers.push_back(ResultFor(*known));
    } else if (!request || !player) {
        answers.push_back(WithError(Answer<ErrorResponse>(connection.LastRequestId),
                                    request ? ErrorType::AuthenticationError : ErrorType::MetagameException,
                                    request ? "log in first" : "this server does not know such a message"));
    } else {
        player->IsResultSeen = true;    // whoever asks on has heard it
        Exchange exchange{*this, *player, {}};
        answers.push_back(_answers.Answer(exchange, request, connection));
        for (const auto& push : exchange.Pushes)
            if (push.As<MatchCompleted>())
                Players.TakeChanges(*player, connection.ToldChanges);    // it holds everything
        answers.insert(answers.end(), exchange.Pushes.begin(), exchange.Pushes.end());
    }

    std::vector<Packet> packets;
    for (const auto& answer : answers) packets.push_back(Serializer().Serialize(answer));
    return packets;
}

void World::Confirm(const Connection& connection) {
    if (const Ref<Player> player = Players.Find(connection.PlayerId)) player->HeardLines.insert(connection.Line);
}

Ref<BaseMessage> World::LogIn(Connection& connection, const AuthMessageRequest& request) {
    auto answer = Answer<AuthMessageResponse>(request.RequestId);
    answer->FailReason = "";
    if (!Engine::FindBeyondLimits(request).empty() || request.AuthTokens.Contains(nullptr)) {
        answer->FailReason = "the login names nobody";
        return answer;
    }
    Ref<Player> player;
    try {
        player = Players.FindByTokens(request.AuthTokens);
    } catch (const std::exception& error) {
        // The client keeps trying until an operator has helped, whom the log has told at the start. A FailReason would
        // blame the player.
        if (HasOperator || !Players.All().empty()) {
            LogInfo("server", "somebody who has played here may not play: ", error.what());
            return WithError(Answer<ErrorResponse>(request.RequestId), ErrorType::UnknownException,
                             "what this player has done cannot be read at present");
        }
        LogError("server", "somebody who has played here begins anew: ", error.what());    // he would wait for ever
    }
    if (!player) {
        player = MakeNewPlayer(*this, request.AuthTokens, *_firstAttributes);
        Players.Add(player);
        LogInfo("server", "a new player: ", player->Id());
    }
    auto& state = player->Get<Models::PlayerSharedState>().LogicState;
    const auto match = Matches.Find(player->Id());
    const bool isLost =    // or its room is closed for good
        !match || !Get<Configs::RoomsConfig>().GetRoomData(match->Kept->Players[0]->MetaData->RoomId);
    if (state != Models::PlayerLogicState::InMetaGame && isLost) {
        state = Models::PlayerLogicState::InMetaGame;
        FillPurse(*player, {.Silver = std::exchange(player->EntryFee, 0)});
    }
    player->Get<Models::PlayerSharedInfo>().ProfileMode =
        IsDeveloper(connection) ? Models::ProfileMode::Debug : Models::ProfileMode::Normal;
    KeepUp(*this, *player);
    FindLeaguePlace(*this, *player);
    Players.Save(*player);
    connection.PlayerId = player->Id();
    connection.Line = static_cast<std::int32_t>(Random());
    connection.LoginId = request.RequestId;
    answer->Player = player->Model;
    Players.TakeChanges(*player, connection.ToldChanges);    // the answer holds everything
    return answer;
}

/// What is over goes only now that the player has been saved without it: a match whose result the player has,
/// and a player whom nobody can log in as any more.
void World::PutAway(const Ref<Player>& player) {
    try {
        const auto match = Matches.Find(player->Id());
        if (match && IsFinished(*player, *match)) Matches.End(player->Id(), Get<Configs::ReplayGameOptions>());
        if (!player->Tokens.IsBlank()) return;
        Matches.Forget(player->Id());
        Players.Remove(player);
        std::erase_if(News, [&](const auto& news) { return news->Profile->PlayerId == player->Id(); });
    } catch (const std::exception& error) {
        LogError("server", "what ", player->Id(), " has done with was not put away: ", error.what());
    }
}

std::vector<Packet> World::PayForAd(const Text& playerId, std::int32_t placement, const std::string& number) {
    constexpr std::size_t Remembered = 16, LongestNumber = 40;
    if (number.size() > LongestNumber) throw Error("no advertisement bears such a number");
    const Ref<Player> player = Players.Find(playerId);
    if (!player) throw Error("nobody here has watched an advertisement");
    if (!number.empty() && player->PaidAds.Contains(number)) return {};
    try {
        std::int64_t before = 0;
        Players.TakeChanges(*player, before);
        KeepUp(*this, *player);
        const auto push = PayAdReward(*this, *player, static_cast<Placements::Configs::PlacementId>(placement));
        KeepUp(*this, *player);    // there may be a reward for so many
        if (!number.empty()) player->PaidAds.Add(number);
        if (player->PaidAds.Count() > Remembered) player->PaidAds.Items().erase(player->PaidAds.Items().begin());
        Players.Save(*player);
        if (!Keep().empty()) throw Error("it could not be kept");
        push->ChangedComponents = Players.TakeChanges(*player, before);
        return {Serializer().Serialize(push)};
    } catch (const std::exception&) {
        Players.Restore(*player);
        throw;
    }
}

}    // namespace Server
