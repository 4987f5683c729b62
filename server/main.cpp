#include <signal.h>

#include <charconv>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <utility>
#include <vector>

#include "engine/core/error.h"
#include "engine/platform/files.h"
#include "server/game_server.h"

namespace {

constexpr const char* Help =
    "The game server for this device.\n"
    "  --port NUMBER       the port for the game (7001, or a free one; it is printed)\n"
    "  --address ADDRESS   where to listen (127.0.0.1: this device only)\n"
    "  --data FOLDER       keeps players and their matches\n"
    "  --content FOLDER    what the game is tuned with (content)\n"
    "  --developers yes    whoever plays on this device may cheat, in the game's console\n"
    "  --help              shows this\n";

constexpr std::uint16_t UsualPort = Server::Settings{}.Port, AnyPort = 0;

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
    settings.Port = AnyPort;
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
    if (!std::filesystem::is_directory(settings.ContentFolder))
        throw Engine::Error("there is no folder " + settings.ContentFolder +
                            " here. Start it where the game is, or tell where that folder is: --content FOLDER");
    return settings;
}

/// Two games of one player share a server: the second one's waits here, and takes over when the first one's has ended
/// with its game. Games of several players on one computer have a server each, and a port each; it is kept beside the
/// players, so that a server that takes over or starts anew is found where the one before was.
class Place {
public:
    explicit Place(Server::Settings settings) : _settings(std::move(settings)), _file(_settings.DataFolder + "/port") {}

    /// None when the program is told to end first.
    std::unique_ptr<Server::GameServer> Take(const sigset_t& endSignals) {
        constexpr timespec Pause{0, 300'000'000};
        while (true) {
            try {
                return Start();
            } catch (const Server::FolderTaken&) {
                Tell(KeptPort());
                if (sigtimedwait(&endSignals, nullptr, &Pause) > 0) return nullptr;
            }
        }
    }

private:
    std::unique_ptr<Server::GameServer> Start() {
        std::vector<std::uint16_t> ports{KeptPort(), UsualPort, AnyPort};
        if (_settings.Port != AnyPort) ports = {_settings.Port};
        for (const std::uint16_t port : ports) {
            try {
                Server::Settings settings = _settings;
                settings.Port = port;
                auto server = std::make_unique<Server::GameServer>(settings);
                KeepPort(server->Port());
                Tell(server->Port());
                return server;
            } catch (const Server::PortTaken&) {
                if (port == ports.back()) throw;
            }
        }
        return nullptr;
    }
    void KeepPort(std::uint16_t port) const {
        try {
            Files::Write(_file, std::to_string(port));
        } catch (const std::exception& error) {    // on a full disk the game can still be looked at
            std::fprintf(stderr, "The port is not kept: %s\n", error.what());
        }
    }
    std::uint16_t KeptPort() const {
        try {
            return PortOf(Files::Read(_file).value_or(std::to_string(UsualPort)));
        } catch (const Engine::Error&) {    // the file is damaged
            return UsualPort;
        }
    }
    /// Once, for whoever has started this program.
    void Tell(std::uint16_t port) {
        if (std::exchange(_isTold, true)) return;
        std::printf("The game server listens on port %d.\n", port);
        std::fflush(stdout);
    }

    const Server::Settings _settings;
    const std::string _file;
    bool _isTold = false;
};

}    // namespace

int main(int count, char** arguments) {
    if (count == 2 && std::strcmp(arguments[1], "--help") == 0) return std::puts(Help) < 0;
    try {
        // Blocked before the server starts its thread, so that only the wait below receives them. Ctrl+C is for the
        // game where both were started together: it still saves, and then ends its server.
        sigset_t endSignals;
        sigemptyset(&endSignals);
        if (signal(SIGINT, SIG_DFL) == SIG_IGN)
            signal(SIGINT, SIG_IGN);
        else
            sigaddset(&endSignals, SIGINT);
        sigaddset(&endSignals, SIGTERM);
        pthread_sigmask(SIG_BLOCK, &endSignals, nullptr);

        const auto server = Place(SettingsOf(count, arguments)).Take(endSignals);
        if (!server) return 0;
        int received = 0;
        sigwait(&endSignals, &received);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "The game server cannot start: %s\n", error.what());
        return 1;
    }
}
