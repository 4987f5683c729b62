#include <cmath>
#include <random>

#include "ui/plain_windows.h"
#include "ui/ui_test.h"

namespace {

using namespace Plain;

/// Five pages side by side, each with a list of 200 rows that moves up and down.
struct PagesTest : UiTest {
    PagesTest() {
        Rectangle::Create("behind", Panel.Get())->Host().Add<Touchable>();    // gets the drags that nobody wants
        for (int i = 0; i < 5; ++i) {
            const PageWithList made = AddPageWithList(*Panel, *Source);
            Pages.push_back(made.Page);
            Lists.push_back(made.List);
            Lists.back()->ScrollToIndex(100, false);
        }
        Control->OnPageAnimationEnded.Append(Bind([this](int page) { Current = page; }));
        Control->Setup(Pages, 2);
        Run(0.1f);
    }

    void Run(float seconds) {
        for (float passed = 0; passed < seconds; passed += 1.0f / 60) {
            Game.RunFrame();
            Control->Update(1.0f / 60);
        }
    }
    float PageX() const { return Rectangle::On(Lists[2]->Host())->WorldCorners()[0].X; }
    /// A place of the shown list: which row, and where on the screen.
    float ListY(int page) const { return Lists[page]->GetScrollState().Offset.Y + float(Lists[page]->Index()) * 1000; }

    Ref<Rows> Source = Make<Rows>();
    std::vector<Ref<UISwipedPage>> Pages;
    std::vector<Ref<UIDynamicScrollView>> Lists;
    Ref<UISwipedPageControl> Control = Make<UISwipedPageControl>();
    int Current = -1;
};

TEST_F(PagesTest, ASwipeTurnsThePageWhenItIsLongOrFast) {
    const struct {
        const char* Name;
        int From;
        float Widths, Seconds;
        int To;
    } cases[] = {{"slow and short", 2, -0.4f, 1, 2},
                 {"fast and short", 2, -0.4f, 0.2f, 3},
                 {"long", 2, 0.6f, 1, 1},
                 {"beyond the last", 4, -0.8f, 0.3f, 4}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Name);
        Control->ScrollToPageIndex(c.From);
        Run(1);
        ASSERT_EQ(Current, c.From);
        const int frames = int(std::lround(c.Seconds * 60));
        const float reach = c.Widths * 1080, start = reach < 0 ? 1000.0f : 60.0f;
        Pointers::Current().Down(0, {start, 960});
        Pointers::Current().Move(0, {start + (reach < 0 ? -12 : 12), 960});    // begins the drag
        for (int i = 1; i <= frames; ++i) {
            Game.RunFrame();
            Pointers::Current().Move(0, {start + (reach < 0 ? -12 : 12) + reach * i / frames, 960});
        }
        if (c.From == 4) {
            EXPECT_NEAR(Rectangle::On(Lists[4]->Host())->WorldCorners()[0].X, reach * 0.3f, 1);
        }
        Pointers::Current().Up(0, {start + reach, 960});
        Run(1);
        EXPECT_EQ(Current, c.To);
        EXPECT_NEAR(Rectangle::On(Lists[c.To]->Host())->WorldCorners()[0].X, 0, 0.1f);
    }
}

TEST_F(PagesTest, NothingOfAQuickSwipeIsLostToASlowFrame) {
    Pointers::Current().Down(0, {1000, 960});
    Pointers::Current().Move(0, {500, 960});    // all of it within one frame
    Pointers::Current().Up(0, {500, 960});
    Run(1);
    EXPECT_EQ(Current, 3);
}

TEST_F(PagesTest, WhatIsDraggedStaysUnderTheFinger) {
    for (const Vector2 screen : {Vector2{540, 960}, Vector2{1440, 2960}}) {
        SCOPED_TRACE(screen.X);
        Interface::Current().SetScreenSize(screen);
        Run(0.1f);
        const Vector2 middle = screen / 2;
        const auto rowY = [list = Lists[2], index = Lists[2]->Index() + 1] {
            return Rectangle::On(list->GetCellForIndex(index)->Host())->WorldArea().Max.Y;
        };
        Pointers::Current().Down(0, middle);
        Pointers::Current().Move(0, middle + Vector2{0, 12});    // begins the drag
        const float row = rowY();
        Pointers::Current().Move(0, middle + Vector2{0, 42});
        EXPECT_NEAR(rowY(), row + 30, 0.1f);
        Pointers::Current().Up(0, middle);
        Run(1);

        Pointers::Current().Down(0, middle);
        Pointers::Current().Move(0, middle + Vector2{12, 0});
        const float page = PageX();
        Pointers::Current().Move(0, middle + Vector2{112, 0});
        EXPECT_NEAR(PageX(), page + 100, 0.1f);
        Pointers::Current().Move(0, middle + Vector2{12, 0});
        Pointers::Current().Up(0, middle);
        Run(1);
    }
}

TEST_F(PagesTest, ASwipeLetsAPulledListGlideBack) {
    Lists[2]->ScrollToIndex(0, false);
    const auto top = [this] { return Rectangle::On(Lists[2]->GetCellForIndex(0)->Host())->WorldArea().Max.Y; };
    const float rest = top();
    Pointers::Current().Down(0, {500, 1500});
    for (int i = 1; i <= 30; ++i) Pointers::Current().Move(0, {500, 1500 - i * 40.0f});
    Pointers::Current().Up(0, {500, 300});
    Run(0.05f);
    ASSERT_LT(top(), rest - 200);
    Pointers::Current().Down(0, {500, 900});
    for (int i = 1; i <= 5; ++i) Pointers::Current().Move(0, {500 + i * 20.0f, 900});
    Pointers::Current().Up(0, {600, 900});
    Run(1);
    EXPECT_NEAR(top(), rest, 1);
}

TEST_F(PagesTest, AListPulledThroughARowGlidesBackThoughASecondFingerTakesTheRow) {
    Lists[2]->ScrollToIndex(0, false);
    SceneObject& row = Rectangle::Create("row", &Lists[2]->DragArea->Host())->Host();    // moves sideways
    row.Add<Touchable>();
    row.Add<UIDragAreaView>()->AllowedDragDirection = UIDragAreaView::DragDirection::Horizontal;
    const auto top = [this] { return Rectangle::On(Lists[2]->GetCellForIndex(0)->Host())->WorldArea().Max.Y; };
    const float rest = top();
    Vector2 fingers[] = {{500, 1500}, {500, 900}};
    const auto drag = [&](int finger, Vector2 step) {
        Pointers::Current().Down(finger, fingers[finger]);
        for (int i = 0; i < 5; ++i) Pointers::Current().Move(finger, fingers[finger] += step);
    };
    drag(0, {0, -100});
    ASSERT_LT(top(), rest - 100);
    drag(1, {10, 0});
    for (const int finger : {0, 1}) Pointers::Current().Up(finger, fingers[finger]);
    Run(2);
    EXPECT_GT(top(), rest - 1);
}

TEST_F(PagesTest, TheWholeWayOfAFingerTellsWhatItMeans) {
    Pointers::Current().Down(0, {500, 900});
    for (const Vector2 place : {Vector2{504, 909}, {506, 910}, {540, 940}}) Pointers::Current().Move(0, place);
    EXPECT_EQ(PageX(), 0);    // upwards, though the step that began the drag went to the side
    Pointers::Current().Up(0, {540, 940});
}

TEST_F(PagesTest, AListFollowsItsFirstFinger) {
    const Ref<UIScrollViewCell> row = Lists[2]->GetCellForIndex(Lists[2]->Index() + 3);
    const auto rowY = [&row] { return Rectangle::On(row->Host())->WorldArea().Max.Y; };
    Vector2 fingers[] = {{300, 900}, {700, 400}};
    Pointers::Current().Down(0, fingers[0]);
    Pointers::Current().Move(0, fingers[0] += {0, 15});
    const float before = rowY();
    Pointers::Current().Down(1, fingers[1]);
    for (int i = 0; i < 5; ++i) {
        Pointers::Current().Move(0, fingers[0] += {0, 10});
        Pointers::Current().Move(1, fingers[1] += {0, 20});
    }
    EXPECT_NEAR(rowY(), before + 50, 0.1f);
    for (const int finger : {0, 1}) Pointers::Current().Up(finger, fingers[finger]);
}

TEST_F(PagesTest, ATouchThatMovesNothingLeavesThePagesOnTheirWay) {
    Control->ScrollToPageIndex(4);
    Run(0.1f);
    Pointers::Current().Down(0, {540, 1820});    // beside the list; upwards, so the page hands it on
    Pointers::Current().Move(0, {540, 1850});
    Pointers::Current().Up(0, {540, 1850});
    EXPECT_NE(Current, 4);
    Run(1);
    EXPECT_EQ(Current, 4);
}

TEST_F(PagesTest, EachDragMovesOnlyItsOwner) {
    std::minstd_rand chance(3);
    const auto draw = [&chance](int least, int most) { return least + int(chance() % (most - least + 1)); };
    for (int gesture = 0; gesture < 100; ++gesture) {
        SCOPED_TRACE(gesture);
        const int first = gesture % 5 * 2, second = first + 1;    // systems number fingers as they like
        const bool isSwipe = draw(0, 1) == 1;
        const bool hasSecondFinger = draw(0, 2) == 0;
        const bool isBesideList = draw(0, 3) == 0;
        const int page = Current;
        const float list = ListY(page), pageX = Rectangle::On(Lists[page]->Host())->WorldCorners()[0].X;
        Vector2 finger{540, isBesideList ? 1820.0f : 960.0f}, other{float(draw(100, 900)), float(draw(400, 1500))};
        const Vector2 step = isSwipe ? Vector2{float(draw(0, 1) * 2 - 1) * 30, float(draw(-9, 9))}
                                     : Vector2{float(draw(-9, 9)), float(draw(0, 1) * 2 - 1) * 30};
        Pointers::Current().Down(first, finger);
        if (hasSecondFinger) Pointers::Current().Down(second, other);
        for (int i = 0; i < 6; ++i) {
            Pointers::Current().Move(first, finger += step);
            if (hasSecondFinger) Pointers::Current().Move(second, other += step * 0.5f);
            Run(1.0f / 60);
        }
        const bool hasListMoved = std::abs(ListY(page) - list) > 0.01f;
        const bool hasPageMoved = std::abs(Rectangle::On(Lists[page]->Host())->WorldCorners()[0].X - pageX) > 0.01f;
        EXPECT_EQ(hasPageMoved, isSwipe);
        EXPECT_EQ(hasListMoved, !isSwipe && (!isBesideList || hasSecondFinger));
        Pointers::Current().Up(first, finger);
        if (hasSecondFinger) Pointers::Current().Up(second, other);
        Run(1.2f);
        ASSERT_NEAR(Rectangle::On(Lists[Current]->Host())->WorldCorners()[0].X, 0, 0.1f) << "the pages are stuck";
    }
}

}    // namespace
