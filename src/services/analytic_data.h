#pragma once

#include <concepts>
#include <string>
#include <variant>

#include "engine/core/describe.h"
#include "engine/core/map.h"
#include "engine/core/text.h"

namespace Client {

/// One value of an analytics event: a number, a text, yes or no, or none. An enumeration value goes by its name.
class AnalyticValue {
public:
    AnalyticValue() = default;    // none
    template <class T>
    requires(!std::same_as<T, AnalyticValue>) AnalyticValue(const T& value) {
        if constexpr (std::is_same_v<T, bool> || std::is_floating_point_v<T>)
            _value = value;
        else if constexpr (std::signed_integral<T>)
            _value = static_cast<std::int64_t>(value);
        else if constexpr (std::unsigned_integral<T>)
            _value = static_cast<std::uint64_t>(value);
        else if constexpr (std::is_enum_v<T>)
            _value = EnumName(value);
        else if constexpr (std::is_same_v<T, Text>)
            SetText(value);
        else
            _value = std::string(value);
    }

    bool IsNone() const { return std::holds_alternative<std::monostate>(_value); }
    std::string ToString() const;

    friend bool operator==(const AnalyticValue&, const AnalyticValue&) = default;
    friend std::ostream& operator<<(std::ostream& out, const AnalyticValue& value) { return out << value.ToString(); }

private:
    void SetText(const Text& text);

    std::variant<std::monostate, bool, std::int64_t, std::uint64_t, float, double, std::string> _value;
};

/// The named values of an analytics event, in the order they were added.
struct AnalyticData : Map<std::string, AnalyticValue> {
    AnalyticData() : Map(Map::Empty()) {}
    AnalyticData(std::initializer_list<Entry> values) : Map(values) {}

    void Add(std::string key, AnalyticValue value);    // throws when the key is there already
};

}    // namespace Client
