#pragma once

#include "ui/framework/lists/dynamic_scroll_view.h"
#include "ui/framework/scroll/swiped_pages.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"

namespace UISystem {

class StoreMenuView : public BaseView {
public:
    ELEMENTS((List, UIDynamicScrollView), (ObjFirstGameLock, SceneObject))
    void LayOut(SceneObject& root);

    Handle<UISwipedPage> SwipedPage;
};

}    // namespace UISystem
