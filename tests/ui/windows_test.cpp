#include "engine/render/particles.h"
#include "ui/framework/windows/effect_view.h"
#include "ui/framework/windows/fields.h"
#include "ui/framework/windows/tooltips.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/plain_windows.h"
#include "ui/ui_test.h"

namespace {

using namespace Plain;

struct WindowsTest : UiTest {
    WindowsPool& Pool = WindowsPool::Instance();

    template <class Window>
    Ref<Window> Open(WindowLayer layer) {
        const Ref<Window> window = Make<Window>();
        Pool.ShowWindow(window, layer);
        return window;
    }
};

struct FullScreenController : BaseController {
    FullScreenController() { _isFullScreen = true; }
};

// Of different classes, with views of one.
struct FirstController : AskController {};
struct SecondController : AskController {};
struct ThirdController : AskController {};

struct BuyController : AskController {
    int Bought = 0;

    void OnWindowDidShow() override { Listen(Shown().BtnOk->Command().OnClick(), Bind<&BuyController::Buy>(this)); }
    void Buy(UIButton&) { ++Bought; }
};

TEST_F(WindowsTest, ATapBuysOnceAndForTheWindowThatWasTapped) {
    const auto buy = [this](const Ref<BuyController>& window) { UISystem::TapElement(window->Shown(), "BtnOk"); };
    const Ref<BuyController> lower = Open<BuyController>(WindowLayer::High);
    const Ref<BuyController> upper = Open<BuyController>(WindowLayer::High);
    buy(upper);
    EXPECT_EQ(lower->Bought, 0);
    upper->HideWindow();
    buy(lower);
    EXPECT_EQ(lower->Bought, 1);

    const Ref<BuyController> next = Open<BuyController>(WindowLayer::High);
    EXPECT_EQ(next->View(), upper->View());
    buy(next);
    EXPECT_EQ(next->Bought, 1);
    EXPECT_EQ(upper->Bought, 1);    // closed, but still held
}

TEST_F(WindowsTest, AWindowHasOneEntryInTheTable) {
    const auto add = [](const std::type_info& controller, const std::type_info& view) {
        UISystem::AddWindow(controller, view, Leaves::Softly, nullptr);
    };
    EXPECT_THROW(add(typeid(AskController), typeid(BaseView)), std::logic_error);
    EXPECT_THROW(add(typeid(BaseController), typeid(AskView)), std::logic_error);
}

TEST_F(WindowsTest, EachLayerCountsItsPrioritiesUpwards) {
    for (int layer = 0; layer < 5; ++layer) {
        const Ref<FirstController> first = Open<FirstController>(WindowLayer(layer));
        EXPECT_EQ(first->Priority(), layer * 5000 + 15);
        EXPECT_EQ(WindowsPool::GetLayerForPriority(first->Priority()), WindowLayer(layer));
        Pool.HideWindow(first);
        EXPECT_EQ(Open<SecondController>(WindowLayer(layer))->Priority(), layer * 5000 + 25);
    }
    EXPECT_EQ(WindowsPool::GetLayerForPriority(4), WindowLayer::Default);
    EXPECT_EQ(WindowsPool::GetLayerForPriority(25005), WindowLayer::Default);
}

TEST_F(WindowsTest, AFullLayerIsNumberedAnewAndEffectsFollow) {
    const Ref<SecondController> staying = Open<SecondController>(WindowLayer::Default);
    const Ref<SceneObject> spark = SceneObject::Create("spark", &staying->View()->Host());
    const Ref<Canvas> sheet = spark->Add<Canvas>();
    spark->Add<EffectView>([&](EffectView& effect) { effect.Canvases = {{sheet, 3}}; });
    EXPECT_EQ(sheet->SortingOrder(), 18);

    const Ref<FirstController> alert = Make<FirstController>();
    for (int i = 0; i < 498; ++i) {
        Pool.ShowWindow(alert, WindowLayer::Default);
        Pool.HideWindow(alert);
    }
    staying->SetPriority(4000);
    EXPECT_EQ(sheet->SortingOrder(), 4003);
    Pool.ShowWindow(alert, WindowLayer::Default);
    EXPECT_EQ(staying->Priority(), 15);
    EXPECT_EQ(sheet->SortingOrder(), 18);
    EXPECT_EQ(alert->Priority(), 25);
}

TEST_F(WindowsTest, SparksAreDrawnInTheirWindow) {
    const Ref<SecondController> below = Open<SecondController>(WindowLayer::High);
    const Ref<FirstController> above = Open<FirstController>(WindowLayer::High);
    const auto cornersAfter = [](float seconds) {
        Runtime::Current().RunFor(seconds);
        PaintList list;
        Interface::Current().Paint(list);
        return list.Vertices.size();
    };
    const std::size_t without = cornersAfter(1);

    const Ref<SceneObject> spark = SceneObject::Create("spark", &below->View()->Host());
    const Ref<Particles> particles = spark->Add<Particles>();
    const Ref<EffectView> effect = spark->Add<EffectView>([&](EffectView& made) { made.Renderers = {{particles, 3}}; });
    EXPECT_GT(cornersAfter(0.5f), without + 4);
    EXPECT_EQ(particles->SortingOrder, below->Priority() + 3);
    EXPECT_LT(particles->SortingOrder, above->Priority());
    effect->HideFromCamera(true);
    EXPECT_EQ(cornersAfter(0), without);

    int ends = 0;
    effect->PlayOnceEffect(Bind([&ends] { ++ends; }));
    effect->StopEffect(false);
    EXPECT_TRUE(spark->IsActive());
    Game.RunFor(8);    // five seconds of emitting, and the last one's life
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(spark->IsActive());
}

TEST_F(WindowsTest, AFullScreenWindowCoversAndUncovers) {
    const Ref<FirstController> low = Open<FirstController>(WindowLayer::Normal);
    const Ref<SecondController> same = Open<SecondController>(WindowLayer::High);
    const Ref<ThirdController> above = Open<ThirdController>(WindowLayer::Blocker);
    const auto shown = [](const Ref<BaseController>& window) { return window->View()->Host().IsActive(); };

    const Ref<FullScreenController> cover = Make<FullScreenController>();
    Pool.ShowWindow(cover, WindowLayer::High);
    EXPECT_FALSE(cover->IsActive());    // no view is registered for this class: all stays as it was
    EXPECT_EQ(Pool.ActiveWindows().size(), 3u);
    EXPECT_TRUE(shown(low) && shown(same));
    EXPECT_EQ(Pool.FocusedWindow().Get(), above);

    UISystem::UIDataCollector& table = *UISystem::UIDataCollector::Default();
    table.Pathes[typeid(FullScreenController)] = table.GetViewPathForType(typeid(AskController));
    Pool.ShowWindow(cover, WindowLayer::High);
    EXPECT_TRUE(shown(cover));
    EXPECT_FALSE(shown(low) || shown(same));
    EXPECT_TRUE(shown(above));
    Pool.HideWindow(cover);
    EXPECT_TRUE(shown(low) && shown(same) && shown(above));
    EXPECT_TRUE(low->IsActive());
}

TEST_F(WindowsTest, FocusFollowsTheLastWindowThatIsLeft) {
    const Ref<FirstController> first = Open<FirstController>(WindowLayer::Normal);
    const Ref<SecondController> second = Open<SecondController>(WindowLayer::High);
    EXPECT_EQ(Pool.FocusedWindow().Get(), second);
    first->OnFocused().Raise(first);
    EXPECT_EQ(Pool.FocusedWindow().Get(), first);
    Pool.HideWindow(first);
    EXPECT_EQ(Pool.FocusedWindow().Get(), second);
    EXPECT_EQ(Pool.GetActiveController<SecondController>(), second);
    EXPECT_EQ(Pool.GetActiveController<FirstController>(), nullptr);
    Pool.CloseAllWindowsExceptMetaCore();
    EXPECT_TRUE(Pool.ActiveWindows().empty());
    EXPECT_EQ(Pool.FocusedWindow().Get(), second);
}

TEST_F(WindowsTest, NothingOpensOnAPanelThatIsGoing) {
    struct LastWordController : AskController {
        const Ref<FirstController> Word = Make<FirstController>();
        void OnWindowWillHide() override { WindowsPool::Instance().ShowWindow(Word, WindowLayer::High); }
    };
    const auto window = Open<LastWordController>(WindowLayer::Normal);
    Panel->DestroyNow();
    EXPECT_FALSE(window->Word->IsActive());
    EXPECT_TRUE(Pool.ActiveWindows().empty());
}

TEST_F(WindowsTest, HooksRunOnceAndInOrder) {
    struct Heard : FirstController {
        std::string What;
        void OnWindowWillShow() override { What += "will show, "; }
        void OnWindowDidShow() override { What += View()->Host().IsActive() ? "did show, " : "?"; }
        void OnWindowWillHide() override { What += View()->Host().IsActive() ? "will hide, " : "?"; }
        void OnWindowDidHide() override { What += View()->Host().IsActive() ? "?" : "did hide, "; }
        void CloseAtOnce(const Ref<BaseController>&) { HideWindow(); }
    };
    const Ref<Heard> window = Make<Heard>();
    Pool.ShowWindow(window, WindowLayer::High);
    window->HideWindow();
    window->HideWindow();
    EXPECT_EQ(window->What, "will show, did show, will hide, did hide, ");

    // Closed by a handler before the pool has entered it: nothing is left behind.
    window->OnWindowShow().Append(Bind<&Heard::CloseAtOnce>(window));
    Pool.ShowWindow(window, WindowLayer::High);
    EXPECT_TRUE(Pool.ActiveWindows().empty());
    window->OnWindowShow().Clear();

    // When its view is destroyed a window closes as if by hand.
    window->What.clear();
    Pool.ShowWindow(window, WindowLayer::High);
    window->View()->DestroyView();
    EXPECT_FALSE(window->IsActive());
    EXPECT_TRUE(Pool.ActiveWindows().empty());
}

TEST_F(WindowsTest, ATooltipStaysOnTheScreenAndClosesAtTheNextTouch) {
    struct Case {
        const char* Name;
        Rect Element;
        float Width;
        UISystem::TooltipPositionSide Side;
        bool IsBelow;
    };
    using Side = UISystem::TooltipPositionSide;
    const Case cases[] = {{"room everywhere", Rect::FromSize({500, 900}, {80, 80}), 400, Side::Bottom, true},
                          {"at the left edge", Rect::FromSize({30, 900}, {80, 80}), 700, Side::Bottom, true},
                          {"at the right edge", Rect::FromSize({980, 900}, {80, 80}), 700, Side::Bottom, true},
                          {"at the foot", Rect::FromSize({500, 10}, {80, 80}), 400, Side::Bottom, false}};
    for (const Case& c : cases) {
        SCOPED_TRACE(c.Name);
        const Ref<SceneObject> element = NewArea("element", Panel.Get(), c.Element);
        element->Add<Touchable>();
        const Ref<TooltipButton> button = element->Add<TooltipButton>();
        button->Title = "Spin";
        button->Description = "Turns the ball towards the pocket.";
        button->Width = c.Width;
        button->DefaultSide = c.Side;
        Pointers::Current().Tap(c.Element.Center());
        Game.RunFor(0.5f);
        const Ref<UISystem::TooltipController> tooltip = Pool.GetActiveController<UISystem::TooltipController>();
        ASSERT_TRUE(tooltip);
        const Ref<UISystem::TooltipView> view = tooltip->View().As<UISystem::TooltipView>();
        const Rect panel = view->Positioner->Panel->WorldArea();
        EXPECT_GE(panel.Min.X, 22);
        EXPECT_LE(panel.Max.X, 1080 - 22 + 0.1f);
        EXPECT_GT(panel.Height(), 60);
        EXPECT_EQ(panel.Center().Y < c.Element.Center().Y, c.IsBelow);

        Pointers::Current().Tap({10, 1900});
        Game.RunFrame();
        EXPECT_TRUE(tooltip->IsActive());    // it fades first
        Game.RunFor(0.3f);
        EXPECT_FALSE(tooltip->IsActive());
        element->DestroyNow();
    }
}

}    // namespace
