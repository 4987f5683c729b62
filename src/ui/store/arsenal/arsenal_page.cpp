#include "ui/store/arsenal/arsenal_page.h"

#include "ui/store/arsenal/item_card.h"

namespace UISystem {

ArsenalMenuController::ArsenalMenuController(const Ref<Client::Services>& services)
    : _services(services),
      _itemWindow(Make<ArsenalItemController>(services, ArsenalItemController::Source::Arsenal)),
      _ballEquipWindow(Make<ArsenalBallEquipController>(services)) {}
void ArsenalMenuController::SwitchToBallSection() {}
void ArsenalMenuController::SwitchToEquipSection() {}
int ArsenalMenuController::ScrollToBall(const Text&) { return -1; }
int ArsenalMenuController::ScrollToEquip(const Text&) { return -1; }
Ref<ItemCardView> ArsenalMenuController::GetItemCard(int, const Text&) const { return nullptr; }

}    // namespace UISystem
