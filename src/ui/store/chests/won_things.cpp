#include "ui/store/chests/won_things.h"

#include "engine/core/log.h"
#include "foundation/util/format.h"
#include "model/entities/chest_templates.h"
#include "model/entities/consumables.h"
#include "network/data/entity_templates_holder.h"
#include "player/player_data.h"

using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Entities::Templates;

namespace UISystem {

std::vector<WonThing> ThingsIn(const Client::Services& services, const Map<Text, std::uint32_t>& items,
                               const List<Text>& newItems, std::uint32_t silver, std::uint32_t gold) {
    std::vector<WonThing> things;
    for (const auto& [id, count] : items.OrEmpty()) {
        auto found = services.Templates->GetTemplateById(id);
        if (found.As<ChestGroupTemplate>())
            found = services.Templates->GetTemplateById(
                services.Templates->GetChestFromGroup(id, services.Player->LastUnlockerRoomId.Get()));
        if (found)
            things.push_back({.Template = found, .Count = count, .IsNew = newItems.Contains(id)});
        else
            LogError("chests", Format("Coudn't find item with id {0}", id));
    }
    if (silver > 0) things.push_back({.Money = CurrencyType::Silver, .Count = silver});
    if (gold > 0) things.push_back({.Money = CurrencyType::Gold, .Count = gold});
    return things;
}

std::vector<WonThing> ThingsIn(const Client::Services& services, const ChestItem& chest) {
    return ThingsIn(services, chest.Items, chest.NewItems, chest.Silver, chest.Gold);
}

Ref<ItemCardData> MakeCard(const Client::Services& services, const Ref<BaseEntityTemplate>& itemTemplate,
                           const Ref<BaseEntity>& entity) {
    const auto make = [&](const auto& look) {
        const auto card = Make<ItemCardData>(itemTemplate, entity, look ? look->icon : itemTemplate->Icon);
        card->Name = look ? look->name : itemTemplate->Name;
        if (look) card->Description = look->description;
        return card;
    };
    return itemTemplate->Type == EntityType::Ball ? make(services.Templates->GetVisualBallData(itemTemplate->Id))
                                                  : make(services.Templates->GetVisualEquipData(itemTemplate->Id));
}

Ref<ItemCardData> MakeCard(const Client::Services& services, const Ref<BaseEntityTemplate>& itemTemplate, bool isNew) {
    Ref<BaseEntity> entity = services.Player->PlayerInventory.GetEntity(itemTemplate->Id);
    if (!entity && itemTemplate.As<IUpgradeableEntityTemplate>()) entity = itemTemplate->CreateEntity();
    const Ref<ItemCardData> card = MakeCard(services, itemTemplate, entity);
    card->IsNew = isNew;
    return card;
}

}    // namespace UISystem
