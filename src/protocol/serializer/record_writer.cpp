#include <cstring>

#include "protocol/serializer/record_codec.h"
#include "protocol/serializer/wire_form.h"

namespace Kesh::Pylk::Serializer {
namespace {

using Engine::ItemsView;
using Engine::RecordTable;
using Engine::ValueKind;
using Engine::ValueType;

template <class T>
const T& As(const void* value) {
    return *static_cast<const T*>(value);
}

class RecordWriter {
public:
    explicit RecordWriter(Packer& out) : _out(out) {}

    void WriteReferred(const RecordTable& table, const Object* record) {
        if (!record) return _out.PutNil();
        const Engine::UnionTable* kinds = UnionOf(table);
        if (!kinds) return WriteRecord(table, record);

        const Engine::UnionTable::Case* kind = WireUnionOf(*kinds).FindType(typeid(*record));
        if (!kind) return _out.PutNil();    // the peer reads it as nothing
        Deeper();
        _out.PutArrayHeader(2);
        _out.PutFixedInt32(kind->Key);
        WriteRecord(kind->Table(), record);
        --_depth;
    }

private:
    void WriteRecord(const RecordTable& table, const void* record) {
        const WireFields& fields = WireFieldsOf(table);
        Deeper();
        if (table.IsByPosition) {
            _out.PutArrayHeader(fields.size());
            for (const WireField& field : fields) {
                _out.MakeRoom();
                WriteMember(field, record);
            }
        } else {
            _out.PutMapHeader(fields.size());
            for (const WireField& field : fields) {
                _out.PutPrepared(field.Key, field.KeySize);
                WriteMember(field, record);
            }
        }
        --_depth;
    }

    void WriteMember(const WireField& field, const void* record) {
        WriteValue(field.Kind, *field.Type, static_cast<const char*>(record) + field.Offset);
    }

    void WriteValue(const ValueType& type, const void* value) { WriteValue(type.Kind, type, value); }

    // Most members are numbers, texts and absent records. Apart from the rest they need no stack frame.

    void WriteValue(ValueKind kind, const ValueType& type, const void* value) {
        switch (kind) {
            case ValueKind::Bool:
                return _out.PutBool(As<bool>(value));
            case ValueKind::Int8:
                return _out.PutSigned(As<std::int8_t>(value));
            case ValueKind::Int16:
                return _out.PutSigned(As<std::int16_t>(value));
            case ValueKind::Int32:
                return _out.PutSigned(As<std::int32_t>(value));
            case ValueKind::Int64:
                return _out.PutSigned(As<std::int64_t>(value));
            case ValueKind::UInt8:
                return _out.PutUnsigned(As<std::uint8_t>(value));
            case ValueKind::UInt16:
                return _out.PutUnsigned(As<std::uint16_t>(value));
            case ValueKind::UInt32:
                return _out.PutUnsigned(As<std::uint32_t>(value));
            case ValueKind::UInt64:
                return _out.PutUnsigned(As<std::uint64_t>(value));
            case ValueKind::Float:
                return _out.PutFloat(As<float>(value));
            case ValueKind::Double:
                return _out.PutDouble(As<double>(value));
            case ValueKind::Text: {
                const Text& text = As<Text>(value);
                return text.Has() ? _out.PutString(text.OrEmpty()) : _out.PutNil();
            }
            case ValueKind::Ref:    // it holds nothing but the pointer
                return As<const Object*>(value) ? WriteContent(kind, type, value) : _out.PutNil();
            default:
                return WriteContent(kind, type, value);
        }
    }

    [[gnu::noinline]] void WriteContent(ValueKind kind, const ValueType& type, const void* value) {
        switch (kind) {
            case ValueKind::String:
                return _out.PutString(As<std::string>(value));
            case ValueKind::Bytes: {
                const Bytes& bytes = As<Bytes>(value);
                return bytes.Has() ? _out.PutBinary(bytes.OrEmpty()) : _out.PutNil();
            }
            case ValueKind::DateTime:
                return WriteDateTime(As<DateTime>(value));
            case ValueKind::TimeSpan:
                return _out.PutSigned(As<TimeSpan>(value).Ticks);
            case ValueKind::Guid:
                return _out.PutString(As<Guid>(value).ToText());
            case ValueKind::Optional: {
                const ItemsView content = type.View(value);
                return content.Has ? WriteValue(*type.Element, content.First) : _out.PutNil();
            }
            case ValueKind::List:
                return WriteList(type, type.View(value));
            case ValueKind::Map:
                return WriteMap(type, type.View(value));
            case ValueKind::Ref:
                return WriteReferred(type.Table(), As<const Object*>(value));
            case ValueKind::Inline:
                return WriteRecord(type.Table(), value);
            case ValueKind::Computed:
                return WriteComputed(type, value);
            default:
                return;    // a plain value, written above
        }
    }

    void WriteList(const ValueType& type, const ItemsView& items) {
        if (!items.Has) return _out.PutNil();
        Deeper();
        _out.PutArrayHeader(items.Count);
        const char* item = static_cast<const char*>(items.First);
        for (std::size_t i = 0; i < items.Count; ++i, item += type.Step) {
            _out.MakeRoom();
            WriteValue(*type.Element, item);
        }
        --_depth;
    }

    void WriteMap(const ValueType& type, const ItemsView& entries) {
        if (!entries.Has) return _out.PutNil();
        Deeper();
        _out.PutMapHeader(entries.Count);
        const char* entry = static_cast<const char*>(entries.First);
        for (std::size_t i = 0; i < entries.Count; ++i, entry += type.Step) {
            _out.MakeRoom();
            WriteValue(*type.Key, entry);
            _out.MakeRoom();
            WriteValue(*type.Element, entry + type.ValueOffset);
        }
        --_depth;
    }

    void WriteComputed(const ValueType& type, const void* record) {
        struct Context {
            RecordWriter& Writer;
            const ValueType& Result;
        } context{*this, *type.Element};
        type.Compute(
            record,
            [](void* opaque, const void* value) {
                Context& context = *static_cast<Context*>(opaque);
                context.Writer.WriteValue(context.Result, value);
            },
            &context);
    }

    /// Seconds and nanoseconds since 1970, in the shortest of the three forms that holds them.
    void WriteDateTime(DateTime time) {
        const std::int64_t ticks = (time - Engine::UnixEpoch).Ticks;
        std::int64_t seconds = ticks / TimeSpan::TicksPerSecond;
        std::int64_t rest = ticks % TimeSpan::TicksPerSecond;
        if (rest < 0) {
            --seconds;
            rest += TimeSpan::TicksPerSecond;
        }
        const auto nanoseconds = static_cast<std::uint32_t>(rest * 100);

        std::uint8_t payload[12];
        std::size_t size = 0;
        const auto add = [&](auto number) {
            number = SwapBytes(number);
            std::memcpy(payload + size, &number, sizeof number);
            size += sizeof number;
        };
        const auto unsignedSeconds = static_cast<std::uint64_t>(seconds);
        if (unsignedSeconds >> 34) {
            add(nanoseconds);
            add(unsignedSeconds);
        } else if (nanoseconds || unsignedSeconds >> 32) {
            add(static_cast<std::uint64_t>(nanoseconds) << 34 | unsignedSeconds);
        } else {
            add(static_cast<std::uint32_t>(seconds));
        }
        _out.PutExtensionHeader(-1, size);
        _out.PutBytes({payload, size});
    }

    void Deeper() {
        if (++_depth > DepthLimit) ThrowTooDeep();
    }

    Packer& _out;
    int _depth = 0;
};

}    // namespace

void WriteReferred(Packer& out, const RecordTable& table, const Object* record) {
    out.MakeRoom();
    RecordWriter(out).WriteReferred(table, record);
}

}    // namespace Kesh::Pylk::Serializer
