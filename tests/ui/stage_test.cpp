#include "ui/kit/stage.h"
#include "ui/kit/movement.h"
#include "ui/kit/pieces.h"
#include "ui/ui_test.h"

namespace {

/// How high and how wide what is painted reaches, in pixels.
Rect PaintedArea() {
    PaintList list;
    Interface::Current().Paint(list);
    Rect area{list.Vertices.at(0).Position, list.Vertices[0].Position};
    for (const Engine::PaintVertex& vertex : list.Vertices) {
        area.Min = {std::min(area.Min.X, vertex.Position.X), std::min(area.Min.Y, vertex.Position.Y)};
        area.Max = {std::max(area.Max.X, vertex.Position.X), std::max(area.Max.Y, vertex.Position.Y)};
    }
    return area;
}

TEST_F(UiTest, AChestFallsLandsAndOpens) {
    const Ref<Kit::ChestOnStage> chest = Kit::AddChest(*Panel, {240, 400, 600, 800}, "win_rare_chest");
    Game.RunFor(0.1f);
    const Rect resting = PaintedArea();
    EXPECT_GT(resting.Min.X, 240);
    EXPECT_LT(resting.Max.X, 840);

    chest->Begin("Drop");
    Game.RunFor(0.05f);
    EXPECT_GT(PaintedArea().Min.Y, resting.Max.Y);
    Game.RunFor(1);
    EXPECT_NEAR(PaintedArea().Min.Y, resting.Min.Y, 3);
    chest->Begin("Open");
    Game.RunFor(1.5f);
    EXPECT_GT(PaintedArea().Max.Y, resting.Max.Y + 20);    // the lid stands up
}

/// Writes in the middle of a frame, as a window does that waits for something.
class Writer : public Component {
public:
    void Write(const Ref<Label>& label, const char* words) { StartRoutine(WriteNext(label, words)); }

private:
    Routine WriteNext(Ref<Label> label, Text words) {
        co_await NextFrame();
        label->SetText(words);
        label->Host().SetActive(true);
    }
};

TEST_F(UiTest, ANumberThatCountsNeverShowsItsGoalFirst) {
    const auto writer = Panel->Add<Writer>();
    for (const bool startsAtZero : {false, true}) {
        const Ref<SceneObject> area = NewArea("Sum", Panel.Get(), {{0, 0}, {900, 100}});
        const auto label = area->Add<Label>();
        label->SetText("4000000");
        const float goal = label->LettersArea().Width();
        label->SetText("1");
        area->Add<Kit::CountsUp>()->StartsAtZero = startsAtZero;
        Game.RunFor(1);
        if (startsAtZero) area->SetActive(false);
        writer->Write(label, "4000000");
        for (int frame = 0; frame < 3; ++frame) {
            Game.RunFrame(0.001f);
            EXPECT_LT(label->LettersArea().Width(), 0.9f * goal) << startsAtZero << " in frame " << frame;
        }
        Game.RunFor(1);
        EXPECT_EQ(label->LettersArea().Width(), goal);
    }
}

TEST_F(UiTest, ALargeSumStaysInItsPurse) {
    const Ref<Label> purse = Kit::AddPurse(*Panel, {0, 0, 292, 76}, "UI/Icons/silver");
    for (const char* sum : {"48 250", "12 345 678", "987 654 321"}) {
        purse->SetText(sum);
        EXPECT_EQ(purse->LaidOut().LineCount, 1) << sum;
        EXPECT_LE(purse->LettersArea().Width(), Rectangle::On(purse->Host())->Width()) << sum;
    }
}

}    // namespace
