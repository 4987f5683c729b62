#pragma once

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "server/storage.h"

namespace Server {

class Database;

/// Keeps what players have done, in tables. What all of them have done at the same time goes to the disk together, and
/// takes no longer than one's. A copy holds the same: what the disk has spoilt in one is taken from the other.
class Saves {
public:
    enum Table {
        Players,
        Identities,    // whose they are, by their marks
        Matches,       // that are going on, by player
        Recovered      // players whom an operator has put right
    };

    /// Throws when nothing can be read there, nor its copy.
    explicit Saves(const std::string& folder);
    ~Saves();

    void Write(Table table, const std::string& id, Packet data) { _waiting[{table, id}] = std::move(data); }
    void Remove(Table table, const std::string& id) { _waiting[{table, id}] = std::nullopt; }
    /// Now everything lies on the disk and outlasts a power cut. Or nothing of it does; then it gives the ids.
    std::set<std::string> Finish();

    /// What lies on the disk. None when it is damaged in the copy, too.
    std::optional<Packet> Read(Table table, const std::string& id);
    std::vector<std::string> Ids(Table table);

private:
    std::vector<std::unique_ptr<Database>> _files;    // the copy last
    std::map<std::pair<Table, std::string>, std::optional<Packet>> _waiting;
};

}    // namespace Server
