#pragma once

#include "engine/ui/label.h"
#include "model/economy/placement_templates.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"
#include "ui/store/chests/chest_open_item_card.h"

namespace Shared::Messages::Entities {
struct BaseEntity;
}

namespace UISystem {

class OneTimeSpecialOfferCloseController;

class TutorialAdOfferView : public BaseView {
public:
    ELEMENTS((BtnCloseCross, UIButton), (BtnWatch, UIButton), (LblTitle, Label), (LblSubtitle, Label))
    void LayOut(SceneObject& root);

    Handle<ChestOpenItemCard> ItemCard;
    Handle<Label> LblCount;    // shown for more than one
};

/// An item for a new player who watches an advertisement. Made for one offer: show it, then call SetupForPlacement.
class TutorialAdOfferController final : public BaseController {
public:
    using PlacementId = Shared::Messages::Placements::Configs::PlacementId;

    explicit TutorialAdOfferController(const Ref<Client::Services>& services);
    ~TutorialAdOfferController() override;

    Event<PlacementId> OnWatchAdClicked, OnCloseClicked;    // the second once the player is sure of it

    void SetupForPlacement(PlacementId placement);

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    TutorialAdOfferView& Shown() const { return LocalView<TutorialAdOfferView>(); }
    void SetupCard();
    void TrackFor(PlacementId placement, const char* what) const;
    void HandleWatch(UIButton&);
    void HandleCross(UIButton&);
    void HandleStay();
    void HandleClose();
    void HandleReward(PlacementId placement, const Ref<Shared::Messages::Entities::BaseEntity>& reward);
    void HandleChestClosed(const Ref<BaseController>&);

    const Ref<Client::Services> _services;
    const Ref<OneTimeSpecialOfferCloseController> _question;
    PlacementId _placement = PlacementId::Undefined;
};

}    // namespace UISystem
