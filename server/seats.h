#pragma once

#include <compare>
#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <vector>

namespace Server {

/// The players of a league who play against each other in a season: so many, then another table begins.
struct Table {
    std::string League;
    std::int32_t Season = 0, Number = 0;

    auto operator<=>(const Table&) const = default;
};

/// Who sits where, so that nobody has to ask everybody.
class Seats {
public:
    /// Takes the place of what was known of the player.
    void Take(const std::string& playerId, const std::vector<Table>& tables) {
        for (const Table& left : _tables[playerId]) _players[left].erase(playerId);
        for (const Table& taken : tables) _players[taken].insert(playerId);
        _tables[playerId] = tables;
    }
    std::set<std::string> At(const Table& table) const {
        const auto found = _players.find(table);
        return found == _players.end() ? std::set<std::string>() : found->second;
    }

private:
    std::map<Table, std::set<std::string>> _players;
    std::map<std::string, std::vector<Table>> _tables;
};

}    // namespace Server
