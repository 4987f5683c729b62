#pragma once

#include "engine/scene/time.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/lists/dynamic_scroll_view.h"
#include "ui/framework/lists/scroll_view_cell.h"
#include "ui/framework/scroll/swiped_pages.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"

/// Small windows, for testing what all windows share.
namespace Plain {

/// Both buttons close it.
class AskView : public BaseView {
public:
    ELEMENTS((BtnCancel, UIButton), (BtnOk, UIButton))
    void LayOut(SceneObject& root);
};
class AskController : public BaseController {
public:
    AskView& Shown() const { return LocalView<AskView>(); }
    void OnWindowDidShow() override;

private:
    void Close(UIButton&) { HideWindow(); }
};

struct Rows : Object, IScrollViewDataSource {
    int GetCellsCount() override { return 200; }
    void UpdateCellAtIndex(UIScrollViewCell&, int) override {}
    Text GetCellTypeKeyForIndex(int) override { return {}; }
    std::optional<Vector2> GetCellSizeForIndex(UIScrollViewCell&, int, Vector2) override { return {}; }
};

/// A page that is swiped sideways, with a list of rows that moves up and down.
struct PageWithList {
    Ref<UISwipedPage> Page;
    Ref<UIDynamicScrollView> List;
};
PageWithList AddPageWithList(SceneObject& parent, Rows& rows);

/// Three such pages side by side.
class SwipedView : public BaseView {
public:
    std::vector<Ref<UISwipedPage>> Pages;
    Ref<UISwipedPageControl> Control = Make<UISwipedPageControl>();

    void LayOut(SceneObject& root);
    void Update() override { Control->Update(Time::FrameSeconds()); }

private:
    Ref<Rows> _rows = Make<Rows>();
};
class SwipedController : public BaseController {
public:
    void OnWindowDidShow() override;
};

}    // namespace Plain
