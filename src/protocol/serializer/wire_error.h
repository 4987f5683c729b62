#pragma once

#include <string>

#include "engine/core/error.h"

namespace Kesh::Pylk::Serializer {

/// Bytes that are not what they should be, found while reading or writing one value.
class WireError : public Error {
public:
    using Error::Error;
};

/// What callers of the serializer receive; the failure behind it is in Cause.
class SerializationError : public Error {
public:
    SerializationError(const std::string& text, std::string cause) : Error(text), Cause(std::move(cause)) {}

    const std::string Cause;
};

}    // namespace Kesh::Pylk::Serializer
