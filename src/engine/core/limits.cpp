/*
 * Searches a record, depth first and in field order, for a value outside its limits and gives the
 * key of the first one. FindBeyondLimits picks the table for the object's real type; the two
 * FindIn overloads then call each other through fields, elements and references. An empty result
 * means that nothing was found, and it is what lets the search go on.
 */
#include "engine/core/limits.h"

#include <utility>

#include "engine/core/with_integer.h"

namespace Engine {
namespace {

template <class T>
const T& As(const void* value) {
    return *static_cast<const T*>(value);
}

/// The length of what has one, or the number itself.
std::int64_t SizeOf(const ValueType& type, const void* value) {
    // An absent text or byte list counts as 0, so it fails a Least of 1.
    switch (type.Kind) {
        case ValueKind::Text:
            return std::ssize(As<Text>(value).OrEmpty());
        case ValueKind::Bytes:
            return std::ssize(As<Bytes>(value).OrEmpty());
        case ValueKind::List:
        case ValueKind::Map:
            return static_cast<std::int64_t>(type.View(value).Count);
        default:
            return WithInteger(type.Kind, [&]<class N>(N) {
                const N number = As<N>(value);
                // An unsigned value above INT64_MAX is held at INT64_MAX; a plain cast would make
                // it negative.
                return std::in_range<std::int64_t>(number) ? std::int64_t(number) : std::int64_t(INT64_MAX);
            });
    }
}

std::string_view FindIn(const RecordTable& table, const void* record);

std::string_view FindIn(const ValueType& type, const void* value) {
    if (type.Kind == ValueKind::Inline) return FindIn(type.Table(), value);
    if (type.Kind == ValueKind::Ref) return FindBeyondLimits(type.Table(), As<const Object*>(value));
    if (!type.View) return {};
    const ItemsView items = type.View(value);
    for (std::size_t i = 0; i < items.Count; ++i) {
        // For a map ValueOffset leads past the key, so values are searched and keys are not.
        const void* item = static_cast<const char*>(items.First) + i * type.Step + type.ValueOffset;
        if (const auto found = FindIn(*type.Element, item); !found.empty()) return found;
    }
    return {};
}

std::string_view FindIn(const RecordTable& table, const void* record) {
    for (const Field& field : table.Fields()) {
        const void* value = field.In(record);
        if (field.Limits) {
            const std::int64_t size = SizeOf(*field.Type, value);
            // Both limits are themselves allowed: with 1 and 5, sizes 0 and 6 are reported.
            if (size < field.Limits->Least || size > field.Limits->Most) return field.Key;
        }
        if (const auto found = FindIn(*field.Type, value); !found.empty()) return found;
    }
    return {};
}

}    // namespace

std::string_view FindBeyondLimits(const RecordTable& table, const Object* record) {
    if (!record) return {};
    if (!table.Union) return FindIn(table, record);
    for (const UnionTable::Case& kind : table.Union().Cases)
        if (*kind.Table().Type == typeid(*record)) return FindIn(kind.Table(), record);
    return {};
}

}    // namespace Engine
