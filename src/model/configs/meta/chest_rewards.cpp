#include "model/configs/meta/chest_rewards.h"

#include "model/configs/find.h"
#include "model/economy/win_chest_templates.h"

namespace Shared::Messages::Configs {

using WinChests::Template::WinChestGrade;
using WinChests::Template::WinChestTemplate;

bool WinChestsConfig::IsValid(const IConfigProvider*, std::string& errorMessage) const {
    errorMessage.clear();
    for (const WinChestGrade grade : {WinChestGrade::Rare, WinChestGrade::Common, WinChestGrade::Nooby}) {
        if (FindRow(ChestTemplates, &WinChestTemplate::Grade, grade)) continue;
        errorMessage += Join(errorMessage.empty() ? "Add grades to ChestTemplates: " : ",", grade);
    }
    if (!errorMessage.empty()) return false;

    for (const auto& chest : ChestTemplates) {
        if (chest->Grade == WinChestGrade::Nooby || chest->Weight >= 1) continue;
        errorMessage += Join(errorMessage.empty() ? "Add weights to grades in ChestTemplates: " : ",", chest->Grade);
    }
    return errorMessage.empty();
}

void ChestAdCardsConfig::BuildIndex() {
    std::map<int32_t, std::map<std::string, int32_t>> weights;
    for (const auto& row : ItemWeigthsByRoom) {
        if (!weights[row->Room].emplace(*row->ItemId, row->Weight).second)
            throw Error(Join("item '", row->ItemId, "' comes twice in room ", row->Room));
    }
    ItemWeigthsByRoomCache = std::move(weights);

    std::map<int32_t, std::map<Entities::EntityRarity, uint32_t>> counts;
    for (const auto& row : RarityCountsByRoom) {
        if (!counts[row->Room].emplace(row->Rarity, row->Count).second)
            throw Error(Join("rarity ", row->Rarity, " comes twice in room ", row->Room));
    }
    RarityCountsByRoomCache = std::move(counts);
}

}    // namespace Shared::Messages::Configs

using namespace Shared::Messages::Configs;

RECORDS((WinChestsConfig, BaseConfig), (NoobyChestPoolConfig, BaseConfig), (MainMenuChestsConfig, BaseConfig),
        (ItemWeigthsByRoom), (RarityCountsByRoom), (ChestAdCardsConfig, BaseConfig))
