#pragma once

#include <string>
#include <string_view>

#include "engine/core/describe.h"

namespace Engine {

/// What happens to a key that names no member: files of our own refuse it, since it is a slip of the pen.
enum class UnknownKeys { Refuse, Skip };

/// Fills the members that a JSON object names; the others stay. Enumerations are given by name or number,
/// a reference that may hold several kinds names its own in the key "kind". Comments and commas at
/// the end of a list are welcome. Throws Error with the path of what is wrong: "RoomsGame[1].WinSilver".
void ReadJson(std::string_view json, const RecordTable& table, void* record, UnknownKeys unknownKeys);

template <class T>
Ref<T> FromJson(std::string_view json, UnknownKeys unknownKeys = UnknownKeys::Refuse) {
    auto record = Make<T>();
    ReadJson(json, TableOf<T>(), record.Raw(), unknownKeys);
    return record;
}

/// The record on one line that ReadJson takes back: its members in wire order, absent ones as null,
/// enumerations by name, dates and time spans in steps of 100 ns, bytes as a list of numbers.
std::string WriteJson(const RecordTable& table, const void* record);

template <class T>
std::string ToJson(const T& record) {
    return WriteJson(TableOf<T>(), &record);
}

}    // namespace Engine

using Engine::FromJson;
using Engine::ToJson;
