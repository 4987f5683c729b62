/*
 * Reads MessagePack into records, guided by the tables that describe their fields. ReadReferred
 * deals with nil and unions and creates the record, ReadRecord fills it by position or by name,
 * and ReadValue picks the reading for each member's kind, which leads back to the first two for
 * nested records. All of them advance the same Unpacker, so whatever is not wanted must still be
 * skipped. They also share the depth counter, which is raised on entering a nested level and
 * lowered on leaving it.
 */
#include <cstring>

#include "engine/core/type_name.h"
#include "protocol/serializer/record_codec.h"
#include "protocol/serializer/wire_form.h"

namespace Kesh::Pylk::Serializer {
namespace {

using Engine::RecordTable;
using Engine::ValueKind;
using Engine::ValueType;

template <class T>
T& As(void* value) {
    return *static_cast<T*>(value);
}

/// Compares eight bytes at a time, the last eight overlapping; `key` has zeros behind its end.
bool StartsWith(const std::uint8_t* input, std::size_t left, const std::uint8_t* key, std::size_t size) {
    // With fewer than eight bytes left, a whole word would reach past the end of the input.
    if (left < size || left < 8) return left >= size && std::memcmp(input, key, size) == 0;

    const auto word = [](const std::uint8_t* at) {
        std::uint64_t bits;
        std::memcpy(&bits, at, sizeof bits);
        return bits;
    };
    // The first byte is the lowest on a little-endian machine, so the shift drops what lies behind
    // the key: for 5 bytes it is 24 bits, the upper three bytes of the word.
    if (size < 8) return ((word(input) ^ word(key)) << (64 - 8 * size)) == 0;
    // A key of 20 bytes compares the words at 0 and 8 here and the one at 12 below.
    for (std::size_t at = 0; at + 8 < size; at += 8)
        if (word(input + at) != word(key + at)) return false;
    return word(input + size - 8) == word(key + size - 8);
}

class RecordReader {
public:
    explicit RecordReader(Unpacker& in) : _in(in) {}

    Ref<Object> ReadReferred(const RecordTable& table) {
        if (_in.TakeNil()) return nullptr;
        if (const Engine::UnionTable* kinds = UnionOf(table)) return ReadUnion(*kinds);

        if (!table.Make) throw WireError(TypeName(*table.Type) + " is not registered in resolver: GeneratedResolver");
        // Claimed before the record is made, so that the limit on memory applies ahead of the
        // allocation.
        _in.ClaimMemory(table.Size);
        // The reference owns the record before its members are read, so an error halfway through
        // releases it.
        Ref<Object> record = Ref<Object>::Adopt(table.Make());
        ReadRecord(table, record.Get());
        return record;
    }

private:
    Ref<Object> ReadUnion(const Engine::UnionTable& kinds) {
        if (_in.TakeArrayHeader() != 2)
            throw WireError("Invalid Union data was detected. Type:global::" + TypeName(*kinds.Type));
        // The pair counts as a level of its own: a record read through a union uses two, and three
        // when a list holds it.
        Deeper();
        const auto key = _in.TakeInteger<std::int32_t>();
        Ref<Object> record;
        if (const Engine::UnionTable::Case* kind = WireUnionOf(kinds).FindKey(key)) {
            record = ReadReferred(kind->Table());    // the base's own key holds a further pair
        } else {
            // The record of an unknown kind is passed over whole, which leaves the input at the
            // next value, and the reference stays null.
            _in.Skip();
        }
        --_depth;
        return record;
    }

    void ReadRecord(const RecordTable& table, void* record) {
        const WireFields& fields = WireFieldsOf(table);
        Deeper();
        if (table.IsByPosition)
            ReadPositions(fields, record);
        else
            ReadNamed(fields, record);
        --_depth;
        // Runs when all members are in place. The hooks of nested records have run by then, since
        // those were read within the calls above.
        if (table.AfterRead) table.AfterRead(record);
    }

    void ReadPositions(const WireFields& fields, void* record) {
        const std::size_t count = _in.TakeArrayHeader();
        // A shorter array leaves the remaining fields as they were; a longer one has its surplus
        // skipped. Peers with fewer or more fields can thus still be read.
        for (std::size_t i = 0; i < count; ++i) {
            if (i < fields.size())
                ReadMember(fields[i], record);
            else
                _in.Skip();
        }
    }

    /// Peers mostly send the members in our order, so the next one is tried before all others.
    void ReadNamed(const WireFields& fields, void* record) {
        // With fields A, B, C and input A, C, B, the first matches at once. C is not the expected
        // B, so it is searched for and moves this to 3; B is then searched for as well and sets it
        // to 2.
        std::size_t next = 0;
        for (std::size_t left = _in.TakeMapHeader(); left > 0; --left) {
            if (next < fields.size() &&
                StartsWith(_in.Next(), _in.Left(), fields[next].Key.data(), fields[next].KeySize)) {
                // The prepared key includes its string header, and with it the length, so a longer
                // name with the same beginning does not match.
                _in.Advance(fields[next].KeySize);
                ReadMember(fields[next++], record);
                continue;
            }
            // The failed comparison has consumed nothing, so the name is read from its start. This
            // also accepts a key whose header is not in the form we write.
            const std::string_view name = _in.TakeString();
            std::size_t found = 0;
            while (found < fields.size() && fields[found].Name() != name) ++found;
            if (found < fields.size()) {
                ReadMember(fields[found], record);
                next = found + 1;
            } else {
                // An unknown name still has a value behind it, which must go before the next key
                // can be read.
                _in.Skip();
            }
        }
    }

    void ReadMember(const WireField& field, void* record) {
        ReadValue(*field.Type, static_cast<char*>(record) + field.Offset);
    }

    void ReadValue(const ValueType& type, void* value) {
        // Text, bytes, optionals, lists, maps and references take nil as absent; the other kinds
        // have no such state and leave nil to the call that reads them, except for the two cases
        // at the end.
        switch (type.Kind) {
            case ValueKind::Bool:
                As<bool>(value) = _in.TakeBool();
                return;
            case ValueKind::Int8:
                return ReadInteger<std::int8_t>(value);
            case ValueKind::Int16:
                return ReadInteger<std::int16_t>(value);
            case ValueKind::Int32:
                return ReadInteger<std::int32_t>(value);
            case ValueKind::Int64:
                return ReadInteger<std::int64_t>(value);
            case ValueKind::UInt8:
                return ReadInteger<std::uint8_t>(value);
            case ValueKind::UInt16:
                return ReadInteger<std::uint16_t>(value);
            case ValueKind::UInt32:
                return ReadInteger<std::uint32_t>(value);
            case ValueKind::UInt64:
                return ReadInteger<std::uint64_t>(value);
            case ValueKind::Float:
                As<float>(value) = static_cast<float>(_in.TakeNumber());
                return;
            case ValueKind::Double:
                As<double>(value) = _in.TakeNumber();
                return;
            case ValueKind::String:
                As<std::string>(value) = _in.TakeString();
                return;
            case ValueKind::Text:
                if (_in.TakeNil())
                    As<Text>(value).Clear();
                else
                    As<Text>(value).Edit() = _in.TakeString();
                return;
            case ValueKind::Bytes:
                if (_in.TakeNil()) {
                    As<Bytes>(value).Clear();
                } else {
                    const std::span<const std::uint8_t> bytes = _in.TakeBinary();
                    As<Bytes>(value).Edit().assign(bytes.begin(), bytes.end());
                }
                return;
            case ValueKind::DateTime:
                As<DateTime>(value) = TakeDateTime();
                return;
            case ValueKind::TimeSpan:
                // A time span travels as its bare number of ticks.
                As<TimeSpan>(value).Ticks = _in.TakeInteger<std::int64_t>();
                return;
            case ValueKind::Guid:
                As<Guid>(value) = TakeGuid();
                return;
            case ValueKind::Optional:
                if (_in.TakeNil())
                    type.Clear(value);
                else
                    ReadValue(*type.Element, type.Open(value, 1));
                return;
            case ValueKind::List:
                return ReadList(type, value);
            case ValueKind::Map:
                return ReadMap(type, value);
            case ValueKind::Ref:
                return ReadRef(type, value);
            case ValueKind::Inline:
                // An embedded record is part of its owner's memory and cannot be absent, so nil
                // (0xc0) is an error here.
                if (_in.PeekCode() == 0xc0) throw WireError("typecode is null, struct not supported");
                return ReadRecord(type.Table(), value);
            case ValueKind::Computed:
                // The value follows from other members on this side, so the one sent is dropped.
                return _in.Skip();
        }
    }

    template <class N>
    void ReadInteger(void* value) {
        As<N>(value) = _in.TakeInteger<N>();
    }

    void ReadList(const ValueType& type, void* list) {
        if (_in.TakeNil()) return type.Clear(list);
        Deeper();
        const std::size_t count = _in.TakeArrayHeader();
        // A header of five bytes can announce over four billion items; the claim comes before Open
        // makes room for them.
        _in.ClaimMemory(count * type.Step);
        char* item = static_cast<char*>(type.Open(list, count));
        for (std::size_t i = 0; i < count; ++i, item += type.Step) ReadValue(*type.Element, item);
        --_depth;
    }

    void ReadMap(const ValueType& type, void* map) {
        if (_in.TakeNil()) return type.Clear(map);
        Deeper();
        const std::size_t count = _in.TakeMapHeader();
        _in.ClaimMemory(count * type.Step);
        // Entries are filled in place, the key at the start of each and the value at ValueOffset.
        char* entry = static_cast<char*>(type.Open(map, count));
        for (std::size_t i = 0; i < count; ++i, entry += type.Step) {
            ReadValue(*type.Key, entry);
            ReadValue(*type.Element, entry + type.ValueOffset);
        }
        // Has to wait for the last entry, since the keys are not known before they are read.
        type.Settle(map);
        --_depth;
    }

    void ReadRef(const ValueType& type, void* value) {
        Ref<Object> record = _in.TakeNil() ? nullptr : ReadReferred(type.Table());
        // A reference holds nothing but the pointer, whatever its type.
        Object*& place = As<Object*>(value);
        // The old record is let go only after the new one has been read completely, so an error in
        // between leaves the member as it was. Detach then hands over the reference without
        // releasing it.
        if (place) place->Release();
        place = record.Detach();
    }

    DateTime TakeDateTime() {
        const Unpacker::Extension extension = _in.TakeExtensionHeader();
        const std::uint8_t* payload = _in.TakeBytes(extension.Size).data();
        // Takes the next big-endian number from the payload and moves on; the size checks below
        // ensure that the bytes are there.
        const auto number = [&]<class N>(N bits) {
            std::memcpy(&bits, payload, sizeof bits);
            payload += sizeof bits;
            return SwapBytes(bits);
        };
        std::uint64_t nanoseconds = 0;
        std::int64_t seconds = 0;
        if (extension.Type == -1 && extension.Size == 4) {
            seconds = number(std::uint32_t{});
        } else if (extension.Type == -1 && extension.Size == 8) {
            const std::uint64_t both = number(std::uint64_t{});
            // The upper 30 bits are nanoseconds, the lower 34 are seconds.
            nanoseconds = both >> 34;
            seconds = static_cast<std::int64_t>(both & 0x3'ffff'ffff);
        } else if (extension.Type == -1 && extension.Size == 12) {
            nanoseconds = number(std::uint32_t{});
            // Only this form has signed seconds and so reaches back before 1970.
            seconds = static_cast<std::int64_t>(number(std::uint64_t{}));
        } else {
            throw WireError("Expected a date and time.");
        }
        constexpr std::int64_t firstSecond = -Engine::UnixEpoch.Ticks / TimeSpan::TicksPerSecond;
        constexpr std::int64_t lastSecond = 253'402'300'799;    // of the year 9999
        // Checked before the conversion to ticks, which 64-bit seconds could overflow. Nanoseconds
        // need it too, as 30 bits reach 1,073,741,823.
        if (seconds < firstSecond || seconds > lastSecond || nanoseconds > 999'999'999)
            throw WireError("A date lies outside of the calendar.");
        // Ticks are 100 nanoseconds long, so a remainder is cut off: 1,234 nanoseconds become 12
        // ticks.
        return Engine::UnixEpoch + TimeSpan::FromSeconds(seconds) +
               TimeSpan{static_cast<std::int64_t>(nanoseconds / 100)};
    }

    Guid TakeGuid() {
        const std::string_view text = _in.TakeString();
        // Only the form with 32 hexadecimal digits and four hyphens has this length.
        if (text.size() != 36) throw WireError("Unexpected length of string.");
        const std::optional<Guid> guid = Guid::Parse(text);
        if (!guid) throw WireError("An identifier has characters that do not belong there.");
        return *guid;
    }

    void Deeper() {
        // Level 200 still passes and 201 throws, which bounds the recursion however deep the input
        // is nested. The throw skips the callers' decrements, but it also ends this reader.
        if (++_depth > DepthLimit) ThrowTooDeep();
    }

    Unpacker& _in;
    int _depth = 0;
};

}    // namespace

void ThrowTooDeep() {
    throw WireError("This msgpack sequence has an object graph that exceeds the maximum depth allowed of " +
                    std::to_string(DepthLimit) + ".");
}

// Each call gets a reader of its own, so the depth starts at zero, while the position in the input
// carries on.
Ref<Object> ReadReferred(Unpacker& in, const RecordTable& table) { return RecordReader(in).ReadReferred(table); }

}    // namespace Kesh::Pylk::Serializer
