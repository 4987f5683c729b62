#include <gtest/gtest.h>

#include <functional>

#include "engine/render/drawn.h"
#include "engine/render/mesh.h"
#include "engine/scene/runtime.h"
#include "engine/ui/image.h"
#include "engine/ui/interface.h"
#include "engine/ui/label.h"
#include "engine/ui/light.h"
#include "engine/ui/plate.h"

namespace {

constexpr Color Red = Color::FromHex(0xff0000), Green = Color::FromHex(0x00ff00), Blue = Color::FromHex(0x0000ff);

/// A screen of 100 × 100 over a dark red ground, painted by hand.
struct PaintingTest : testing::Test {
    PaintingTest() {
        Interface::Current().SetScreenSize({100, 100});
        Root = SceneObject::Create("Root");
        Rectangle::On(*Root)->Stretch();
        Root->Add<Canvas>();
    }

    SceneObject& Add(Vector2 size, SceneObject* parent = nullptr) {
        const Ref<Rectangle> area = Rectangle::Create("area", parent ? parent : Root.Get());
        area->Place({0.5f, 0.5f}, {}, size);
        return area->Host();
    }
    void Paint() {
        PaintList list;
        Interface::Current().Paint(list);
        Seen = Engine::PaintToPicture(list, Ground);
    }
    /// From the upper left corner.
    Color At(int x, int y) const { return Engine::UnpackColor(Seen->Pixels[std::size_t(y) * 100 + x]); }
    void ExpectAt(int x, int y, Color color) const {
        const Color seen = At(x, y);
        EXPECT_TRUE(std::abs(seen.R - color.R) + std::abs(seen.G - color.G) + std::abs(seen.B - color.B) < 0.12f)
            << "at " << x << ", " << y << ": " << seen.R << ' ' << seen.G << ' ' << seen.B;
    }

    const Color Ground = Color::FromHex(0x800000);
    Runtime Game;
    Ref<SceneObject> Root;
    Ref<Picture> Seen;
};

TEST_F(PaintingTest, LightIsAddedToWhatLiesBelow) {
    Add({80, 80}).Add<Glow>()->SetTint(Green);
    Paint();
    ExpectAt(50, 50, {0.5f, 1, 0});
    ExpectAt(30, 50, {0.5f, 0.5f, 0});
    ExpectAt(5, 50, Ground);
}

TEST_F(PaintingTest, NothingIsPaintedThatCannotBeSeen) {
    for (const Color tint : {Color::Black(), Green.WithAlpha(0)}) Add({80, 80}).Add<Glow>()->SetTint(tint);
    PaintList list;
    Interface::Current().Paint(list);
    EXPECT_TRUE(list.Steps.empty());
}

TEST_F(PaintingTest, OnlyWhatShowsMakesAnotherPicture) {
    const Ref<Plate> plate = Add({40, 40}).Add<Plate>();
    const auto painted = [] {
        PaintList list;
        Interface::Current().Paint(list);
        return list;
    };
    const struct {
        const char* Name;
        std::function<void()> Act;
        bool IsSeen;
    } cases[] = {
        {"nothing", [] {}, false},
        {"a third of a pixel",
         [&] {
             plate->Host().SetLocalPosition({0.3f, 0, 0});
         },
         false},
        {"two pixels",
         [&] {
             plate->Host().SetLocalPosition({2, 0, 0});
         },
         true},
        {"a shade",
         [&] {
             plate->SetTint({0.99f, 1, 1, 1});
         },
         false},
        {"another colour", [&] { plate->SetTint(Red); }, true},
        {"one more",
         [&] {
             Add({5, 5}).Add<Plate>();
         },
         true},
    };
    for (const auto& c : cases) {
        const PaintList before = painted();
        c.Act();
        EXPECT_EQ(painted().LooksLike(before, 1), !c.IsSeen) << c.Name;
    }
}

TEST_F(PaintingTest, SparksAddLightWhenTheirMaterialDoes) {
    for (const auto& [shader, seen] :
         {std::pair{"Particles/Additive", Color{0.5f, 1, 0}}, {"Particles/Blended", Green}}) {
        const Ref<Model> spark = Add({10, 10}).Add<Model>([&](Model& model) {
            model.IsInInterface = true;
            model.Shape = Make<Mesh>("spark");
            Engine::AddPatch(*model.Shape, {-20, -20, 0}, {40, 0, 0}, {0, 40, 0});
            model.Materials = {Make<Material>(shader)};
            model.Materials[0]->SetColor(Green);
        });
        Paint();
        ExpectAt(50, 50, seen);
        spark->Host().DestroyNow();
    }
}

TEST_F(PaintingTest, ARoundClipCutsTheCornersOfAllThatIsInIt) {
    SceneObject& clip = Add({80, 80});
    clip.Add<Clip>()->Rounding = 40;
    Add({100, 100}, &clip).Add<Image>()->SetTint(Green);
    Paint();
    ExpectAt(50, 12, Green);
    ExpectAt(15, 15, Ground);
}

TEST_F(PaintingTest, AnUprightGradientShowsEachOfItsColors) {
    Add({60, 60}).Add<Image>()->SetColors({{{0, Red}, {0.5f, Green}, {1, Blue}}, {}});
    Paint();
    ExpectAt(50, 21, Blue);
    ExpectAt(50, 50, Green);
    ExpectAt(50, 78, Red);
}

TEST_F(PaintingTest, AnOutlineSurroundsTheLetters) {
    const Ref<Label> label = Add({100, 100}).Add<Label>();
    label->SetStyle({.Size = 60, .IsBold = true, .Align = Engine::TextAlign::Center});
    label->SetOutline(6, Blue);
    label->SetText("I");
    Paint();
    int left = 0;
    while (left < 50 && At(left, 50).B < 0.9f) ++left;
    ExpectAt(left + 3, 50, Blue);
    ExpectAt(50, 50, Color::White());
    ExpectAt(99 - left - 3, 50, Blue);
}

TEST_F(PaintingTest, APlateStandsOnItsFootAtAnyWidth) {
    for (const float width : {20.0f, 80.0f}) {
        const Ref<Plate> plate = Add({width, 40}).Add<Plate>();
        plate->SetStyle({6, Green, Green, Green, 0.5f, {{Color::White(), 4}}, {{Blue, 10}}});
        Paint();
        ExpectAt(50, 32, Color::White());    // the line of light
        ExpectAt(50, 50, Green);
        ExpectAt(50, 75, Blue);
        ExpectAt(50, 85, Ground);
        ExpectAt(50 - int(width) / 2 - 2, 50, Ground);
        plate->Host().DestroyNow();
    }
}

TEST_F(PaintingTest, ALargePictureIsShrunkToTheMeanOfItsPixels) {
    auto picture = Make<Picture>("stripes", 800, 800);
    for (int i = 0; i < 800 * 800; ++i) picture->Pixels.push_back(i % 4 == 0 ? 0xffffffff : 0xff000000);
    picture->IsShrunkSmoothly = true;
    Add({50, 50}).Add<Image>()->SetSource(Make<Sprite>(picture, Rect{{0, 0}, {800, 800}}));
    Paint();
    for (int x = 40; x < 50; ++x) ExpectAt(x, 50, {0.25f, 0.25f, 0.25f});
}

/// Moved, as a window is while it opens.
struct Moved : Engine::Appearance {
    Moved() {
        Shift = {40, 0};
        Size = 0.5f;
    }
};

TEST_F(PaintingTest, WhatMovesForTheEyeIsTouchedWhereItIs) {
    SceneObject& box = Add({20, 20});
    const Ref<Image> image = box.Add<Image>();
    image->SetTint(Green);
    image->SetHitTarget(true);
    box.Add<Moved>();
    Paint();
    ExpectAt(90, 50, Green);
    ExpectAt(82, 50, Ground);
    ExpectAt(50, 50, Ground);
    EXPECT_EQ(Interface::Current().HitsAt({50, 50}), std::vector{&box});
    EXPECT_TRUE(Interface::Current().HitsAt({90, 50}).empty());
}

TEST_F(PaintingTest, AClosedWindowFadesAndCatchesNoTouch) {
    SceneObject& window = Add({100, 100});
    window.Add<Canvas>()->SetOverridesSorting(true);
    window.Add<Engine::LeavesSoftly>();
    const Ref<Image> veil = window.Add<Image>();
    veil->SetTint(Green);
    veil->SetHitTarget(true);
    Paint();
    ExpectAt(50, 50, Green);

    window.SetActive(false);
    EXPECT_TRUE(Interface::Current().HitsAt({50, 50}).empty());
    Game.RunFor(0.075f);
    Paint();
    ExpectAt(50, 50, {0.25f, 0.5f, 0});
    Game.RunFor(0.1f);
    Paint();
    ExpectAt(50, 50, Ground);
}

}    // namespace
