/*
 * Parses a JSON text into a tree, then fills a described record from it. ReadJson checks the
 * syntax of the whole text first, so a syntax error leaves the record untouched; an error found
 * later, by Reader, leaves the members read so far in place. Reader walks the tree and the type
 * tables side by side: one Read overload finds the field for a key, the other chooses by ValueKind
 * and returns to the first for inline records and references. Both share _path, which follows the
 * descent so that Fail can name the place.
 */
#include "engine/core/json.h"

#include <algorithm>
#include <boost/json.hpp>
#include <limits>

#include "engine/core/log.h"
#include "engine/core/type_name.h"
#include "engine/core/with_integer.h"

namespace Engine {

namespace json = boost::json;

namespace {

class Reader {
public:
    explicit Reader(UnknownKeys unknownKeys) : _unknownKeys(unknownKeys) {}

    // Goes by the keys of the JSON, so a member without a key keeps its value. AfterRead runs once
    // the members are in, and for a nested record before that of the record around it.
    void Read(const json::value& value, const RecordTable& table, void* record) {
        if (!value.is_object()) Fail("an object is expected");
        for (const auto& member : value.get_object()) {
            const Step step(_path, "." + std::string(member.key()));
            // KindOf has dealt with this key before a referred record is read; skipping it here
            // keeps it from being refused as unknown.
            if (member.key() == KindKey) continue;
            const Field* field = table.FindField(member.key());
            if (field)
                Read(member.value(), *field->Type, field->In(record));
            else if (_unknownKeys == UnknownKeys::Refuse)
                Fail(Join(ShortTypeName(*table.Type), " has no such member"));
        }
        if (table.AfterRead) table.AfterRead(record);
    }

private:
    static constexpr std::string_view KindKey = "kind";

    /// Where the reader stands, for error texts.
    class Step {
    public:
        // The old length is taken before the step is appended, and the destructor cuts the path
        // back to it. Steps must therefore end in reverse order, which their scopes see to. An
        // Error thrown meanwhile already has its own copy of the path.
        Step(std::string& path, const std::string& step) : _path(path), _length(path.size()) { path += step; }
        ~Step() { _path.resize(_length); }

    private:
        std::string& _path;
        std::size_t _length;
    };

    [[noreturn]] void Fail(const std::string& reason) const {
        // The outermost value is a record, so a path begins with '.', which is dropped:
        // ".Rooms[1].Name" is reported as "Rooms[1].Name".
        throw Error((_path.empty() ? "JSON" : _path.substr(1)) + ": " + reason);
    }

    // The casts below are unchecked: into must point to a live value of just the type that
    // type.Kind tells.
    void Read(const json::value& value, const ValueType& type, void* into) {
        switch (type.Kind) {
            case ValueKind::Bool:
                if (!value.is_bool()) Fail("true or false is expected");
                *static_cast<bool*>(into) = value.get_bool();
                return;
            case ValueKind::Float:
                *static_cast<float*>(into) = static_cast<float>(Number(value));
                return;
            case ValueKind::Double:
                *static_cast<double*>(into) = Number(value);
                return;
            case ValueKind::String:
                *static_cast<std::string*>(into) = String(value);
                return;
            case ValueKind::Text:
                *static_cast<Text*>(into) = value.is_null() ? Text() : Text(String(value));
                return;
            case ValueKind::Bytes:
                return ReadBytes(value, *static_cast<Bytes*>(into));
            case ValueKind::DateTime:
                return ReadInteger<std::int64_t>(value, type, &static_cast<DateTime*>(into)->Ticks);
            case ValueKind::TimeSpan:
                return ReadInteger<std::int64_t>(value, type, &static_cast<TimeSpan*>(into)->Ticks);
            case ValueKind::Guid: {
                const std::optional<Guid> guid = Guid::Parse(String(value));
                if (!guid) Fail("an identifier is expected");
                *static_cast<Guid*>(into) = *guid;
                return;
            }
            case ValueKind::Optional:
                if (value.is_null()) return type.Clear(into);
                return Read(value, *type.Element, type.Open(into, 1));
            case ValueKind::List:
                return ReadList(value, type, into);
            case ValueKind::Map:
                return ReadMap(value, type, into);
            case ValueKind::Ref:
                return ReadReference(value, type, into);
            case ValueKind::Inline:
                return Read(value, type.Table(), into);
            // JsonWriter writes computed values too, so their keys may come back. Dropping them
            // here lets such a text be read even under UnknownKeys::Refuse.
            case ValueKind::Computed:
                return;
            default:
                // WithInteger turns the kind known at run time into a C++ type; the lambda's
                // argument serves for its type N alone.
                return WithInteger(type.Kind, [&]<class N>(N) { ReadInteger<N>(value, type, into); });
        }
    }

    template <class Integer>
    void ReadInteger(const json::value& value, const ValueType& type, void* into) {
        // A name is looked up, while a number goes on below and is not compared with the named
        // values. A string for a plain integer also goes on and fails in the conversion.
        if (type.Enum && value.is_string()) {
            const auto named = type.Enum->ValueOf(std::string_view(value.get_string()));
            if (!named) Fail("'" + String(value) + "' is no value of this enumeration");
            *static_cast<Integer*>(into) = static_cast<Integer>(*named);
            return;
        }
        boost::system::error_code error;
        // The conversion must be exact: for a std::uint8_t both 300 and 2.5 set the error, and the
        // text then says "from 0 to 255". The unary plus there makes one-byte limits print as
        // numbers, not as characters.
        const Integer number = value.to_number<Integer>(error);
        if (error)
            Fail(Join("a whole number from ", +std::numeric_limits<Integer>::min(), " to ",
                      +std::numeric_limits<Integer>::max(), " is expected"));
        *static_cast<Integer*>(into) = number;
    }

    void ReadBytes(const json::value& value, Bytes& into) {
        // The loop below appends, so old content has to go first; null needs nothing more. No Step
        // is made for single bytes, so an error names the whole list.
        into.Clear();
        if (value.is_null()) return;
        if (!value.is_array()) Fail("a list of numbers is expected");
        into.Edit().reserve(value.get_array().size());
        for (const json::value& byte : value.get_array())
            ReadInteger<std::uint8_t>(byte, TypeOf<std::uint8_t>::Value, &into.Edit().emplace_back());
    }

    double Number(const json::value& value) const {
        if (!value.is_number()) Fail("a number is expected");
        return value.to_number<double>();
    }

    std::string String(const json::value& value) const {
        if (!value.is_string()) Fail("a text is expected");
        return std::string(value.get_string());
    }

    void ReadList(const json::value& value, const ValueType& type, void* into) {
        if (value.is_null()) return type.Clear(into);
        if (!value.is_array()) Fail("a list is expected");
        const json::array& items = value.get_array();
        // Open gives the address of the first of items.size() elements. Their type is unknown
        // here, so the pointer moves on by type.Step bytes.
        char* item = static_cast<char*>(type.Open(into, items.size()));
        for (std::size_t i = 0; i < items.size(); ++i, item += type.Step) {
            const Step step(_path, "[" + std::to_string(i) + "]");
            Read(items[i], *type.Element, item);
        }
    }

    void ReadMap(const json::value& value, const ValueType& type, void* into) {
        if (value.is_null()) return type.Clear(into);
        if (!value.is_object()) Fail("an object is expected");
        char* entry = static_cast<char*>(type.Open(into, value.get_object().size()));
        for (const auto& member : value.get_object()) {
            const Step step(_path, "[" + std::string(member.key()) + "]");
            // An entry has its key at the start and its value type.ValueOffset bytes further. The
            // key goes through the same Read as a value, so its errors also carry the path.
            Read(KeyValue(*type.Key, member.key()), *type.Key, entry);
            Read(member.value(), *type.Element, entry + type.ValueOffset);
            entry += type.Step;
        }
        // Comes after the loop, when the entries have both their keys and their values.
        type.Settle(into);
    }

    /// JSON writes each key as a text, also a number.
    static json::value KeyValue(const ValueType& type, json::string_view key) {
        // A number key such as "12" has to become the number 12, or ReadInteger would refuse it.
        // Text keys must stay as they are, and names of enumerations go to ValueOf. A key that is
        // no JSON by itself, such as an identifier, falls back to a string.
        if (type.Kind == ValueKind::Text || type.Enum) return key;
        boost::system::error_code isNone;
        json::value number = json::parse(key, isNone);
        return isNone ? json::value(key) : number;
    }

    void ReadReference(const json::value& value, const ValueType& type, void* into) {
        auto& reference = *static_cast<Ref<Object>*>(into);
        // The old object is let go even if the new value is null or fails to read; nothing is
        // merged into it.
        reference = nullptr;
        if (value.is_null()) return;

        const RecordTable& table = KindOf(value, type.Table());
        if (!table.Make) Fail(Join("which kind of ", ShortTypeName(*table.Type), " is it?"));
        // The reference owns the object before its members are read, so a failure in Read does not
        // leak it.
        reference = Ref<Object>::Adopt(table.Make());
        Read(value, table, reference.Raw());
    }

    const RecordTable& KindOf(const json::value& value, const RecordTable& declared) const {
        const json::value* kind = value.is_object() ? value.get_object().if_contains(KindKey) : nullptr;
        // Without a "kind", or where the declared type has no union, the declared table is used.
        // If that one has no Make, ReadReference asks for the kind.
        if (!kind || !declared.Union) return declared;
        const std::string name = String(*kind);
        for (const UnionTable::Case& known : declared.Union().Cases) {
            if (ShortTypeName(*known.Table().Type) == name) return known.Table();
        }
        Fail("'" + name + "' is no kind of " + ShortTypeName(*declared.Type));
    }

    UnknownKeys _unknownKeys;
    std::string _path;
};

}    // namespace

void ReadJson(std::string_view text, const RecordTable& table, void* record, UnknownKeys unknownKeys) {
    constexpr std::string_view ByteOrderMark = "\xEF\xBB\xBF";    // some editors begin a file with it
    if (text.starts_with(ByteOrderMark)) text.remove_prefix(ByteOrderMark.size());
    json::parse_options options;
    options.allow_comments = true;
    options.allow_trailing_commas = true;
    json::stream_parser parser({}, options);
    boost::system::error_code error;
    const std::size_t used = parser.write_some(text.data(), text.size(), error);
    // A text that stops halfway, such as an object without its closing bracket, is no error for
    // write_some; finish turns it into one.
    if (!error && !parser.done()) parser.finish(error);
    // The parser stops after one whole value: of "{}}" it uses 2 of 3 characters, and the rest is
    // refused.
    if (!error && used < text.size()) error = json::error::extra_data;    // a bracket too many, say
    if (error) {
        const auto line = 1 + std::count(text.begin(), text.begin() + std::min(used, text.size()), '\n');
        throw Error(Join("JSON, line ", line, ": ", error.message()));
    }
    Reader(unknownKeys).Read(parser.release(), table, record);
}

}    // namespace Engine
