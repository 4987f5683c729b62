#pragma once

#include "player_rules/purchases.h"
#include "ui/framework/controls/button.h"
#include "ui/store/arsenal/item_card_data.h"

namespace Client {
class PlayerData;
}

namespace UISystem {

PlayerRules::Sum PurseOf(const Client::PlayerData& player);

/// The coin of a currency below the textures, or "".
std::string_view CoinOf(CurrencyType currency);
/// Writes a sum on a button that was made with a coin, and shows the right one.
void ShowPrice(UIButton& button, CurrencyType currency, const std::string& price);

}    // namespace UISystem
