#include "protocol/serializer/wire_form.h"

#include <bit>
#include <cstring>
#include <stdexcept>

#include "engine/core/build_once.h"

namespace Kesh::Pylk::Serializer {
namespace {

WireField Prepare(const Engine::Field& field) {
    const std::size_t size = std::strlen(field.Key);
    if (size + 2 > WireField::KeyBlock) throw std::logic_error(std::string(field.Key) + " is too long for a key");

    WireField prepared{.Type = field.Type, .Offset = field.Offset, .Kind = field.Type->Kind};
    std::size_t at = 0;
    if (size < 32) {
        prepared.Key[at++] = static_cast<std::uint8_t>(0xa0 | size);
    } else {
        prepared.Key[at++] = 0xd9;
        prepared.Key[at++] = static_cast<std::uint8_t>(size);
    }
    std::memcpy(prepared.Key.data() + at, field.Key, size);
    prepared.KeySize = static_cast<std::uint8_t>(at + size);
    if (field.Type->Kind == Engine::ValueKind::Computed) prepared.Offset = 0;    // it takes the record itself
    return prepared;
}

}    // namespace

const WireFields& PrepareFields(const Engine::RecordTable& table) {
    return Engine::BuildOnce<WireFields>(table.WireForm, [&] {
        WireFields fields;
        for (const Engine::Field& field : table.Fields()) fields.push_back(Prepare(field));
        return fields;
    });
}

const WireUnion& PrepareUnion(const Engine::UnionTable& table) {
    return Engine::BuildOnce<WireUnion>(table.WireForm, [&] { return WireUnion(table); });
}

WireUnion::WireUnion(const Engine::UnionTable& table) {
    const std::size_t places = std::bit_ceil(table.Cases.size() * 2 + 1);
    _byType.resize(places);
    _shift = 64 - std::countr_zero(places);
    for (const Engine::UnionTable::Case& entry : table.Cases) {
        _byKey.emplace(entry.Key, &entry);
        // The base itself has a key too: it announces a further pair and is never written.
        if (!entry.Table().Make || *entry.Table().Type == *table.Type) continue;

        std::size_t place = PlaceOf(entry.Table().Type);
        while (_byType[place].Type) place = (place + 1) % places;
        _byType[place] = {entry.Table().Type, &entry};
    }
}

const Engine::UnionTable::Case* WireUnion::FindKey(std::int32_t key) const {
    const auto found = _byKey.find(key);
    return found == _byKey.end() ? nullptr : found->second;
}

}    // namespace Kesh::Pylk::Serializer
