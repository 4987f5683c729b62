#include "server/answers.h"

#include "engine/core/log.h"
#include "engine/core/type_name.h"
#include "engine/platform/hash.h"
#include "model/configs/match/pve_levels.h"
#include "model/progression/fame.h"
#include "protocol/messages/cheats.h"
#include "protocol/messages/quests.h"
#include "protocol/messages/shop.h"
#include "server/progress.h"
#include "server/quests.h"
#include "server/storage.h"
#include "server/world.h"

using namespace Shared::Messages;

namespace Server {

void Require(bool condition, ErrorType type, const char* text) {
    if (!condition) throw Refusal(type, text);
}

namespace {

/// What the request asks for, whatever its number.
Text ContentOf(const Ref<BaseMessage>& request) {
    const std::int32_t id = std::exchange(request->RequestId, 0);
    const Packet content = Serializer().Serialize(request);
    request->RequestId = id;
    return Engine::Md5(TextOf(content));
}

/// What the request repeats, or none. A client counts all that it sends. What it repeats is the last that it sent
/// before the login, and the first that it sends after it.
Ref<DoneRequest> FindRepeated(const Player& player, const Ref<BaseMessage>& request, std::int32_t loginId) {
    const auto isNext = [](std::int64_t id, std::int64_t last) { return id == last + 1; };
    if (!isNext(request->RequestId, loginId)) return nullptr;
    for (const auto& done : player.LatestRequests)
        if (isNext(loginId, done->RequestId) && !player.HeardLines.contains(done->Line) &&
            done->Content == ContentOf(request))
            return done;
    return nullptr;
}

void Remember(Player& player, std::int32_t line, const Ref<BaseMessage>& request, const Ref<BaseMessage>& answer) {
    constexpr std::size_t MostDevices = 4;
    auto done = Make<DoneRequest>();
    done->RequestId = request->RequestId;
    done->Content = ContentOf(request);
    done->Answer = List<std::uint8_t>(Serializer().Serialize(answer));
    done->Line = line;
    auto& latest = player.LatestRequests.Edit();
    std::erase_if(latest, [line](const auto& earlier) { return earlier->Line == line; });
    latest.push_back(done);
    if (latest.size() > MostDevices) latest.erase(latest.begin());
    player.HeardLines.erase(line);
}

/// Whoever has paid to go on in a tower asks on in time, or has lost the tower with the line: the game was closed, or
/// away for too long. Who never heard that he may go on then gets his gold back.
void SettleRestarts(Exchange& exchange, const Connection& connection, bool isFirstRequest) {
    static const Text restart = ContentOf(Make<Fame::PurchaseSaveProgressRequest>());
    Player& player = exchange.Player;
    std::erase_if(player.LatestRequests.Edit(), [&](const auto& done) {
        if (!(done->Content == restart)) return false;
        if (done->Line == connection.Line || player.HeardLines.contains(done->Line)) return true;
        if (isFirstRequest)    // else it may be another device that awaits its answer
            FillPurse(player, {.Gold = exchange.World.Get<Configs::PVESettingsConfig>().SaveProgressCost});
        return isFirstRequest;
    });
}

/// What another device of the player has done may be why a request is refused. The client then shows what is left.
void TellAfterRefusal(Exchange& exchange, Connection& connection) {
    auto news = Make<CheckRecommendationsResponse>();    // the client takes its changes over, and does nothing else
    news->RequestId = PushId;
    news->ChangedComponents = exchange.World.Players.TakeChanges(exchange.Player, connection.ToldChanges);
    if (news->ChangedComponents.Count() > 0) exchange.Pushes.push_back(news);
}

/// Not every answer can carry changes; what one leaves out is told with the next.
void TellChanges(Exchange& exchange, const Ref<BaseMessage>& answer, Connection& connection) {
    const auto delta = answer.As<DeltaResponse>();
    const auto tier = answer.As<CheatSpecialOffersTierResponse>();
    if (!delta && !tier) return;
    auto& told = delta ? delta->ChangedComponents : tier->ChangedComponents;
    for (const auto& component : exchange.World.Players.TakeChanges(exchange.Player, connection.ToldChanges))
        if (!told.Contains(component)) told.Edit().push_back(component);
}

}    // namespace

Ref<BaseMessage> WithError(Ref<BaseMessage> answer, ErrorType type, const char* text) {
    answer->Error = Make<BaseError>();
    answer->Error->Type = type;
    answer->Error->Message = text;
    return answer;
}

Ref<BaseMessage> AnswerTable::Answer(Exchange& exchange, const Ref<BaseMessage>& request,
                                     Connection& connection) const {
    // The login has told what the request has changed, so the answer need not.
    const Ref<DoneRequest> done = FindRepeated(exchange.Player, request, connection.LoginId);
    const Ref<BaseMessage> answer =
        done ? Serializer().Deserialize(done->Answer.Items()) : CarryOut(exchange, request, connection);
    answer->RequestId = request->RequestId;
    return answer;
}

Ref<BaseMessage> AnswerTable::Refuse(const Ref<BaseMessage>& request, ErrorType type, const char* text) const {
    const auto found = _answers.find(typeid(*request));
    const Ref<BaseMessage> answer = found == _answers.end() ? Make<ErrorResponse>() : found->second.MakeEmpty();
    answer->RequestId = request->RequestId;
    return WithError(answer, type, text);
}

Ref<BaseMessage> AnswerTable::CarryOut(Exchange& exchange, const Ref<BaseMessage>& request,
                                       Connection& connection) const {
    const auto found = _answers.find(typeid(*request));
    if (found == _answers.end()) {
        LogWarning("server", "nobody answers ", ShortTypeName(typeid(*request)));
        return Refuse(request, ErrorType::MetagameException, "this server has no answer to that");
    }

    Player& player = exchange.Player;
    PlayerStore& players = exchange.World.Players;
    try {
        Require(exchange.World.IsDeveloper(connection) || !found->second.IsForDevelopers,
                ErrorType::AuthenticationError, "only developers may, on the server's own device");
        RequireWithinLimits(*request);
        KeepUp(exchange.World, player);
        SettleRestarts(exchange, connection, request->RequestId == connection.LoginId + 1);
        const QuestWatch quests(player);
        const Ref<BaseMessage> answer = found->second.Call(exchange, *request);
        KeepUp(exchange.World, player);    // a new rating may open a room
        if (const auto changes = quests.Changes(player)) exchange.Pushes.push_back(changes);
        if (!players.IsSaved(player)) {
            Remember(player, connection.Line, request, answer);
            players.Save(player);
        }
        TellChanges(exchange, answer, connection);
        return answer;
    } catch (const std::exception& error) {
        players.Restore(player);
        exchange.Pushes.clear();
        const auto* refusal = dynamic_cast<const Refusal*>(&error);
        if (refusal)
            TellAfterRefusal(exchange, connection);
        else
            LogError("server", ShortTypeName(typeid(*request)), " failed: ", error.what());
        return Refuse(request, refusal ? refusal->Type : ErrorType::UnknownException, error.what());
    }
}

}    // namespace Server
