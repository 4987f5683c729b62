#pragma once

#include <vector>

#include "ui/store/store/shop_cells.h"

namespace UISystem {

/// Something that an advertisement pays for: ready, waiting with its time, or without an advertisement.
class ShopAdCard : public Component {
public:
    using PlacementId = Shared::Messages::Placements::Configs::PlacementId;

    static Ref<ShopAdCard> Add(SceneObject& parent, Kit::Box box);

    Event<PlacementId> OnClick, OnCooldownEnded;

    void Setup(const ShopAdCardData& free);
    void Update() override;

private:
    void ShowTimeLeft();
    void HandleClick(const Text&);

    Handle<ShopItemCell> _item;
    Handle<Engine::Plate> _button;
    Handle<Engine::Label> _words;
    Handle<Engine::Image> _sign;
    Handle<SceneObject> _badge;
    PlacementId _placement{};
    bool _isAvailable = false;
    std::int32_t _readyAt = 0, _nextTry = 0, _shownSeconds = -1;    // Unix seconds; 0: it does not wait
};

/// The row of free things.
class ShopAdFreeCell : public UIScrollViewCell {
public:
    ELEMENTS((LblTitle, Engine::Label))
    void LayOut(SceneObject& root);

    Event<ShopAdCard::PlacementId> OnAdCardClick, OnAdCardCooldownEnded;

    void Setup(std::string_view title, const std::vector<ShopAdCardData>& items);

private:
    void HandleClick(ShopAdCard::PlacementId placement) { OnAdCardClick.Raise(placement); }
    void HandleCooldown(ShopAdCard::PlacementId placement) { OnAdCardCooldownEnded.Raise(placement); }

    std::vector<Handle<ShopAdCard>> _cards;
};

}    // namespace UISystem
