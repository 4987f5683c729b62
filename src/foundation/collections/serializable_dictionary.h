#pragma once

#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/xml_attributes.h"

/// The XML form of a dictionary: an "item" with a "key" and a "value" for each entry.
using DictionaryItems = std::vector<std::pair<Text, Text>>;
std::string WriteDictionaryXml(const DictionaryItems& items);
DictionaryItems ReadDictionaryXml(std::string_view xml);    // throws Error for anything else

/// A dictionary of plain values that can be written as XML. An absent text comes back as an absent one.
template <class TKey, class TValue>
class SerializableDictionary : public std::map<TKey, TValue> {
public:
    using std::map<TKey, TValue>::map;

    std::string WriteXml() const {
        DictionaryItems items;
        for (const auto& [key, value] : *this)
            items.emplace_back(Engine::ValueToText(Engine::TypeOf<TKey>::Value, &key),
                               Engine::ValueToText(Engine::TypeOf<TValue>::Value, &value));
        return WriteDictionaryXml(items);
    }
    /// Adds the entries. Throws Error for a key that is there already and for a value that does not fit.
    void ReadXml(std::string_view xml) {
        for (const auto& [keyText, valueText] : ReadDictionaryXml(xml)) {
            TKey key{};
            TValue value{};
            if (keyText.Has()) Engine::ValueFromText(Engine::TypeOf<TKey>::Value, *keyText, &key);
            if (valueText.Has()) Engine::ValueFromText(Engine::TypeOf<TValue>::Value, *valueText, &value);
            if (!this->emplace(std::move(key), std::move(value)).second)
                throw Error("the dictionary holds '" + keyText.OrEmpty() + "' twice");
        }
    }
};
