#pragma once

#include <stdexcept>
#include <string>

namespace Engine {

/// Base of everything the game throws on purpose. Guards (frame hooks, schedulers, message loops)
/// catch std::exception, log it once and go on.
class Error : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// Something that may be absent was used as if it were there.
class AbsentError : public Error {
public:
    using Error::Error;
};

[[noreturn]] void ThrowAbsent(const char* what);
[[noreturn]] void ThrowOutOfRange(std::size_t index, std::size_t count);

}    // namespace Engine

using Engine::AbsentError;
using Engine::Error;
