/*
 * Turns analytics values into text and guards an event against a second value under one key.
 */
#include "services/analytic_data.h"

#include "foundation/util/format.h"

namespace Client {

void AnalyticValue::SetText(const Text& text) {
    // An absent text leaves the value none, as the constructor calls this on a fresh value.
    if (text.Has()) _value = *text;
}

std::string AnalyticValue::ToString() const {
    return std::visit(
        [](const auto& value) -> std::string {
            if constexpr (std::is_same_v<std::decay_t<decltype(value)>, std::monostate>)
                return "";
            else
                return FormatValue(value).ToText("");
        },
        _value);
}

void AnalyticData::Add(std::string key, AnalyticValue value) {
    if (Contains(key)) throw Error("the event has a value \"" + key + "\" already");
    Set(std::move(key), std::move(value));
}

}    // namespace Client
