#pragma once

#include "engine/ui/label.h"
#include "ui/framework/lists/scroll_view_cell.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/face_button.h"
#include "ui/kit/sheet.h"
#include "ui/store/arsenal/item_card_data.h"
#include "ui/store/arsenal/item_tones.h"

namespace UISystem {

class ItemCardLevelBlock;
class ItemCardStatBlock;

/// What stands for a thing of this kind that there is no picture of.
Ref<Sprite> EmptyPictureOf(Shared::Messages::Entities::EntityType type);

/// The card of an item, wherever one is shown. Any size; drawn for 240 × 340.
class ItemCardView : public UIScrollViewCell {
public:
    ELEMENTS((BtnCell, UIButton), (LblTitle, Engine::Label), (LblTag, Engine::Label), (ImgIcon, Engine::Image),
             (ObjLocked, SceneObject), (LblRule, Engine::Label), (ObjDot, SceneObject))

    static Ref<ItemCardView> Add(SceneObject& parent, Kit::Box box);
    /// Picture and level only.
    static Ref<ItemCardView> AddSmall(SceneObject& parent, Kit::Box box);

    Event<const Text&> OnCellClicked;    // the item's id

    bool ShowEquipLabel = true;

    void ResetCard();    // before each Setup
    void Setup(const Ref<ItemCardData>& cardData);
    Text ItemId() const { return _cardData ? _cardData->Id() : Text(); }
    const Ref<ItemCardData>& Data() const { return _cardData; }
    void HideProgress();    // until the next Setup
    void ShowUpdateFX();    // it has risen a level

private:
    void LayOutFace(Kit::Box box);
    void LayOutLock(Kit::Box box, float scale);
    void LayOutMarks(Kit::Box box, float scale);
    void SetupTag(bool isNew, bool isEquipped, bool canUpgrade);
    bool IsLarge() const;
    const Kit::Relief& Relief() const { return IsLarge() ? Kit::LargeCardRelief : Kit::CardRelief; }
    void HandleClick(UIButton&) { OnCellClicked.Raise(ItemId()); }

    Ref<ItemCardData> _cardData;
    Handle<Kit::FaceButton> _button;
    Handle<Engine::Image> _rule;    // the sign over LblRule
    Handle<Engine::Plate> _tag, _dot;
    Handle<SceneObject> _flash;
    Handle<SceneObject> _epic, _night;    // behind its picture: rays of an epic thing, the dark of a locked one
    Handle<ItemCardLevelBlock> _levels;
    Handle<ItemCardStatBlock> _stats;    // none on a small card
};

}    // namespace UISystem
