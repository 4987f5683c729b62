#include "ui/store/arsenal/arsenal_item_window.h"

#include "ui/framework/controls/button.h"

namespace UISystem {

ArsenalItemController::ArsenalItemController(const Ref<Client::Services>& services, Source source)
    : _services(services), _source(source) {}
void ArsenalItemController::SetupItem(const Ref<ItemCardData>& itemData, bool) { _itemData = itemData; }
Ref<UIButton> ArsenalItemController::GetUpgradeButton() const { return nullptr; }
Ref<UIButton> ArsenalItemController::GetEquipButton() const { return nullptr; }

}    // namespace UISystem
