#pragma once

#include <array>
#include <cstdint>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/describe.h"

namespace Kesh::Pylk::Serializer {

/// A member as the codec wants it: its key already encoded, all in one cache line.
struct alignas(64) WireField {
    static constexpr std::size_t KeyBlock = 48;

    const Engine::ValueType* Type = nullptr;
    std::uint32_t Offset = 0;
    Engine::ValueKind Kind{};
    std::uint8_t KeySize = 0;
    std::array<std::uint8_t, KeyBlock> Key{};    // with its header; zeros behind it

    std::string_view Name() const {
        const std::size_t header = Key[0] == 0xd9 ? 2 : 1;
        return {reinterpret_cast<const char*>(Key.data()) + header, KeySize - header};
    }
};

/// A record's members in their order on the wire; made at the record's first use.
using WireFields = std::vector<WireField>;
const WireFields& PrepareFields(const Engine::RecordTable& table);
inline const WireFields& WireFieldsOf(const Engine::RecordTable& table) {
    const void* ready = table.WireForm.load(std::memory_order_acquire);
    return ready ? *static_cast<const WireFields*>(ready) : PrepareFields(table);
}

/// A union's kinds, to be found by key and by the exact type of an object.
class WireUnion {
public:
    explicit WireUnion(const Engine::UnionTable& table);

    const Engine::UnionTable::Case* FindKey(std::int32_t key) const;
    /// Null when the type is no kind of its own; a class derived from one does not count.
    const Engine::UnionTable::Case* FindType(const std::type_info& type) const {
        for (std::size_t place = PlaceOf(&type); _byType[place].Type; place = (place + 1) & (_byType.size() - 1))
            if (_byType[place].Type == &type) return _byType[place].Case;
        return nullptr;
    }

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
};
const WireUnion& PrepareUnion(const Engine::UnionTable& table);
inline const WireUnion& WireUnionOf(const Engine::UnionTable& table) {
    const void* ready = table.WireForm.load(std::memory_order_acquire);
    return ready ? *static_cast<const WireUnion*>(ready) : PrepareUnion(table);
}

/// The union that a reference to this record means, or null for the record itself.
inline const Engine::UnionTable* UnionOf(const Engine::RecordTable& table) {
    return table.Union ? &table.Union() : nullptr;
}

}    // namespace Kesh::Pylk::Serializer
