/*
 * Builds the scene objects of the ball menu in code and hands them to the menu's handles. The rack
 * gets its cards, texts, help hand and animator, and the two description panels are placed beside
 * the lane. BallSelectMenu::Init works on these handles, so it has to come after the build. Later
 * pieces are laid over earlier ones, which makes the order of the calls matter.
 */
#include "gameplay/ball/ball_select_content.h"

#include "ui/kit/pieces.h"
#include "ui/kit/shapes.h"

using namespace Kit;

namespace {

constexpr float BallSize = 284, BallRise = 84;    // above the edge of its card

Ref<BallButton> AddBall(SceneObject& sheet, Box box) {
    SceneObject& object = AddArea(sheet, box, "Ball");
    object.Add<Engine::Touchable>();
    const Ref<BallButton> ball = object.Add<BallButton>();
    // The visible pieces hang on the face, which hops when the ball is chosen, while the outer
    // object keeps the place that the menu gives it.
    ball->Face = AddPlate(object, {0, 0, box.Width, box.Height}, {});
    SceneObject& face = ball->Face->Host();
    AddGlow(face, {20, -40, box.Width - 40, 290}, Color::White(), 0.8f)->AddsLight = false;
    SceneObject& critical = AddLayer(face, "Critical");    // behind the ball, which its frame would cross
    AddShape(critical, Shape::Ring, Gold.Middle);
    AddPicture(critical, {222, -116, 124, 124}, "UI/Stats/critical");
    ball->ObjCriticalEffect = &critical;
    // Centred on the card: (320 - 284) / 2 leaves 18 on either side.
    ball->IconImg = AddArea(face, {(box.Width - BallSize) / 2, -BallRise, BallSize, BallSize}, "Icon").Add<Image>();
    ball->IconImg->SetKeepsShape(true);
    ball->IconImg->SetHitTarget(true);    // also where it rises above the card
    ball->Caption = ball->BallNameLbl = AddText(face, {10, 204, box.Width - 20, 56}, "", Letters::Head);
    ball->StrengthLbl = AddText(face, {10, 256, box.Width - 20, 44}, "", Letters::Label);
    ball->StrengthLbl->SetTint(WarmLetters);

    // Ends 24 above the card's lower edge: 414 - 100 + 76 is 390.
    SceneObject& facts = AddPlate(face, {18, box.Height - 100, box.Width - 36, 76}, Well())->Host();
    ball->BallLvlLbl = AddLeftText(facts, {22, 14, 120, 48}, "", Letters::Label);
    AddPicture(facts, {150, 13, 50, 50}, "UI/Stats/power");
    ball->BallPowerLbl = AddText(facts, {198, 12, 76, 52}, "", Letters::Head);
    return ball;
}

Ref<BallDescriptionPanel> AddDescription(SceneObject& sheet, Vector2 corner, const Tone& tone) {
    SceneObject& object = AddArea(sheet, {corner.X, corner.Y, 256, 250}, "ChosenBall");
    return object.Add<BallDescriptionPanel>([&](BallDescriptionPanel& panel) {
        SceneObject& back = AddLayer(object, "Back");
        // The opacity sits on the back layer alone, so dimming it leaves the picture and the
        // letters, which hang on the outer object, at full strength.
        panel.DescriptionPanelCanvasGroup = back.Add<Engine::GroupOpacity>();
        AddPlate(back, {0, 0, 256, 250}, Framed(tone, 40, 4, 8));
        // Centred, as (256 - 130) / 2 is 63, and rising 50 above the plate.
        panel.BallImg = AddArea(object, {63, -50, 130, 130}, "Ball").Add<Image>();
        panel.BallNameLbl = AddText(object, {8, 86, 240, 42}, "", Letters::Tiny, tone);
        panel.BallTypeLbl = AddText(object, {8, 130, 240, 46}, "", Letters::Label, tone);
        panel.BallTypeLbl->SetTint(tone.Edge);
        panel.BallLvlLbl = AddText(object, {8, 180, 240, 54}, "", Letters::Head, tone);
        panel.BallLvlLbl->SetTint(WarmLetters);
    });
}

/// Slides in from below over the whole width of the screen, with the balls in its middle.
void AddRack(BallSelectMenu& menu, SceneObject& root) {
    constexpr float CardWidth = 320, CardHeight = 414, FromEdge = 46, Apart = 352;
    constexpr Color dusk = Color::FromHex(0x170a30);
    const Ref<Rectangle> rack = Rectangle::Create("Rack", &root);
    rack->SetAnchors({0, 0}, {1, 0});
    // Anchored to both lower corners with no extra width, the rack is as wide as its parent. The
    // pivot at the lower edge lets the slide run from -RackHeight, fully below, to 0.
    rack->SetPivot({0.5f, 0});
    rack->SetSizeDelta({0, BallSelectMenu::RackHeight});
    AddTint(rack->Host(), {{0, dusk.WithAlpha(0)}, {0.45f, dusk.WithAlpha(0.69f)}, {1, dusk.WithAlpha(0.95f)}});

    SceneObject& sheet = AddSheet(rack->Host(), Edge::Bottom);
    // 1920 - 46 - 414 is 1460. The raised balls begin at 1376, the title fills 1284 to 1348, and
    // the line for the extra effect ends at 1280, just above the title.
    const float top = 1920 - FromEdge - CardHeight;
    menu.Title = AddText(sheet, {40, top - BallRise - 92, 1000, 64}, "CHOOSE YOUR BALL", Letters::Title);
    menu.LblExtraEffect = AddText(sheet, {120, top - BallRise - 188, 840, 92}, "", Letters::Label);
    // The cards cover 28 to 1052, with 32 between them. Their order here is the index that the
    // menu reports, and their number must equal that of the balls given to BallSelectMenu::Setup.
    for (int place = 0; place < 3; ++place)
        menu.BallButtons.push_back(
            AddBall(sheet, {28 + Apart * static_cast<float>(place), top, CardWidth, CardHeight}));
    SceneObject& hand = AddHand(sheet, {540, top - 30}, {0, 30});
    hand.SetActive(false);
    menu.OjbHelpHand = &hand;
    // Still without states; BallSelectMenu::Init gives it the table of slides.
    menu.PresetMonitorAnimator = rack->Host().Add<Engine::Animator>();
}

}    // namespace

Ref<BallSelectMenu> BuildBallSelectMenu(SceneObject& parent) {
    const Ref<SceneObject> root = parent.AddChild("BallSelectMenu");
    Rectangle::On(*root)->Stretch();
    return root->Add<BallSelectMenu>([&](BallSelectMenu& menu) {
        SceneObject& sheet = AddSheet(*root, Edge::Bottom);
        menu.BtnBallSelect = AddShortcut(sheet, {904, 1740, 148, 148}, Blue, "UI/Icons/ball", "BALLS");
        // Beside the lane and above what the finger needs; the opponent is seen from the left, with his ball on the
        // right.
        menu.PlayerDescriptionPanel = AddDescription(sheet, {800, 1120}, Lagoon);
        menu.OpponentDescriptionPanel = AddDescription(sheet, {24, 1040}, Wine);
        // Goes to the root and not to the sheet, as its anchors stretch it over the width of its
        // parent.
        AddRack(menu, *root);
        menu.Sound = root->Add<SoundBehaviour>();
    });
}
