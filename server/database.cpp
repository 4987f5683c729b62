#include "server/database.h"

#include <sqlite3.h>

#include <filesystem>

namespace Server {

Database::Database(const std::string& path) {
    if (!std::filesystem::exists(path)) Files::Write(path, "", Files::Access::OwnerOnly);    // it holds identities
    sqlite3* file = nullptr;
    // Alone with the file it needs no other one beside it, for which a full disk may have no room.
    const int result = sqlite3_open_v2(path.c_str(), &file, SQLITE_OPEN_READWRITE, "unix-excl");
    _file.reset(file);
    Check(result);
    Run("PRAGMA journal_mode = WAL");
    Run("PRAGMA wal_autocheckpoint = 250");    // pages: a disk with little room holds them, too
}

std::vector<Packet> Database::Run(const std::string& sql, std::initializer_list<std::string_view> values) {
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

void Database::RollBack() {
    if (!sqlite3_get_autocommit(_file.get())) Run("ROLLBACK");
    // Gives the room back that it has taken, for others who need less. Without any room even that fails.
    sqlite3_wal_checkpoint_v2(_file.get(), nullptr, SQLITE_CHECKPOINT_TRUNCATE, nullptr, nullptr);
}

void Database::Check(int result) const {
    if (result == SQLITE_OK) return;
    const int kind = result & 0xff;
    const std::string what = sqlite3_errmsg(_file.get());
    if (kind == SQLITE_CORRUPT || kind == SQLITE_NOTADB || kind == SQLITE_IOERR) throw Damage(what);
    throw Error(what);
}

void Database::Closer::operator()(sqlite3* file) const { sqlite3_close(file); }
void Database::Closer::operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }

}    // namespace Server
