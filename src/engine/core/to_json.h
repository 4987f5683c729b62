#pragma once

#include <string>

#include "engine/core/describe.h"

namespace Engine {

/// A record as JSON on one line, its members in wire order, absent ones as null. Enumerations are
/// written by name, and a reference that may hold several kinds names its own in the key "kind".
std::string ToJson(const RecordTable& table, const void* record);
/// What a reference to the declared type holds; "null" for none.
std::string ReferredToJson(const RecordTable& declared, const Object* record);

template <class T>
std::string ToJson(const T& record) {
    return ToJson(TableOf<T>(), &record);
}
template <class T>
std::string ToJson(const Ref<T>& record) {
    return ReferredToJson(TableOf<T>(), record.Raw());
}

}    // namespace Engine

using Engine::ToJson;
