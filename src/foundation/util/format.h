#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <sstream>
#include <string>
#include <string_view>
#include <type_traits>

/// A number as the game shows it. Patterns: "0" a digit always, "#" one when it is needed, "," groups
/// of three, "." the decimals, "%" a hundredfold with its sign. No pattern: the shortest full form.
/// Half is rounded away from zero.
std::string FormatNumber(double value, std::string_view pattern = {});
std::string FormatNumber(float value, std::string_view pattern = {});
std::string FormatNumber(std::int64_t value, std::string_view pattern = {});
std::string FormatNumber(std::uint64_t value, std::string_view pattern = {});

/// One value for a placeholder.
class FormatValue {
public:
    template <class T>
    FormatValue(const T& value) {
        if constexpr (std::is_same_v<T, bool>)
            _text = value ? "True" : "False";
        else if constexpr (std::is_same_v<T, char>)
            _text = value;
        else if constexpr (std::signed_integral<T>)
            _kind = Kind::Whole, _whole = value;
        else if constexpr (std::unsigned_integral<T>)
            _kind = Kind::Natural, _natural = value;
        else if constexpr (std::same_as<T, float>)
            _kind = Kind::Float, _float = value;
        else if constexpr (std::floating_point<T>)
            _kind = Kind::Double, _double = value;
        else if constexpr (std::convertible_to<const T&, std::string_view>)
            _text = std::string_view(value);
        else if constexpr (requires { value.ToString(); })
            _text = std::string_view(value.ToString());
        else {
            std::ostringstream out;
            out << value;
            _text = std::move(out).str();
        }
    }

    std::string ToText(std::string_view pattern) const;

private:
    // By hand: a std::variant here costs half a second in every second file of the game.
    enum class Kind { Text, Whole, Natural, Float, Double } _kind = Kind::Text;
    std::string _text;
    union {
        std::int64_t _whole = 0;
        std::uint64_t _natural;
        float _float;
        double _double;
    };
};

/// Puts the values into "{0}", "{1:0.00}" and so on; "{{" and "}}" stand for single braces. A
/// placeholder without a value stays as it is.
std::string FormatValues(std::string_view text, std::initializer_list<FormatValue> values);

template <class... Values>
std::string Format(std::string_view text, const Values&... values) {
    return FormatValues(text, {FormatValue(values)...});
}
