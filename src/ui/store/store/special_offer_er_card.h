#pragma once

#include "engine/ui/image.h"
#include "engine/ui/plate.h"
#include "ui/kit/sheet.h"

namespace UISystem {

struct ItemCardData;

/// The best thing of an offer, large, in the colour of its rarity.
class SpecialOfferERCard : public Component {
public:
    static Ref<SpecialOfferERCard> Add(SceneObject& parent, Kit::Box box);

    void Setup(const ItemCardData& item);

private:
    Handle<Engine::Plate> _background;
    Handle<Engine::Image> _imgItem;
};

}    // namespace UISystem
