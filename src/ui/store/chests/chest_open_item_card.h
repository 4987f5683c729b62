#pragma once

#include "common/services.h"
#include "engine/ui/label.h"
#include "ui/kit/sheet.h"
#include "ui/store/chests/won_things.h"

namespace UISystem {

class ItemCardView;
class ShopItemCell;

/// A place for one thing: the card of an item, or a tile with a chest or money. A small one, in an offer, shows the
/// picture and how many.
class ChestOpenItemCard : public Component {
public:
    static Ref<ChestOpenItemCard> Add(SceneObject& parent, Kit::Box box, bool isSmall = false);

    Handle<ItemCardView> Item;
    Handle<ShopItemCell> Shop;
    Handle<Engine::Label> LblCardCount;    // only on a small one

    void Show(const Client::Services& services, const WonThing& thing);
    const Ref<ItemCardData>& Data() const { return _data; }    // of an item; else none

private:
    void SetupForChest(const Client::Services& services, const WonThing& thing);
    void SetupForCurrency(const WonThing& thing);

    Ref<ItemCardData> _data;
};

}    // namespace UISystem
