/*
 * Turns a described record into one XML element and fills a record from such an element, walking
 * through the fields of its table. Both directions go through ValueToText and ValueFromText, which
 * handle texts, strings and booleans themselves and pass the other kinds to WithNumber, where the
 * kind picks a C++ type at run time. Values travel as untyped pointers, so the ValueType passed
 * along must match what the pointer addresses. Reading stores each field as it comes, so an Error
 * halfway leaves the earlier fields filled.
 */
#include "engine/core/xml_attributes.h"

#include <algorithm>
#include <charconv>
#include <pugixml.hpp>
#include <sstream>

#include "engine/core/log.h"
#include "engine/core/type_name.h"
#include "engine/core/with_integer.h"

namespace Engine {
namespace {

template <class N>
std::string NumberText(const ValueType& type, const void* value) {
    const N number = *static_cast<const N*>(value);
    if (type.Enum) return EnumName(*type.Enum, static_cast<std::int64_t>(number));
    char digits[32];
    // std::to_chars writes no closing zero, so the string is built from the start and the returned
    // end. Real numbers get the shortest digits that read back to the same value, whatever the
    // locale.
    return {digits, std::to_chars(digits, digits + sizeof digits, number).ptr};
}

[[noreturn]] void ThrowNoValue(std::string_view text) { throw Error("'" + std::string(text) + "' does not fit here"); }

template <class N>
void ReadNumber(const ValueType& type, std::string_view text, void* value) {
    N& number = *static_cast<N*>(value);
    if (type.Enum) {
        const std::optional<std::int64_t> named = type.Enum->ValueOf(text);
        if (!named) ThrowNoValue(text);
        number = static_cast<N>(*named);
        return;
    }
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text must be used up: "12px" stops at the p, and "300" is out of range for UInt8,
    // so both throw.
    if (error != std::errc{} || end != text.data() + text.size()) ThrowNoValue(text);
}

// The zero given to `use` only carries its type, from which the lambda deduces N.
template <class Use>
auto WithNumber(ValueKind kind, Use use) {
    if (kind == ValueKind::Float) return use(float{});
    if (kind == ValueKind::Double) return use(double{});
    return WithInteger(kind, use);
}

}    // namespace

Text ValueToText(const ValueType& type, const void* value) {
    if (type.Kind == ValueKind::Text) return *static_cast<const Text*>(value);
    if (type.Kind == ValueKind::String) return *static_cast<const std::string*>(value);
    if (type.Kind == ValueKind::Bool) return *static_cast<const bool*>(value) ? "true" : "false";
    return WithNumber(type.Kind, [&]<class N>(N) { return NumberText<N>(type, value); });
}

void ValueFromText(const ValueType& type, std::string_view text, void* value) {
    if (type.Kind == ValueKind::Text) {
        *static_cast<Text*>(value) = text;
    } else if (type.Kind == ValueKind::String) {
        *static_cast<std::string*>(value) = text;
    } else if (type.Kind == ValueKind::Bool) {
        // Reading also takes 1 and 0, while writing gives only true and false.
        const bool isTrue = text == "true" || text == "1";
        if (!isTrue && text != "false" && text != "0") ThrowNoValue(text);
        *static_cast<bool*>(value) = isTrue;
    } else {
        WithNumber(type.Kind, [&]<class N>(N) { ReadNumber<N>(type, text, value); });
    }
}

std::string ToXmlAttributes(const RecordTable& table, const void* record) {
    pugi::xml_document document;
    pugi::xml_node element = document.append_child(ShortTypeName(*table.Type).c_str());
    for (const Field& field : table.Fields()) {
        const Text text = ValueToText(*field.Type, field.In(record));
        // An attribute left out here makes FromXmlAttributes keep the member as it was, not clear
        // it.
        if (text.Has()) element.append_attribute(field.Key).set_value(text->c_str());
    }
    std::ostringstream out;
    document.save(out, "  ", pugi::format_indent | pugi::format_indent_attributes | pugi::format_no_declaration);
    return out.str();
}

void FromXmlAttributes(std::string_view xml, const RecordTable& table, void* record) {
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_buffer(xml.data(), xml.size());
    if (!result) {
        const auto line =
            1 + std::count(xml.begin(), xml.begin() + std::min<std::ptrdiff_t>(result.offset, xml.size()), '\n');
        throw Error(Join("XML, line ", line, ": ", result.description()));
    }
    const pugi::xml_node element = document.document_element();
    if (element.name() != ShortTypeName(*table.Type))
        throw Error("XML: " + ShortTypeName(*table.Type) + " is expected, not " + element.name());

    for (const pugi::xml_attribute attribute : element.attributes()) {
        const Field* field = table.FindField(attribute.name());
        if (!field) continue;
        try {
            ValueFromText(*field->Type, attribute.value(), field->In(record));
        } catch (const Error& error) {
            throw Error(std::string("XML: ") + attribute.name() + ": " + error.what());
        }
    }
}

}    // namespace Engine
