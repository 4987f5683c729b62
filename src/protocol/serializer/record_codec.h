#pragma once

#include "engine/core/describe.h"
#include "protocol/serializer/packer.h"
#include "protocol/serializer/unpacker.h"

namespace Kesh::Pylk::Serializer {

/// Records, unions and lists may lie this deep in one another, in both directions.
inline constexpr int DepthLimit = 200;

/// Writes what a reference to `table`'s type holds: the record's own form or, when the type is the
/// base of a union, the pair of key and record.
void WriteReferred(Packer& out, const Engine::RecordTable& table, const Object* record);

/// Reads it back; absent for nil and for a kind that this union does not know.
Ref<Object> ReadReferred(Unpacker& in, const Engine::RecordTable& table);

[[noreturn]] void ThrowTooDeep();

}    // namespace Kesh::Pylk::Serializer
