#include <random>

#include "engine/core/log.h"
#include "engine/render/picture.h"
#include "engine/scene/catalogue.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/kit/window.h"
#include "ui/kit_windows.h"
#include "ui/plain_windows.h"
#include "ui/ui_test.h"

namespace {

using namespace Gallery;
using namespace Plain;

/// Opens one window of each kind.
class MenuView : public BaseView {
public:
    ELEMENTS((Ways, std::vector<UIButton>))
    void LayOut(SceneObject& root) {
        Kit::AddBackdrop(root, Kit::PersonalKind);
        SceneObject& sheet = Kit::AddSheet(root, Kit::Edge::Middle);
        for (int i = 0; i < 6; ++i)
            Ways.push_back(Kit::AddButton(sheet, {240, 200 + 200.0f * float(i), 600, 120}, Kit::Blue, "OPEN"));
    }
};
class MenuController : public BaseController {
public:
    void OnWindowDidShow() override {
        for (const Handle<UIButton>& way : LocalView<MenuView>().Ways)
            Listen(way->Command().OnClick(), Bind<&MenuController::Open>(this));
    }

private:
    void Open(UIButton& way) {
        const std::function<Ref<BaseController>()> windows[] = {
            [] { return Make<AskController>(); },    [] { return Make<SwipedController>(); },
            [] { return Make<PiecesController>(); }, [] { return Make<ControlsController>(); },
            [] { return Make<PrizesController>(); }, [] { return Make<TableController>(); }};
        const std::size_t number = way.Host().Name().back() - '1';
        WindowsPool::Instance().ShowWindow(windows[number](), WindowLayer::High);
    }
};
const RegisterWindow<MenuController, MenuView> menu;

/// Taps and drags whatever there is, with three fingers, while windows come and go, the screen changes its
/// size and frames take as long as they like. With --gtest_shuffle --gtest_random_seed=N it plays another game.
struct BlindPlay : UiTest {
    BlindPlay() {
        Engine::Catalogue::Add(
            "Assets/AssetBundles/Textures/Items/Balls/ItmTextures/comet.png",    // painted by the game
            Make<Engine::Picture>("comet", 4, 4));
        Listener = Engine::AddLogListener([](const Engine::LogEntry& entry) {
            if (entry.Kind >= Engine::LogKind::Error) ADD_FAILURE() << entry.Message;
        });
    }
    ~BlindPlay() override { Engine::RemoveLogListener(Listener); }

    int Draw(int least, int most) { return least + int(Chance() / 8 % unsigned(most - least + 1)); }
    bool IsOneIn(int many) { return Draw(1, many) == 1; }

    template <class T>
    std::vector<Ref<T>> Live() const {
        std::vector<Ref<T>> all = Panel->FindAllBelow<T>();
        std::erase_if(all, [](const Ref<T>& component) { return !component->IsLive(); });
        return all;
    }
    Vector2 AnyElement() {
        const std::vector<Ref<Graphic>> all = Live<Graphic>();
        return all.empty() ? Vector2() : all[Draw(0, int(all.size()) - 1)]->Area().WorldCenter().XY();
    }

    void MoveFinger(int id) {
        Finger& finger = Fingers[id];
        if (finger.FramesLeft == 0) {
            Pointers::Current().Up(id, finger.Place);
            finger = {AnyElement(), {}, Draw(1, 12)};
            if (IsOneIn(2)) (IsOneIn(2) ? finger.Step.X : finger.Step.Y) = float(Draw(-120, 120));
            Pointers::Current().Down(id, finger.Place);
        }
        --finger.FramesLeft;
        Pointers::Current().Move(id, finger.Place += finger.Step);
    }
    void Disturb() {
        constexpr Vector2 screens[] = {{1080, 1920}, {1440, 3200}, {1920, 1080}};
        const std::vector<Ref<BaseController>>& windows = WindowsPool::Instance().ActiveWindows();
        if (IsOneIn(3)) WindowsPool::Instance().HideWindow(Ref(windows[Draw(0, int(windows.size()) - 1)]));
        if (IsOneIn(4)) Interface::Current().SetScreenSize(screens[Draw(0, 2)]);
        if (IsOneIn(4)) Time::SetScale(float(Draw(0, 2)));
        for (const Ref<UIDynamicScrollView>& list : Live<UIDynamicScrollView>())
            if (IsOneIn(4)) list->ScrollToIndex(Draw(-1, 50), IsOneIn(2));
    }

    void CheckRest() {
        EXPECT_EQ(Pointers::Current().TouchCount(), 0);
        for (const Ref<SwipedView>& view : Live<SwipedView>()) {
            const Ref<UISwipedPage>& page = view->Pages.at(view->Control->CurrentPageIndex());
            EXPECT_NEAR(Rectangle::On(page->Host())->WorldCorners()[0].X, 0, 1) << "the pages are stuck";
        }
        for (const Ref<UIDynamicScrollView>& list : Live<UIDynamicScrollView>()) {
            const Ref<UIScrollViewCell> first = list->GetCellForIndex(0);
            if (!first) continue;
            const float top = Rectangle::On(first->Host())->WorldArea().Max.Y, edge = list->Mask->WorldArea().Max.Y;
            EXPECT_GE(top, edge - 60) << "a list has not come back to its start";
        }
    }

    struct Finger {
        Vector2 Place, Step;
        int FramesLeft = 0;
    } Fingers[3];
    std::minstd_rand Chance{5u + unsigned(testing::UnitTest::GetInstance()->random_seed())};
    int Listener;
};

TEST_F(BlindPlay, BreaksNothingAndLeavesNothingBehind) {
    const Ref<MenuController> menu = Make<MenuController>();
    for (int round = 0; round < 40; ++round) {
        SCOPED_TRACE(round);
        for (int frame = 0; frame < 100; ++frame) {
            if (!menu->IsActive()) WindowsPool::Instance().ShowWindow(menu, WindowLayer::Default);
            for (int id = 0; id < 3; ++id) MoveFinger(id);
            if (IsOneIn(20)) Disturb();
            Game.RunFrame(IsOneIn(10) ? 0.3f : IsOneIn(10) ? 0.001f : 1.0f / 60);
        }
        for (int id = 0; id < 3; ++id) Pointers::Current().Up(id, {});
        Time::SetScale(1);
        Game.RunFor(1.5f);
        CheckRest();

        for (const Ref<BaseController>& window : std::vector(WindowsPool::Instance().ActiveWindows()))
            WindowsPool::Instance().HideWindow(window);
        Game.RunFor(0.3f);
        EXPECT_TRUE(WindowsPool::Instance().ActiveWindows().empty());
        EXPECT_TRUE(Live<BaseView>().empty());
    }
}

}    // namespace
