#include <chrono>
#include <map>
#include <random>
#include <set>

#include "engine/scene/catalogue.h"
#include "engine/scene/time.h"
#include "ui/framework/lists/cell_pools.h"
#include "ui/framework/lists/dynamic_grid_view.h"
#include "ui/framework/lists/scroll_view_cell.h"
#include "ui/ui_test.h"

namespace {

using UISystem::UIScrollView;

struct RowCell : UIScrollViewCell {
    int Row = -1;
    float PagesAway = 0;
    void UpdatePageProgress(float progress) override { PagesAway = progress; }
};

void BuildRow(SceneObject& root) {
    Rectangle::On(root)->SetSizeDelta({80, 70});
    root.Add<RowCell>();
    root.Add<Image>();
}
const RegisterTemplate rowTemplate{"Cells/Row", BuildRow}, oddTemplate{"Cells/Odd", BuildRow};

/// Rows of different lengths; each fourth one has its template's own.
struct RowSource : Object, IScrollViewDataSource, IScrollViewDelegate {
    int Count;
    bool IsVertical;
    std::optional<Vector2> SameSize;
    bool HasOddKind = false;    // each second row has another template

    RowSource(int count, bool isVertical) : Count(count), IsVertical(isVertical) {}
    int GetCellsCount() override { return Count; }
    void UpdateCellAtIndex(UIScrollViewCell& cell, int index) override { dynamic_cast<RowCell&>(cell).Row = index; }
    Text GetCellTypeKeyForIndex(int index) override { return HasOddKind && index % 2 ? Text("odd") : Text(); }
    std::optional<Vector2> GetCellSizeForIndex(UIScrollViewCell&, int index, Vector2) override {
        if (SameSize) return SameSize;
        if (index % 4 == 0) return std::nullopt;
        if (index % 4 == 1) return Vector2{0, 0};
        const float length = 40.0f + index * 37 % 90;
        return IsVertical ? Vector2{80, length} : Vector2{length, 70};
    }
};

struct Direction {
    const char* Name;
    UIScrollView::HorizontalDirection Across;
    UIScrollView::VerticalDirection Down;
    Vector2 Flow;
};
using Horizontal = UIScrollView::HorizontalDirection;
using Vertical = UIScrollView::VerticalDirection;
constexpr Direction Directions[] = {{"top to bottom", Horizontal::None, Vertical::TopToBottom, {0, -1}},
                                    {"bottom to top", Horizontal::None, Vertical::BottomToTop, {0, 1}},
                                    {"left to right", Horizontal::LeftToRight, Vertical::None, {1, 0}},
                                    {"right to left", Horizontal::RightToLeft, Vertical::None, {-1, 0}}};

struct ListsTest : UiTest {
    static constexpr Rect Window{{200, 200}, {600, 800}};

    template <class List = UIDynamicScrollView>
    Ref<List> NewList(const Direction& direction, const Ref<RowSource>& source,
                      const std::function<void(List&)>& setUp = nullptr) {
        const Ref<SceneObject> object = NewArea("list", Panel.Get(), Window);
        const Ref<Rectangle> view = Rectangle::Create("view", object.Get());
        view->Host().Add<Touchable>();
        view->Host().Add<Clip>();
        const Ref<Rectangle> content = Rectangle::Create("content", &view->Host());
        const Ref<List> list = object->Add<List>([&](List& made) {
            made.DragArea = view->Host().Add<UIDragAreaView>();
            made.Viewport = made.Mask = view;
            made.Content = content;
            made.ScrollHorizontalDirection = direction.Across;
            made.ScrollVerticalDirection = direction.Down;
            made.CellPrefabs = {{"", "Cells/Row"}, {"odd", "Cells/Odd"}};
            made.Spacing = 10;
            made.LeftTopPadding = {15, 25};
            made.RightBottomPadding = {20, 30};
            if (setUp) setUp(made);
        });
        list->SetPool(&ResourceSystemScrollPool::InstanceForCurrentScene());
        list->Setup(source.Get(), source.Get());
        return list;
    }

    /// Where the live rows are on the screen, along the list from the start of its window.
    static std::map<int, std::pair<float, float>> LiveRows(const UIDynamicScrollView& list,
                                                           const Direction& direction) {
        std::map<int, std::pair<float, float>> rows;
        for (const Ref<SceneObject>& child : list.Content->Host().Children()) {
            const Rect area = Rectangle::On(*child)->WorldArea();
            const Vector2 start = direction.Flow.X + direction.Flow.Y > 0 ? Window.Min : Window.Max;
            const float a = Dot(area.Min - start, direction.Flow), b = Dot(area.Max - start, direction.Flow);
            rows[child->Find<RowCell>()->Row] = {std::min(a, b), std::max(a, b)};
        }
        return rows;
    }
};

TEST_F(ListsTest, LiveRowsCoverTheWindowAndNothingJumps) {
    constexpr int Count = 10000;
    for (const Direction& direction : Directions) {
        SCOPED_TRACE(direction.Name);
        const bool isVertical = direction.Flow.Y != 0;
        const Ref<RowSource> source = Make<RowSource>(Count, isVertical);
        const Ref<UIDynamicScrollView> list = NewList(direction, source);
        const float window = isVertical ? Window.Height() : Window.Width();
        std::minstd_rand chance(7);
        const auto draw = [&chance](int least, int most) { return least + int(chance() % (most - least + 1)); };
        auto before = LiveRows(*list, direction);
        std::set<int> seen;
        std::size_t mostLive = 0;

        /// All rows that were there a moment ago have moved by the same way, unless the list was told to jump.
        const auto check = [&](bool hasJumped) {
            const auto now = LiveRows(*list, direction);
            ASSERT_FALSE(now.empty());
            mostLive = std::max(mostLive, now.size());
            std::optional<float> way;
            float last = now.begin()->second.first;
            for (const auto& [row, place] : now) {
                seen.insert(row);
                ASSERT_NEAR(place.first, last, 0.1f) << "a gap before row " << row;
                last = place.second + 10;
                if (hasJumped || !before.contains(row)) continue;
                const float moved = place.first - before[row].first;
                if (!way) way = moved;
                ASSERT_NEAR(moved, *way, 0.1f) << "row " << row << " has jumped";
            }
            const bool coversStart = now.begin()->first == 0 || now.begin()->second.first <= 0;
            const bool coversEnd = now.rbegin()->first == Count - 1 || now.rbegin()->second.second >= window;
            ASSERT_TRUE(coversStart && coversEnd) << "a part of the window is empty";
            before = now;
        };
        check(false);
        for (int gesture = 0; gesture < 60 && !HasFatalFailure(); ++gesture) {
            if (gesture % 6 == 5) {
                const int target = draw(0, Count - 1);
                list->ScrollToIndex(target, false);
                check(true);
                ASSERT_TRUE(list->GetCellForIndex(target)) << target;
                continue;
            }
            Vector2 finger = Window.Center();
            const Vector2 step = direction.Flow * float(draw(-150, 150));
            Pointers::Current().Down(0, finger);
            for (int move = draw(2, 8); move > 0; --move) {
                finger += step;
                Pointers::Current().Move(0, finger);
                Game.RunFrame();
                check(false);
            }
            Pointers::Current().Up(0, finger);
            for (int frame = draw(0, 30); frame > 0; --frame) {
                Game.RunFrame();
                check(false);
            }
        }
        EXPECT_LT(mostLive, 60u);
        list->ScrollToIndex(Count - 1, false);
        check(true);
        EXPECT_NEAR(before[Count - 1].second, window - (isVertical ? 30 : 20), 0.1f);
        list->ScrollToIndex(-5, false);
        check(true);
        EXPECT_NEAR(before[0].first, isVertical ? 25 : 15, 0.1f);
        list->Host().DestroyNow();
    }
}

TEST_F(ListsTest, ALongListCostsNoMoreThanAShortOne) {
    const auto secondsFor = [this](int count) {
        const Ref<RowSource> source = Make<RowSource>(count, true);
        const Ref<UIDynamicScrollView> list = NewList(Directions[0], source);
        PaintList picture;
        double best = 1e9;
        for (int round = 0; round < 5; ++round) {
            const auto start = std::chrono::steady_clock::now();
            for (int frame = 0; frame < 100; ++frame) {
                const float way = (frame / 10 % 2 ? -1.0f : 1.0f) * 25;
                if (frame % 10 == 0) Pointers::Current().Down(0, Window.Center());
                Pointers::Current().Move(0, Window.Center() + Vector2{0, way * (frame % 10)});
                if (frame % 10 == 9) Pointers::Current().Up(0, Window.Center());
                Game.RunFrame();
                Interface::Current().Paint(picture);
            }
            const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - start;
            best = std::min(best, passed.count());
        }
        list->Host().DestroyNow();
        return best;
    };
    const double few = secondsFor(20), many = secondsFor(10000);
    EXPECT_LT(many, few * 2) << few * 10 << " ms and " << many * 10 << " ms a frame";
    RecordProperty("frame_us_of_20_rows", int(few * 1e4));
    RecordProperty("frame_us_of_10000_rows", int(many * 1e4));
}

TEST_F(ListsTest, AScrolledTextKeepsItsSizeWhenItIsShownAgain) {
    const Ref<SceneObject> view = NewArea("view", Panel.Get(), Rect::FromSize({0, 0}, {600, 600}));
    const Ref<Rectangle> text = Rectangle::Create("text", view.Get());
    text->SetSize({500, 3000});
    view->Add<UIScrollView>([&](UIScrollView& scroll) {
        scroll.Viewport = Rectangle::On(*view);
        scroll.Content = text;
        scroll.ScrollHorizontalDirection = Horizontal::None;
    });
    for (const bool isShown : {false, true}) view->SetActive(isShown);
    EXPECT_EQ(text->Size(), Vector2(500, 3000));
}

TEST_F(ListsTest, AListGlidesBackInsideItsEnds) {
    const Ref<RowSource> source = Make<RowSource>(100, true);
    const Ref<UIDynamicScrollView> list = NewList(Directions[0], source);
    int stops = 0;
    list->OnScrollStop().Attach(Bind([&stops] { ++stops; }));
    const float rowBefore = LiveRows(*list, Directions[0])[7].first;
    Pointers::Current().Down(0, {400, 300});
    for (int i = 1; i <= 10; ++i) {
        Pointers::Current().Move(0, {400, 300 + i * 40.0f});
        Game.RunFrame();
    }
    EXPECT_FLOAT_EQ(LiveRows(*list, Directions[0])[7].first,
                    rowBefore - 390);    // it sticks to the finger once that has begun to drag
    Pointers::Current().Up(0, {400, 700});
    Game.RunFor(0.1f);
    EXPECT_LT(LiveRows(*list, Directions[0])[7].first, rowBefore - 500);    // and runs on
    Game.RunFor(2);
    EXPECT_EQ(stops, 1);

    list->ScrollToIndex(0, false);
    Pointers::Current().Down(0, {400, 700});
    for (int i = 1; i <= 40; ++i) Pointers::Current().Move(0, {400, 700 - i * 40.0f});
    const float beyond = LiveRows(*list, Directions[0])[0].first;
    EXPECT_GT(beyond, 150);
    EXPECT_LT(beyond, 600 * 0.45f + 25 + 1);    // the further, the harder
    Pointers::Current().Up(0, {400, -900});
    ASSERT_TRUE(Game.RunUntil([&] { return LiveRows(*list, Directions[0])[0].first < beyond - 20; }, 1));
    Time::SetScale(0);    // a paused game holds it where it is
    Game.RunFrame();
    const float held = LiveRows(*list, Directions[0])[0].first;
    Game.RunFor(1);
    EXPECT_EQ(LiveRows(*list, Directions[0])[0].first, held);
    Time::SetScale(1);
    Game.RunFor(1);
    EXPECT_NEAR(LiveRows(*list, Directions[0])[0].first, 25, 0.5f);
}

TEST_F(ListsTest, FollowsTheWheelOfTheMouse) {
    Pointers::Current().Move(0, Window.Center());
    for (const Direction& direction : Directions) {
        SCOPED_TRACE(direction.Name);
        const Ref<RowSource> source = Make<RowSource>(100, direction.Flow.Y != 0);
        const Ref<UIDynamicScrollView> list = NewList(direction, source);
        const auto startOf = [&](int row) { return LiveRows(*list, direction)[row].first; };
        const Vector2 onwards{0,
                              direction.Flow.Y - direction.Flow.X};    // sideways lists too: most wheels have one axis
        const float first = startOf(0), before = startOf(4);
        Engine::TurnWheel(onwards);
        Game.RunFor(1);
        EXPECT_NEAR(startOf(4), before - 240, 2);
        for (int notch = 0; notch < 5; ++notch) Engine::TurnWheel(-onwards);
        Game.RunFor(1);
        EXPECT_NEAR(startOf(0), first, 1);    // no further than to its end
        list->Host().DestroyNow();
    }
}

TEST_F(ListsTest, CodeScrollsToARowAndBackToASavedPlace) {
    const Ref<RowSource> source = Make<RowSource>(300, true);
    const Ref<UIDynamicScrollView> list = NewList(Directions[0], source);
    list->ScrollToIndex(120, true);
    ASSERT_TRUE(Game.RunUntil([&] { return list->GetCellForIndex(120) != nullptr; }, 5));
    Game.RunFor(1);
    EXPECT_NEAR(LiveRows(*list, Directions[0])[120].first, 0, 1.01f);    // whole units only

    const UISystem::UIDynamicScrollState place = list->GetScrollState();
    const auto rows = LiveRows(*list, Directions[0]);
    list->ScrollToIndexWithOffset(200, {0, 100}, false);
    EXPECT_NEAR(LiveRows(*list, Directions[0])[200].first, -100, 0.1f);
    list->ApplyScrollState(place);
    EXPECT_EQ(list->Index(), place.Index);
    EXPECT_NEAR(LiveRows(*list, Directions[0])[120].first, rows.at(120).first, 0.1f);
}

TEST_F(ListsTest, ANewRowMovesNothingThatIsShown) {
    const Ref<RowSource> source = Make<RowSource>(100, true);
    source->SameSize = {80, 60};
    const Ref<UIDynamicScrollView> list = NewList(Directions[0], source);
    list->ScrollToIndex(50, false);
    const struct {
        const char* Name;
        int At, Row, RowAfter;
    } cases[] = {{"far above", 3, 55, 56}, {"in the window", 60, 55, 55}, {"far below", 100, 55, 55}};
    for (const auto& c : cases) {
        const float before = LiveRows(*list, Directions[0])[c.Row].first;
        ++source->Count;
        list->InsertCell(c.At);
        list->ReloadData();    // rows are told their new numbers
        EXPECT_NEAR(LiveRows(*list, Directions[0])[c.RowAfter].first, before, 0.1f) << c.Name;
    }
    list->ScrollToIndex(1000, false);
    EXPECT_TRUE(list->GetCellForIndex(102));

    // Rows that have moved on get their own templates.
    source->HasOddKind = true;
    list->ResetScroll();
    ++source->Count;
    list->InsertCell(3);
    for (int row = 0; row < 8; ++row) {
        const std::string& name = list->GetCellForIndex(row)->Host().Name();
        EXPECT_EQ(name.find("[Cells/Odd]") != std::string::npos, row % 2 == 1) << row;
        EXPECT_EQ(list->GetCellForIndex(row).As<RowCell>()->Row, row);
    }

    // At its start the list glides on to show what is new.
    list->ScrollToIndex(0, false);
    ++source->Count;
    list->InsertCell(0);
    Game.RunFor(2);
    EXPECT_GE(LiveRows(*list, Directions[0])[0].first, 0);
}

TEST_F(ListsTest, PagesComeToRestInTheMiddle) {
    for (const Direction& direction : {Directions[2], Directions[0]}) {
        SCOPED_TRACE(direction.Name);
        const Ref<RowSource> source = Make<RowSource>(5, true);
        source->SameSize = {300, 300};
        const Ref<UIDynamicScrollView> list =
            NewList<UIDynamicScrollView>(direction, source, [](UIDynamicScrollView& made) {
                made.CellSnapping = true;
                made.LeftTopPadding = made.RightBottomPadding = {};
            });
        const auto offMiddle = [&](int page) {
            return (Rectangle::On(list->GetCellForIndex(page)->Host())->WorldArea().Center() - Window.Center())
                .Length();
        };
        EXPECT_LT(offMiddle(0), 0.5f);

        Vector2 finger = Window.Center();
        Pointers::Current().Down(0, finger);
        for (int i = 0; i < 10; ++i) {
            finger -= direction.Flow * 20;
            Pointers::Current().Move(0, finger);
            Game.RunFrame();
        }
        const Ref<RowCell> next = list->GetCellForIndex(1).As<RowCell>();
        EXPECT_NEAR(next->PagesAway, 1 - 200 / 310.0f, 0.1f);
        Pointers::Current().Up(0, finger);
        Game.RunFor(1.5f);
        EXPECT_GE(list->CurrentPageIndex(), 1);
        EXPECT_LT(offMiddle(list->CurrentPageIndex()), 1);
        list->ScrollToIndex(4, false);
        EXPECT_EQ(list->CurrentPageIndex(), 4);
        EXPECT_LT(offMiddle(4), 0.5f);
        list->Host().DestroyNow();
    }
}

TEST_F(ListsTest, AGridFillsItsLines) {
    const Ref<RowSource> source = Make<RowSource>(1001, true);
    source->SameSize = {100, 70};
    const Ref<UIDynamicGridView> grid =
        NewList<UIDynamicGridView>(Directions[0], source, [](UIDynamicGridView& made) { made.GridSize = 3; });
    const auto at = [&](int index) { return Rectangle::On(grid->GetCellForIndex(index)->Host())->WorldArea(); };
    EXPECT_EQ(at(0).Min.Y, at(2).Min.Y);
    EXPECT_EQ(at(1).Min.X - at(0).Max.X, 10);
    EXPECT_EQ(at(0).Min.Y - at(3).Max.Y, 10);
    EXPECT_NEAR((at(1).Center().X - Window.Min.X), 200 - 2.5f, 0.1f);    // between paddings of 15 and 20

    grid->ScrollToIndex(500, false);
    EXPECT_EQ(at(500).Max.Y, Window.Max.Y);
    EXPECT_EQ(at(500).Min.Y, at(499).Min.Y);
    grid->ScrollToIndex(1000, false);
    EXPECT_NEAR(at(1000).Min.Y, Window.Min.Y + 30, 0.1f);
}

TEST_F(ListsTest, APoolGivesBackWhatItGot) {
    ResourceSystemScrollPool& pool = ResourceSystemScrollPool::InstanceForCurrentScene();
    const Ref<SceneObject> first = pool.Spawn("Cells/Row"), second = pool.Spawn("Cells/Row");
    EXPECT_NE(first, second);
    pool.Despawn(first);
    pool.Despawn(first);    // refused
    EXPECT_EQ(pool.Spawn("Cells/Row"), first);
    EXPECT_NE(pool.Spawn("Cells/Row"), first);
    EXPECT_EQ(pool.Spawn("Cells/Missing"), nullptr);
    EXPECT_EQ(UIScrollViewInternalPool::StripPath("Assets/Resources/Folder/Name.ext"), "Folder/Name");
}

}    // namespace
