#include "server/saves.h"

#include <algorithm>
#include <filesystem>
#include <sstream>

#include "engine/core/log.h"
#include "engine/platform/hash.h"
#include "server/repair.h"

namespace Server {
namespace {

constexpr const char* Names[] = {"players", "identities", "matches", "opponents", "recovered", "lost"};

/// Each kind once had a table of its own.
void TakeOldTables(Database& file) {
    if (!file.Run("SELECT 1 FROM sqlite_schema WHERE name = 'saves'").empty()) return;
    file.Run("BEGIN");
    file.Run(SavesTable);
    for (const std::string kind : {"players", "matches"})
        file.Run("INSERT INTO saves SELECT '" + kind + "', id, data, md5 FROM " + kind);
    for (const std::string kind : {"players", "identities", "matches", "recovered"}) file.Run("DROP TABLE " + kind);
    file.Run("COMMIT");
}

/// Of what lies there already, only the parts that have changed are written.
void WriteTo(Database& file, const std::string& player, const std::map<Saves::Kind, std::optional<Packet>>& changes) {
    for (const auto& [kind, data] : changes) {
        if (data)
            file.Run(
                "INSERT INTO saves VALUES(CAST(? AS TEXT), CAST(? AS TEXT), ?, CAST(? AS TEXT)) "
                "ON CONFLICT DO UPDATE SET data = excluded.data, md5 = excluded.md5",
                {Names[kind], player, TextOf(*data), Engine::Md5(TextOf(*data))});
        else
            file.Run("DELETE FROM saves WHERE kind = CAST(? AS TEXT) AND id = CAST(? AS TEXT)", {Names[kind], player});
    }
}

std::vector<std::string> IdsIn(Database& file, Saves::Kind kind) {
    std::vector<std::string> ids;
    for (const Packet& id : file.Run("SELECT id FROM saves WHERE kind = CAST(? AS TEXT) ORDER BY id", {Names[kind]}))
        ids.emplace_back(TextOf(id));
    return ids;
}

/// Players once lay in files of their own. Those that cannot be read stay there.
void TakeOldFiles(const std::string& folder, Saves& saves) {
    const std::string players = folder + "/players/", matches = folder + "/matches/";
    std::vector<std::string> taken;
    if (!std::filesystem::exists(players)) return;
    for (const auto& entry : std::filesystem::directory_iterator(players)) {
        if (entry.path().extension() != ".player") continue;
        const std::string id = entry.path().stem();
        if (const auto marks = Files::Read(players + id + ".identities"))
            saves.Write(Saves::Identities, id, {marks->begin(), marks->end()});
        if (const auto match = Files::Read(matches + id + ".match"))
            saves.Write(Saves::Matches, id, {match->begin(), match->end()});
        for (const char* ending : {".player.before", ".player"}) {    // the last one counts
            const std::string file = Files::Read(players + id + ending).value_or(""), seal = "\nseal ";
            const std::size_t end = std::min(file.rfind(seal), file.size());
            const bool isOldest =
                end == file.size() && end > 0 && (taken.empty() || taken.back() != id);    // no seal yet
            if (!isOldest && file.substr(end) != seal + Engine::Md5(file.substr(0, end))) continue;
            saves.Write(Saves::Players, id, {file.begin(), file.begin() + end});
            taken.push_back(id);
        }
    }
    if (!saves.Finish().empty()) throw Error("the players cannot be taken over from " + players);
    for (const std::string& id : taken) {
        std::filesystem::remove(matches + id + ".match");
        for (const char* ending : {".player", ".player.before", ".player.damaged", ".identities"})
            std::filesystem::remove(players + id + ending);
    }
}

}    // namespace

Saves::Saves(const std::string& folder) : _files(OpenBoth(folder + "/players.db", folder + "/players.copy.db")) {
    for (const auto& file : _files) TakeOldTables(*file);
    _files.back()->Run("PRAGMA synchronous = NORMAL");    // the first one waits for the disk
    // What only the copy has is gone: the first had no room for it, or an operator has removed it there.
    for (const Kind kind : {Players, Identities, Matches, Opponents, Recovered, Lost}) {
        const auto ids = Ids(kind);
        for (const std::string& id : IdsIn(*_files.back(), kind))
            if (!std::ranges::binary_search(ids, id)) Remove(kind, id);
    }
    TakeOldFiles(folder, *this);
}
Saves::~Saves() = default;

std::set<std::string> Saves::Finish() {
    const auto waiting = std::exchange(_waiting, {});
    std::vector<const Waiting::value_type*> players;
    for (const auto& player : waiting) players.push_back(&player);
    std::set<std::string> failed;
    if (!players.empty()) Keep(players, failed);
    return failed;
}

/// Halves what cannot be kept together, until only those are left of whom nothing can be kept.
void Saves::Keep(std::span<const Waiting::value_type* const> players, std::set<std::string>& failed) {
    try {
        for (auto file = _files.rbegin(); file != _files.rend(); ++file) {    // the copy knows all that the first does
            (*file)->Run("BEGIN");
            for (const auto* player : players) WriteTo(**file, player->first, player->second);
            (*file)->Run("COMMIT");
        }
    } catch (const std::exception& error) {
        for (const auto& file : _files) file->RollBack();
        if (players.size() == 1) {
            LogError("server", "what ", players[0]->first, " has done is not kept: ", error.what());
            failed.insert(players[0]->first);
            return;
        }
        const std::size_t half = players.size() / 2;
        Keep(players.first(half), failed);
        Keep(players.subspan(half), failed);
    }
}

std::optional<Packet> Saves::Read(Kind kind, const std::string& id) {
    std::optional<Packet> good;
    bool isEverywhere = true;
    for (const auto& file : _files) {
        const auto row = file->Run("SELECT data, md5 FROM saves WHERE kind = CAST(? AS TEXT) AND id = CAST(? AS TEXT)",
                                   {Names[kind], id});
        if (row.empty() && file == _files.front()) return std::nullopt;
        if (!good && !row.empty() && TextOf(row[1]) == Engine::Md5(TextOf(row[0]))) good = row[0];
        isEverywhere &= good && !row.empty() && row[0] == *good;
    }
    if (!good) LogError("server", id, " among the ", Names[kind], " is damaged, and is left as it is");
    if (good && !isEverywhere) Write(kind, id, *good);
    return good;
}

std::vector<std::string> Saves::Ids(Kind kind) { return IdsIn(*_files.front(), kind); }

}    // namespace Server
