/*
 * Turns the id of a reward into the title, subtitle and icon that lists show, and opens the info
 * window for chests. An id may name a group, which is resolved with the player's last unlocked
 * room. LookOfReward and ShowRewardInfo both go through ChestOfReward, so a list and the window
 * opened from it agree on the chest as long as that room stays the same.
 */
#include "progression/quests/reward_looks.h"

#include "foundation/resources/resource_system.h"
#include "foundation/util/format.h"
#include "foundation/util/ui_utils.h"
#include "model/configs/find.h"
#include "model/configs/meta/store.h"
#include "model/entities/item_templates.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"
#include "player/player_data.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/store/chests/shop_buy_window.h"

using namespace Shared::Messages::Entities::Templates;
using Shared::Messages::Configs::ShopItemsConfig;
using Shared::Messages::Entities::ShopItem;

namespace Client {

namespace {

Ref<Sprite> Load(const std::string& path) { return Engine::Catalogue::Load<Sprite>(path); }

/// "Tour 2" for a chest that the store sells there.
std::string GetChestSubtitle(const Text& chestId) {
    const auto config = ConfigLocator::GetTypedConfig<ShopItemsConfig>();
    if (!config) return "";
    // The first shelf that holds the chest decides, even if a later one holds it too. A chest on
    // no shelf gets an empty subtitle.
    for (const auto& shelf : config->ChestShop.OrEmpty())
        if (Shared::Messages::Configs::FindRow(shelf->Chests.OrEmpty(), &ShopItem::TemplateId, chestId))
            return Format("Tour {0}", shelf->RoomTypeId);
    return "";
}

}    // namespace

// Gives no icon when the chest has no visual data.
Ref<Sprite> ChestIcon(const Services& services, const Text& chestId) {
    const auto look = services.Templates->GetVisualChestData(chestId);
    return look ? Load(EntityTemplatesHolder::GetPathToChestIcon(look->Icon)) : nullptr;
}

Ref<ChestTemplate> ChestOfReward(const Services& services, const Text& entityId) {
    // The room is read at each call, so one group id can lead to another chest after the player
    // unlocks a room. Don't keep the result across such a change.
    const Text chestId = services.Templates->GetChestFromGroup(entityId, services.Player->LastUnlockerRoomId.Get());
    return services.Templates->GetCastedTemplateById<ChestTemplate>(chestId);
}

RewardLook LookOfReward(const Services& services, const Text& entityId) {
    const EntityTemplatesHolder& templates = *services.Templates;
    // Looked up by the id as it stands, without resolving groups; the gold and silver cases below
    // use it.
    const auto found = templates.GetTemplateById(entityId);
    if (const auto chest = ChestOfReward(services, entityId)) {
        const auto look = templates.GetVisualChestData(chest->Id);
        // A chest without visual data ends here with an empty look and isn't tried as another
        // kind.
        if (!look) return {};
        return {look->Name.OrEmpty(), look->RoomNumberDisplay ? GetChestSubtitle(entityId) : "",
                ChestIcon(services, chest->Id)};
    }
    const Text packId = templates.GetCardPackFromGroup(entityId, services.Player->LastUnlockerRoomId.Get());
    // The title counts the cards in the pack: 12 cards give "X12".
    if (const auto pack = templates.GetCastedTemplateById<CardPackTemplate>(packId))
        return {Format("X{0}", pack->GetTotalCardCount()), "",
                Load(EntityTemplatesHolder::GetPathToCardPackIcon(pack->Rarity))};
    // The line break puts the amount under the word, so these titles need room for two lines.
    if (const auto gold = found.As<GoldPackTemplate>())
        return {Format("Gold\n{0}", UIUtils::KiloFormatWithoutSpace(float(gold->GoldAmount))), "",
                Load(EntityTemplatesHolder::GetPathToCurrencyIcon(gold->Icon))};
    if (const auto silver = found.As<SilverPackTemplate>())
        return {Format("Silver\n{0}", UIUtils::KiloFormatWithoutSpace(float(silver->SilverAmount))), "",
                Load(EntityTemplatesHolder::GetPathToCurrencyIcon(silver->Icon))};
    return {};
}

void ShowRewardInfo(const Ref<Services>& services, const Text& entityId) {
    const auto chest = ChestOfReward(*services, entityId);
    if (!chest) return;
    const auto window = Make<UISystem::ShopBuyWindowController>(services);
    WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
    // Passes the resolved chest and not entityId, so a group opens as the chest it stands for,
    // along with the room that settled it.
    window->Setup(chest, nullptr, nullptr, services->Player->LastUnlockerRoomId.Get(),
                  UISystem::ShopBuyWindowController::PopupState::QuestChestInfo);
}

}    // namespace Client
