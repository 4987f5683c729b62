#include "ui/store/arsenal/ball_equip_window.h"

#include "ui/store/arsenal/item_card.h"

namespace UISystem {

ArsenalBallEquipController::ArsenalBallEquipController(const Ref<Client::Services>& services) : _services(services) {}
void ArsenalBallEquipController::SetupItem(const Ref<ItemCardData>& itemData) { _itemData = itemData; }
Ref<ItemCardView> ArsenalBallEquipController::GetPresetCardForId(const Text&) const { return nullptr; }

}    // namespace UISystem
