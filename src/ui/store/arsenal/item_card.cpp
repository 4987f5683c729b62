#include "ui/store/arsenal/item_card.h"

#include <algorithm>

#include "common/vocabulary.h"
#include "engine/scene/catalogue.h"
#include "foundation/util/format.h"
#include "foundation/util/ui_utils.h"
#include "gameplay/looks/visual_configs.h"
#include "ui/kit/movement.h"
#include "ui/kit/pieces.h"
#include "ui/store/arsenal/item_card_blocks.h"

using namespace Kit;
using Shared::Messages::Entities::EntityRarity;
using Shared::Messages::Entities::Templates::UnlockCondition;

namespace UISystem {

namespace {

constexpr Vector2 DrawnSize{240, 340};
constexpr float Large = 2, MostMarks = 1.8f;    // times that size; marks grow less far
constexpr float Edge = 5;

Ref<Engine::Label> AddLine(SceneObject& parent, Box box, float letters) {
    const Ref<Engine::Label> label = AddText(parent, box, "", Letters::Tiny);
    label->SetSize(letters);
    label->SetLeastSize(letters * 0.55f);
    return label;
}

}    // namespace

Ref<Sprite> EmptyPictureOf(EntityType type) {
    const auto* setup = Game::LocalConfigHolder::Default()->VisualItemsConfig->GetSetupForType(type);
    return setup ? Engine::Catalogue::Load<Sprite>(setup->IconPlaceholderPath) : nullptr;
}

Ref<ItemCardView> ItemCardView::Add(SceneObject& parent, Box box) {
    const Ref<ItemCardView> card = AddArea(parent, box, "ItemCard").Add<ItemCardView>();
    const float scale = std::min(box.Width / DrawnSize.X, box.Height / DrawnSize.Y), marks = std::min(scale, MostMarks);
    card->LayOutFace(box);
    SceneObject& face = card->_button->Face->Host();
    const float side = card->IsLarge() ? box.Width * 0.76f : std::min(box.Width * 0.66f, box.Height * 0.46f);
    const float rim = card->IsLarge() ? 24 : 0;
    card->ImgIcon = AddPicture(face, {(box.Width - side) / 2, 60 * scale, side, side}, "UI/Icons/ball");
    card->_stats = ItemCardStatBlock::Add(face, {0, box.Height - rim - 120 * marks, box.Width, 48 * marks}, marks);
    card->_levels =
        ItemCardLevelBlock::Add(face, {rim, box.Height - rim - 76 * marks, box.Width - 2 * rim, 70 * marks}, marks);
    card->LayOutLock(box, scale);
    card->LblTitle = AddLine(face, {8 * scale, 14 * scale, box.Width - 16 * scale, 42 * scale}, 28 * scale);
    card->LayOutMarks(box, scale);
    return card;
}

Ref<ItemCardView> ItemCardView::AddSmall(SceneObject& parent, Box box) {
    const Ref<ItemCardView> card = AddArea(parent, box, "ItemCard").Add<ItemCardView>();
    card->LayOutFace(box);
    SceneObject& face = card->_button->Face->Host();
    card->ImgIcon = AddPicture(face, {9, 6, box.Width - 18, box.Width - 18}, "UI/Icons/ball");
    card->LblTitle = AddLine(face, {4, box.Height - 34, 1, 1}, 26);
    card->LblTitle->Host().SetActive(false);    // no room for it
    card->_levels = ItemCardLevelBlock::AddNumber(face, {0, box.Height - 56, box.Width, 46});
    card->LayOutLock(box, box.Width / DrawnSize.X);
    card->LayOutMarks(box, box.Width / DrawnSize.X);
    return card;
}

void ItemCardView::LayOutFace(Box box) {
    _button = AddShortcut(Host(), {0, 0, box.Width, box.Height}, Blue);
    _button->Dress(Blue, Relief());
    BtnCell = _button;
    BtnCell->Command().OnClick().Attach(Bind<&ItemCardView::HandleClick>(this));
    SceneObject& clip =
        AddRoundClip(_button->Face->Host(), Box{0, 0, box.Width, box.Height}.Shrunk(Edge), Relief().Rounding - Edge);
    AddGlow(clip, {-box.Width * 0.1f, -box.Height * 0.12f, box.Width * 1.2f, box.Height * 1.12f}, Color::White(), 0.8f)
        ->AddsLight = false;
    const float reach = box.Width * 1.3f;
    _epic = &AddRays(clip, {box.Width / 2 - reach, box.Height * 0.4f - reach, 2 * reach, 2 * reach}, Cream.Middle, 0.5f)
                 ->Host();
    _night = &AddPlate(clip, {0, 0, box.Width, box.Height}, Flat(0, Night.Top, Night.Bottom))->Host();
}

/// Over all but the name, which comes later.
void ItemCardView::LayOutLock(Box box, float scale) {
    const Ref<Engine::Plate> dark =
        AddPlate(_button->Face->Host(), Box{0, 0, box.Width, box.Height}.Shrunk(Edge),
                 Flat(Relief().Rounding - Edge, Night.Foot.WithAlpha(0.4f), Night.Foot.WithAlpha(0.8f)));
    ObjLocked = &dark->Host();
    const float lock = 80 * scale;
    _rule = AddPicture(*ObjLocked, {(box.Width - lock) / 2 - 5, box.Height * 0.48f, lock, lock}, "");
    LblRule = AddLine(*ObjLocked, {4, box.Height - 78 * scale, box.Width - 18, 48 * scale}, 36 * scale);
    LblRule->SetTint(WarmLetters);
}

void ItemCardView::LayOutMarks(Box box, float scale) {
    constexpr float DotSize = 34;
    SceneObject& face = _button->Face->Host();
    _flash =
        &AddGlow(face, {-40 * scale, -40 * scale, box.Width + 80 * scale, box.Height + 80 * scale}, Color::White(), 1)
             ->Host();
    ComeIn(*_flash, Way::Flashes);
    _flash->SetActive(false);

    const float marks = std::min(scale, MostMarks);
    LblTag = AddTag(face, {0, -39 * marks, box.Width, 46 * marks}, Pink, "NEW");
    _tag = LblTag->Host().Parent()->Find<Engine::Plate>();
    _dot = AddPlate(face, {box.Width - DotSize + 10, -10, DotSize, DotSize}, Spot(DotSize, Red));
    ObjDot = &_dot->Host();
    ResetCard();
}

void ItemCardView::ResetCard() {
    LblTitle->SetText("");
    ShowEquipLabel = true;
    SetupTag(false, false, false);
    _levels->ResetBlock();
    if (_stats) _stats->ResetBlock();
    ObjLocked->SetActive(false);
    _night->SetActive(false);
    _flash->SetActive(false);
}

void ItemCardView::Setup(const Ref<ItemCardData>& cardData) {
    _cardData = cardData;
    const Tone& tone = ToneOf(*cardData);
    _button->Dress(tone, Relief());
    _epic->SetActive(cardData->Template && cardData->Template->Rarity == EntityRarity::Epic &&
                     !cardData->IsBeginnerItem());
    LblTitle->SetText(UIUtils::GetStringWithUpperLetter(cardData->Name));
    const float line = LblTitle->Style().Size / 8;
    LblTitle->SetOutline(line, (cardData->Entity ? ToneAt(LooksOf(*cardData).ItemCardTitlePath) : Night).Outline,
                         line / 3);
    const auto picture = Engine::Catalogue::Load<Sprite>(cardData->IconPath);
    ImgIcon->SetSource(picture || !cardData->Template ? picture : EmptyPictureOf(cardData->Template->Type));
    ObjLocked->SetActive(!cardData->Entity);
    _night->SetActive(!cardData->Entity);
    const bool byRoom = cardData->UnlockCondition == UnlockCondition::Room;
    const bool isInChests = byRoom || cardData->HasFame;
    _rule->SetSource(PictureAt(isInChests ? "UI/Icons/chest" : "UI/Icons/lock"));
    LblRule->SetText(byRoom ? Format(Game::Vocabulary::ARSENAL_AVAILABLE_FROM_FORMAT, cardData->UnlockLevel)
                            : Format(Game::Vocabulary::ARSENAL_FAME_AVAILABLE_FROM_FORMAT, cardData->UnlockedFameLvl));
    SetupTag(cardData->IsNew, cardData->IsEquipped && ShowEquipLabel,
             cardData->HasCardsToUpgrade() && cardData->CardCount > 0);
    _levels->Setup(*cardData, tone);
    if (_stats && cardData->Entity) _stats->Setup(*cardData, tone);
}

bool ItemCardView::IsLarge() const { return Rectangle::On(Host())->Width() > Large * DrawnSize.X; }

void ItemCardView::SetupTag(bool isNew, bool isEquipped, bool canUpgrade) {
    ObjDot->SetActive(isNew || canUpgrade);
    _dot->SetStyle(Spot(34, isNew ? Red : Green));
    _tag->Host().SetActive(isNew || isEquipped);
    LblTag->SetText(isEquipped ? "EQUIPPED" : "NEW");
    constexpr float Inset = 10;
    const float height = _tag->Area().Height(), card = Rectangle::On(Host())->Width(),
                width = std::min(height * (isEquipped ? 3.26f : 2.1f), card);
    _tag->Area().SetSizeDelta({width, height});
    _tag->Area().SetAnchoredPosition({IsLarge() ? -50 : (card - width) / 2, _tag->Area().AnchoredPosition().Y});
    LblTag->Area().SetSizeDelta({width - 2 * Inset, LblTag->Area().Height()});
    Kit::Relief relief = TagRelief;
    relief.Rounding = height / 3;
    const Kit::Tone& tone = isEquipped ? Teal : Pink;
    _tag->SetStyle(Raised(tone, relief));
    LblTag->SetOutlineColor(tone.Outline);
}

void ItemCardView::HideProgress() {
    _levels->ResetBlock();
    ObjDot->SetActive(false);
}

void ItemCardView::ShowUpdateFX() {
    _flash->SetActive(false);
    _flash->SetActive(true);
    _levels->ShowUpdateFX();
}

}    // namespace UISystem
