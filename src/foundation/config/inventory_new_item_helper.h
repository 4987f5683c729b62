#pragma once

#include <string>
#include <string_view>
#include <vector>

/// The items that the player has seen, so that others can bear a badge.
class InventoryNewItemHelper {
public:
    InventoryNewItemHelper() { Load(); }

    void Load();
    void Save() const;    // in pieces of a hundred; reaches the disk with the next save of the preferences

    bool IsItemNew(std::string_view id) const;
    bool IsAnyNew(const std::vector<std::string>& ids) const;
    bool AddWatchedItem(std::string_view id);    // false: it was seen already

private:
    std::vector<std::string> _watchedIds;
};
