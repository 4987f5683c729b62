#pragma once

#include <concepts>
#include <string>

#include "engine/core/describe.h"
#include "engine/core/map.h"
#include "engine/core/text.h"
#include "foundation/util/format.h"

namespace Client {

/// One value of an analytics event as it is sent: a number, a text, yes or no, or none. An enumeration value goes by
/// its name.
class AnalyticValue {
public:
    AnalyticValue() = default;    // none
    template <class T>
    requires(!std::same_as<T, AnalyticValue>) AnalyticValue(const T& value) {
        if constexpr (std::is_enum_v<T>)
            _text = EnumName(value);
        else if constexpr (std::is_same_v<T, Text>)
            _text = value;
        else
            _text = FormatValue(value).ToText("");
    }

    bool IsNone() const { return !_text.Has(); }
    std::string ToString() const { return _text.OrEmpty(); }

    friend bool operator==(const AnalyticValue&, const AnalyticValue&) = default;
    friend std::ostream& operator<<(std::ostream& out, const AnalyticValue& value) { return out << value.ToString(); }

private:
    Text _text;
};

/// The named values of an analytics event, in the order they were added.
struct AnalyticData : Map<std::string, AnalyticValue> {
    AnalyticData() : Map(Map::Empty()) {}
    AnalyticData(std::initializer_list<Entry> values) : Map(values) {}

    void Add(std::string key, AnalyticValue value);    // throws when the key is there already
};

}    // namespace Client
