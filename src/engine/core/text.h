#pragma once

#include <concepts>
#include <cstddef>
#include <functional>
#include <ostream>
#include <string>
#include <string_view>
#include <utility>

#include "engine/core/error.h"

namespace Engine {

/// A string that may be absent. The wire and the game tell an absent text from an empty one.
/// Reading the content of an absent text throws; where missing means empty, say OrEmpty().
class Text {
public:
    Text() = default;
    Text(std::nullptr_t) {}
    Text(const char* value) : _value(value ? value : ""), _has(value != nullptr) {}
    Text(std::string value) : _value(std::move(value)), _has(true) {}
    Text(std::string_view value) : _value(value), _has(true) {}

    bool Has() const { return _has; }
    bool IsBlank() const { return _value.empty(); }    // absent or empty

    const std::string& operator*() const { return Checked(); }
    const std::string* operator->() const { return &Checked(); }
    const std::string& OrEmpty() const& { return _value; }
    std::string OrEmpty() && { return std::move(_value); }    // outlives the text in a for or a reference
    const std::string& Or(const std::string& other) const { return _has ? _value : other; }

    /// The content for writing; an absent text becomes an empty one first.
    std::string& Edit() {
        _has = true;
        return _value;
    }
    void Clear() {
        _value.clear();
        _has = false;
    }

    friend bool operator==(const Text& a, const Text& b) { return a._has == b._has && a._value == b._value; }
    template <class S>
    requires(std::convertible_to<const S&, std::string_view> && !std::same_as<S, Text>) friend bool operator==(
        const Text& a, const S& b) {
        return a._has && a._value == std::string_view(b);
    }
    friend bool operator==(const Text& a, std::nullptr_t) { return !a._has; }
    friend std::ostream& operator<<(std::ostream& out, const Text& text) { return out << text._value; }

private:
    const std::string& Checked() const {
        if (!_has) ThrowAbsent("a text");
        return _value;
    }

    std::string _value;    // empty while absent
    bool _has = false;
};

}    // namespace Engine

template <>
struct std::hash<Engine::Text> {
    std::size_t operator()(const Engine::Text& text) const noexcept {
        return std::hash<std::string>{}(text.OrEmpty()) + (text.Has() ? 1 : 0);
    }
};

using Engine::Text;
