#pragma once

#include <algorithm>
#include <cstddef>
#include <initializer_list>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/core/error.h"

namespace Engine {

/// A dictionary that may be absent and keeps the order in which its keys came, so that what is
/// written from it repeats. Made for the few dozen entries that records hold: a look-up walks them.
///
///     for (const auto& [name, component] : model.Components) …
///     if (const std::uint32_t* count = chest.Items.Find("ball_7")) …
template <class K, class V>
class Map {
public:
    struct Entry {
        K Key;
        V Value;
        friend bool operator==(const Entry&, const Entry&) = default;
    };

    Map() = default;
    Map(std::nullptr_t) {}
    Map(std::initializer_list<Entry> entries) : _has(true) {
        for (const Entry& entry : entries) Set(entry.Key, entry.Value);
    }

    static Map Empty() {
        Map map;
        map._has = true;
        return map;
    }

    bool Has() const { return _has; }
    bool IsBlank() const { return _entries.empty(); }    // absent or empty
    std::size_t Count() const { return Entries().size(); }

    const std::vector<Entry>& OrEmpty() const& { return _entries; }
    std::vector<Entry> OrEmpty() && { return std::move(_entries); }    // outlives the map in a for or a reference
    const std::vector<Entry>& Entries() const {
        if (!_has) ThrowAbsent("a map");
        return _entries;
    }
    auto begin() const { return Entries().begin(); }
    auto end() const { return Entries().end(); }

    /// The value under the key, or null.
    const V* Find(const K& key) const {
        const auto found = std::find_if(_entries.begin(), _entries.end(), [&](const Entry& e) { return e.Key == key; });
        return found == _entries.end() ? nullptr : &found->Value;
    }
    V* Find(const K& key) { return const_cast<V*>(std::as_const(*this).Find(key)); }
    bool Contains(const K& key) const { return Find(key) != nullptr; }

    /// Replaces the value of a known key, or adds the key at the end. An absent map becomes present.
    void Set(K key, V value) {
        _has = true;
        if (V* known = Find(key))
            *known = std::move(value);
        else
            _entries.push_back({std::move(key), std::move(value)});
    }
    bool Remove(const K& key) {
        return std::erase_if(_entries, [&](const Entry& entry) { return entry.Key == key; }) > 0;
    }
    void Clear() {
        _entries.clear();
        _has = false;
    }

    /// The entries for a reader that fills them in one go and calls Settle() at the end.
    std::vector<Entry>& Edit() {
        _has = true;
        return _entries;
    }
    /// Of equal keys the last value counts, in the place of the first.
    void Settle() {
        std::vector<Entry> read = std::exchange(_entries, {});
        _entries.reserve(read.size());
        std::unordered_map<K, std::size_t> places;
        for (Entry& entry : read) {
            const auto [place, isNew] = places.emplace(entry.Key, _entries.size());
            if (isNew)
                _entries.push_back(std::move(entry));
            else
                _entries[place->second].Value = std::move(entry.Value);
        }
    }

    friend bool operator==(const Map& a, const Map& b) { return a._has == b._has && a._entries == b._entries; }

private:
    std::vector<Entry> _entries;    // empty while absent
    bool _has = false;
};

}    // namespace Engine

using Engine::Map;
