#pragma once

#include <string_view>

#include "engine/ui/label.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"

namespace UISystem {

/// A pile of coins, how many are missing and what the player has.
class CurrencyPopupView : public BaseView {
public:
    Handle<UIButton> BtnClose, BtnCloseBack, BtnBuy;
    Handle<Engine::Label> LblNeeded, LblGold, LblSilver;
    Handle<SceneObject> ImgCoin;    // where coins fly from or to

    void Describe(UISystem::Fields& fields) override;

    void ShowGold(std::uint64_t gold);
    void ShowSilver(std::uint64_t silver);

protected:
    void LayOut(SceneObject& root, std::string_view coin);
};

class BuySilverPopupView : public CurrencyPopupView {
public:
    void LayOut(SceneObject& root);
};
/// Its button only closes it.
class BuyGoldPopupView : public CurrencyPopupView {
public:
    void LayOut(SceneObject& root);
};

}    // namespace UISystem
