#include "network/data/connection_module.h"

#include "engine/core/json.h"
#include "engine/platform/web_request.h"
#include "engine/scene/delay.h"
#include "foundation/config/project_configuration.h"

namespace Client {
namespace {

constexpr double AttemptSeconds = 5;
constexpr float PauseSeconds = 1;

Task<std::string> ReadDirectory(std::string url) {
    while (true) {
        const auto asking = Ask(WebRequest::Get(url, AttemptSeconds));
        const std::shared_ptr<WebCall> answer = co_await asking;
        if (answer->IsSuccess()) co_return answer->Body();
        const Task<> pause = Delay(PauseSeconds);
        co_await pause;
    }
}

}    // namespace

Task<bool> ConnectionModule::LoadVersion() {
    ProjectConfiguration& configuration = ProjectConfiguration::Instance();
    const Ref<ConfigurationData> settings = configuration.StaticData;
    std::string address = settings->ServerAdress.OrEmpty();
    std::string maintenance;

    if (settings->UseVersiontoURLAddress) {
        // A new address each time, so that no cache answers.
        const auto reading = ReadDirectory(Engine::Join(settings->VersionToURLAdress, "?t=", DateTime::UtcNow().Ticks));
        const std::string body = co_await reading;
        try {
            const auto directory = FromJson<ServerVersionToURL>(body, Engine::UnknownKeys::Skip);
            maintenance = directory->MaintenanceMessage.OrEmpty();
            for (const Ref<VersionToURLPair>& entry : directory->Items.OrEmpty()) {
                if (!(entry->Version == settings->Version)) continue;
                address = entry->URL.OrEmpty();
                configuration.ReviewMode = entry->ReviewMode;
                break;
            }
        } catch (const std::exception& error) {
            Logger::Global().LogWarning(error.what());
        }
    }

    ServerAddress = address;
    Version = settings->Version.OrEmpty();
    MaintenanceMessage = maintenance;
    co_return maintenance.empty();
}

}    // namespace Client

using namespace Client;
RECORDS((VersionToURLPair), (ServerVersionToURL))
