#include "ui/gallery_windows.h"

#include "ui/framework/generated/theme.h"
#include "ui/framework/generated/view_builder.h"
#include "ui/framework/lists/cell_pools.h"
#include "ui/kit/window.h"

namespace Gallery {

void Rows::UpdateCellAtIndex(UIScrollViewCell& cell, int index) {
    static const char* const names[] = {"Three strikes in a row", "Win two matches", "Knock over 200 pins",
                                        "Play in the Neon alley", "Pick up a split"};
    static const char* const signs[] = {"Star", "Trophy", "Pin", "Ball", "Power"};
    if (auto* quest = dynamic_cast<QuestCell*>(&cell)) {
        const int done = index * 7 % 11;
        quest->Row = index;
        quest->ImgIcon->SetSource(Theme::SignFor(signs[index % 5]));
        quest->BtnClaim->SetEnable(done == 10);
        quest->LblName->SetText(names[index % 5]);
        quest->LblText->SetText("Quest " + std::to_string(index + 1));
        quest->Bar->Extension()->SetMaxValue(10);
        quest->Bar->Extension()->SetCurrentValue(float(done));
    }
    if (auto* header = dynamic_cast<HeaderCell*>(&cell))
        header->LblTitle->SetText("Day " + std::to_string(index / 8 + 1));
    if (auto* avatar = dynamic_cast<AvatarCell*>(&cell)) avatar->LblName->SetText("No. " + std::to_string(index + 1));
}

PageWithList AddPageWithList(SceneObject& parent) {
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
        list.CellPrefabs = {{"", UISystem::CellPath(UISystem::CellOf<QuestCell>(), false)}};
    });
    return made;
}

void QuestsController::OnWindowDidShow() {
    Controller::OnWindowDidShow();
    for (const Ref<BaseController>& bar : _bars) WindowsPool::Instance().ShowWindow(bar, WindowLayer::High);
    _bars[0]->View().As<TopBarView>()->LblSilver->SetText("12 450");
    _bars[0]->View().As<TopBarView>()->LblGold->SetText("380");
}
void QuestsController::OnWindowWillHide() {
    for (const Ref<BaseController>& bar : _bars) WindowsPool::Instance().HideWindow(bar);
}

void SwipedView::LayOut(SceneObject& root) {
    const Ref<Rectangle> all = Rectangle::Create("Pages", &root);
    for (int i = 0; i < 3; ++i) Pages.push_back(AddPageWithList(all->Host()).Page);
    BtnClose = Kit::AddCloseButton(Kit::AddSheet(root, Kit::Edge::Top), {1000, 80});
}

void SwipedController::OnWindowDidShow() {
    Controller::OnWindowDidShow();
    for (const Ref<UISwipedPage>& page : Shown().Pages) {
        const Ref<UIDynamicScrollView> list = page->Host().FindBelow<UIDynamicScrollView>();
        list->SetPool(&ResourceSystemScrollPool::InstanceForCurrentScene());
        list->Setup(_rows.Get(), _rows.Get());
    }
    Shown().Control->Setup(Shown().Pages, 1);
}

void MenuController::OnWindowDidShow() {
    Fields fields;
    Shown().Describe(fields);
    for (const UISystem::Field& field : fields.All()) {
        if (field.Kind == UISystem::ElementKind::Button)
            Listen(field.Object()->Find<UIButton>()->Command().OnClick(), Bind<&MenuController::Open>(this));
    }
    Shown().BtnTooltip->Title = "Gallery";
    Shown().BtnTooltip->Description = "One window of each kind. Whatever looks wrong here looks wrong everywhere.";
}

void MenuController::Open(UIButton& button) {
    const auto show = [](const Ref<BaseController>& window) {
        WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
    };
    const auto fill = [](UIDynamicScrollView& list, Rows& rows) {
        list.SetPool(&ResourceSystemScrollPool::InstanceForCurrentScene());
        list.Setup(&rows, &rows);
    };
    const std::string& name = button.Host().Name();
    if (name == "BtnAlert") show(Make<AlertController>());
    if (name == "BtnReward") show(Make<RewardController>());
    if (name == "BtnSettings") show(Make<OptionsController>());
    if (name == "BtnProfile") show(Make<ProfileController>());
    if (name == "BtnSwipedPages") show(Make<SwipedController>());
    if (name == "BtnAvatars") {
        const Ref<AvatarsController> avatars = Make<AvatarsController>();
        show(avatars);
        fill(*avatars->Shown().Avatars, *_faces);
    }
    if (name == "BtnQuests") {
        const Ref<QuestsController> quests = Make<QuestsController>();
        show(quests);
        fill(*quests->Shown().Quests, *_rows);
    }
    if (name == "BtnLoading") {
        const Ref<LoadingController> loading = Make<LoadingController>();
        show(loading);
        const Ref<UIProgressBarExtention> progress = loading->Shown().Progress->Extension();
        progress->SetMaxValue(100);
        progress->SetCurrentValue(0);
        progress->ValueAnimationSpeed = 50;
        progress->RunAnimatedProgress(100, Bind(loading.Get(), [window = loading.Get()] { window->HideWindow(); }));
    }
}

namespace {
const RegisterWindow<MenuController, MenuView> menu{WindowLook::FullPage};
const RegisterWindow<SwipedController, SwipedView> swiped{WindowLook::FullPage};
const RegisterWindow<AlertController, AlertView> alert{WindowLook::Popup};
const RegisterWindow<RewardController, RewardView> reward{WindowLook::Popup};
const RegisterWindow<OptionsController, OptionsView> settings{WindowLook::Popup};
const RegisterWindow<ProfileController, ProfileView> profile{WindowLook::Popup};
const RegisterWindow<AvatarsController, AvatarsView> avatars{WindowLook::Popup};
const RegisterWindow<QuestsController, QuestsView> quests{WindowLook::Page};
const RegisterWindow<LoadingController, LoadingView> loading{WindowLook::FullPage};
const RegisterWindow<TopBarController, TopBarView> topBar{WindowLook::TopBar};
const RegisterWindow<NavigationController, NavigationView> navigation{WindowLook::BottomBar};
}    // namespace

}    // namespace Gallery
