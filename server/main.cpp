#include <signal.h>

#include <charconv>
#include <cstdio>
#include <cstring>

#include "engine/core/error.h"
#include "engine/platform/files.h"
#include "server/game_server.h"

namespace {

constexpr const char* Help =
    "The game server for this device.\n"
    "  --port NUMBER       the port for the game (7001)\n"
    "  --address ADDRESS   where to listen (127.0.0.1: this device only)\n"
    "  --data FOLDER       keeps players and their matches\n"
    "  --content FOLDER    what the game is tuned with (content)\n"
    "  --developers yes    whoever plays on this device may cheat, in the game's console\n"
    "  --help              shows this\n";

std::uint16_t PortOf(const std::string& text) {
    std::uint16_t port = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), port);
    if (error != std::errc() || end != text.data() + text.size()) throw Engine::Error("this is no port: " + text);
    return port;
}

Server::Settings SettingsOf(int count, char** arguments) {
    Server::Settings settings;
    settings.DataFolder = Engine::PersistentFolder() + "/server";
    settings.ContentFolder = "content";
    for (int i = 1; i < count; i += 2) {
        const std::string name = arguments[i];
        if (i + 1 == count) throw Engine::Error("what does " + name + " mean here? Try --help");
        const std::string value = arguments[i + 1];
        if (name == "--port")
            settings.Port = PortOf(value);
        else if (name == "--address")
            settings.Address = value;
        else if (name == "--data")
            settings.DataFolder = value;
        else if (name == "--content")
            settings.ContentFolder = value;
        else if (name == "--developers")
            settings.HasDevelopers = value == "yes";
        else
            throw Engine::Error("what does " + name + " mean? Try --help");
    }
    return settings;
}

/// None when the program is to end. Two games on one device share a server; when it ends with its game, the
/// other game's server takes over.
std::unique_ptr<Server::GameServer> StartWhenFree(const Server::Settings& settings, const sigset_t& endSignals) {
    constexpr timespec Pause{0, 300'000'000};
    for (bool isFirst = true;; isFirst = false) {
        try {
            return std::make_unique<Server::GameServer>(settings);
        } catch (const Server::PlaceTaken& error) {
            if (isFirst) std::fprintf(stderr, "The game server waits: %s, perhaps by another game's.\n", error.what());
            if (sigtimedwait(&endSignals, nullptr, &Pause) > 0) return nullptr;
        }
    }
}

}    // namespace

int main(int count, char** arguments) {
    if (count == 2 && std::strcmp(arguments[1], "--help") == 0) return std::puts(Help) < 0;
    try {
        // Blocked before the server starts its thread, so that only the wait below receives them.
        sigset_t endSignals;
        sigemptyset(&endSignals);
        sigaddset(&endSignals, SIGINT);
        sigaddset(&endSignals, SIGTERM);
        pthread_sigmask(SIG_BLOCK, &endSignals, nullptr);

        const auto server = StartWhenFree(SettingsOf(count, arguments), endSignals);
        if (!server) return 0;
        std::printf("The game server listens on port %d.\n", server->Port());
        std::fflush(stdout);
        int received = 0;
        sigwait(&endSignals, &received);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "The game server cannot start: %s\n", error.what());
        return 1;
    }
}
