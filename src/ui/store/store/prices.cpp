#include "ui/store/store/prices.h"

#include "core_loop/player/player_data.h"
#include "engine/ui/image.h"
#include "match_rules/records/player_components.h"
#include "model/configs/find.h"
#include "model/economy/placements.h"
#include "services/ad_integration.h"
#include "ui/kit/pieces.h"

using Shared::Messages::Placements::Placement;
using Shared::Messages::Placements::Configs::PlacementId;

namespace UISystem {

PlayerRules::Sum PurseOf(const Client::PlayerData& player) {
    return {.Gold = player.CurrenryGold.Get(), .Silver = player.CurrenrySilver.Get()};
}

std::string_view CoinOf(CurrencyType currency) {
    return currency == CurrencyType::Gold ? "UI/Icons/gold" : currency == CurrencyType::Silver ? "UI/Icons/silver" : "";
}

void ShowPrice(UIButton& button, CurrencyType currency, const std::string& price) {
    button.SetText(price);
    for (const Ref<Image>& image : button.Host().FindAllBelow<Image>()) {
        if (image->Host().Name() != "Picture") continue;
        const std::string_view coin = CoinOf(currency);
        image->Host().SetActive(!coin.empty());
        if (!coin.empty()) image->SetSource(Kit::PictureAt(coin));
    }
}

bool CanWatchAd(const Client::AdIntegration* ads, const Client::PlayerData& player, PlacementId placement) {
    const auto known = player.AdPlacements.Get();
    const auto counter =
        known ? Shared::Messages::Configs::FindRow(known->Placements.OrEmpty(), &Placement::Id, placement) : nullptr;
    return ads && counter && counter->HasShowsLeft() && ads->IsRewardAvalible(placement);
}

}    // namespace UISystem
