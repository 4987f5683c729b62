#include "server/answers.h"

#include "engine/core/log.h"
#include "engine/core/type_name.h"
#include "protocol/messages/cheats.h"
#include "protocol/messages/quests.h"
#include "server/progress.h"
#include "server/quests.h"
#include "server/world.h"

using namespace Shared::Messages;

namespace Server {

void Require(bool condition, ErrorType type, const char* text) {
    if (!condition) throw Refusal(type, text);
}

Ref<BaseMessage> AnswerTable::Answer(Exchange& exchange, const BaseMessage& request) const {
    const auto fail = [](Ref<BaseMessage> answer, ErrorType type, const char* text) {
        answer->Error = Make<BaseError>();
        answer->Error->Type = type;
        answer->Error->Message = text;
        return answer;
    };

    const auto found = _answers.find(typeid(request));
    Ref<BaseMessage> answer;
    if (found == _answers.end()) {
        LogWarning("server", "nobody answers ", ShortTypeName(typeid(request)));
        answer = fail(Make<ErrorResponse>(), ErrorType::MetagameException, "this server has no answer to that");
    } else {
        PlayerStore& players = exchange.World.Players;
        try {
            KeepUp(exchange.World, exchange.Player);
            const QuestWatch quests(exchange.Player);
            answer = found->second.Call(exchange, request);
            KeepUp(exchange.World, exchange.Player);    // a new rating may open a room
            if (const auto changes = quests.Changes(exchange.Player)) exchange.Pushes.push_back(changes);
            const auto changed = players.Save(exchange.Player);
            if (const auto delta = answer.As<DeltaResponse>())
                for (const auto& component : changed)
                    if (!delta->ChangedComponents.Contains(component))
                        delta->ChangedComponents.Edit().push_back(component);
            if (const auto delta = answer.As<CheatSpecialOffersTierResponse>()) delta->ChangedComponents = changed;
        } catch (const std::exception& error) {
            players.Restore(exchange.Player);
            exchange.Pushes.clear();
            const auto* refusal = dynamic_cast<const Refusal*>(&error);
            if (!refusal) LogError("server", ShortTypeName(typeid(request)), " failed: ", error.what());
            answer =
                fail(found->second.MakeEmpty(), refusal ? refusal->Type : ErrorType::UnknownException, error.what());
        }
    }
    answer->RequestId = request.RequestId;
    return answer;
}

}    // namespace Server
