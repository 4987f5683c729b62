#include "ui/store/store/store_page_view.h"

#include "ui/framework/windows/window_registry.h"
#include "ui/kit/list.h"
#include "ui/kit/movement.h"
#include "ui/kit/window.h"
#include "ui/meta_shell/frame/page_body.h"
#include "ui/store/store/shop_ad_free_cell.h"
#include "ui/store/store/shop_special_offer_cell.h"
#include "ui/store/store/store_page.h"

using namespace Kit;

namespace UISystem {

void StoreMenuView::LayOut(SceneObject& root) {
    SwipedPage = root.Add<UISwipedPage>();
    AddBackdrop(root, StoreKind);
    constexpr float MenuHeight = 184, Shade = 24;
    SceneObject& page = AddLayer(root, "Page");
    page.Add<Engine::Clip>();    // beside it lies the next one
    SceneObject& body = AddPageBody(page);
    List = AddList(body, {},
                   {CellOf<ShopHeaderCell>("Header"), CellOf<ShopSpecialOfferCell>("SpecialOffer"),
                    CellOf<ShopAdFreeCell>("AdFree"), CellOf<ShopCardOfferCell>("Cards"),
                    CellOf<ShopChestsCell>("Chests"), CellOf<ShopSilverCell>("Currency")},
                   0);
    ReachDown(List->Host(), MenuHeight);
    const Color dark = StoreKind.Panel.Foot;    // goods disappear below it
    AddTint(
        AddArea(body, {-2000, 0, 5080, MenuHeight + Shade}, "Head"),
        {{0, dark.WithAlpha(0.8f)}, {MenuHeight / (MenuHeight + Shade), dark.WithAlpha(0.8f)}, {1, dark.WithAlpha(0)}});
    SceneObject& lock = AddLayer(root, "FirstGameLock");
    lock.Add<Engine::Touchable>();
    AddTint(lock, {{0, Night.Foot.WithAlpha(0.7f)}, {1, Night.Foot.WithAlpha(0.85f)}});
    AddPicture(AddSheet(lock, Edge::Middle), {340, 700, 400, 400}, "UI/Icons/lock")->Host().Add<Hops>();
    ObjFirstGameLock = &lock;
    lock.SetActive(false);
}

namespace {
const RegisterWindow<StoreMenuController, StoreMenuView> window;
}

}    // namespace UISystem
