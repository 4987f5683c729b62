#include "engine/ui/interface.h"

#include <gtest/gtest.h>

#include "engine/scene/runtime.h"
#include "engine/ui/controls.h"
#include "engine/ui/font.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "engine/ui/pointers.h"

namespace {

/// A screen of 200 × 400 with one canvas on it, a unit a pixel.
struct InterfaceTest : testing::Test {
    InterfaceTest() {
        Interface::Current().SetScreenSize({200, 400});
        Root = NewCanvas("Root");
    }

    static Ref<SceneObject> NewCanvas(const char* name, SceneObject* parent = nullptr) {
        const Ref<SceneObject> object = SceneObject::Create(name, parent);
        Rectangle::On(*object)->Stretch();
        object->Add<Canvas>();
        return object;
    }
    /// A plain area, measured from the parent's lower left corner.
    static Ref<SceneObject> NewArea(const char* name, SceneObject* parent, Rect area, bool isHitTarget = true) {
        const Ref<SceneObject> object = SceneObject::Create(name, parent);
        Rectangle::On(*object)->Place({0, 0}, area.Min, area.Size());
        object->Add<Image>()->SetHitTarget(isHitTarget);
        return object;
    }
    static std::string NamesAt(Vector2 point) {
        std::string names;
        for (SceneObject* object : Interface::Current().HitsAt(point)) names += object->Name() + " ";
        return names;
    }

    Runtime Game;
    Ref<SceneObject> Root;
};

TEST_F(InterfaceTest, ARectangleFollowsItsParentInTheSameCall) {
    const Ref<SceneObject> frame = NewArea("frame", Root.Get(), Rect::FromSize({20, 40}, {100, 200}));
    const Ref<Rectangle> child = Rectangle::Create("child", frame.Get());
    child->Stretch(10, 20, 30, 40);
    int resized = 0;
    child->OnResized().Append(Bind([&resized] { ++resized; }));
    EXPECT_EQ(child->WorldArea(), (Rect{{30, 60}, {90, 200}}));
    EXPECT_EQ(child->OffsetMin(), (Vector2{10, 20}));
    EXPECT_EQ(child->OffsetMax(), (Vector2{-30, -40}));

    frame->Find<Rectangle>()->SetSizeDelta({200, 200});
    EXPECT_EQ(child->WorldArea(), (Rect{{30, 60}, {190, 200}}));
    EXPECT_EQ(resized, 1);

    frame->SetLocalScale(0.5f);
    EXPECT_EQ(child->WorldArea(), (Rect{{25, 50}, {105, 120}}));

    // Moving it through the scene object moves the stored position; a new pivot keeps what is stored.
    frame->SetLocalScale(1);
    child->Host().SetPosition({0, 0, 0});
    EXPECT_EQ(child->WorldCorners()[0].XY(), (Vector2{-80, -70}));
    const Vector2 position = child->AnchoredPosition();
    child->SetPivot({0, 0});
    EXPECT_EQ(child->AnchoredPosition(), position);
}

TEST_F(InterfaceTest, AScreenIsMeasuredInUnitsOfTheReference) {
    Root->Add<CanvasScaler>()->SetReferenceResolution({100, 100});
    const struct {
        Vector2 Screen, Units;
    } cases[] = {{{400, 200}, {200, 100}}, {{200, 800}, {50, 200}}, {{300, 300}, {100, 100}}};
    for (const auto& c : cases) {
        Interface::Current().SetScreenSize(c.Screen);
        const Vector2 size = Root->Find<Rectangle>()->Size(), covered = Root->Find<Rectangle>()->WorldArea().Size();
        EXPECT_LT((size - c.Units).Length(), 0.001f) << size;
        EXPECT_LT((covered - c.Screen).Length(), 0.001f) << covered;
    }
}

TEST_F(InterfaceTest, FingersFindWhatIsDrawnOnTop) {
    const Rect all = Rect::FromSize({0, 0}, {100, 100});
    NewArea("below", Root.Get(), all);
    const Ref<SceneObject> window = NewCanvas("window", Root.Get());
    NewArea("a", window.Get(), all)->Find<Image>()->SetAlpha(0);
    const Ref<SceneObject> b = NewArea("b", window.Get(), all);
    NewArea("inner", b.Get(), all);
    NewArea("above", Root.Get(), all);
    EXPECT_EQ(NamesAt({50, 50}), "above inner b a below ");

    window->Find<Canvas>()->SetOverridesSorting(true);
    window->Find<Canvas>()->SetSortingLayer(Engine::SortingLayers::UI);
    EXPECT_EQ(NamesAt({50, 50}), "inner b a above below ");
    b->SetSiblingIndex(0);
    EXPECT_EQ(NamesAt({50, 50}), "a inner b above below ");

    b->Add<Clip>();
    Rectangle::On(*b)->SetSizeDelta({40, 40});
    EXPECT_EQ(NamesAt({50, 50}), "a above below ");
    window->Find<Canvas>()->SetSortingLayer(Engine::SortingLayers::Hidden);
    EXPECT_EQ(NamesAt({20, 20}), "above below ");
    Root->SetLocalScale(0.0001f);
    EXPECT_EQ(NamesAt({20, 20}), "");
}

/// Writes down the pointer events that reach its object.
struct Ear : Component,
             Engine::TakesPointerEnter,
             Engine::TakesPointerExit,
             Engine::TakesPointerDown,
             Engine::TakesPointerUp,
             Engine::TakesPointerClick {
    std::string* Heard = nullptr;

    void Hear(const char* what) { *Heard += Host().Name() + what + " "; }
    void OnPointerEnter(PointerEvent&) override { Hear("+"); }
    void OnPointerExit(PointerEvent&) override { Hear("-"); }
    void OnPointerDown(PointerEvent&) override { Hear(".down"); }
    void OnPointerUp(PointerEvent&) override { Hear(".up"); }
    void OnPointerClick(PointerEvent&) override { Hear(".click"); }
};
struct DragEar : Component, Engine::TakesBeginDrag, Engine::TakesDrag, Engine::TakesEndDrag {
    std::string* Heard = nullptr;

    void Hear(const char* what) { *Heard += Host().Name() + what + " "; }
    void OnBeginDrag(PointerEvent&) override { Hear(".begin"); }
    void OnDrag(PointerEvent&) override { Hear(".drag"); }
    void OnEndDrag(PointerEvent&) override { Hear(".end"); }
};

TEST_F(InterfaceTest, AFingerPressesClicksAndDrags) {
    std::string heard;
    const Ref<SceneObject> list = NewArea("list", Root.Get(), Rect::FromSize({0, 0}, {200, 200}));
    list->Add<DragEar>()->Heard = &heard;
    const Ref<SceneObject> button = NewArea("button", list.Get(), Rect::FromSize({0, 0}, {100, 100}));
    button->Add<Ear>()->Heard = &heard;
    NewArea("label", button.Get(), Rect::FromSize({0, 0}, {50, 50}));

    const struct {
        const char* Name;
        std::vector<Vector2> Way;    // down, moves, up
        const char* Heard;
    } cases[] = {
        {"a tap", {{20, 20}, {20, 20}}, "button+ button.down button.up button.click button- "},
        {"onto its own label", {{55, 20}, {49, 20}, {49, 20}}, "button+ button.down button.up button.click button- "},
        {"a drag takes the press away",
         {{20, 20}, {20, 50}, {20, 60}, {20, 60}},
         "button+ button.down list.begin button.up list.drag list.drag list.end button- "},
        {"let go outside", {{95, 20}, {101, 20}, {101, 20}}, "button+ button.down button- button.up "},
        {"beside it", {{150, 20}, {150, 20}}, ""},
    };
    Pointers& pointers = Pointers::Current();
    for (const auto& c : cases) {
        heard.clear();
        pointers.Down(0, c.Way.front());
        for (std::size_t i = 1; i + 1 < c.Way.size(); ++i) pointers.Move(0, c.Way[i]);
        pointers.Up(0, c.Way.back());
        EXPECT_EQ(heard, c.Heard) << c.Name;
    }

    // A locked control lets nothing through to what lies behind it.
    button->Add<PressControl>()->SetInteractable(false);
    heard.clear();
    int clicks = 0;
    button->Find<PressControl>()->OnClick().Append(Bind([&clicks] { ++clicks; }));
    pointers.Tap({20, 20});
    button->Find<PressControl>()->SetInteractable(true);
    pointers.Tap({20, 20});
    EXPECT_EQ(clicks, 1);
}

TEST_F(InterfaceTest, LettersJoinChangePlacesAndRunFromRightToLeft) {
    const auto draw = [](const char* text) { return Engine::LayOutText(text, {}, 0).Letters; };
    const int ka = draw("क")[0].Shape;
    const auto ki = draw("कि");
    ASSERT_EQ(ki.size(), 2u);
    EXPECT_EQ(ki[1].Shape, ka) << "the sign after it is drawn before it";
    EXPECT_LT(ki[0].Pen.X, ki[1].Pen.X);
    ASSERT_EQ(draw("क्ष").size(), 1u);
    EXPECT_NE(draw("क्ष")[0].Shape, ka);
    EXPECT_EQ(draw("سلام").size(), 3u) << "lam and alef are one letter";
    EXPECT_NE(draw("بيت").back().Shape, draw("ب")[0].Shape) << "it joins the next one";

    const struct {
        const char *Written, *Drawn;    // without blanks
    } cases[] = {
        {"אבג דה!", "!הדגבא"},
        {"גד 12 אב", "בא12דג"},
        {"Beat אב גד now!", "Beatדגבאnow!"},
        {"אב\nגד", "באדג"},    // line by line
    };
    for (const auto& c : cases) {
        std::u32string drawn;
        for (const Engine::PlacedLetter& letter : draw(c.Written)) drawn += letter.Letter;
        EXPECT_EQ(Engine::EncodeUtf8(drawn), c.Drawn) << c.Written;
    }
}

TEST_F(InterfaceTest, TextIsMeasuredAsItIsDrawn) {
    using Engine::LayOutText;
    const Engine::TextStyle style{.Size = 20};
    const Vector2 one = LayOutText("Strike", style, 0).Size;
    EXPECT_GT(one.X, 40);
    EXPECT_EQ(LayOutText("Strike", style, one.X).LineCount, 1);
    EXPECT_EQ(LayOutText("Strike Strike", style, one.X).LineCount, 2);
    EXPECT_FLOAT_EQ(LayOutText("Strike\nStrike", style, 0).Size.Y, one.Y * 2);
    EXPECT_FLOAT_EQ(LayOutText("<b><color=#ff0000>Strike</color></b>", {.Size = 20, .IsBold = true}, 0).Size.X,
                    LayOutText("Strike", {.Size = 20, .IsBold = true}, 0).Size.X);
    EXPECT_GT(LayOutText("Strike < 10 <3>", style, 0).Letters.size(), 10u);    // no tags of ours
    EXPECT_EQ(LayOutText("<size=40>Ж</size>ж", style, 0).Letters[0].Size, 40);
    EXPECT_EQ(LayOutText("", style, 0).Size, Vector2::Zero());
    EXPECT_EQ(LayOutText("Unbreakable", style, 30).Letters.size(), 11u);

    const Ref<SceneObject> object = NewArea("text", Root.Get(), Rect::FromSize({50, 50}, {100, 40}), false);
    object->Find<Image>()->DestroyNow();
    const Ref<Label> label = object->Add<Label>();
    label->SetText("Strike");
    label->SetSize(20);
    PaintList list;
    Interface::Current().Paint(list);
    ASSERT_EQ(list.Vertices.size(), 6u * 4);
    Vector2 least{1000, 1000}, most;
    for (const auto& vertex : list.Vertices) {
        least = {std::min(least.X, vertex.Position.X), std::min(least.Y, vertex.Position.Y)};
        most = {std::max(most.X, vertex.Position.X), std::max(most.Y, vertex.Position.Y)};
    }
    EXPECT_NEAR(most.X - least.X, one.X, 3);
    EXPECT_TRUE((Rect{{50, 50}, {150, 90}}.Contains(least) && Rect{{50, 50}, {150, 90}}.Contains(most)));

    label->SetText("Unbreakableness");
    label->SetSize(17);
    label->SetLeastSize(10);
    const auto& letters = label->LaidOut().Letters;
    EXPECT_EQ(letters.front().Pen.Y, letters.back().Pen.Y) << "a word is made smaller before it breaks";

    label->SetText("Żółwżółwżółwżółwżółwżółw");
    label->SetCutsEnd(true);
    EXPECT_EQ(label->LaidOut().LineCount, 1);
    EXPECT_EQ(letters.back().Letter, U'…');
    EXPECT_GT(label->LaidOut().Size.X, 80) << "no more is left out than must be";
}

TEST_F(InterfaceTest, RowsAndColumnsPlaceWhatIsSwitchedOn) {
    const Ref<SceneObject> column = NewArea("column", Root.Get(), Rect::FromSize({0, 0}, {100, 300}), false);
    const Ref<Engine::Stack> stack = column->Add<Engine::Stack>();
    stack->Inner = {.Left = 5, .Right = 5, .Top = 10, .Bottom = 0};
    stack->Spacing = 10;
    stack->Align = {0.5f, 1};
    column->Add<Engine::FitToContent>();

    std::vector<Ref<SceneObject>> parts;
    for (const char* name : {"a", "b", "c"}) {
        parts.push_back(NewArea(name, column.Get(), {}));
        parts.back()->Add<Engine::LayoutElement>()->Wanted = {20, 30};
    }
    Game.RunFrame();
    EXPECT_EQ(Rectangle::On(*column)->Height(), 10 + 3 * 30 + 2 * 10);
    EXPECT_EQ(Rectangle::On(*parts[2])->WorldArea(), (Rect{{5, 0}, {95, 30}}));

    parts[1]->SetActive(false);
    Game.RunFrame();
    EXPECT_EQ(Rectangle::On(*column)->Height(), 10 + 2 * 30 + 10);
    EXPECT_EQ(Rectangle::On(*parts[2])->WorldArea(), (Rect{{5, 0}, {95, 30}}));

    stack->Along = Engine::Stack::Axis::Row;
    stack->Wraps = true;
    stack->StretchesAcross = false;
    parts[1]->SetActive(true);
    Engine::Layouts::Rebuild(*Rectangle::On(*column));
    EXPECT_EQ(Rectangle::On(*column)->Height(), 10 + 30);
    Rectangle::On(*column)->SetWidth(60);
    Game.RunFrame();
    EXPECT_EQ(Rectangle::On(*column)->Height(), 10 + 30 + 10 + 30);    // the third goes on below
}

TEST_F(InterfaceTest, ALineIsTypedIn) {
    const Ref<SceneObject> object = NewArea("name", Root.Get(), Rect::FromSize({0, 0}, {100, 40}));
    const Ref<TextInput> input = object->Add<TextInput>();
    input->SetCharacterLimit(5);
    std::string submitted;
    input->OnSubmitted().Append(Bind([&submitted](const std::string& text) { submitted = text; }));

    Pointers::Current().Tap({50, 20});
    ASSERT_EQ(TextInput::Editing(), input.Get());
    TextInput::Editing()->Type("Ёжик!!\n");
    TextInput::Editing()->EraseLast();
    TextInput::Editing()->Submit();
    EXPECT_EQ(submitted, "Ёжик");
    EXPECT_EQ(TextInput::Editing(), nullptr);

    // A tap elsewhere ends it before what is tapped hears of it, and no tag is read into what was typed.
    const Ref<Label> label = Rectangle::Create("typed", object.Get())->Host().Add<Label>();
    input->SetLabels(label, nullptr);
    Pointers::Current().Tap({50, 20});
    Pointers::Current().Tap({50, 20});
    ASSERT_EQ(TextInput::Editing(), input.Get());
    input->SetText("<b>");
    std::string ended;
    input->OnEditingEnded().Append(Bind([&ended](const std::string& text) { ended = text; }));
    Pointers::Current().Down(0, {150, 300});
    EXPECT_EQ(ended, "<b>");
    PaintList list;
    Interface::Current().Paint(list);
    EXPECT_EQ(list.Vertices.size(), (1u + 3) * 4);
}

}    // namespace
