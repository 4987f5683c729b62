#pragma once

#include "engine/core/error.h"

namespace Kesh::Pylk::Serializer {

/// Bytes that are not what they should be, found while reading or writing one value.
class WireError : public Error {
public:
    using Error::Error;
};

/// What callers of the serializer receive: the type that could not be read or written, and why.
class SerializationError : public Error {
public:
    using Error::Error;
};

}    // namespace Kesh::Pylk::Serializer
