#pragma once

#include <initializer_list>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "server/storage.h"

struct sqlite3;
struct sqlite3_stmt;

namespace Server {

/// A file of tables, which SQLite reads and writes.
class Database {
public:
    /// What the file holds makes no sense, or the disk does not give it.
    struct Damage : Error {
        using Error::Error;
    };

    /// A missing file is made.
    explicit Database(const std::string& path);

    /// The values take the places of the question marks. Gives all fields, row by row.
    std::vector<Packet> Run(const std::string& sql, std::initializer_list<std::string_view> values = {});
    void RollBack();    // what has begun, if anything

private:
    void Check(int result) const;

    struct Closer {
        void operator()(sqlite3* file) const;
        void operator()(sqlite3_stmt* statement) const;
    };
    std::unique_ptr<sqlite3, Closer> _file;
    std::map<std::string, std::unique_ptr<sqlite3_stmt, Closer>> _statements;
};

}    // namespace Server
