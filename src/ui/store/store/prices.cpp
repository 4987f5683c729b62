#include "ui/store/store/prices.h"

#include "engine/ui/image.h"
#include "player/player_data.h"
#include "ui/kit/face_button.h"
#include "ui/kit/pieces.h"

namespace UISystem {

PlayerRules::Sum PurseOf(const Client::PlayerData& player) {
    return {.Gold = player.CurrenryGold.Get(), .Silver = player.CurrenrySilver.Get()};
}

std::string_view CoinOf(CurrencyType currency) {
    return currency == CurrencyType::Gold ? "UI/Icons/gold" : currency == CurrencyType::Silver ? "UI/Icons/silver" : "";
}

void ShowPrice(UIButton& button, CurrencyType currency, const std::string& price) {
    button.SetText(price);
    if (auto* face = dynamic_cast<Kit::FaceButton*>(&button)) face->SetPaying(currency != CurrencyType::None);
    for (const Ref<Image>& image : button.Host().FindAllBelow<Image>()) {
        if (image->Host().Name() != "Picture") continue;
        const std::string_view coin = CoinOf(currency);
        image->Host().SetActive(!coin.empty());
        if (!coin.empty()) image->SetSource(Kit::PictureAt(coin));
    }
}

}    // namespace UISystem
