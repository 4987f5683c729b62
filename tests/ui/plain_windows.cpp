#include "ui/plain_windows.h"

#include "ui/framework/lists/cell_pools.h"
#include "ui/framework/lists/cell_template.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/kit/window.h"

namespace Plain {

void AskView::LayOut(SceneObject& root) {
    SceneObject& panel = Kit::AddWindow(root, {70, 560, 940, 780}, Kit::PersonalKind, "LEAVE?").Panel->Host();
    BtnCancel = Kit::AddButton(panel, {42, 590, 400, 128}, Kit::Red, "STAY");
    BtnOk = Kit::AddButton(panel, {498, 590, 400, 128}, Kit::Green, "LEAVE");
}

void AskController::OnWindowDidShow() {
    Listen(Shown().BtnCancel->Command().OnClick(), Bind<&AskController::Close>(this));
    Listen(Shown().BtnOk->Command().OnClick(), Bind<&AskController::Close>(this));
}

namespace {

struct RowCell : UIScrollViewCell {
    static void LayOut(SceneObject& root) { Kit::AddListRow(root, {1000, 140}, Kit::Plum); }
};

}    // namespace

PageWithList AddPageWithList(SceneObject& parent, Rows& rows) {
    const Ref<Rectangle> page = Rectangle::Create("page", &parent), root = Rectangle::Create("root", &page->Host());
    page->Host().Add<UIDragAreaView>()->AllowedDragDirection = UIDragAreaView::DragDirection::Horizontal;
    const Ref<Rectangle> view = Rectangle::Create("view", &root->Host());
    view->Stretch(40, 200, 40, 200);
    view->Host().Add<Touchable>();
    view->Host().Add<Clip>();
    const Ref<Rectangle> content = Rectangle::Create("content", &view->Host());
    PageWithList made;
    made.Page = page->Host().Add<UISwipedPage>([&](UISwipedPage& swiped) { swiped.ScrolledRoot = root; });
    made.List = root->Host().Add<UIDynamicScrollView>([&](UIDynamicScrollView& list) {
        list.DragArea = view->Host().Add<UIDragAreaView>();
        list.DragArea->AllowedDragDirection = UIDragAreaView::DragDirection::Vertical;
        list.Viewport = list.Mask = view;
        list.Content = content;
        list.ScrollHorizontalDirection = UIScrollView::HorizontalDirection::None;
        list.CellsForceExpand = true;
        list.Spacing = 16;
        list.CellPrefabs = {UISystem::CellOf<RowCell>()};
    });
    made.List->SetPool(&ResourceSystemScrollPool::InstanceForCurrentScene());
    made.List->Setup(nullptr, &rows);
    return made;
}

void SwipedView::LayOut(SceneObject& root) {
    for (int i = 0; i < 3; ++i) Pages.push_back(AddPageWithList(root, *_rows).Page);
}

void SwipedController::OnWindowDidShow() {
    auto& view = LocalView<SwipedView>();
    view.Control->Setup(view.Pages, 1);
}

namespace {
const RegisterWindow<AskController, AskView> ask;
const RegisterWindow<SwipedController, SwipedView> swiped;
}    // namespace

}    // namespace Plain
