#pragma once

#include <algorithm>
#include <cstddef>
#include <initializer_list>
#include <utility>
#include <vector>

#include "engine/core/error.h"

namespace Engine {

/// A vector that may be absent. The wire and the game tell an absent list from an empty one.
/// Touching the content of an absent list throws; where missing means empty, say OrEmpty().
template <class T>
class List {
public:
    using value_type = T;

    List() = default;
    List(std::nullptr_t) {}
    List(std::vector<T> items) : _items(std::move(items)), _has(true) {}
    List(std::initializer_list<T> items) : _items(items), _has(true) {}

    static List Empty() { return List(std::vector<T>{}); }

    bool Has() const { return _has; }
    bool IsBlank() const { return _items.empty(); }    // absent or empty
    std::size_t Count() const { return Items().size(); }

    const std::vector<T>& OrEmpty() const& { return _items; }
    std::vector<T> OrEmpty() && { return std::move(_items); }    // outlives the list in a for or a reference
    const std::vector<T>& Items() const {
        if (!_has) ThrowAbsent("a list");
        return _items;
    }
    std::vector<T>& Items() {
        if (!_has) ThrowAbsent("a list");
        return _items;
    }
    /// The content for writing; an absent list becomes an empty one first.
    std::vector<T>& Edit() {
        _has = true;
        return _items;
    }
    void Clear() {
        _items.clear();
        _has = false;
    }

    void Add(T item) { Items().push_back(std::move(item)); }
    bool Contains(const T& item) const { return std::find(_items.begin(), _items.end(), item) != _items.end(); }

    decltype(auto) operator[](std::size_t index) const { return Items()[Checked(index)]; }
    decltype(auto) operator[](std::size_t index) { return Items()[Checked(index)]; }

    auto begin() const { return Items().begin(); }
    auto end() const { return Items().end(); }
    auto begin() { return Items().begin(); }
    auto end() { return Items().end(); }

    friend bool operator==(const List& a, const List& b) { return a._has == b._has && a._items == b._items; }

private:
    std::size_t Checked(std::size_t index) const {
        if (index >= Items().size()) ThrowOutOfRange(index, _items.size());
        return index;
    }

    std::vector<T> _items;    // empty while absent
    bool _has = false;
};

}    // namespace Engine

using Engine::List;
