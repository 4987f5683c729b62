#pragma once

#include <string_view>

#include "engine/core/describe.h"

namespace Engine {

/// The first member beyond the limits that FIELDS gives it, in the record or in anything that it holds; or nothing.
std::string_view FindBeyondLimits(const RecordTable& table, const Object* record);
template <class T>
std::string_view FindBeyondLimits(const T& record) {
    return FindBeyondLimits(TableOf<T>(), &record);
}

}    // namespace Engine
