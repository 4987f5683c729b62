#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/core/error.h"

namespace Server {

/// Another server has the port.
struct PortTaken : Engine::Error {
    using Error::Error;
};
/// Another server keeps its players in the data folder.
struct FolderTaken : Engine::Error {
    using Error::Error;
};

struct Settings {
    std::string Address = "127.0.0.1";
    std::uint16_t Port = 7001;    // 0 takes a free one
    std::string DataFolder;       // players and the matches they have played
    std::string ContentFolder;    // what the game is tuned with
    bool HasDevelopers = false;
};

/// The game server: one port for web requests and for the players' WebSockets. It runs on a thread of its
/// own until it is destroyed, which cuts all connections.
class GameServer {
public:
    /// Throws PortTaken or FolderTaken, or another error when the content cannot be read or the data cannot be kept.
    explicit GameServer(const Settings& settings);
    ~GameServer();

    std::uint16_t Port() const;

private:
    struct Impl;
    std::unique_ptr<Impl> _impl;
};

}    // namespace Server
