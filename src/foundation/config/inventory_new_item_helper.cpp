#include "foundation/config/inventory_new_item_helper.h"

#include <algorithm>

#include "foundation/config/player_storage.h"
#include "foundation/util/format.h"

namespace {

constexpr int ID_COUNT_PER_STRING = 100;
constexpr const char* WATCHED_ITEM_HOLDERS_COUNT = "WatchedItemHoldersCount";
constexpr const char* WATCHED_ITEM_HOLDER_NAME_FORMAT = "WatchedItemHolder{0}";

}    // namespace

void InventoryNewItemHelper::Load() {
    _watchedIds.clear();
    const int count = PlayerStorage::GetInt(WATCHED_ITEM_HOLDERS_COUNT);
    for (int i = 0; i < count; ++i)
        for (std::string& id : PlayerStorage::GetList(Format(WATCHED_ITEM_HOLDER_NAME_FORMAT, i)))
            _watchedIds.push_back(std::move(id));
}

void InventoryNewItemHelper::Save() const {
    const int ids = static_cast<int>(_watchedIds.size());
    const int count = (ids + ID_COUNT_PER_STRING - 1) / ID_COUNT_PER_STRING;
    PlayerStorage::SetInt(WATCHED_ITEM_HOLDERS_COUNT, count);
    for (int i = 0; i < count; ++i) {
        const auto first = _watchedIds.begin() + i * ID_COUNT_PER_STRING;
        const auto last = _watchedIds.begin() + std::min(ids, (i + 1) * ID_COUNT_PER_STRING);
        PlayerStorage::SetList(Format(WATCHED_ITEM_HOLDER_NAME_FORMAT, i), {first, last});
    }
}

bool InventoryNewItemHelper::IsItemNew(std::string_view id) const {
    return std::find(_watchedIds.begin(), _watchedIds.end(), id) == _watchedIds.end();
}
bool InventoryNewItemHelper::IsAnyNew(const std::vector<std::string>& ids) const {
    return std::any_of(ids.begin(), ids.end(), [this](const std::string& id) { return IsItemNew(id); });
}
bool InventoryNewItemHelper::AddWatchedItem(std::string_view id) {
    if (!IsItemNew(id)) return false;
    _watchedIds.emplace_back(id);
    Save();
    return true;
}
