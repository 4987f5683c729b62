#pragma once

#include <algorithm>
#include <deque>
#include <unordered_map>
#include <utility>

#include "engine/core/error.h"

/// A dictionary that holds a fixed number of entries. One more, and the entry added earliest is
/// forgotten, however often it was read.
template <class TKey, class TValue>
class LimitedSizeDictionary {
public:
    explicit LimitedSizeDictionary(int size) : _size(static_cast<std::size_t>(std::max(size, 1))) {
        _dict.reserve(_size + 1);
    }

    void Add(const TKey& key, TValue value) {
        if (!_dict.emplace(key, std::move(value)).second) throw Error("the key is in the dictionary already");
        if (_queue.size() >= _size) {
            _dict.erase(_queue.front());
            _queue.pop_front();
        }
        _queue.push_back(key);
    }
    /// Stores outside the limit: an entry that begins like this is never forgotten.
    void Set(const TKey& key, TValue value) { _dict.insert_or_assign(key, std::move(value)); }
    bool Remove(const TKey& key) {
        const auto entry = _dict.extract(key);    // lives to the end: the key may be its own
        if (entry.empty()) return false;
        std::erase(_queue, entry.key());
        return true;
    }
    void Clear() {
        _dict.clear();
        _queue.clear();
    }

    bool ContainsKey(const TKey& key) const { return _dict.contains(key); }
    const TValue* TryGetValue(const TKey& key) const {
        const auto found = _dict.find(key);
        return found == _dict.end() ? nullptr : &found->second;
    }
    const TValue& operator[](const TKey& key) const {
        const TValue* value = TryGetValue(key);
        if (!value) throw Error("the key is not in the dictionary");
        return *value;
    }
    std::size_t Count() const { return _dict.size(); }

    auto begin() const { return _dict.begin(); }    // in no order
    auto end() const { return _dict.end(); }

private:
    std::unordered_map<TKey, TValue> _dict;
    std::deque<TKey> _queue;    // keys as they were added
    std::size_t _size;
};
