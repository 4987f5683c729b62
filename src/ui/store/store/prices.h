#pragma once

#include "model/economy/placement_templates.h"
#include "player_rules/purchases.h"
#include "ui/framework/controls/button.h"
#include "ui/store/arsenal/item_card_data.h"

namespace Client {
class AdIntegration;
class PlayerData;
}    // namespace Client

namespace UISystem {

PlayerRules::Sum PurseOf(const Client::PlayerData& player);

/// The coin of a currency below the textures, or "".
std::string_view CoinOf(CurrencyType currency);
/// Writes a sum on a button that was made with a coin, and shows the right one.
void ShowPrice(UIButton& button, CurrencyType currency, const std::string& price);

/// An advertisement is loaded and the player may still watch one there.
bool CanWatchAd(const Client::AdIntegration* ads, const Client::PlayerData& player,
                Shared::Messages::Placements::Configs::PlacementId placement);

}    // namespace UISystem
