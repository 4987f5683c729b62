/*
 * Writes a described record as one line of JSON, in a form that ReadJson reads. WriteRecord goes
 * through the fields of a table and hands each to WriteValue, which chooses by ValueKind and comes
 * back to WriteRecord for inline records and references. The methods append to the one string
 * _out, so the order of calls is the order of the text. Absent values become null, which keeps
 * them apart from empty ones.
 */
#include <charconv>
#include <cmath>
#include <string_view>

#include "engine/core/json.h"
#include "engine/core/type_name.h"
#include "engine/core/with_integer.h"

namespace Engine {
namespace {

// The cast is unchecked: the caller must have learnt T from the ValueKind that belongs to this
// address.
template <class T>
const T& As(const void* value) {
    return *static_cast<const T*>(value);
}

class JsonWriter {
public:
    // Moves the text out, so it has to be the last call on a writer.
    std::string Take() { return std::move(_out); }

    void WriteRecord(const RecordTable& table, const void* record, const std::type_info* kind = nullptr) {
        // Counts records within records, not lists or maps. The 201st level throws, which also
        // ends a ring of references that would otherwise recurse without end. After the throw the
        // count is not restored, as WriteJson drops the writer.
        if (++_depth > DepthLimit) throw Error("records lie too deep in one another for JSON");
        _out += '{';
        if (kind) {
            _out += "\"kind\":";
            WriteString(ShortTypeName(*kind));
        }
        for (const Field& field : table.Fields()) {
            // The last character is '{' just after the opening bracket and at no later field,
            // since strings end in a quote and records in '}'. With a "kind" written first, the
            // first field thus gets its comma.
            if (_out.back() != '{') _out += ',';
            WriteString(field.Key);
            _out += ':';
            WriteValue(*field.Type, field.In(record));
        }
        _out += '}';
        --_depth;
    }

    void WriteReferred(const RecordTable& declared, const Object* record) {
        if (!record) return WriteNull();
        // Without a union the declared type is the one choice, so no "kind" is written. Otherwise
        // typeid must equal a listed case exactly; a class derived from one does not match it.
        if (!declared.Union) return WriteRecord(declared, record);
        for (const UnionTable::Case& known : declared.Union().Cases)
            if (*known.Table().Type == typeid(*record)) return WriteRecord(known.Table(), record, known.Table().Type);
        WriteNull();    // no kind that a reader would know
    }

private:
    static constexpr int DepthLimit = 200;

    void WriteValue(const ValueType& type, const void* value) {
        switch (type.Kind) {
            case ValueKind::Bool:
                _out += As<bool>(value) ? "true" : "false";
                return;
            case ValueKind::Float:
                return WriteReal(As<float>(value));
            case ValueKind::Double:
                return WriteReal(As<double>(value));
            case ValueKind::String:
                return WriteString(As<std::string>(value));
            case ValueKind::Text:
                return As<Text>(value).Has() ? WriteString(*As<Text>(value)) : WriteNull();
            case ValueKind::Bytes:
                return WriteBytes(As<Bytes>(value));
            case ValueKind::DateTime:
                return WriteDecimal(As<DateTime>(value).Ticks);
            case ValueKind::TimeSpan:
                return WriteDecimal(As<TimeSpan>(value).Ticks);
            case ValueKind::Guid:
                return WriteString(As<Guid>(value).ToText());
            case ValueKind::Optional: {
                // The view shows an optional as a list of at most one item, with First as the
                // address of the content.
                const ItemsView content = type.View(value);
                return content.Has ? WriteValue(*type.Element, content.First) : WriteNull();
            }
            case ValueKind::List:
                return WriteList(type, type.View(value));
            case ValueKind::Map:
                return WriteMap(type, type.View(value));
            case ValueKind::Ref: {
                // Reads the reference as a bare pointer, so it depends on Ref keeping its pointer
                // at its start.
                const Object* record = As<const Object*>(value);
                return record ? WriteReferred(type.Table(), record) : WriteNull();
            }
            case ValueKind::Inline:
                return WriteRecord(type.Table(), value);
            case ValueKind::Computed:
                return WriteComputed(type, value);
            default:
                return WithInteger(type.Kind, [&]<class N>(N) { WriteNumber(type, As<N>(value)); });
        }
    }

    // Compute takes a callback and one opaque pointer, and the lambda captures nothing, so the
    // writer and the result type travel in Context. It lies on the stack, therefore the callback
    // must run before Compute returns.
    void WriteComputed(const ValueType& type, const void* record) {
        struct Context {
            JsonWriter& Writer;
            const ValueType& Result;
        } context{*this, *type.Element};
        type.Compute(
            record,
            [](void* opaque, const void* result) {
                Context& context = *static_cast<Context*>(opaque);
                context.Writer.WriteValue(context.Result, result);
            },
            &context);
    }

    void WriteNull() { _out += "null"; }

    template <class N>
    void WriteDecimal(N number) {
        // Room for the longest case: a 64-bit integer needs up to 20 characters, and the shortest
        // exact form of a double up to 24.
        char digits[32];
        _out.append(digits, std::to_chars(digits, digits + sizeof digits, number).ptr);
    }
    template <class N>
    void WriteNumber(const ValueType& type, N number) {
        // A value without a name is written as its number, so it is not lost; the reader takes
        // numbers for enumerations too.
        const std::string* name = type.Enum ? type.Enum->NameOf(static_cast<std::int64_t>(number)) : nullptr;
        return name ? WriteString(*name) : WriteDecimal(number);
    }
    template <class N>
    void WriteReal(N number) {
        return std::isfinite(number) ? WriteDecimal(number) : WriteNull();    // JSON knows no infinity
    }

    void WriteString(std::string_view text) {
        static constexpr char digits[] = "0123456789abcdef";
        _out += '"';
        for (const char c : text) {
            if (c == '"' || c == '\\') {
                _out += '\\';
                _out += c;
            } else if (static_cast<unsigned char>(c) < 0x20) {
                _out += "\\u00";
                _out += digits[c >> 4];
                _out += digits[c & 15];
            } else {
                _out += c;
            }
        }
        _out += '"';
    }

    void WriteBytes(const Bytes& bytes) {
        if (!bytes.Has()) return WriteNull();
        WriteItems(bytes.OrEmpty().size(), [&](std::size_t i) { WriteDecimal(bytes.OrEmpty()[i]); });
    }

    void WriteList(const ValueType& type, const ItemsView& items) {
        if (!items.Has) return WriteNull();
        const char* first = static_cast<const char*>(items.First);
        // Elements lie type.Step bytes apart, so item i begins at first + i * type.Step, as in
        // ReadList.
        WriteItems(items.Count, [&](std::size_t i) { WriteValue(*type.Element, first + i * type.Step); });
    }

    template <class WriteItem>
    void WriteItems(std::size_t count, WriteItem writeItem) {
        _out += '[';
        for (std::size_t i = 0; i < count; ++i) {
            if (i > 0) _out += ',';
            writeItem(i);
        }
        _out += ']';
    }

    void WriteMap(const ValueType& type, const ItemsView& entries) {
        if (!entries.Has) return WriteNull();
        _out += '{';
        const char* entry = static_cast<const char*>(entries.First);
        for (std::size_t i = 0; i < entries.Count; ++i, entry += type.Step) {
            if (i > 0) _out += ',';
            WriteKey(*type.Key, entry);
            _out += ':';
            WriteValue(*type.Element, entry + type.ValueOffset);
        }
        _out += '}';
    }

    /// Keys of an object are texts, whatever the map has.
    void WriteKey(const ValueType& type, const void* key) {
        // The key is written apart to see how it comes out: the number 12 gives 12 and still needs
        // quotes, while a text already has its quotes and escapes and would be spoilt by a second
        // round.
        JsonWriter writer;
        writer.WriteValue(type, key);
        const std::string text = writer.Take();
        text.starts_with('"') ? void(_out += text) : WriteString(text);
    }

    std::string _out;
    int _depth = 0;
};

}    // namespace

std::string WriteJson(const RecordTable& table, const void* record) {
    JsonWriter writer;
    // No kind is passed for the outermost record, since whoever reads it back must supply the
    // table anyway.
    writer.WriteRecord(table, record);
    return writer.Take();
}

}    // namespace Engine
