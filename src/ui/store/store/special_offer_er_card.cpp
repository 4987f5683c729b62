#include "ui/store/store/special_offer_er_card.h"

#include <algorithm>

#include "engine/scene/catalogue.h"
#include "ui/kit/movement.h"
#include "ui/kit/pieces.h"
#include "ui/store/arsenal/item_card.h"

using namespace Kit;

namespace UISystem {

Ref<SpecialOfferERCard> SpecialOfferERCard::Add(SceneObject& parent, Box box) {
    const Ref<Engine::Plate> plate = AddCard(parent, box, Orange);
    SceneObject& root = plate->Host();
    const Ref<SpecialOfferERCard> card = root.Add<SpecialOfferERCard>();
    card->_background = plate;
    SceneObject& clip = AddRoundClip(root, Box{0, 0, box.Width, box.Height}.Shrunk(5), 27);
    AddRays(clip, {-box.Width / 2, -box.Height / 2, box.Width * 2, box.Height * 2}, Cream.Middle, 0.4f);
    const float side = std::min(box.Width, box.Height) * 0.88f;
    card->_imgItem = AddPicture(root, {(box.Width - side) / 2, (box.Height - side) / 2, side, side}, "UI/Icons/ball");
    ComeIn(card->_imgItem->Host(), Way::PopsUp, 0.1f);
    return card;
}

void SpecialOfferERCard::Setup(const ItemCardData& item) {
    _background->SetStyle(Raised(ToneOf(item), CardRelief));
    _imgItem->SetSource(Engine::Catalogue::Load<Sprite>(item.IconPath));
}

}    // namespace UISystem
