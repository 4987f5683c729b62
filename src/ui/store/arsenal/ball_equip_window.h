#pragma once

#include "common/services.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/store/arsenal/item_card_data.h"

namespace Shared::Messages::Inventory {
struct RackspotPresetResponse;
}

namespace UISystem {

class ArsenalBallEquipView;
class ItemCardView;
class UIButton;

/// Puts a ball into the rack: the player taps the one that it replaces, or changes places with. Show it, then call
/// SetupItem.
class ArsenalBallEquipController : public BaseController {
public:
    explicit ArsenalBallEquipController(const Ref<Client::Services>& services);

    void SetupItem(const Ref<ItemCardData>& itemData);
    Ref<ItemCardView> GetPresetCardForId(const Text& itemId) const;    // for the tutorial's hand; or none

    void OnWindowDidShow() override;

private:
    ArsenalBallEquipView& Shown() const;
    void HandleClose(UIButton&) { Close(); }
    void HandlePresetItemClicked(const Text& tappedId);
    void HandleAnswer(const Ref<Shared::Messages::Inventory::RackspotPresetResponse>& answer);
    void Close();

    const Ref<Client::Services> _services;
    Ref<ItemCardData> _itemData;
};

}    // namespace UISystem
