#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>

#include "engine/core/text.h"
#include "engine/platform/files.h"

namespace Server {

/// Writes what players have done. Each file keeps the disk busy for some milliseconds, whether one is written or a
/// hundred, so those of all players who have asked at the same time are written together.
class Saves {
public:
    /// The file is replaced by Finish, and kept under the other name if there is one. Throws when there is no room for
    /// the new one.
    void Write(const Text& playerId, const std::string& path, std::string_view data, const std::string& before = "");

    /// Now everything lies on the disk and outlasts a power cut. Gives the players for whom that has failed.
    std::set<std::string> Finish();

private:
    struct Waiting {
        std::string PlayerId;
        std::unique_ptr<Files::NewContent> File;
        std::string Before;
    };
    std::map<std::string, Waiting> _waiting;    // by path
};

}    // namespace Server
