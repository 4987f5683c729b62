// The comic that a new player sees between his first throws and the menu: an evening, a ball, a strike.

#include "core_loop/presentation/scene_effects.h"
#include "core_loop/states/core_loop_state_machine.h"
#include "engine/scene/catalogue.h"
#include "engine/scene/time.h"
#include "match_flow/constants.h"
#include "ui/framework/windows/root_panel.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/movement.h"
#include "ui/kit/pieces.h"
#include "ui/kit/plates.h"

using namespace Kit;

namespace {

constexpr Color Ink = Color::FromHex(0x221033);
constexpr float Rounding = 30, Line = 9;

/// The view in a picture moves slowly to one side and back.
class Drifts : public Engine::Appearance {
public:
    void Update() override {
        constexpr float Way = 14, RoundsPerSecond = 0.08f;
        Shift.X = Way * std::sin(float(std::fmod(Time::Now(), 1 / RoundsPerSecond)) * RoundsPerSecond * 6.2832f);
    }
};

SceneObject& AddPicturePanel(SceneObject& page, Box box, std::string_view picture) {
    SceneObject& panel = AddArea(page, box, "Panel");
    PlateStyle frame = Flat(Rounding, Ink, Ink);
    frame.Behind = {{Ink, 0, 0, Line}, {Ink.WithAlpha(0.25f), 12, 0, Line}};
    AddPlate(panel, {0, 0, box.Width, box.Height}, frame);
    SceneObject& cut = AddRoundClip(panel, {0, 0, box.Width, box.Height}, Rounding);
    // Wider than its panel, so that it can drift; the rest is cut away.
    const Ref<Sprite> sprite = PictureAt(picture);
    const float aspect = sprite ? sprite->Area.Height() / sprite->Area.Width() : 1;
    const float width = std::max(box.Width + 40, (box.Height + 40) / aspect);
    const auto view = AddPicture(cut, {(box.Width - width) / 2, 0, width, width * aspect}, picture);
    view->Host().Add<Drifts>();
    ComeIn(panel, Way::Follows);
    panel.SetActive(false);
    return panel;
}

SceneObject& AddBubble(SceneObject& page, Vector2 tip, Vector2 size, std::string_view words) {
    SceneObject& bubble = AddArea(page, {tip.X, tip.Y, 0, 0}, "Bubble");
    const auto text = AddTooltip(bubble, {}, size, words);
    text->SetStyle({.Size = 42, .IsBold = true, .Align = Engine::TextAlign::Center});
    text->SetTint(Ink);
    ComeIn(bubble, Way::PopsUp, 0.4f);
    bubble.SetActive(false);
    return bubble;
}

/// The page fills step by step; the bowler jumps out of his frame last.
void AddPages(ComixUI& comic, SceneObject& page) {
    SceneObject& hall = AddPicturePanel(page, {36, 36, 1008, 500}, "UI/Tutorial/comic_1");
    SceneObject& words = AddBubble(page, {280, 186}, {460, 96}, "Lane seven is mine!");
    SceneObject& ball = AddPicturePanel(page, {36, 572, 488, 500}, "UI/Tutorial/comic_2");
    SceneObject& lane = AddPicturePanel(page, {560, 572, 484, 500}, "UI/Tutorial/comic_3");
    SceneObject& pins = AddPicturePanel(page, {36, 1108, 1008, 560}, "UI/Tutorial/comic_4");

    SceneObject& light = AddRoundClip(page, {36, 1108, 1008, 560}, Rounding);
    AddRays(light, {-96, -260, 1200, 1200}, Gold.Middle, 0.4f);
    AddGlow(light, {204, 60, 600, 600}, Gold.Middle, 0.4f);
    ComeIn(light, Way::Fades);

    const auto strike = AddText(page, {360, 1130, 680, 180}, "STRIKE!", Letters::Huge, Wine);
    strike->SetSize(150);
    strike->SetTint(WarmLetters);
    strike->Host().SetLocalAngles({0, 0, 5});
    ComeIn(strike->Host(), Way::PopsUp);
    SceneObject& bowler = AddRoundClip(page, {0, 1010, 420, 658}, 0);
    AddPicture(bowler, {56, 16, 300, 746}, "UI/Tutorial/bowler_glad");
    ComeIn(bowler, Way::ShootsUp);
    for (SceneObject* last : {&light, &bowler, &strike->Host()}) last->SetActive(false);
    comic.Steps = {{}, {&hall, &words}, {&ball}, {&lane}, {&pins}, {&light, &bowler, &strike->Host()}};
}

void AddIntro(ComixUI& comic, SceneObject& sheet) {
    const Ref<SceneObject> intro = &AddLayer(sheet, "Intro");
    AddRays(*intro, {-420, -40, 1920, 1920}, Gold.Middle, 0.35f);
    const auto story =
        AddSpeech(*intro, {60, 700, 960, 440}, "One evening, in a hall\nwhere everybody knows\neverybody else…", 84);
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
    paper->SetTint(Color::FromHex(0xfff4dd));
    paper->SetHitTarget(true);

    SceneObject& sheet = AddSheet(*root, Edge::Middle);
    const auto comic = root->Add<ComixUI>();
    AddPages(*comic, sheet);
    AddIntro(*comic, sheet);
    comic->BtnContinue = AddPlayButton(sheet, {270, 1712, 540, 146}, Green, "CONTINUE");
    comic->BtnContinue->Caption->SetSize(80);
    comic->BtnContinue->Host().SetActive(false);
    comic->BtnSkip = AddButton(sheet, {838, 60, 180, 84}, Blue, "SKIP");
    const auto explanation = AddText(sheet, {560, 160, 460, 60}, "Seen it? Skip the story!", Letters::Text);
    explanation->SetTint(Ink);
    comic->ObjSkipExplainRoot = &explanation->Host();
    root->Add<Client::CoreLoop::SceneRootHolder>()->Objects = {comic};
}

const Engine::RegisterScene scene{Game::Constants::COMIX_SCENE_NAME, BuildComic};

}    // namespace
