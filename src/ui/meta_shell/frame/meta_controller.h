#pragma once

#include "ui/framework/scroll/swiped_pages.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

/// What the menu asks of each of its five pages.
class IMetaController {
public:
    virtual Ref<BaseController> Controller() = 0;
    virtual Ref<UISwipedPage> SwipedPage() const = 0;
    virtual bool IsPageActive() const = 0;
    virtual void SetPageActive(bool isActive) = 0;    // it is the open page or beside it
    virtual void OnPageFocus() = 0;                   // it has come to rest as the open page
    virtual void OnPageFocusLost() = 0;

protected:
    ~IMetaController() = default;
};

/// The usual page of the menu. It only has to name its swiped page.
class MetaPageController : public BaseController, public IMetaController, public IMetaCoreController {
public:
    Ref<BaseController> Controller() override { return this; }
    bool IsPageActive() const override { return _isPageActive; }
    void SetPageActive(bool isActive) override { _isPageActive = isActive; }
    void OnPageFocus() override { OnFocused().Raise(this); }
    void OnPageFocusLost() override {}

private:
    bool _isPageActive = false;
};

}    // namespace UISystem
