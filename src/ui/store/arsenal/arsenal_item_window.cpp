#include "ui/store/arsenal/arsenal_item_window.h"

#include "common/vocabulary.h"
#include "foundation/config/project_configuration.h"
#include "foundation/sound/sound_behaviour.h"
#include "foundation/util/ui_utils.h"
#include "integrations/track.h"
#include "model/configs/find.h"
#include "model/economy/arsenal_messages.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/store/arsenal/arsenal_item_view.h"
#include "ui/store/store/prices.h"
#include "ui/store/store/store_goods.h"

using namespace Shared::Messages::Inventory;
using Shared::Messages::ErrorType;
using Shared::Messages::Operation;
using Shared::Messages::CardRecommendations::RotationEntity;
using Shared::Messages::Entities::ArsenalPreset;
using Shared::Messages::Entities::BaseUpgradeableEntity;
using Shared::Messages::Entities::Templates::IUpgradeableEntityTemplate;

namespace UISystem {

ArsenalItemController::ArsenalItemController(const Ref<Client::Services>& services, Source source)
    : _services(services), _source(source) {}

ArsenalItemView& ArsenalItemController::Shown() const { return LocalView<ArsenalItemView>(); }
Ref<UIButton> ArsenalItemController::GetUpgradeButton() const { return Shown().BtnUpgrade.Lock(); }
Ref<UIButton> ArsenalItemController::GetEquipButton() const { return Shown().BtnEquip.Lock(); }
/// Their panel.
SceneObject& ArsenalItemController::GetStats() const { return *Shown().ObjStatHolder->Host().Parent(); }

void ArsenalItemController::OnWindowDidShow() {
    using Self = ArsenalItemController;
    ArsenalItemView& view = Shown();
    Listen(view.BtnClose->Command().OnClick(), Bind<&Self::HandleClose>(this));
    Listen(view.BtnUpgrade->Command().OnClick(), Bind<&Self::HandleUpgrade>(this));
    Listen(view.BtnEquip->Command().OnClick(), Bind<&Self::HandleEquip>(this));
    Listen(view.BtnBuy->Command().OnClick(), Bind<&Self::HandleBuy>(this));
    for (const auto& button : {view.BtnDebugBuyItem, view.BtnDebugBuyItemCard, view.Btn_DebugBuyItemAllCard})
        Listen(button->Command().OnClick(), Bind<&Self::HandleDebugBuy>(this));
    Listen(view.TopStatsPanel->PointerDownEvent, Bind<&Self::ShowTopStats>(this));
    Listen(view.TopStatsPanel->PointerUpEvent, Bind<&Self::ShowOwnStats>(this));
    Listen(_services->Player->PlayerInventory.OnInventoryUpdated, Bind<&Self::HandleInventory>(this));
    if (_source == Source::Store)
        Listen(_services->Player->CardRecommendations, Bind<&Self::HandleRecommendations>(this));
}

void ArsenalItemController::OnWindowWillHide() { _itemData = nullptr; }
void ArsenalItemController::HandleClose(UIButton&) { WindowsPool::Instance().HideWindow(this); }

void ArsenalItemController::SetupItem(const Ref<ItemCardData>& itemData, bool showUpgradeFX) {
    _services->Player->PlayerInventory.AddWatchedItem(itemData->Id());
    showUpgradeFX ? Shown().Celebrate() : Shown().StopCelebrating();    // the rows as they were tell what has risen
    _itemData = itemData;
    Shown().ShowItem(_services->Templates, *itemData);
    if (_source == Source::Store && !_services->Player->PlayerInventory.IsEntityOwned(itemData->Id()))
        Shown().ShowAsNew();
    SetupButtons();
}

ErrorType ArsenalItemController::WhyNotUpgrade() const {
    const auto item = _itemData->Entity.As<BaseUpgradeableEntity>();
    const auto levels = _itemData->Template.As<IUpgradeableEntityTemplate>();
    if (!item || !levels) return ErrorType::NotEnoughUpgradeCards;
    return PlayerRules::WhyNotUpgrade(*item, levels, PurseOf(*_services->Player));
}

void ArsenalItemController::SetupButtons() {
    ArsenalItemView& view = Shown();
    const ItemCardData& item = *_itemData;
    const bool isStore = _source == Source::Store, canChange = !isStore && !item.IsPreview;
    const ErrorType whyNot = WhyNotUpgrade();
    const bool hasMore = whyNot == ErrorType::Ok || whyNot == ErrorType::NotEnoughUpgradeSilver ||
                         whyNot == ErrorType::NotEnoughUpgradeGold;    // who lacks money is offered some
    view.ObjPurchaceBlock->SetActive(isStore);
    view.BtnEquip->Host().SetActive(canChange);
    view.BtnUpgrade->Host().SetActive(canChange && !item.IsMaxLevel());
    view.TopStatsPanel->Host().SetActive(!isStore && !item.IsMaxLevel());
    view.ERPanel->SetActive(!isStore);
    view.ERUpgradeValue->Host().SetActive(!isStore && hasMore);
    view.CharismaPanel->SetActive(!isStore && hasMore);
    view.BtnEquip->SetText(item.IsBall() && item.IsEquipped ? Game::Vocabulary::ITEM_CHANGE_SLOT_LABEL
                                                            : Game::Vocabulary::ITEM_EQUIP_LABEL);
    view.BtnEquip->SetEnable(!IsAwaiting() && item.IsItemOwned && (item.IsBall() || !item.IsEquipped));
    view.LblUpgradeCost->SetText(UIUtils::KiloFormatWithoutSpace(float(item.SilverToUpgrade)));
    view.BtnUpgrade->SetEnable(!IsAwaiting() && hasMore);
    const std::int32_t left = item.ItemBuyData ? item.ItemBuyData->Count : 0;
    view.LblRemaingCount->SetText(std::to_string(left) + " LEFT");
    if (item.ItemBuyData)
        ShowPrice(*view.BtnBuy, CurrencyType::Gold, UIUtils::KiloFormatWithoutSpace(item.ItemBuyData->Price));
    view.BtnBuy->SetEnable(!IsAwaiting() && left > 0);
    SetupDebugButtons();
}

void ArsenalItemController::OnAwaitingChanged() {
    if (!IsAwaiting()) _isUpgrading = false;
    if (_itemData) SetupButtons();
}

/// Of a change whose answer was lost, the next login tells.
void ArsenalItemController::HandleInventory() {
    const auto owned = _itemData ? _services->Player->PlayerInventory.GetEntity(_itemData->Id()) : nullptr;
    if (!owned || _isUpgrading) return;    // the answer is celebrated
    _itemData = _itemData->CloneWith(owned);
    _source == Source::Store ? HandleRecommendations(_services->Player->CardRecommendations.Get())
                             : SetupItem(_itemData, false);
}

void TrackItem(const Client::Services& services, const char* event, const ItemCardData& item) {
    Track(services, event,
          {{"item_id", item.Id()},
           {"item_lvl", item.IsItemOwned ? std::to_string(item.CurrentLevel) : "-"},
           {"inv_state", item.IsBall() ? "balls" : "gear"}});
}

/// Another may have been opened since the question; a refusal brings none.
bool ArsenalItemController::IsShown(const Ref<ItemCardData::BaseEntity>& item) const {
    return _itemData && item && item->TemplateId == _itemData->Id();
}

// ---- A higher level ----

void ArsenalItemController::HandleUpgrade(UIButton&) {
    const auto missing = PlayerRules::Missing(PurseOf(*_services->Player), {.Silver = _itemData->SilverToUpgrade});
    if (missing.Silver > 0) return OnNotEnoughSilverToUpgrade.Raise(missing.Silver);
    if (!_services->Network) return;
    const auto request = Make<UpgradeEntityRequest>();
    request->EntityId = _itemData->Id();
    _isUpgrading = true;
    Ask(*_services->Network, request, Bind<&ArsenalItemController::HandleUpgraded>(this));
}

void ArsenalItemController::HandleUpgraded(const Ref<UpgradeEntityResponse>& answer) {
    if (!IsShown(answer->Entity)) return;
    const Ref<ItemCardData> before = _itemData;
    SetupItem(before->CloneWith(answer->Entity), true);
    Shown().Host().GetOrAdd<SoundBehaviour>()->Play(SoundTypes::ItemUpgrade, false);
    TrackUpgrade(*before);
}

void ArsenalItemController::TrackUpgrade(const ItemCardData& before) const {
    Client::AnalyticData data = _services->Player->GetAnalyticPlayerStats();
    data.Add("item_id", _itemData->Id());
    data.Add("item_lvl", before.CurrentLevel);
    data.Add("item_lvl_new", _itemData->CurrentLevel);
    data.Add("inv_state", _itemData->IsBall() ? "balls" : "gear");
    Track(*_services, "item_upgrade", data);
}

// ---- Equipping ----

void ArsenalItemController::HandleEquip(UIButton&) {
    if (!_itemData->IsBall()) return EquipGear();
    if (_itemData->IsEquipped)
        Track(*_services, "ball_change",
              {{"item_id", _itemData->Id()}, {"item_lvl", std::to_string(_itemData->CurrentLevel)}});
    else
        TrackItem(*_services, "item_equip", *_itemData);
    const Ref<ItemCardData> ball = _itemData;
    WindowsPool::Instance().HideWindow(this);
    OnBallEquipClicked.Raise(ball);
}

/// It takes the place of the worn one of its kind.
void ArsenalItemController::EquipGear() {
    TrackItem(*_services, "item_equip", *_itemData);
    const Client::PlayerInventory& inventory = _services->Player->PlayerInventory;
    const auto worn = inventory.ActivePreset();
    if (!worn || !_services->Network) return;
    const auto preset = Make<ArsenalPreset>();
    preset->Id = worn->Id;
    for (const Text& id : worn->Entities) {
        const auto item = inventory.GetEntity(id);
        preset->Entities.Add(item && item->Type == _itemData->Template->Type ? _itemData->Id() : id);
    }
    const auto request = Make<ArsenalPresetRequest>();
    request->Command = Operation::Set;
    request->ActivePreset = inventory.InventoryModel()->ActivePreset;
    request->Presets = inventory.InventoryModel()->Presets;
    request->Presets[std::size_t(request->ActivePreset)] = preset;
    Ask(*_services->Network, request, Bind<&ArsenalItemController::HandleEquipped>(this));
}

void ArsenalItemController::HandleEquipped(const Ref<ArsenalPresetResponse>& answer) {
    if (answer->Error || !HasStayedOpen()) return;
    OnGearEquipped.Raise();
    WindowsPool::Instance().HideWindow(this);
}

// ---- Buying ----

void ArsenalItemController::HandleBuy(UIButton&) {
    const auto price = std::uint64_t(_itemData->ItemBuyData->Price);
    const auto missing = PlayerRules::Missing(PurseOf(*_services->Player), {.Gold = price});
    if (missing.Gold > 0) return OnNotEnoughGoldToPurchase.Raise(missing.Gold);
    Track(*_services, "shop_buy", {{"item_id", _itemData->Id()}});
    Buy(_itemData->Id(), 1);
}

void ArsenalItemController::Buy(const Text& id, std::uint32_t count) {
    if (!_services->Network) return;
    const auto request = Make<PurchaseItemRequest>();
    request->ShopItemId = id;
    request->Count = count;
    Ask(*_services->Network, request, Bind<&ArsenalItemController::HandleBought>(this));
}

void ArsenalItemController::HandleBought(const Ref<PurchaseItemResponse>& answer) {
    if (!IsShown(answer->Entity)) return;
    if (_itemData->ItemBuyData)
        Track(*_services, "shop_buy_success",
              {{"item_id", _itemData->Id()}, {"hard_spent", std::to_string(int(_itemData->ItemBuyData->Price))}});
    _itemData = _itemData->CloneWith(answer->Entity);
    HandleRecommendations(_services->Player->CardRecommendations.Get());
    Shown().ShowBought();
    Shown().Host().GetOrAdd<SoundBehaviour>()->Play(SoundTypes::ChestItemShow, false);
}

/// Price and number may change while it is open.
void ArsenalItemController::HandleRecommendations(
    const Ref<Shared::Messages::CardRecommendations::PlayerSharedRecommendations>& cards) {
    if (!_itemData) return;
    const auto offer = cards ? Shared::Messages::Configs::FindRow(cards->CurrentRotation.OrEmpty(),
                                                                  &RotationEntity::EntityId, _itemData->Id())
                             : nullptr;
    if (offer)
        _itemData->ItemBuyData = TermsOf(*offer, *_itemData);
    else if (_itemData->ItemBuyData)
        _itemData->ItemBuyData->Count = 0;    // it has ended
    SetupItem(_itemData, false);
}

// ---- What developers buy, to try it out ----

void ArsenalItemController::SetupDebugButtons() {
    ArsenalItemView& view = Shown();
    const ItemCardData& item = *_itemData;
    const bool hasCards = item.IsItemOwned && !item.IsBeginnerItem() && !item.CardIdForUpgrade.IsBlank();
    view.DebugPanel->SetActive(ProjectConfiguration::Instance().UserDebugUIEnable && _services->Network);
    view.BtnDebugBuyItem->Host().SetActive(!item.IsItemOwned);
    view.BtnDebugBuyItemCard->Host().SetActive(hasCards);
    view.Btn_DebugBuyItemAllCard->Host().SetActive(hasCards);
}

void ArsenalItemController::HandleDebugBuy(UIButton& button) {
    if (&button == Shown().BtnDebugBuyItem.Get()) return Buy(_itemData->Id(), 1);
    std::uint32_t cards = _itemData->CardToUpgrade / 2 + 1;
    if (&button == Shown().Btn_DebugBuyItemAllCard.Get()) {
        const auto levels = _itemData->Template.As<IUpgradeableEntityTemplate>();
        cards = 0;
        for (int level = _itemData->CurrentLevel; level <= _itemData->MaxLevel; ++level)
            cards += levels->GetLevelParam(level)->UpgradeCards;
    }
    Buy(_itemData->CardIdForUpgrade, cards);
}

// ---- The stats of the top level, while they are held ----

void ArsenalItemController::ShowTopStats(Engine::PointerEvent&) {
    TrackItem(*_services, "item_maxstats", *_itemData);
    Shown().ObjStatHolder->ToMaxState();
    Shown().ER->SetText(std::to_string(_itemData->MaxLvlEquipRate));
    Shown().ER->SetTint(Kit::WarmLetters);
    Shown().ERUpgradeValue->Host().SetActive(false);
    Shown().BtnEquip->SetEnable(false);
    Shown().BtnUpgrade->SetEnable(false);
}
void ArsenalItemController::ShowOwnStats(Engine::PointerEvent&) {
    Shown().ObjStatHolder->ToCurrentState();
    Shown().ER->SetText(std::to_string(_itemData->EquipRate));
    Shown().ER->SetTint(Color::White());
    SetupButtons();
}

}    // namespace UISystem
