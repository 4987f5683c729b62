#pragma once

#include <array>
#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/core/describe.h"

namespace Kesh::Pylk::Serializer {

/// A member as the codec wants it: its key already encoded, the way to its value resolved.
struct WireField {
    static constexpr std::size_t KeyBlock = 64;

    std::array<std::uint8_t, KeyBlock> Key{};    // with its header; zeros behind it
    std::uint8_t KeySize = 0;
    std::uint32_t Offset = 0;
    const Engine::ValueType* Type = nullptr;

    std::string_view Name() const {
        const std::size_t header = Key[0] == 0xd9 ? 2 : 1;
        return {reinterpret_cast<const char*>(Key.data()) + header, KeySize - header};
    }
};

/// A record's members in their order on the wire; made at the record's first use.
struct WireRecord {
    std::vector<WireField> Fields;
};
const WireRecord& WireRecordOf(const Engine::RecordTable& table);

/// A union's kinds, to be found by key and by the exact type of an object.
class WireUnion {
public:
    explicit WireUnion(const Engine::UnionTable& table);

    const Engine::UnionTable::Case* FindKey(std::int32_t key) const;
    /// Null when the type is no kind of its own; a class derived from one does not count.
    const Engine::UnionTable::Case* FindType(const std::type_info& type) const;

private:
    struct Slot {
        const std::type_info* Type = nullptr;
        const Engine::UnionTable::Case* Case = nullptr;
    };
    std::size_t PlaceOf(const std::type_info* type) const {
        return (reinterpret_cast<std::uintptr_t>(type) * 0x9e3779b97f4a7c15u) >> _shift;
    }

    std::vector<Slot> _byType;    // open hash table over the addresses of the types; never full
    int _shift;
    std::unordered_map<std::int32_t, const Engine::UnionTable::Case*> _byKey;
    const Engine::UnionTable& _table;
};
const WireUnion& WireUnionOf(const Engine::UnionTable& table);

/// The union that a reference to this record means, or null for the record itself.
inline const Engine::UnionTable* UnionOf(const Engine::RecordTable& table) {
    return table.Union ? &table.Union() : nullptr;
}

}    // namespace Kesh::Pylk::Serializer
