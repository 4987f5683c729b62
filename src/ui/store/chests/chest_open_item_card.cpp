#include "ui/store/chests/chest_open_item_card.h"

#include "common/vocabulary.h"
#include "engine/scene/catalogue.h"
#include "foundation/util/format.h"
#include "foundation/util/ui_utils.h"
#include "model/entities/chest_templates.h"
#include "network/data/entity_templates_holder.h"
#include "ui/kit/pieces.h"
#include "ui/store/arsenal/item_card.h"
#include "ui/store/store/shop_item_cell.h"

using namespace Kit;
using Client::EntityTemplatesHolder;
using namespace Shared::Messages::Entities::Templates;

namespace UISystem {

Ref<ChestOpenItemCard> ChestOpenItemCard::Add(SceneObject& parent, Box box, bool isSmall) {
    SceneObject& object = AddArea(parent, box, "WonThing");
    const Ref<ChestOpenItemCard> card = object.Add<ChestOpenItemCard>();
    const Box whole{0, 0, box.Width, box.Height};
    card->Item = isSmall ? ItemCardView::AddSmall(object, whole) : ItemCardView::Add(object, whole);
    card->Shop = isSmall ? ShopItemCell::AddSmall(object, whole) : ShopItemCell::Add(object, whole, Gold, false);
    if (!isSmall) return card;
    card->LblCardCount = AddText(object, {10, box.Height - 62, box.Width - 24, 50}, "", Letters::Head);
    card->LblCardCount->SetAlign(Engine::TextAlign::Right);
    card->LblCardCount->SetLeastSize(24);
    return card;
}

void ChestOpenItemCard::Show(const Client::Services& services, const WonThing& thing) {
    const bool isShopCell = !thing.Template || !thing.Template.As<IUpgradeableEntityTemplate>();
    Item->Host().SetActive(!isShopCell);
    Shop->Host().SetActive(isShopCell);
    if (LblCardCount)
        LblCardCount->SetText(thing.Template ? Format("x{0}", thing.Count)
                                             : UIUtils::KiloFormatWithoutSpace(float(thing.Count)));
    _data = nullptr;
    if (!thing.Template) return SetupForCurrency(thing);
    if (isShopCell) return SetupForChest(services, thing);

    _data = MakeCard(services, thing.Template, thing.IsNew);
    _data->IsPreview = true;
    Item->ResetCard();
    Item->Setup(_data);
    if (LblCardCount) Item->HideProgress();
}

/// A chest, or another thing that has no levels.
void ChestOpenItemCard::SetupForChest(const Client::Services& services, const WonThing& thing) {
    const auto chest = services.Templates->GetVisualChestData(thing.Template->Id);
    const auto pack = thing.Template.As<CardPackTemplate>();
    const std::string icon = chest  ? EntityTemplatesHolder::GetPathToChestIcon(chest->Icon)
                             : pack ? EntityTemplatesHolder::GetPathToCardPackIcon(pack->Rarity)
                                    : EntityTemplatesHolder::GetPathToCurrencyIcon(thing.Template->Icon);
    Shop->Dress(Violet);
    Shop->Setup({.Id = thing.Template->Id,
                 .Title = chest ? chest->Name : thing.Template->Name,
                 .Icon = Engine::Catalogue::Load<Sprite>(icon),
                 .Count = Format(Game::Vocabulary::CHEST_COUNT_LABEL_FORMAT, 1)});
}

void ChestOpenItemCard::SetupForCurrency(const WonThing& thing) {
    const bool isGold = thing.Money == CurrencyType::Gold;
    Shop->Dress(isGold ? Gold : Grey);
    Shop->Setup({.Title = isGold ? "Gold" : "Silver",
                 .Icon = PictureAt(isGold ? "Items/Currency/ICN_coins_gold_1" : "Items/Currency/ICN_coins_silver_1"),
                 .Count = UIUtils::KiloFormatWithoutSpace(float(thing.Count)),
                 .RewardCurrency = thing.Money});
}

}    // namespace UISystem
