#pragma once

#include <vector>

#include "ui/framework/lists/scroll_view_cell.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/face_button.h"
#include "ui/store/store/special_offer_body.h"

namespace UISystem {

/// The store's row with all tiers of all running offers, one at a time.
class ShopSpecialOfferCell : public UIScrollViewCell {
public:
    ELEMENTS((LblTitle, Engine::Label), (BtnPrev, UIButton), (BtnNext, UIButton), (LblOffer, Engine::Label))
    void LayOut(SceneObject& root);

    void Setup(std::string_view title, const Ref<Client::Services>& services);

private:
    void HandlePrev(UIButton&) { Choose(_selected - 1); }
    void HandleNext(UIButton&) { Choose(_selected + 1); }
    void Choose(int index);
    void Select(int index);

    Ref<Client::Services> _services;
    Handle<SpecialOfferBody> _offerBody;
    std::vector<OfferData> _offers;
    int _selected = 0;
    bool _isChosen = false;    // by the player, so that a reload keeps it
};

}    // namespace UISystem
