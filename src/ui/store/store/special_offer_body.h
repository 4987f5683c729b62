#pragma once

#include "common/services.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "ui/kit/sheet.h"
#include "ui/store/chests/chest_open_cards.h"
#include "ui/store/store/special_offer_er_card.h"

namespace Client::Pack {
struct SpecialOfferData;
}
namespace Shared::Messages::Entities {
struct SpecialOfferGroupEntity;
}
namespace Shared::Messages::Entities::Templates {
struct SpecialOfferItemTemplate;
}
namespace Shared::Messages::SpecialOffer::Config {
struct SpecialOfferGroupTemplate;
}

namespace UISystem {

/// One tier of a running offer.
struct OfferData {
    Ref<Shared::Messages::Entities::SpecialOfferGroupEntity> Offer;
    Ref<Shared::Messages::SpecialOffer::Config::SpecialOfferGroupTemplate> Group;
    std::int32_t Tier = 0;
};

/// What lies behind an offer: its own colour, and a pattern over it.
class OfferBackground : public Component {
public:
    static Ref<OfferBackground> Add(SceneObject& parent, Kit::Box box);

    void Show(Color color, const Ref<Sprite>& pattern);

private:
    Handle<Engine::Image> _color;
    std::vector<Handle<Engine::Image>> _pattern;
};

/// What an offer looks like, in its own window and in the store: its best thing large, the discount, the time that is
/// left, and all that is in it.
class SpecialOfferBody : public Component {
public:
    /// Where its parts lie on the parent.
    struct Places {
        Kit::Box Item, Header, Title, Discount, Timer, Cards;
        float DiscountSize = 108;
    };
    static Ref<SpecialOfferBody> Add(SceneObject& parent, const Places& places);

    Event<> OnTimerEnded;

    Handle<Engine::Label> LblTitle, LblDiscount, LblTimer;
    Handle<ChestOpenCards> Cards;
    Handle<SceneObject> ObjTimerPanel;
    Handle<OfferBackground> Background;    // set by whoever has put one behind it

    void UpdateVisual(const Ref<Client::Services>& services, const OfferData& shown);

    void Update() override;

private:
    using Bundle = Shared::Messages::Entities::Templates::SpecialOfferItemTemplate;

    /// True when it has a best thing to show.
    bool ShowFeatured(const Client::Services& services, const OfferData& shown, const Bundle& bundle);
    void ShowArt(const Client::Pack::SpecialOfferData& look);
    void ShowTimeLeft();

    Handle<SpecialOfferERCard> _offerERCard;
    Handle<Engine::Image> _header;
    std::int32_t _expireTimestamp = 0, _shownSeconds = -1;    // 0: it does not end
};

}    // namespace UISystem
