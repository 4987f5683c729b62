/*
 * Builds the ball selection in code: a button, a description panel on each side, and a rack with
 * three ball cards, a title and a help hand. BuildBallSelectMenu makes the root and calls the
 * helpers, each of which creates one piece and returns its component. The menu stores these in its
 * fields, so that it can reach the pieces later without searching for them.
 */
#include "match_flow/hud/ball_select_content.h"

#include "ui/framework/controls/button_animator.h"
#include "ui/framework/generated/theme.h"

using namespace Engine;

namespace {

using Theme::AddArea;
using Theme::AddText;

// Three cards take 930 of the 1010 units across, which leaves 80 for the two gaps and both
// margins.
constexpr Vector2 RackSize{1010, 460}, BallSize{310, 350};
constexpr float BallPlace = -30;    // below the middle of the rack, under its title
constexpr Vector2 Middle{0.5f, 0.5f}, Bottom{0.5f, 0};

Ref<BallButton> AddBall(SceneObject& rack, int place) {
    // Subtracting 1 centres a row of three: places 0, 1 and 2 lie at -(310 + Gap), 0 and 310 +
    // Gap. Another number of cards would need another shift.
    SceneObject& object = AddArea(rack, "Ball", Middle, {(place - 1) * (BallSize.X + Theme::Gap), BallPlace}, BallSize);
    Theme::Paint(object, Theme::Shape::Button, Theme::Blue)->SetHitTarget(true);
    object.Add<UISystem::UIButtonAnimator>();
    return object.Add<BallButton>([&](BallButton& ball) {
        ball.MixColors = true;
        Theme::Paint(AddArea(object, "Shine", Middle, {0, 52}, {290, 240}), Theme::Shape::Glow,
                     Theme::Text.WithAlpha(0.35f));
        ball.IconImg = AddArea(object, "Icon", Middle, {0, 40}, {184, 184}).Add<Image>();
        ball.BallNameLbl = AddText(object, "Kind", {0, -70}, {300, 46}, Theme::TextSize);
        Theme::Paint(AddArea(object, "Strip", Middle, {0, -122}, {286, 56}), Theme::Shape::Panel,
                     Theme::Inset.WithAlpha(0.75f));
        AddText(object, "LevelWord", {-95, -122}, {70, 44}, Theme::SmallSize, Theme::SoftText, false)->SetText("LVL");
        ball.BallLvlLbl = AddText(object, "Level", {-42, -122}, {50, 44}, Theme::SmallSize);
        ball.BallPowerImg =
            Theme::Paint(AddArea(object, "PowerSign", Middle, {35, -120}, {38, 38}), Theme::Shape::Star, Theme::Text);
        ball.BallPowerLbl = AddText(object, "Power", {90, -122}, {80, 44}, Theme::TextSize);
        SceneObject& strength = AddArea(object, "Strength", Middle, {0, 150}, {270, 46});
        Theme::Paint(strength, Theme::Shape::Pill, Theme::Gold);
        // BallButton::ShowStrength hides the parent of this label, so the label must stay directly
        // on the pill. Placed on the card itself, blank words would hide the whole card.
        ball.StrengthLbl = AddText(strength, "Words", {}, {256, 40}, Theme::SmallSize);
        SceneObject& critical = AddArea(object, "Critical", Middle, {}, BallSize);
        Theme::Paint(critical, Theme::Shape::Ring, Theme::Gold);
        ball.ObjCriticalEffect = &critical;
    });
}

Ref<BallDescriptionPanel> AddDescription(SceneObject& parent, const char* name, float x, float top) {
    // The x is the anchor across the parent: 0 sets the panel 26 units in from the left edge, 1
    // sets it 26 in from the right. The sign has to change with the side, or the right panel would
    // be pushed outwards. The top is counted downwards, hence the minus.
    SceneObject& object = AddArea(parent, name, {x, 1}, {x > 0.5f ? -26.0f : 26.0f, -top}, {330, 170});
    Theme::AddPanel(object, Theme::Panel, Theme::PanelTop);
    return object.Add<BallDescriptionPanel>([&](BallDescriptionPanel& panel) {
        panel.DescriptionPanelCanvasGroup = object.Add<GroupOpacity>();
        panel.BallNameLbl = AddText(object, "Name", {0, 45}, {310, 50}, Theme::TextSize);
        panel.BallTypeLbl = AddText(object, "Kind", {0, -2}, {310, 40}, Theme::SmallSize, Theme::SoftText, false);
        panel.BallLvlLbl = AddText(object, "Level", {0, -45}, {310, 40}, Theme::SmallSize, Theme::SoftText, false);
    });
}

Ref<UIButton> AddSelectButton(SceneObject& parent) {
    SceneObject& object = AddArea(parent, "BallSelect", {1, 0}, {-40, 62}, {150, 110});
    Theme::Paint(object, Theme::Shape::Button, Theme::Blue)->SetHitTarget(true);
    object.Add<UISystem::UIButtonAnimator>();
    const auto caption = AddText(object, "Caption", {}, {160, 60}, Theme::SmallSize);
    return object.Add<UIButton>([&](UIButton& button) {
        button.MixColors = true;
        button.Caption = caption;
        caption->SetText("BALLS");
    });
}

}    // namespace

Ref<BallSelectMenu> BuildBallSelectMenu(SceneObject& parent, float descriptionTop) {
    const Ref<SceneObject> root = parent.AddChild("BallSelectMenu");
    // The root fills the parent, so the anchors of the pieces below refer to the edges of the
    // parent.
    Rectangle::On(*root)->Stretch();
    return root->Add<BallSelectMenu>([&](BallSelectMenu& menu) {
        menu.BtnBallSelect = AddSelectButton(*root);
        menu.PlayerDescriptionPanel = AddDescription(*root, "PlayerBall", 0, descriptionTop);
        menu.OpponentDescriptionPanel = AddDescription(*root, "OpponentBall", 1, descriptionTop);

        SceneObject& rack = AddArea(*root, "Rack", Bottom, {}, RackSize);
        Theme::AddPanel(rack, Theme::Panel, Theme::PanelTop);
        AddText(rack, "Title", {0, 187}, {900, 50}, Theme::TextSize)->SetText("CHOOSE YOUR BALL");
        // Pushed from left to right, so an index into BallButtons is also the place in the rack.
        for (int place = 0; place < 3; ++place) menu.BallButtons.push_back(AddBall(rack, place));
        SceneObject& hand = AddArea(rack, "HelpHand", Middle, {0, -10}, {});
        Theme::AddHand(hand, {0, -30});
        hand.SetActive(false);
        menu.OjbHelpHand = &hand;
        // The animator sits on the rack, apart from the button and the descriptions, which are
        // siblings of the rack.
        menu.PresetMonitorAnimator = rack.Add<Animator>();
        menu.Sound = root->Add<SoundBehaviour>();
    });
}
