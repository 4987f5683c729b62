#pragma once

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <span>
#include <string>
#include <vector>

#include "server/storage.h"

namespace Server {

class Database;

/// Keeps what players have done, in two files that hold the same: what the disk has spoilt in one is taken from the
/// other. What all have done at the same time goes to the disk together, and takes no longer than one's.
class Saves {
public:
    enum Kind {
        Players,
        Identities,    // whose a player is, though the player may be damaged
        Matches,       // that are going on
        Opponents,     // what those of the matches have thrown
        Recovered,     // players whom an operator has put right
        Lost           // one without an id, once both files were damaged and somebody may be missing
    };

    /// Throws when nothing can be kept there.
    explicit Saves(const std::string& folder);
    ~Saves();

    void Write(Kind kind, const std::string& playerId, Packet data) { _waiting[playerId][kind] = std::move(data); }
    void Remove(Kind kind, const std::string& playerId) { _waiting[playerId][kind] = std::nullopt; }
    /// Now everything lies on the disk and outlasts a power cut. Gives the players of whom nothing new could be kept.
    std::set<std::string> Finish();

    /// What lies on the disk. None when it is damaged in both files.
    std::optional<Packet> Read(Kind kind, const std::string& playerId);
    std::vector<std::string> Ids(Kind kind);

private:
    using Waiting = std::map<std::string, std::map<Kind, std::optional<Packet>>>;    // by player

    void Keep(std::span<const Waiting::value_type* const> players, std::set<std::string>& failed);

    std::vector<std::unique_ptr<Database>> _files;    // the copy last
    Waiting _waiting;
};

}    // namespace Server
