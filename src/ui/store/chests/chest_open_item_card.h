#pragma once

#include "core_loop/services.h"
#include "engine/ui/label.h"
#include "ui/kit/sheet.h"
#include "ui/store/chests/won_things.h"

namespace UISystem {

class ItemCardView;
class ShopItemCell;

/// A place for one won thing: the card of an item, or a tile with a chest or money.
class ChestOpenItemCard : public Component {
public:
    static Ref<ChestOpenItemCard> Add(SceneObject& parent, Kit::Box box);

    Handle<ItemCardView> Item;
    Handle<ShopItemCell> Shop;
    Handle<Engine::Label> LblCardCount;

    void Show(const Client::Services& services, const WonThing& thing, bool showCount);
    const Ref<ItemCardData>& Data() const { return _data; }    // of an item; else none

private:
    void SetupForChest(const Client::Services& services, const WonThing& thing);
    void SetupForCurrency(const WonThing& thing);

    Ref<ItemCardData> _data;
    Handle<SceneObject> _count;
};

}    // namespace UISystem
