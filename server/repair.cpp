#include "server/repair.h"

#include <ctime>
#include <filesystem>

#include "engine/core/log.h"
#include "engine/platform/hash.h"

namespace Server {
namespace {

using std::filesystem::exists;

constexpr std::size_t PageSize = 4096;

/// None when it is damaged, or missing.
std::unique_ptr<Database> OpenWhole(const std::string& path) {
    if (!exists(path)) return nullptr;
    try {
        // SQLite would take it for a new one, and forget what lies beside it.
        if (std::filesystem::file_size(path) < PageSize) throw Database::Damage("it has been cut off");
        auto file = std::make_unique<Database>(path);
        const std::string found(TextOf(file->Run("PRAGMA integrity_check(1)").at(0)));
        if (found != "ok") throw Database::Damage(found);
        return file;
    } catch (const Database::Damage& damage) {
        LogError("server", path, " is damaged: ", damage.what());
        return nullptr;
    }
}

/// An empty file for `Replace`.
std::string MakeNew(const std::string& path) {
    const std::string made = path + ".new";
    std::filesystem::remove(made + "-wal");    // of a start that was killed
    Files::Write(made, "", Files::Access::OwnerOnly);
    return made;
}

/// The new file takes the place of the old one, which stays beside it.
std::unique_ptr<Database> Replace(const std::string& path, const std::string& made) {
    const std::string aside = Join(path, ".damaged-", std::time(nullptr));
    if (exists(path + "-wal")) std::filesystem::rename(path + "-wal", aside + "-wal");
    if (exists(path)) std::filesystem::copy_file(path, aside, std::filesystem::copy_options::overwrite_existing);
    std::filesystem::rename(made, path);
    return std::make_unique<Database>(path);
}

std::unique_ptr<Database> MakeCopy(const std::string& path, Database& whole) {
    const std::string made = MakeNew(path);
    whole.Run("VACUUM INTO CAST(? AS TEXT)", {made});
    return Replace(path, made);
}

std::vector<Packet> TryToRead(Database& damaged, const std::string& sql,
                              std::initializer_list<std::string_view> values = {}) {
    try {
        return damaged.Run(sql, values);
    } catch (const Database::Damage&) {
        return {};
    }
}

void TakeRow(Database& damaged, const Packet& number, Database& whole) {
    const auto row =
        TryToRead(damaged, "SELECT kind, id, data, md5 FROM saves NOT INDEXED WHERE rowid = CAST(? AS INTEGER)",
                  {TextOf(number)});
    if (row.empty() || TextOf(row[3]) != Engine::Md5(TextOf(row[2]))) return;
    whole.Run("INSERT OR IGNORE INTO saves VALUES(CAST(? AS TEXT), CAST(? AS TEXT), ?, CAST(? AS TEXT))",
              {TextOf(row[0]), TextOf(row[1]), TextOf(row[2]), TextOf(row[3])});
}

/// Takes all rows that can still be read. Pages may have lost the way to each other, so each of them is read as if the
/// table began there.
void TakeRows(Database& damaged, Database& whole) {
    const int pages = std::stoi(std::string(TextOf(damaged.Run("PRAGMA page_count").at(0))));
    for (int page = 2; page <= pages; ++page) {
        damaged.Run("PRAGMA writable_schema = ON");
        damaged.Run("BEGIN");
        damaged.Run("UPDATE sqlite_schema SET rootpage = CAST(? AS INTEGER) WHERE type = 'table'",
                    {std::to_string(page)});
        damaged.Run("PRAGMA writable_schema = RESET");
        for (const Packet& number : TryToRead(damaged, "SELECT rowid FROM saves NOT INDEXED"))
            TakeRow(damaged, number, whole);
        damaged.RollBack();
    }
}

/// False when some of its rows may be lost.
bool TakeReadable(const std::string& path, const std::string& firstPage, Database& whole) {
    if (!exists(path)) return false;
    const std::string copy = MakeNew(path + ".read");
    std::string pages = Files::Read(path).value();
    Files::Write(copy, pages.replace(0, firstPage.size(), firstPage), Files::Access::OwnerOnly);
    if (exists(path + "-wal")) std::filesystem::copy_file(path + "-wal", copy + "-wal");
    bool isAll = false;
    try {
        Database damaged(copy);
        const auto found = TryToRead(damaged, "PRAGMA integrity_check(saves)");
        isAll = !found.empty() && TextOf(found[0]) == "ok";
        TakeRows(damaged, whole);
    } catch (const Database::Damage& damage) {
        LogError("server", "nothing is left of ", path, ": ", damage.what());
    }
    std::filesystem::remove(copy);
    return isAll;
}

/// A new file with all that can still be read in the damaged ones, if there are any.
std::unique_ptr<Database> PutTogether(const std::string& path, const std::string& copy) {
    const std::string made = MakeNew(path);
    Database(made).Run(SavesTable);
    if (exists(path) || exists(copy)) {
        // It says where the table begins, which is the same in all, and how many pages there are; without that, they
        // are counted.
        std::string firstPage = Files::Read(made).value().substr(0, PageSize);
        firstPage.replace(92, 4, 4, '\0');
        Database whole(made);
        whole.Run("BEGIN");
        bool isAll = TakeReadable(path, firstPage, whole);
        isAll |= TakeReadable(copy, firstPage, whole);
        if (!isAll) whole.Run("INSERT OR IGNORE INTO saves VALUES('lost', '', '', ?)", {Engine::Md5("")});
        whole.Run("COMMIT");
    }
    return Replace(path, made);
}

}    // namespace

std::vector<std::unique_ptr<Database>> OpenBoth(const std::string& path, const std::string& copy) {
    std::vector<std::unique_ptr<Database>> files;
    for (const std::string& one : {path, copy}) files.push_back(OpenWhole(one));
    if (!files[0]) files[0] = files[1] ? MakeCopy(path, *files[1]) : PutTogether(path, copy);
    if (!files[1]) files[1] = MakeCopy(copy, *files[0]);
    return files;
}

}    // namespace Server
