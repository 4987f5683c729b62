/*
 * Builds random records by walking their type tables. Make settles which table to use, creates the
 * object and hands it to Fill, which passes the fields to FillValue; references and inline records
 * lead from there back to Make and Fill. The generator and the nesting depth are shared by that
 * recursion, so the order of draws decides the outcome. ReachableFrom is a separate walk over the
 * same tables, without any record.
 */
#include "random_record.h"

#include <algorithm>
#include <limits>

#include "engine/core/with_integer.h"

using Engine::RecordTable;
using Engine::UnionTable;
using Engine::ValueKind;
using Engine::ValueType;

namespace {

// Fill counts from one for the outermost record, so at a depth of six lists and maps come out
// empty and references are left untouched.
constexpr int DeepestFilled = 6;

template <class T>
T& As(void* value) {
    return *static_cast<T*>(value);
}

template <class N>
N AnyNumber(std::mt19937_64& random) {
    // The shift evaluates its left operand first, so the two draws come in a fixed order. A shift
    // of 60 leaves 0 to 15, and the complement turns that into -1 to -16 in a signed type.
    const std::uint64_t bits = random() >> (random() % 64);    // every width comes up
    return static_cast<N>(random() % 2 ? bits : ~bits);
}

}    // namespace

Ref<Object> RandomRecord::Make(const RecordTable& declared) {
    const RecordTable* table = &declared;
    if (declared.Union) {
        const std::span<const UnionTable::Case> kinds = declared.Union().Cases;
        const UnionTable::Case& kind = kinds[Below(kinds.size())];
        table = &kind.Table();
        // A draw that hits the declared base itself ends in null, not in another draw.
        if (table == &declared) return nullptr;
    }
    if (!table->Make) return nullptr;
    Ref<Object> record = Ref<Object>::Adopt(table->Make());
    Fill(*table, record.Get());
    return record;
}

void RandomRecord::Fill(const RecordTable& table, void* record) {
    // These work on what they are given, and chance would not do.
    const auto isComputed = [](const Engine::Field& field) { return field.Type->Kind == ValueKind::Computed; };
    // The whole record then stays as Make left it, its other fields included.
    if (table.AfterRead || std::ranges::any_of(table.Fields(), isComputed)) return;

    ++_depth;
    for (const Engine::Field& field : table.Fields()) FillValue(*field.Type, field.In(record));
    --_depth;
}

void RandomRecord::FillValue(const ValueType& type, void* value) {
    const std::size_t count = _depth < DeepestFilled ? Below(4) : 0;
    switch (type.Kind) {
        case ValueKind::Bool:
            As<bool>(value) = Below(2);
            return;
        case ValueKind::Float:
            // Going through an integer keeps the result finite, so no NaN can spoil a comparison.
            As<float>(value) = static_cast<float>(AnyNumber<std::int32_t>(_random)) / 64;
            return;
        case ValueKind::Double:
            As<double>(value) = AnyNumber<std::int32_t>(_random) / 64.0;
            return;
        case ValueKind::String:
            As<std::string>(value) = std::string(Below(40), 's');
            return;
        case ValueKind::Text:
            As<Text>(value) = Below(8) ? Text(std::string(Below(40), static_cast<char>('a' + Below(26)))) : Text();
            return;
        case ValueKind::Bytes:
            As<Bytes>(value) = Bytes(std::vector<std::uint8_t>(Below(300), 7));
            return;
        case ValueKind::DateTime:
            As<DateTime>(value).Ticks = static_cast<std::int64_t>(Below(3'155'378'975'999'999'999));
            return;
        case ValueKind::TimeSpan:
            As<TimeSpan>(value).Ticks = AnyNumber<std::int64_t>(_random);
            return;
        case ValueKind::Guid:
            As<Guid>(value).Bytes[Below(16)] = static_cast<std::uint8_t>(Below(256));
            return;
        case ValueKind::Optional:
            if (Below(2)) FillValue(*type.Element, type.Open(value, 1));
            return;
        case ValueKind::List: {
            char* item = static_cast<char*>(type.Open(value, count));
            for (std::size_t i = 0; i < count; ++i, item += type.Step) FillValue(*type.Element, item);
            return;
        }
        case ValueKind::Map: {
            char* entry = static_cast<char*>(type.Open(value, count));
            for (std::size_t i = 0; i < count; ++i, entry += type.Step) {
                FillValue(*type.Key, entry);
                if (type.Key->Kind == ValueKind::Text) As<Text>(entry).Edit();    // no absent keys
                FillValue(*type.Element, entry + type.ValueOffset);
            }
            return type.Settle(value);
        }
        case ValueKind::Ref: {
            // Ends the recursion for records that refer to their own type.
            if (_depth >= DeepestFilled) return;
            Object*& place = As<Object*>(value);    // a reference holds nothing but the pointer
            if (place) place->Release();
            place = Make(type.Table()).Detach();
            return;
        }
        case ValueKind::Inline:
            return Fill(type.Table(), value);
        case ValueKind::Computed:
            return;
        default:
            // What remains are the integer kinds; the lambda's argument serves just to name the
            // type N.
            return Engine::WithInteger(type.Kind, [&]<class N>(N) { As<N>(value) = AnyNumber<N>(_random); });
    }
}

std::set<const RecordTable*> ReachableFrom(std::initializer_list<const RecordTable*> roots) {
    std::set<const RecordTable*> found;
    std::vector<const RecordTable*> open(roots);
    // Takes itself as a parameter because a lambda cannot call itself by name; nested types such
    // as a list of maps are unfolded.
    const auto visitType = [&](auto& self, const ValueType* type) -> void {
        if (!type) return;
        if (type->Table) open.push_back(&type->Table());
        self(self, type->Element);
        self(self, type->Key);
    };
    while (!open.empty()) {
        const RecordTable* table = open.back();
        open.pop_back();
        // Serves as the visited check too, so tables that refer to each other do not loop forever.
        if (!found.insert(table).second) continue;
        for (const Engine::Field& field : table->Fields()) visitType(visitType, field.Type);
        if (!table->Union) continue;
        for (const UnionTable::Case& kind : table->Union().Cases) open.push_back(&kind.Table());
    }
    return found;
}
