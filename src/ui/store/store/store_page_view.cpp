#include "ui/store/store/store_page_view.h"

#include "ui/framework/generated/window_registry.h"
#include "ui/kit/list.h"
#include "ui/kit/movement.h"
#include "ui/kit/window.h"
#include "ui/store/store/shop_ad_free_cell.h"
#include "ui/store/store/shop_special_offer_cell.h"
#include "ui/store/store/store_page.h"

using namespace Kit;

namespace UISystem {

namespace {
constexpr float Top = 184, NavigationHeight = 176, Width = 1080;    // the list runs between the menu's bars
}

void StoreMenuView::LayOut(SceneObject& root) {
    SwipedPage = root.Add<UISwipedPage>();
    AddBackdrop(root, StoreKind);
    List = AddList(AddSheet(root, Edge::Top), {0, Top, Width, 1920 - Top - NavigationHeight},
                   {CellOf<ShopHeaderCell>("Header"), CellOf<ShopSpecialOfferCell>("SpecialOffer"),
                    CellOf<ShopAdFreeCell>("AdFree"), CellOf<ShopCardOfferCell>("Cards"),
                    CellOf<ShopChestsCell>("Chests"), CellOf<ShopSilverCell>("Currency")},
                   0);
    SceneObject& lock = AddLayer(root, "FirstGameLock");
    lock.Add<Engine::Touchable>();
    AddTint(lock, {{0, Night.Foot.WithAlpha(0.7f)}, {1, Night.Foot.WithAlpha(0.85f)}});
    AddPicture(AddSheet(lock, Edge::Middle), {340, 700, 400, 400}, "UI/Icons/lock")->Host().Add<Hops>();
    ObjFirstGameLock = &lock;
    lock.SetActive(false);
    Rectangle::On(root)->OnResized().Attach(Bind<&StoreMenuView::FitToScreen>(this));
}

void StoreMenuView::FitToScreen() {
    const Vector2 screen = Rectangle::On(Host())->Size();
    const float scale = std::min(1.0f, screen.X / Width);
    if (scale > 0) Rectangle::On(List->Host())->SetSizeDelta({Width, screen.Y / scale - Top - NavigationHeight});
}

namespace {
const RegisterWindow<StoreMenuController, StoreMenuView> window{WindowLook::Page};
}

}    // namespace UISystem
