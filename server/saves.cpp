#include "server/saves.h"

#include <sqlite3.h>

#include <filesystem>
#include <sstream>

#include "engine/core/log.h"
#include "engine/platform/hash.h"

namespace Server {
namespace {

constexpr const char* Names[] = {"players", "identities", "matches", "recovered"};

struct Damage : Error {
    using Error::Error;
};

}    // namespace

/// One file of tables.
class Database {
public:
    explicit Database(const std::string& path) {
        if (!std::filesystem::exists(path)) Files::Write(path, "", Files::Access::OwnerOnly);    // it holds identities
        sqlite3* file = nullptr;
        // Alone with the file it needs no other one beside it, for which a full disk may have no room.
        const int result = sqlite3_open_v2(path.c_str(), &file, SQLITE_OPEN_READWRITE, "unix-excl");
        _file.reset(file);
        Check(result);
        Run("PRAGMA journal_mode = WAL");
        Run("PRAGMA wal_autocheckpoint = 250");    // pages: a disk with little room holds them, too
    }

    /// The values take the places of the question marks. Gives all fields, row by row.
    std::vector<Packet> Run(const std::string& sql, std::initializer_list<std::string_view> values = {}) {
        auto& statement = _statements[sql];
        if (!statement) {
            sqlite3_stmt* prepared = nullptr;
            Check(sqlite3_prepare_v2(_file.get(), sql.c_str(), -1, &prepared, nullptr));
            statement.reset(prepared);
        }
        const std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_reset)> run(statement.get(), &sqlite3_reset);
        int place = 0;
        for (const std::string_view value : values)
            Check(sqlite3_bind_blob64(run.get(), ++place, value.data(), value.size(), SQLITE_STATIC));
        std::vector<Packet> fields;
        int result = SQLITE_ROW;
        while ((result = sqlite3_step(run.get())) == SQLITE_ROW) {
            for (int i = 0; i < sqlite3_column_count(run.get()); ++i) {
                const auto* data = static_cast<const std::uint8_t*>(sqlite3_column_blob(run.get(), i));
                fields.emplace_back(data, data + sqlite3_column_bytes(run.get(), i));
            }
        }
        if (result != SQLITE_DONE) Check(result);
        return fields;
    }
    void RollBack() {
        if (!sqlite3_get_autocommit(_file.get())) Run("ROLLBACK");
    }
    bool IsEmpty() { return Run("SELECT 1 FROM sqlite_schema").empty(); }

private:
    void Check(int result) const {
        if (result == SQLITE_OK) return;
        const int kind = result & 0xff;
        const std::string what = sqlite3_errmsg(_file.get());
        if (kind == SQLITE_CORRUPT || kind == SQLITE_NOTADB || kind == SQLITE_IOERR) throw Damage(what);
        throw Error(what);
    }

    struct Closer {
        void operator()(sqlite3* file) const { sqlite3_close(file); }
        void operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }
    };
    std::unique_ptr<sqlite3, Closer> _file;
    std::map<std::string, std::unique_ptr<sqlite3_stmt, Closer>> _statements;
};

namespace {

/// None when it is damaged.
std::unique_ptr<Database> Open(const std::string& path) {
    try {
        auto file = std::make_unique<Database>(path);
        const std::string found(TextOf(file->Run("PRAGMA integrity_check").at(0)));
        if (found != "ok") throw Damage(found);
        return file;
    } catch (const Damage& damage) {
        LogError("server", path, " cannot be read: ", damage.what());
        return nullptr;
    }
}

std::unique_ptr<Database> MakeAnew(const std::string& path, Database& copy) {
    LogWarning("server", path, " is made anew from its copy");
    for (const char* part : {"", "-wal"})
        if (std::filesystem::exists(path + part)) std::filesystem::rename(path + part, path + ".damaged" + part);
    Files::Write(path, "", Files::Access::OwnerOnly);
    copy.Run("VACUUM INTO CAST(? AS TEXT)", {path});
    return std::make_unique<Database>(path);
}

/// Players once lay in files of their own. Those that cannot be read stay there.
void TakeOldFiles(const std::string& folder, Saves& saves) {
    const std::string players = folder + "/players/", matches = folder + "/matches/";
    std::vector<std::string> taken;
    if (!std::filesystem::exists(players)) return;
    for (const auto& entry : std::filesystem::directory_iterator(players)) {
        if (entry.path().extension() != ".player") continue;
        const std::string id = entry.path().stem();
        std::istringstream marks(Files::Read(players + id + ".identities").value_or(""));
        for (std::string mark; marks >> mark;) saves.Write(Saves::Identities, mark, {id.begin(), id.end()});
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

Saves::Saves(const std::string& folder) {
    const std::string paths[] = {folder + "/players.db", folder + "/players.copy.db"};
    for (const std::string& path : paths) _files.push_back(Open(path));
    for (const int i : {0, 1}) {
        auto &file = _files[i], &other = _files[1 - i];
        if (file && !file->IsEmpty()) continue;
        if (other && !other->IsEmpty()) {
            file.reset();
            file = MakeAnew(paths[i], *other);
        } else if (!file) {
            throw Error(paths[i] + " is damaged, and so is its copy; server/README.md says how to save what is left");
        }
    }
    for (const auto& file : _files) {
        file->Run("BEGIN");
        for (const char* name : Names)
            file->Run(Join("CREATE TABLE IF NOT EXISTS ", name, "(id TEXT PRIMARY KEY, data BLOB, md5 TEXT)"));
        file->Run("COMMIT");
    }
    _files.back()->Run("PRAGMA synchronous = NORMAL");    // the first one waits for the disk
    TakeOldFiles(folder, *this);
}
Saves::~Saves() = default;

std::set<std::string> Saves::Finish() {
    const auto waiting = std::exchange(_waiting, {});
    std::set<std::string> failed;
    if (waiting.empty()) return failed;
    try {
        for (auto file = _files.rbegin(); file != _files.rend(); ++file) {    // the copy knows all that the first does
            (*file)->Run("BEGIN");
            for (const auto& [place, data] : waiting) {
                const auto& [table, id] = place;
                if (data)
                    (*file)->Run(Join("REPLACE INTO ", Names[table], " VALUES(CAST(? AS TEXT), ?, CAST(? AS TEXT))"),
                                 {id, TextOf(*data), Engine::Md5(TextOf(*data))});
                else
                    (*file)->Run(Join("DELETE FROM ", Names[table], " WHERE id = CAST(? AS TEXT)"), {id});
            }
            (*file)->Run("COMMIT");
        }
    } catch (const std::exception& error) {
        LogError("server", "what players have done is not kept: ", error.what());
        for (const auto& file : _files) file->RollBack();
        for (const auto& [place, data] : waiting) failed.insert(place.second);
    }
    return failed;
}

std::optional<Packet> Saves::Read(Table table, const std::string& id) {
    std::optional<Packet> good;
    bool isEverywhere = true;
    for (const auto& file : _files) {
        const auto row = file->Run(Join("SELECT data, md5 FROM ", Names[table], " WHERE id = CAST(? AS TEXT)"), {id});
        if (row.empty() && file == _files.front()) return std::nullopt;
        if (!good && !row.empty() && TextOf(row[1]) == Engine::Md5(TextOf(row[0]))) good = row[0];
        isEverywhere &= good && !row.empty() && row[0] == *good;
    }
    if (!good) LogError("server", id, " in the table ", Names[table], " is damaged, and is left as it is");
    if (good && !isEverywhere) Write(table, id, *good);
    return good;
}

std::vector<std::string> Saves::Ids(Table table) {
    std::vector<std::string> ids;
    for (const Packet& id : _files.front()->Run(Join("SELECT id FROM ", Names[table]))) ids.emplace_back(TextOf(id));
    return ids;
}

}    // namespace Server
