#pragma once

#include "ui/framework/generated/fields.h"
#include "ui/framework/windows/base_view.h"
#include "ui/meta_shell/frame/meta_controller.h"

namespace UISystem {

class EmptyPageView : public BaseView {
public:
    ELEMENTS((SwipedPage, UISwipedPage))
    void LayOut(SceneObject& root);
};

/// Keeps the place of a page that has no view, so that the others can be swiped past it.
class EmptyPageController : public MetaPageController {
public:
    explicit EmptyPageController(const Ref<BaseController>& page) : _page(page) {}

    Ref<UISwipedPage> SwipedPage() const override { return LocalView<EmptyPageView>().SwipedPage.Lock(); }

private:
    const Ref<BaseController> _page;    // its events are listened to
};

}    // namespace UISystem
