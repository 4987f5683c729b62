#pragma once

#include "engine/core/describe.h"
#include "engine/core/task.h"

namespace Client {

/// One entry of the server directory: the game server for one client build.
struct VersionToURLPair : Record {
    FIELDS((Version, Text), (URL, Text), (ReviewMode, bool))
};
struct ServerVersionToURL : Record {
    FIELDS((Items, List<Ref<VersionToURLPair>>), (MaintenanceMessage, Text))
};

/// Finds out which game server this build talks to, and whether it is under maintenance.
class ConnectionModule final : public Object {
public:
    /// True when the game may connect. Asks the server directory, if the project has one, until it answers.
    Task<bool> LoadVersion();

    // What the latest load has found.
    std::string ServerAddress;
    std::string Version;
    std::string MaintenanceMessage;    // empty: no maintenance
};

}    // namespace Client
