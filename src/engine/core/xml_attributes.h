#pragma once

#include <string>
#include <string_view>

#include "engine/core/describe.h"

namespace Engine {

/// A record of plain values as one XML element named after its type, an attribute for each member on
/// a line of its own. Absent texts are left out; enumerations are written by name.
std::string ToXmlAttributes(const RecordTable& table, const void* record);

/// Fills the members that the element names; the others stay, and other attributes are ignored. Throws
/// Error for another element and for a value that its member cannot hold.
void FromXmlAttributes(std::string_view xml, const RecordTable& table, void* record);

template <class T>
std::string ToXmlAttributes(const T& record) {
    return ToXmlAttributes(TableOf<T>(), &record);
}
template <class T>
void FromXmlAttributes(std::string_view xml, T& record) {
    FromXmlAttributes(xml, TableOf<T>(), &record);
}

/// One plain value as text, and back; absent for an absent text. Throws Error when the text is none.
Text ValueToText(const ValueType& type, const void* value);
void ValueFromText(const ValueType& type, std::string_view text, void* value);

}    // namespace Engine

using Engine::FromXmlAttributes;
using Engine::ToXmlAttributes;
