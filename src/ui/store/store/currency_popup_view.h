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
    ELEMENTS((BtnClose, UIButton), (BtnBuy, UIButton), (LblNeeded, Engine::Label), (LblGold, Engine::Label),
             (LblSilver, Engine::Label))
    Handle<UIButton> BtnCloseBack;
    Handle<SceneObject> ImgCoin;    // where coins fly from or to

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
