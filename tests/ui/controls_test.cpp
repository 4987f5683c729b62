#include "ui/framework/controls/animated_progress_machine.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/controls/button_animator.h"
#include "ui/framework/controls/button_linked_objects.h"
#include "ui/framework/controls/progress_bar_view.h"
#include "ui/framework/controls/tab_holder.h"
#include "ui/kit/face_button.h"
#include "ui/kit/pieces.h"
#include "ui/ui_test.h"

namespace {

struct ControlsTest : UiTest {
    Ref<UIButton> NewButton(Vector2 corner, SceneObject* parent = nullptr) {
        const Ref<SceneObject> object =
            NewArea("button", parent ? parent : Panel.Get(), Rect::FromSize(corner, {100, 100}));
        object->Add<Image>()->SetHitTarget(true);
        SceneObject::Create("text", object.Get())->Add<Label>();
        return object->Add<UIButton>();
    }
};

struct ButtonEar : Object {
    std::string Heard;
    explicit ButtonEar(UIButton& button) {
        button.Command().OnSelect().Attach(Bind<&ButtonEar::Down>(this));
        button.Command().OnDeselect().Attach(Bind<&ButtonEar::Up>(this));
        button.Command().OnClick().Attach(Bind<&ButtonEar::Click>(this));
        button.OnHowerChanged().Append(Bind<&ButtonEar::Hower>(this));
    }
    void Down(UIButton&) { Heard += "select "; }
    void Up(UIButton&) { Heard += "deselect "; }
    void Click(UIButton&) { Heard += "click "; }
    void Hower(UIButton&, bool isIn) { Heard += isIn ? "in " : "out "; }
};

TEST_F(ControlsTest, APressIsFollowedInAndOut) {
    const Ref<UIButton> button = NewButton({0, 0});
    const Ref<ButtonEar> ear = Make<ButtonEar>(*button);
    const struct {
        const char* Name;
        std::vector<Vector2> Way;
        const char* Heard;
    } cases[] = {{"tap", {{50, 50}}, "select deselect click "},
                 {"let go outside", {{50, 50}, {150, 50}}, "select out deselect "},
                 {"leave and come back", {{50, 50}, {150, 50}, {60, 50}}, "select out in deselect click "}};
    for (const auto& c : cases) {
        ear->Heard.clear();
        Pointers::Current().Down(0, c.Way.front());
        for (const Vector2 place : c.Way) Pointers::Current().Move(0, place);
        Pointers::Current().Up(0, c.Way.back());
        EXPECT_EQ(ear->Heard, c.Heard) << c.Name;
    }
    ear->Heard.clear();
    button->SetEnable(false);
    Pointers::Current().Tap({50, 50});
    EXPECT_EQ(ear->Heard, "");
    button->SetEnable(true);
    button->SetState(ButtonState::Locked);    // a look, no lock
    Pointers::Current().Tap({50, 50});
    EXPECT_EQ(ear->Heard, "select deselect click ");
}

/// The wheel's free spin is over, and the paid one comes where the prize was tapped away.
TEST_F(ControlsTest, APriceTakesNoTapThatWasMeantForWhatStoodThere) {
    const Ref<Kit::FaceButton> button = Kit::AddButton(*Panel, {200, 200, 400, 160}, Kit::Gold, "15");
    const Ref<ButtonEar> ear = Make<ButtonEar>(*button);
    const Vector2 place = Engine::Rectangle::On(button->Host())->WorldCenter().XY();
    const auto takesTapAfter = [&](float pause) {
        Game.RunFor(pause);
        ear->Heard.clear();
        Pointers::Current().Tap(place);
        return ear->Heard.ends_with("click ");
    };
    EXPECT_TRUE(takesTapAfter(0) && takesTapAfter(0.3f)) << "it costs nothing";
    button->SetPaying();
    for (int tap = 0; tap < 5; ++tap) EXPECT_FALSE(takesTapAfter(0.3f)) << tap;
    EXPECT_TRUE(takesTapAfter(1.1f));
    EXPECT_TRUE(takesTapAfter(0.3f)) << "who has paid may want another";

    button->Host().SetActive(false);
    Game.RunFor(0.3f);
    Pointers::Current().Tap(place);
    button->Host().SetActive(true);
    EXPECT_FALSE(takesTapAfter(0.3f));
    Pointers::Current().Tap({10, 10});
    EXPECT_TRUE(takesTapAfter(0.3f)) << "the finger has been elsewhere";
}

TEST_F(ControlsTest, StylesPaintAndGiveTheOwnColoursBack) {
    const Ref<UIButton> button = NewButton({0, 0});
    const Ref<Image> image = button->Host().Find<Image>();
    const Ref<Label> label = button->Host().FindBelow<Label>();
    const Ref<UIButtonStyle> style = Make<UIButtonStyle>();
    style->Pressed = {Color{0.5f, 0.5f, 0.5f, 1}, Color{1, 0, 0, 1}};
    style->Selected.Image = Color{0, 1, 0, 1};
    button->SetStyle(style);
    const Color blue{0, 0, 1, 1}, grey{0.5f, 0.5f, 0.5f, 1};
    image->SetTint(blue);
    label->SetTint(grey);

    Pointers::Current().Down(0, {50, 50});
    EXPECT_EQ(image->Tint(), grey);
    EXPECT_EQ(label->Tint(), (Color{0.5f, 0, 0, 1}));    // a text colour is always mixed with the own one
    Pointers::Current().Up(0, {50, 50});
    EXPECT_EQ(image->Tint(), blue);
    EXPECT_EQ(label->Tint(), grey);

    button->MixColors = true;
    Pointers::Current().Down(0, {50, 50});
    EXPECT_EQ(image->Tint(), (Color{0, 0, 0.5f, 1}));
    Pointers::Current().Up(0, {50, 50});
    button->SetState(ButtonState::Selected);
    EXPECT_EQ(label->Tint(), (Color{0, 0.5f, 0, 1}));    // no text colour: the picture's
    button->Host().SetActive(false);
    EXPECT_EQ(image->Tint(), blue);

    button->Host().SetActive(true);
    button->SwitchGrayscale(true);
    EXPECT_EQ(image->Look()->GetFloat("_GrayscaleAmount"), 1);
}

TEST_F(ControlsTest, LinkedObjectsFollowTheState) {
    const Ref<UIButton> button = NewButton({0, 0});
    const auto link = [&](const char* name, bool onlyOnSelect, ButtonState states) {
        const Ref<SceneObject> object = NewArea(name, &button->Host(), {});
        button->LinkedObjects.push_back(object->Add<UIButtonLinkedObject>([&](UIButtonLinkedObject& linked) {
            linked.ShowOnlyOnSelect = onlyOnSelect;
            linked.ShowInStates = states;
        }));
        return object;
    };
    const Ref<SceneObject> selected = link("selected", true, ButtonState::None);
    const Ref<SceneObject> listed = link("listed", true, ButtonState::Pressed | ButtonState::Selected);
    const auto seen = [&] { return std::pair(selected->IsActiveSelf(), listed->IsActiveSelf()); };

    button->SetState(ButtonState::Normal);
    EXPECT_EQ(seen(), std::pair(false, false));
    button->OnPress();
    EXPECT_EQ(seen(), std::pair(false, true));
    button->OnReturnToNormalFromPressed();
    EXPECT_EQ(seen(), std::pair(false, false));
    button->SetState(ButtonState::Selected);
    EXPECT_EQ(seen(), std::pair(true, true));
}

TEST_F(ControlsTest, AButtonShrinksUnderTheFingerAndComesBack) {
    const Ref<UIButton> button = NewButton({0, 0});
    const Ref<UIButtonStyle> style = Make<UIButtonStyle>();
    style->PressedScale = {0.5f, 0.5f, 1};
    button->SetStyle(style);
    button->Host().Add<UIButtonAnimator>();
    const auto width = [&] { return button->Host().LocalScale().X; };

    Pointers::Current().Down(0, {20, 20});
    Game.RunFor(0.2f);
    EXPECT_FLOAT_EQ(width(), 0.5f);
    Pointers::Current().Up(0, {20, 20});
    float most = 0;
    for (int i = 0; i < 12; ++i) {
        Game.RunFrame(0.01f);
        most = std::max(most, width());
    }
    EXPECT_GT(most, 1.3f);    // it bounces
    EXPECT_FLOAT_EQ(width(), 1);
}

TEST_F(ControlsTest, OneTabIsSelected) {
    const Ref<SceneObject> object = NewArea("tabs", Panel.Get(), {});
    std::vector<Ref<UIButton>> tabs;
    std::vector<Ref<SceneObject>> contents{NewArea("a", object.Get(), {}), NewArea("b", object.Get(), {})};
    for (int i = 0; i < 3; ++i) tabs.push_back(NewButton({i * 100.0f, 0}, object.Get()));
    const Ref<UITabHolder> holder = object->Add<UITabHolder>([&](UITabHolder& made) {
        made.Tabs.assign(tabs.begin(), tabs.end());
        made.Contents.assign(contents.begin(), contents.end());
    });
    int clicked = -1;
    holder->OnTabClicked.Append(Bind([&clicked](int index) { clicked = index; }));
    EXPECT_TRUE(contents[0]->IsActive() && !contents[1]->IsActive());

    Pointers::Current().Tap(Rectangle::On(tabs[1]->Host())->WorldCenter().XY());
    EXPECT_EQ(clicked, 1);
    EXPECT_TRUE(!contents[0]->IsActive() && contents[1]->IsActive());
    EXPECT_FALSE(tabs[1]->Enable());
    clicked = -1;
    holder->SwitchToTab(2);
    holder->SwitchToTab(3);
    EXPECT_EQ(holder->SelectedTabIndex, 2);
    EXPECT_EQ(clicked, -1);
    EXPECT_FALSE(contents[0]->IsActive() || contents[1]->IsActive());
}

struct BarTest : ControlsTest {
    Ref<UIProgressBarView> NewBar() {
        const Ref<SceneObject> object = NewArea("bar", Panel.Get(), Rect::FromSize({}, {100, 20}));
        const Ref<UIProgressBarView> bar = object->Add<UIProgressBarView>();
        bar->Img = Rectangle::Create("fill", object.Get())->Host().Add<Image>();
        bar->LblProgressText = Rectangle::Create("text", object.Get())->Host().Add<Label>();
        return bar;
    }
};

TEST_F(BarTest, TitlesAndRatios) {
    const Ref<UIProgressBarView> bar = NewBar();
    const Ref<UIProgressBarExtention> values = bar->Extension();
    using Title = UISystem::ProgressBarTitleType;
    const struct {
        float Value, Most;
        Title Kind;
        const char* Written;
        float Shown;
    } cases[] = {{2.5f, 10, Title::Value, "3/10", 0.25f},
                 {15, 10, Title::Value, "15/10", 1},
                 {0.25f, 1, Title::Percent, "25%", 0.25f},
                 {3, 0, Title::Percent, "100%", 1}};    // full, and it says so
    values->SetPercentMaxModifier(100);
    for (const auto& c : cases) {
        values->SetTitleType(c.Kind);
        values->SetMaxValue(c.Most);
        values->SetCurrentValue(c.Value);
        EXPECT_EQ(bar->LblProgressText->Written(), c.Written);
        EXPECT_EQ(bar->Progress(), c.Shown);
        EXPECT_EQ(bar->Img->FillAmount(), c.Shown);
    }
    bar->Type = UISystem::ProgressBarType::Sliced;
    bar->ProgressOffsetLeftRight = {0.1f, 0.05f};
    bar->SetProgress(0);
    EXPECT_FLOAT_EQ(bar->Img->Area().AnchorMax().X, 0.15f);
    bar->SetProgress(1);
    EXPECT_FLOAT_EQ(bar->Img->Area().AnchorMax().X, 1);
}

TEST_F(BarTest, AValueRunsToItsTargetAndThenCalls) {
    const Ref<UIProgressBarExtention> values = NewBar()->Extension();
    values->SetMaxValue(5);
    values->SetCurrentValue(2);
    values->AnimationType = UISystem::ProgressBarAnimationType::ConstantTime;
    values->AnimationTime = 0.5f;
    int calls = 0;
    const Callback<> count = Bind([&calls] { ++calls; });
    values->RunAnimatedProgress(8, count);
    Game.RunFor(0.25f, 0.05f);
    EXPECT_GT(values->CurrentValue(), 2.5f);
    EXPECT_LT(values->CurrentValue(), 4.5f);
    EXPECT_EQ(calls, 0);
    Game.RunFor(0.5f, 0.05f);
    EXPECT_EQ(values->CurrentValue(), 5);    // not beyond what fits
    EXPECT_EQ(calls, 1);

    // Called back on its way, it turns round where it is.
    values->RunAnimatedProgress(1, count);
    Game.RunFor(0.25f, 0.05f);
    const float turned = values->CurrentValue();
    values->RunAnimatedProgress(5, count);
    Game.RunFrame(0.05f);
    EXPECT_EQ(values->CurrentValue(), turned);
    Game.RunFor(1, 0.05f);
    EXPECT_EQ(values->CurrentValue(), 5);
    EXPECT_EQ(calls, 2);

    values->RunAnimatedProgress(1, count);
    values->Hide();
    Game.RunFor(1, 0.05f);
    EXPECT_EQ(values->CurrentValue(), 5);
    EXPECT_EQ(calls, 2);
}

TEST_F(BarTest, AMachinePlaysItsQueuesSideBySide) {
    using namespace UISystem;
    const Ref<AnimatedProgressMachine> machine = Make<AnimatedProgressMachine>();
    std::string heard;
    const auto entry = [&](float seconds, const char* name) {
        const Ref<AnimatedProgressInfo> info = Make<AnimatedProgressInfo>();
        info->AnimationTime = seconds;
        info->StartStageInfo = Make<AnimationStageInfo>();
        info->StartStageInfo->CustomAction = Bind([&heard, name] { heard += name; });
        return info;
    };
    machine->OnAnimationComplete().Attach(Bind([&](int key) { heard += "end" + std::to_string(key) + " "; }));
    machine->AddInfo(0, entry(0.4f, "a "));
    machine->AddInfo(0, entry(0.4f, "b "));
    machine->AddInfo(1, entry(0.2f, "x "));
    EXPECT_TRUE(machine->IsRunning());
    Game.RunFor(0.5f, 0.1f);
    EXPECT_EQ(heard, "");    // not started

    machine->Start();
    Game.RunFor(1.5f, 0.1f);
    EXPECT_EQ(heard, "a x end1 b end0 ");
    EXPECT_FALSE(machine->IsRunning());

    // A stage that fails does not hold up its queue, and a reset from a handler waits for the pass to end.
    heard.clear();
    const Ref<AnimatedProgressInfo> failing = Make<AnimatedProgressInfo>();
    failing->StartStageInfo = Make<AnimationStageInfo>();
    failing->StartStageInfo->ExpAction = Make<AnimationProgressAction>();    // without a bar
    machine->AddInfo(0, failing);
    machine->AddInfo(0, entry(0.1f, "c "));
    machine->AddInfo(1, entry(5, "never ends "));
    machine->OnAnimationComplete().Attach(Bind(machine.Get(), [&machine](int) { machine->Reset(true); }));
    Game.RunFor(1, 0.1f);
    EXPECT_EQ(heard, "never ends c end0 ");
    EXPECT_FALSE(machine->IsRunning());
}

}    // namespace
