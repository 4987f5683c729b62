#pragma once

#include <optional>
#include <vector>

#include "ui/framework/windows/constants.h"
#include "ui/kit/sheet.h"
#include "ui/store/chests/chest_open_item_card.h"

namespace UISystem {

/// Won things side by side. Their cards are as large as the area allows, however many there are.
class ChestOpenCards : public Component {
public:
    static Ref<ChestOpenCards> Add(SceneObject& parent, Kit::Box box);

    WindowLayer Layer = WindowLayer::Blocker;    // where a tapped card opens its window
    std::optional<Vector2> Source;    // they fly out of there, from the upper left; none: they pop up in their places

    void Setup(const Ref<Client::Services>& services, const std::vector<WonThing>& things, bool showCount);
    int TotalCardCount() const { return int(_cards.size()); }
    const std::vector<Handle<ChestOpenItemCard>>& Cards() const { return _cards; }

private:
    void OnItmCellTapped(const Text& id);
    void OnChestCellTapped(const Text& id);

    Ref<Client::Services> _services;
    std::vector<Handle<ChestOpenItemCard>> _cards;
};

}    // namespace UISystem
