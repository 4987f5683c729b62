#pragma once

#include <memory>
#include <string>

#include "server/database.h"

namespace Server {

constexpr const char* SavesTable = "CREATE TABLE saves(kind TEXT, id TEXT, data BLOB, md5 TEXT, PRIMARY KEY(kind, id))";

/// Opens two files that hold the same table. Missing ones are made. A damaged one is made anew from the other; if both
/// are damaged, from all that can still be read in them. What was there stays beside it.
std::vector<std::unique_ptr<Database>> OpenBoth(const std::string& path, const std::string& copy);

}    // namespace Server
