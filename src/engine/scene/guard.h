#pragma once

#include <exception>

#include "engine/core/log.h"
#include "engine/core/object.h"
#include "engine/core/type_name.h"

namespace Engine {

/// Runs one hook of an object. What it throws is logged, and the others go on.
template <class Call>
void Guard(const Object& object, const char* hook, Call&& call) {
    try {
        call();
    } catch (const std::exception& error) {
        LogError("scene", TypeName(typeid(object)), ".", hook, " failed: ", error.what());
    }
}

}    // namespace Engine
