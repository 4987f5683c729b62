#pragma once

#include <map>
#include <typeindex>

#include "engine/core/limits.h"
#include "protocol/envelope/base_message.h"
#include "server/player.h"

namespace Server {

class World;
struct Connection;

/// A request on its way to its answer: who asks whom. Answers change the player and the world as they like;
/// what has changed is saved and told to the client without their help.
struct Exchange {
    Server::World& World;
    Server::Player& Player;
    std::vector<Ref<Shared::Messages::BaseMessage>> Pushes;    // follow the answer
};

/// Thrown for what a player may not do. The answer carries the reason, and nothing has changed.
struct Refusal : Engine::Error {
    Refusal(Shared::Messages::ErrorType type, const std::string& text) : Error(text), Type(type) {}
    const Shared::Messages::ErrorType Type;
};
constexpr std::int32_t PushId = -2;    // marks what no request has asked for

/// Throws unless the condition holds.
void Require(bool condition, Shared::Messages::ErrorType type, const char* text);
/// Throws when a record holds more, or less, than its FIELDS allow. No answer gets a request that does.
template <class T>
void RequireWithinLimits(const T& record) {
    const std::string_view field = Engine::FindBeyondLimits(record);
    if (!field.empty())
        throw Refusal(Shared::Messages::ErrorType::MetagameException, std::string(field) + " is beyond its limits");
}

/// The answer itself, which now tells what went wrong.
Ref<Shared::Messages::BaseMessage> WithError(Ref<Shared::Messages::BaseMessage> answer,
                                             Shared::Messages::ErrorType type, const char* text);

/// Which function answers which kind of request.
class AnswerTable {
public:
    using BaseMessage = Shared::Messages::BaseMessage;

    template <class Request, class Response>
    void Add(Ref<Response> (*answer)(Exchange&, const Request&)) {
        _answers[typeid(Request)] = {[answer](Exchange& exchange, const BaseMessage& request) -> Ref<BaseMessage> {
                                         return answer(exchange, static_cast<const Request&>(request));
                                     },
                                     []() -> Ref<BaseMessage> { return Make<Response>(); },
                                     std::is_base_of_v<Shared::Messages::ICheatRequest, Request>};
    }

    /// Like a cheat.
    template <class Request, class Response>
    void AddForDevelopers(Ref<Response> (*answer)(Exchange&, const Request&)) {
        Add(answer);
        _answers[typeid(Request)].IsForDevelopers = true;
    }

    /// Answers the request, with its id. Saves the player. A request whose answer was lost with its connection
    /// comes again after the next login, which is what its number is needed for; it is not carried out twice.
    Ref<BaseMessage> Answer(Exchange& exchange, const Ref<BaseMessage>& request, Connection& connection) const;
    Ref<BaseMessage> Refuse(const Ref<BaseMessage>& request, Shared::Messages::ErrorType type, const char* text) const;

private:
    Ref<BaseMessage> CarryOut(Exchange& exchange, const Ref<BaseMessage>& request, Connection& connection) const;

    struct Entry {
        std::function<Ref<BaseMessage>(Exchange&, const BaseMessage&)> Call;
        Ref<BaseMessage> (*MakeEmpty)();
        bool IsForDevelopers;
    };
    std::map<std::type_index, Entry> _answers;
};

// The answers by theme, one file each.
void AddAccountAnswers(AnswerTable& table);
void AddAdAnswers(AnswerTable& table);
void AddArsenalAnswers(AnswerTable& table);
void AddCareerAnswers(AnswerTable& table);
void AddCheatAnswers(AnswerTable& table);
void AddChestAnswers(AnswerTable& table);
void AddLeagueAnswers(AnswerTable& table);
void AddMatchAnswers(AnswerTable& table);
void AddNewsAnswers(AnswerTable& table);
void AddOfferAnswers(AnswerTable& table);
void AddQuestAnswers(AnswerTable& table);
void AddSeasonPassAnswers(AnswerTable& table);
void AddStoreAnswers(AnswerTable& table);

}    // namespace Server
