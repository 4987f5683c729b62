#pragma once

#include <concepts>
#include <unordered_map>
#include <utility>

#include "engine/core/describe.h"

/// A record that names its own key field.
template <class V, class K>
concept GetKey = requires(const V& record) {
    { record.Key() } -> std::convertible_to<K>;
};

/// Small records in their order, with a look-up by key. Only the list is stored: {"values": [ … ]}.
template <class K, GetKey<K> V>
class ListWithIndex : public Record {
public:
    FIELDS((values, List<V>))

    ListWithIndex() : ListWithIndex(List<V>()) {}
    explicit ListWithIndex(const List<V>& records) {
        values = records.OrEmpty();
        RebuildIndex();
    }

    void AfterRead() { RebuildIndex(); }

    /// Of records with the same key the last one is found; all stay in the list.
    void RebuildIndex() {
        _map.clear();
        for (const V& record : values.OrEmpty()) _map.insert_or_assign(KeyOf(record), record);
    }

    /// The record under the key, or an empty one.
    V operator[](const K& key) const {
        const auto found = _map.find(key);
        return found == _map.end() ? V{} : found->second;
    }
    bool ContainsKey(const K& key) const { return _map.contains(key); }
    std::size_t Count() const { return values.OrEmpty().size(); }

    /// A record whose key is there already changes nothing.
    void Add(V record) {
        if (_map.emplace(KeyOf(record), record).second) values.Edit().push_back(std::move(record));
    }
    void Remove(const K& key) {
        _map.erase(key);
        std::erase_if(values.Edit(), [&](const V& record) { return KeyOf(record) == key; });
    }

    auto begin() const { return values.OrEmpty().begin(); }
    auto end() const { return values.OrEmpty().end(); }

    /// Records of `second` replace those of `first` with the same key, and move to its end. Others
    /// are left out.
    template <std::derived_from<ListWithIndex> Index>
    static Index* MergeOverwrite(Index* first, Index* second) {
        if (!first || !second) return first ? first : second;
        for (const V& record : *second) {
            const K key = KeyOf(record);
            if (!first->ContainsKey(key)) continue;
            first->Remove(key);
            first->Add(record);
        }
        return first;
    }

private:
    static K KeyOf(const V& record) {
        K key = record.Key();
        if constexpr (std::same_as<K, Text>) {
            if (!key.Has()) Engine::ThrowAbsent("the key of a record");
        }
        return key;
    }

    std::unordered_map<K, V> _map;
};
