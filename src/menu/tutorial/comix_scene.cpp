// The comic that a new player sees between his first throws and the menu: an evening, a ball, a strike.

#include "common/constants.h"
#include "engine/scene/catalogue.h"
#include "engine/scene/time.h"
#include "engine/ui/canvas.h"
#include "foundation/scene/scene_root_holder.h"
#include "menu/tutorial/comix_ui.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/movement.h"
#include "ui/kit/outline.h"
#include "ui/kit/pieces.h"
#include "ui/kit/plates.h"

using namespace Kit;

namespace {

constexpr Color Ink = Color::FromHex(0x221033);
constexpr float Rounding = 30, Line = 9;

constexpr Box Hall{36, 156, 1008, 450}, Ball{36, 642, 488, 480}, Lane{560, 642, 484, 480}, Pins{36, 1158, 1008, 520};

/// The view in a picture comes to rest, then it moves slowly to one side and back.
class Drifts : public Engine::Appearance {
public:
    void OnActivated() override {
        Appearance::OnActivated();
        _time = 0;
    }
    void Update() override {
        constexpr float Way = 14, RoundsPerSecond = 0.08f, Nearer = 0.14f, Haste = 2.5f;
        _time += Time::FrameSeconds();
        Shift.X = Way * std::sin(_time * RoundsPerSecond * 6.2832f);
        Size = 1 + Nearer * std::exp(-Haste * _time);
    }

private:
    float _time = 0;
};

/// Wider than its place, so that it can drift; the rest is cut away.
Ref<Image> AddView(SceneObject& parent, Box box, std::string_view picture) {
    constexpr float CutAbove = 0.3f;    // of what is too high
    SceneObject& cut = AddRoundClip(parent, box, Rounding);
    const Ref<Sprite> sprite = PictureAt(picture);
    const float aspect = sprite ? sprite->Area.Height() / sprite->Area.Width() : 1;
    const float width = std::max(box.Width + 40, (box.Height + 20) / aspect);
    const float height = width * aspect;
    return AddPicture(cut, {(box.Width - width) / 2, (box.Height - height) * CutAbove, width, height}, picture);
}

/// Where a picture will come, drawn with a soft pencil.
void AddSketch(SceneObject& page, Box box, std::string_view picture) {
    constexpr Color faint = Ink.WithAlpha(0.05f);
    PlateStyle frame = Flat(Rounding, faint, faint);
    frame.Inside = {{Ink.WithAlpha(0.22f), 0, 0, 5}};
    AddPlate(page, box, frame);
    const Ref<Image> view = AddView(page, box.Shrunk(5), picture);
    view->SetGrey(1);
    view->SetAlpha(0.1f);
}

SceneObject& AddPicturePanel(SceneObject& page, Box box, std::string_view picture) {
    AddSketch(page, box, picture);
    SceneObject& panel = AddArea(page, box, "Panel");
    PlateStyle frame = Flat(Rounding, Ink, Ink);
    frame.Behind = {{Ink, 0, 0, Line}, {Ink.WithAlpha(0.25f), 12, 0, Line}};
    AddPlate(panel, {0, 0, box.Width, box.Height}, frame);
    AddView(panel, {0, 0, box.Width, box.Height}, picture)->Host().Add<Drifts>();
    ComeIn(panel, Way::Grows);
    panel.SetActive(false);
    return panel;
}

void AddBubble(SceneObject& panel, Box box, Vector2 tip, std::string_view words) {
    SceneObject& area = AddArea(panel, box, "Bubble");
    const auto bubble = area.Add<SpeechBubble>();
    bubble->SetTint(Color::White());
    bubble->Ink = Ink;
    bubble->Tip = tip;
    const auto text = AddText(area, {20, 0, box.Width - 40, box.Height}, words, Letters::Text);
    text->SetStyle({.Size = 46, .IsBold = true, .Align = Engine::TextAlign::Center});
    text->SetTint(Ink);
    ComeIn(area, Way::PopsUp, 0.5f);
}

/// What is heard, written across the picture.
Ref<Engine::Label> AddNoise(SceneObject& parent, Box box, std::string_view words, float size, float degrees) {
    const auto noise = AddText(parent, box, words, Letters::Huge, Wine);
    noise->SetSize(size);
    noise->SetTint(WarmLetters);
    noise->Host().SetLocalAngles({0, 0, degrees});
    return noise;
}

/// The page fills step by step; the bowler jumps out of his frame last.
void AddPages(ComixUI& comic, SceneObject& page) {
    SceneObject& hall = AddPicturePanel(page, Hall, "UI/Tutorial/comic_1");
    AddBubble(hall, {310, 26, 520, 104}, {14, 150}, "Lane seven is mine!");
    SceneObject& ball = AddPicturePanel(page, Ball, "UI/Tutorial/comic_2");
    SceneObject& lane = AddPicturePanel(page, Lane, "UI/Tutorial/comic_3");
    const auto roll = AddNoise(lane, {206, 384, 270, 80}, "rrrumble…", 56, 7);
    ComeIn(roll->Host(), Way::PopsUp, 0.5f);
    SceneObject& pins = AddPicturePanel(page, Pins, "UI/Tutorial/comic_4");

    SceneObject& light = AddRoundClip(page, Pins, Rounding);
    AddRays(light, {-96, -280, 1200, 1200}, Gold.Middle, 0.4f);
    AddGlow(light, {204, 40, 600, 600}, Gold.Middle, 0.4f);
    ComeIn(light, Way::Fades);
    SceneObject& strike = AddNoise(page, {360, 1180, 680, 180}, "STRIKE!", 150, 5)->Host();
    ComeIn(strike, Way::PopsUp);
    SceneObject& bowler = AddRoundClip(page, {0, 820, 560, 858}, 0);    // he rises from the lower edge of the frame
    ComeIn(AddPicture(bowler, {56, 216, 300, 746}, "UI/Tutorial/bowler_glad")->Host(), Way::ShootsUp);
    for (SceneObject* last : {&light, &bowler, &strike}) last->SetActive(false);
    comic.Steps = {{}, {&hall}, {&ball}, {&lane}, {&pins}, {&light, &bowler, &strike}};
}

/// The first words stand where the first picture will be.
void AddIntro(ComixUI& comic, SceneObject& sheet) {
    const Ref<SceneObject> intro = &AddArea(sheet, Hall, "Intro");
    PlateStyle paper = Flat(Rounding, Color::White(), Cream.Top);
    paper.Behind = {{Ink, 0, 0, Line}, {Ink.WithAlpha(0.25f), 12, 0, Line}};
    AddPlate(*intro, {0, 0, Hall.Width, Hall.Height}, paper);
    const auto story = AddSpeech(*intro, {24, 20, Hall.Width - 48, Hall.Height - 40},
                                 "One evening, in a hall\nwhere everybody knows\neverybody else…", 80);
    story->SetTint(Ink);
    const auto typing = story->Host().Add<TextTyping>([&](TextTyping& writes) { writes.Txt = story; });
    comic.ComixIntro = intro->Add<ComixIntro>([&](ComixIntro& made) { made.Typing = typing; });
}

void BuildComic() {
    const Ref<SceneObject> root = SceneObject::Create("Comix");
    Rectangle::On(*root);
    root->Add<CanvasScaler>();
    const auto canvas = root->Add<Canvas>();
    // Over the menu; the windows that speak to the player lie above.
    canvas->SetSortingLayer(Engine::SortingLayers::UI);
    canvas->SetSortingOrder(int(WindowLayer::Blocker) * WindowsPool::WINDOW_ON_LAYER_COUNT *
                            WindowsPool::WINDOW_RENDER_PRIORITY_DELIMETER);
    const Ref<Image> paper = AddLayer(*root, "Paper").Add<Image>();
    paper->SetTint(Color::FromHex(0xffefcf));
    paper->SetHitTarget(true);

    SceneObject& sheet = AddSheet(*root, Edge::Middle);
    AddRays(sheet, {-1260, -840, 3600, 3600}, Color::White(), 0.4f);    // beyond the edges of every screen
    const auto comic = root->Add<ComixUI>();
    AddPages(*comic, sheet);
    AddIntro(*comic, sheet);
    comic->BtnContinue = AddPlayButton(sheet, {270, 1722, 540, 146}, Green, "CONTINUE");
    comic->BtnContinue->Caption->SetSize(80);
    comic->BtnContinue->Host().SetActive(false);
    comic->BtnSkip = AddButton(sheet, {864, 40, 180, 84}, Blue, "SKIP");
    const auto title = AddNoise(sheet, {36, 28, 440, 100}, "LANE SEVEN", 76, 1.5f);
    title->SetAlign(Engine::TextAlign::Left);
    const auto explanation = AddText(sheet, {490, 40, 354, 76}, "Seen it? Skip the story!", Letters::Text);
    explanation->SetAlign(Engine::TextAlign::Right);
    explanation->SetTint(Ink);
    comic->ObjSkipExplainRoot = &explanation->Host();
    root->Add<SceneRootHolder>()->RootObjects = {comic};
}

const Engine::RegisterScene scene{Game::Constants::COMIX_SCENE_NAME, BuildComic};

}    // namespace
