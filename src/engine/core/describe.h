#pragma once

// Members, enumeration values and message kinds are named once, here. Messages, saved files, JSON,
// XML, log texts and forms all walk the same tables.
//
//     // chest.h: data only. A record of another header need only be declared: `struct Reward;`
//     namespace Shared::Messages {
//
//     ENUM(ChestState, std::int32_t, Locked = -1, Opening, Open)    // plain numbers only
//
//     struct Chest : BaseItem {    // BaseItem derives from Record
//         FIELDS((Id, Text),
//                (State, Messages::ChestState),        // a member named like its type: qualify the type
//                (Slots, List<std::int32_t>),
//                (Rewards, List<Ref<Reward>>),         // records are held by Ref; absent ones are fine
//                (Counts, Map<Text, std::uint32_t>),
//                (Tier, std::optional<std::int32_t>),
//                (OpensAt, DateTime),                  // also TimeSpan, Guid, Bytes
//                (Speeds, List<FloatPair>),
//                (Note, AtMost<200, Text>),            // a Text; the server takes none that is longer. See limits.h
//                (IsReady, Computed<&Chest::ComputeIsReady>))    // written, never read
//         FIELDS_LAST((Tag, Text))                     // comes behind the members of the bases
//
//         Chest() { Id = ""; }                         // other than 0, false and absent: the constructor says it
//         void AfterRead();                            // optional: called when all members have been read
//         std::vector<int> Cache;                      // not in FIELDS: never written
//     };
//
//     struct FloatPair {    // no Record: held by value, never absent
//         FIELDS((Key, float), (Value, float))
//     };
//     struct Position : Record {
//         BY_POSITION FIELDS((X, float), (Y, float))    // an array on the wire, without names
//     };
//
//     }
//
//     // chest.cpp, at the end and outside of every namespace: each record with its base, unless that is Record itself
//     using namespace Shared::Messages;
//     RECORDS((Chest, BaseItem), (BaseItem), (FloatPair), (Position))
//     UNION(BaseItem, (1, Chest), (2, Ball))    // a Ref<BaseItem> travels as [key, record]; needs declarations only
//
// FIELDS declares the members too; bases come first in memory and last on the wire. An enumeration
// inside a struct is declared with ENUM_MEMBER. Names of enumeration values: EnumName(state) and
// ParseEnum<ChestState>("Open"); they print by themselves in log lines.

#include <atomic>
#include <cstddef>
#include <cstdint>
#include <iosfwd>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "engine/core/bytes.h"
#include "engine/core/date_time.h"
#include "engine/core/for_each.h"
#include "engine/core/guid.h"
#include "engine/core/list.h"
#include "engine/core/map.h"
#include "engine/core/object.h"
#include "engine/core/text.h"

namespace Engine {

/// Base of everything that is described and shared: messages, configs, items, data assets.
struct Record : Object {
    using FieldsMark = void;    // a struct without FIELDS of its own inherits the mark, which gives it away
    using LastFieldsMark = void;
};

/// A member that is worked out when its record is written, and skipped when it is read.
template <auto Function>
struct Computed {};

struct Limits {
    std::int64_t Least, Most;
};
/// A member of type T that is limited in what a message may bring: the length of a text or a list, or a number.
template <std::int64_t Least, std::int64_t Most, class T>
struct Within {
    static constexpr Engine::Limits Limits{Least, Most};
};
template <std::int64_t Most, class T>
using AtMost = Within<0, Most, T>;

struct EnumEntry {
    std::int64_t Value;
    std::string Name;
};

/// The names of one enumeration, taken from the text of its declaration at first use.
class EnumTable {
public:
    constexpr explicit EnumTable(const char* declaration) : _declaration(declaration) {}

    const std::vector<EnumEntry>& Entries() const;
    const std::string* NameOf(std::int64_t value) const;    // null: no member has this number
    std::optional<std::int64_t> ValueOf(std::string_view name) const;

private:
    const char* _declaration;
    mutable std::atomic<const std::vector<EnumEntry>*> _entries = nullptr;
};

enum class ValueKind : std::uint8_t {
    Bool,
    Int8,
    Int16,
    Int32,
    Int64,
    UInt8,
    UInt16,
    UInt32,
    UInt64,
    Float,
    Double,
    String,    // std::string, never absent
    Text,
    Bytes,
    DateTime,
    TimeSpan,
    Guid,
    Optional,
    List,
    Map,
    Ref,       // a record or, when its type has a union, one of several
    Inline,    // a record held by value
    Computed
};

struct RecordTable;
struct UnionTable;

/// The content of an optional, a list or a map, as its values lie in memory.
struct ItemsView {
    const void* First = nullptr;
    std::size_t Count = 0;
    bool Has = false;
};

/// How one type of value lies in memory and what it holds.
struct ValueType {
    ValueKind Kind;
    std::uint32_t Step = 0;                     // of an optional, list or map: from one item to the next, in bytes
    const EnumTable* Enum = nullptr;            // the names, when the number is an enumeration's
    const ValueType* Element = nullptr;         // what an optional, list, map or computed member gives
    const ValueType* Key = nullptr;             // of a map; it stands at the start of each entry …
    std::uint32_t ValueOffset = 0;              // … and the value here
    const RecordTable& (*Table)() = nullptr;    // of Ref and Inline

    ItemsView (*View)(const void* items) = nullptr;
    void* (*Open)(void* items, std::size_t count) = nullptr;    // makes room and gives the first value
    void (*Settle)(void* items) = nullptr;                      // of a map, once its entries are filled
    void (*Clear)(void* items) = nullptr;                       // absent
    void (*Compute)(const void* record, void (*use)(void* context, const void* value), void* context) = nullptr;
};

struct Field {
    const char* Key;
    const ValueType* Type;
    std::uint32_t Offset;            // from the start of the record; a computed member takes the record itself
    const Engine::Limits* Limits;    // or none

    const void* In(const void* record) const {
        return static_cast<const char*>(record) + (Type->Kind == ValueKind::Computed ? 0 : Offset);
    }
    void* In(void* record) const { return static_cast<char*>(record) + Offset; }
};

/// Everything that is known of one record type.
struct RecordTable {
    template <class T, class FirstBase>
    constexpr RecordTable(std::type_identity<T>, std::type_identity<FirstBase>);

    const std::type_info* Type = nullptr;
    const RecordTable& (*Base)() = nullptr;    // null when there is none
    std::span<const Field> OwnFields;
    std::span<const Field> OwnLastFields;
    const UnionTable& (*Union)() = nullptr;    // null unless a Ref to this type may hold one of several kinds
    Object* (*Make)() = nullptr;               // null when it is abstract or held by value
    std::uint32_t Size = 0;                    // in bytes, without what its members hold elsewhere
    void (*AfterRead)(void* record) = nullptr;
    bool IsByPosition = false;

    /// Own members, then each base's, then those declared with FIELDS_LAST in the same order.
    const std::vector<Field>& Fields() const;
    const Field* FindField(std::string_view key) const;

    mutable std::atomic<const std::vector<Field>*> AllFields = nullptr;
    mutable std::atomic<const void*> WireForm = nullptr;    // what the message codec prepares for itself
};

/// The kinds that a reference to a common base may hold, each with its key.
struct UnionTable {
    struct Case {
        std::int32_t Key;
        const RecordTable& (*Table)();
    };
    const std::type_info* Type;
    std::span<const Case> Cases;

    mutable std::atomic<const void*> WireForm = nullptr;
};

/// The table of a record that must be there: a missing one does not link.
template <class T>
struct Described {
    static const RecordTable Table;
};
template <class T>
const RecordTable& TableOf() {
    return Described<T>::Table;
}

/// Only some records have one. For the others the address of this function is null.
template <class T>
[[gnu::weak]] const UnionTable& UnionTableOf();

// ---- How C++ types become ValueTypes ----

template <class L>
struct ItemAccess {
    static ItemsView View(const void* items) {
        const L& list = *static_cast<const L*>(items);
        return {list.OrEmpty().data(), list.OrEmpty().size(), list.Has()};
    }
    static void* Open(void* items, std::size_t count) {
        auto& values = static_cast<L*>(items)->Edit();
        values.clear();
        values.resize(count);
        return values.data();
    }
    static void Settle(void* items) { static_cast<L*>(items)->Settle(); }
    static void Clear(void* items) { static_cast<L*>(items)->Clear(); }
};

template <class V>
struct ItemAccess<std::vector<V>> {
    static ItemsView View(const void* items) {
        const auto& values = *static_cast<const std::vector<V>*>(items);
        return {values.data(), values.size(), true};
    }
    static void* Open(void* items, std::size_t count) {
        auto& values = *static_cast<std::vector<V>*>(items);
        values.clear();
        values.resize(count);
        return values.data();
    }
    static void Clear(void* items) { static_cast<std::vector<V>*>(items)->clear(); }
};

template <class V>
struct ItemAccess<std::optional<V>> {
    static ItemsView View(const void* items) {
        const auto& value = *static_cast<const std::optional<V>*>(items);
        return value ? ItemsView{&*value, 1, true} : ItemsView{};
    }
    static void* Open(void* items, std::size_t) { return &static_cast<std::optional<V>*>(items)->emplace(); }
    static void Clear(void* items) { static_cast<std::optional<V>*>(items)->reset(); }
};

template <auto Function>
struct ComputedAccess;
template <class R, class V, V (R::*Function)() const>
struct ComputedAccess<Function> {
    using Result = std::remove_cvref_t<V>;
    static void Compute(const void* record, void (*use)(void*, const void*), void* context) {
        const Result value = (static_cast<const R*>(record)->*Function)();
        use(context, &value);
    }
};

template <class E>
constexpr ValueKind NumberKind() {
    constexpr int step = sizeof(E) == 1 ? 0 : sizeof(E) == 2 ? 1 : sizeof(E) == 4 ? 2 : 3;
    return ValueKind(int(std::is_signed_v<E> ? ValueKind::Int8 : ValueKind::UInt8) + step);
}

template <class E>
inline constinit const EnumTable EnumTableOf{EnumDeclaration(E{})};

/// Enumerations, and records held by value.
template <class T>
struct TypeOf {
    static constexpr ValueType Make() {
        if constexpr (std::is_enum_v<T>)
            return {.Kind = NumberKind<std::underlying_type_t<T>>(), .Enum = &EnumTableOf<T>};
        else
            return {.Kind = ValueKind::Inline, .Table = &TableOf<T>};
    }
    static constexpr ValueType Value = Make();
};

template <ValueKind Kind>
struct PlainType {
    static constexpr ValueType Value{.Kind = Kind};
};
template <>
struct TypeOf<bool> : PlainType<ValueKind::Bool> {};
template <class T>
requires std::is_integral_v<T>
struct TypeOf<T> : PlainType<NumberKind<T>()> {
};
template <>
struct TypeOf<float> : PlainType<ValueKind::Float> {};
template <>
struct TypeOf<double> : PlainType<ValueKind::Double> {};
template <>
struct TypeOf<std::string> : PlainType<ValueKind::String> {};
template <>
struct TypeOf<Text> : PlainType<ValueKind::Text> {};
template <>
struct TypeOf<Bytes> : PlainType<ValueKind::Bytes> {};
template <>
struct TypeOf<DateTime> : PlainType<ValueKind::DateTime> {};
template <>
struct TypeOf<TimeSpan> : PlainType<ValueKind::TimeSpan> {};
template <>
struct TypeOf<Guid> : PlainType<ValueKind::Guid> {};

template <class T>
struct TypeOf<Ref<T>> {
    static constexpr ValueType Value{.Kind = ValueKind::Ref, .Table = &TableOf<T>};
};

template <class T, class V, ValueKind K>
struct ItemsType {
    static constexpr ValueType Value{.Kind = K,
                                     .Step = sizeof(V),
                                     .Element = &TypeOf<V>::Value,
                                     .View = &ItemAccess<T>::View,
                                     .Open = &ItemAccess<T>::Open,
                                     .Clear = &ItemAccess<T>::Clear};
};
template <class V>
struct TypeOf<List<V>> : ItemsType<List<V>, V, ValueKind::List> {};
template <class V>
struct TypeOf<std::vector<V>> : ItemsType<std::vector<V>, V, ValueKind::List> {};
template <class V>
struct TypeOf<std::optional<V>> : ItemsType<std::optional<V>, V, ValueKind::Optional> {};

template <class K, class V>
struct TypeOf<Map<K, V>> {
    using Items = Map<K, V>;
    static constexpr ValueType Value{.Kind = ValueKind::Map,
                                     .Step = sizeof(typename Items::Entry),
                                     .Element = &TypeOf<V>::Value,
                                     .Key = &TypeOf<K>::Value,
                                     .ValueOffset = offsetof(typename Items::Entry, Value),
                                     .View = &ItemAccess<Items>::View,
                                     .Open = &ItemAccess<Items>::Open,
                                     .Settle = &ItemAccess<Items>::Settle,
                                     .Clear = &ItemAccess<Items>::Clear};
};

template <auto Function>
struct TypeOf<Computed<Function>> {
    using Access = ComputedAccess<Function>;
    static constexpr ValueType Value{
        .Kind = ValueKind::Computed, .Element = &TypeOf<typename Access::Result>::Value, .Compute = &Access::Compute};
};

// ---- How a struct becomes a RecordTable ----

template <class T>
struct MemberType {
    using Type = T;
};
template <std::int64_t Least, std::int64_t Most, class T>
struct MemberType<Within<Least, Most, T>> {
    using Type = T;
};
template <class T>
using MemberOf = typename MemberType<T>::Type;

template <class... T>    // none in a FIELD_ORDER
inline constexpr const Limits* LimitsOf = nullptr;
template <std::int64_t Least, std::int64_t Most, class T>
inline constexpr const Limits* LimitsOf<Within<Least, Most, T>> = &Within<Least, Most, T>::Limits;

/// A key that would make no good name of a member, as `static constexpr Engine::OtherKey OtherKey{"Type", "_Type"};`.
struct OtherKey {
    std::string_view Member;
    const char* Key;
};
template <class T>
constexpr const char* KeyOf(const char* member) {
    if constexpr (requires { T::OtherKey; })
        if (T::OtherKey.Member == member) return T::OtherKey.Key;
    return member;
}

template <class... Bases>
struct FirstOf {
    using Type = void;
};
template <class First, class... Others>
struct FirstOf<First, Others...> {
    using Type = First;
};

template <class T>
Object* MakeNew() {
    return ::new T;
}
template <class T>
void CallAfterRead(void* record) {
    static_cast<T*>(record)->AfterRead();
}

template <class T, class FirstBase>
constexpr RecordTable::RecordTable(std::type_identity<T>, std::type_identity<FirstBase>)
    : Type(&typeid(T)), Union(&UnionTableOf<T>), Size(sizeof(T)) {
    if constexpr (std::is_base_of_v<Record, T>) {
#ifndef __clang__
        static_assert(std::is_same_v<typename FirstOf<__direct_bases(T)...>::Type, FirstBase>,
                      "RECORDS must name a record together with its first base");
#endif
        if constexpr (!std::is_same_v<FirstBase, Record>) Base = &TableOf<FirstBase>;
        if constexpr (!std::is_same_v<typename T::FieldsMark, typename FirstBase::FieldsMark>)
            OwnFields = T::template FieldRows<T>;
        if constexpr (!std::is_same_v<typename T::LastFieldsMark, typename FirstBase::LastFieldsMark>)
            OwnLastFields = T::template LastFieldRows<T>;
        if constexpr (std::is_default_constructible_v<T>) Make = &MakeNew<T>;
    } else {
        OwnFields = T::template FieldRows<T>;
    }
    if constexpr (requires(T & record) { record.AfterRead(); }) AfterRead = &CallAfterRead<T>;
    if constexpr (requires { T::IsByPosition; }) IsByPosition = true;
}

// ---- Names of enumeration values ----

void PrintEnumValue(std::ostream& out, const EnumTable& names, std::int64_t value);

/// The value's name; a number without one gives the number.
std::string EnumName(const EnumTable& names, std::int64_t value);
template <class E>
std::string EnumName(E value) {
    return EnumName(EnumTableOf<E>, static_cast<std::int64_t>(value));
}

template <class E>
std::optional<E> ParseEnum(std::string_view name) {
    const std::optional<std::int64_t> value = EnumTableOf<E>.ValueOf(name);
    return value ? std::optional<E>(static_cast<E>(*value)) : std::nullopt;
}

/// All values in the order of their declaration.
template <class E>
std::vector<E> EnumValues() {
    std::vector<E> values;
    for (const EnumEntry& entry : EnumTableOf<E>.Entries()) values.push_back(static_cast<E>(entry.Value));
    return values;
}

}    // namespace Engine

using Engine::AtMost;
using Engine::Computed;
using Engine::EnumName;
using Engine::EnumValues;
using Engine::ParseEnum;
using Engine::Record;
using Engine::Within;

#define FIELDS(...)                        \
    FOR_EACH(DESCRIBE_MEMBER, __VA_ARGS__) \
    FIELD_ORDER(__VA_ARGS__)

// Lists members that are declared plainly, here or in a base: (Name), (Name), … A record uses it to write
// what a base only holds in an order of its own.
#define FIELD_ORDER(...)  \
    struct FieldsMark {}; \
    template <class Self> \
    static constexpr Engine::Field FieldRows[] = {FOR_EACH(DESCRIBE_ROW, __VA_ARGS__)};

#define FIELDS_LAST(...)                   \
    FOR_EACH(DESCRIBE_MEMBER, __VA_ARGS__) \
    struct LastFieldsMark {};              \
    template <class Self>                  \
    static constexpr Engine::Field LastFieldRows[] = {FOR_EACH(DESCRIBE_ROW, __VA_ARGS__)};

#define BY_POSITION static constexpr bool IsByPosition = true;

#define ENUM(Name, Underlying, ...) DESCRIBE_ENUM(, Name, Underlying, __VA_ARGS__)
#define ENUM_MEMBER(Name, Underlying, ...) DESCRIBE_ENUM(friend, Name, Underlying, __VA_ARGS__)

// All tables of a file are declared before the first one refers to another.
#define RECORDS(...) FOR_EACH(DESCRIBE_DECLARED, __VA_ARGS__) FOR_EACH(DESCRIBE_DEFINED, __VA_ARGS__)

#define UNION(Base, ...)                                                                            \
    template <>                                                                                     \
    const Engine::UnionTable& Engine::UnionTableOf<Base>() {                                        \
        static constexpr Engine::UnionTable::Case cases[] = {FOR_EACH(DESCRIBE_CASE, __VA_ARGS__)}; \
        static constinit const Engine::UnionTable table{&typeid(Base), cases};                      \
        return table;                                                                               \
    }

#define DESCRIBE_MEMBER(Name, ...) Engine::MemberOf<__VA_ARGS__> Name{};
#define DESCRIBE_ROW(Name, ...)                                                                      \
    {Engine::KeyOf<Self>(#Name), &Engine::TypeOf<decltype(Self::Name)>::Value, offsetof(Self, Name), \
     Engine::LimitsOf<__VA_ARGS__>},
#define DESCRIBE_DECLARED(Name, ...)                          \
    template <>                                               \
    const Engine::RecordTable Engine::Described<Name>::Table; \
    template <>                                               \
    [[gnu::weak]] const Engine::UnionTable& Engine::UnionTableOf<Name>();
#define DESCRIBE_DEFINED(Name, ...)                                     \
    template <>                                                         \
    constinit const Engine::RecordTable Engine::Described<Name>::Table{ \
        std::type_identity<Name>{}, std::type_identity<Engine::FirstOf<__VA_ARGS__ __VA_OPT__(, ) Record>::Type>{}};
#define DESCRIBE_CASE(Key, Name) {Key, &Engine::TableOf<Name>},
#define DESCRIBE_ENUM(FRIEND, Name, Underlying, ...)                                               \
    enum class Name : Underlying { __VA_ARGS__ };                                                  \
    FRIEND constexpr const char* EnumDeclaration(Name) { return #__VA_ARGS__; }                    \
    template <class E>                                                                             \
    requires std::is_same_v<E, Name> FRIEND std::ostream& operator<<(std::ostream& out, E value) { \
        Engine::PrintEnumValue(out, Engine::EnumTableOf<E>, static_cast<std::int64_t>(value));     \
        return out;                                                                                \
    }
