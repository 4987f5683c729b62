#pragma once

#include <map>
#include <typeindex>

#include "common/services.h"
#include "engine/core/log.h"
#include "foundation/config/project_configuration.h"
#include "foundation/console/console.h"
#include "foundation/scheduling/director.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"

namespace Console {

/// What the commands work on. They keep it.
class CommandContext final : public Object {
public:
    explicit CommandContext(const Ref<Client::Services>& services)
        : Services(services), Player(services->Player), Network(services->Network) {}

    const Handle<Client::Services> Services;
    const Ref<Client::PlayerData> Player;
    const Ref<Client::Network::Handler::NetworkLayer> Network;

    /// For developers only; the answer is noted in the log.
    template <class Response>
    void Cheat(const Ref<Shared::Messages::BaseMessage>& request, const char* note = nullptr) {
        _notes[typeid(Response)] = note;
        Network->RegisterSuccessHandler(Bind<&CommandContext::Note<Response>>(this));
        Send(request);
    }
    void Send(const Ref<Shared::Messages::BaseMessage>& request) {
        if (ProjectConfiguration::Instance().UserDebugMode == DebugMode::developer) return Network->Send(request);
        LogWarning("console", "not sent: cheats are for developers");
    }

    /// T is what the word takes: std::int32_t, float, std::string; void: nothing.
    template <class T, class Action>
    Ref<ConsoleCommandBase> Add(std::string id, std::string description, Action action,
                                std::function<std::string()> liveValue = {}) {
        Ref<ConsoleCommandBase> command;    // kept by the console
        if constexpr (std::is_void_v<T>)
            command = Make<ConsoleCommand>(std::move(id), std::move(description), Engine::Bind(action));
        else
            command = Make<ConsoleCommandWithArgument<T>>(std::move(id), std::move(description),
                                                          Engine::Bind([action](T value) { action(value); }));
        if (liveValue) command->SetLiveValue(this, std::move(liveValue));
        Director::Instance().Console().AddCommand(command);
        return command;
    }

private:
    template <class Response>
    void Note(const Ref<Response>&) {
        if (const char* note = _notes[typeid(Response)]) LogInfo("console", note);
    }

    std::map<std::type_index, const char*> _notes;    // by the kind of answer
};

void AddTuningCommands(const Ref<CommandContext>& context);
void AddCheatCommands(const Ref<CommandContext>& context);
void AddToolCommands(const Ref<CommandContext>& context);

}    // namespace Console
