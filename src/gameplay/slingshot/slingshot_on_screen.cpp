// The slingshot's part on the screen.

#include "common/constants.h"
#include "foundation/sound/sound_behaviour.h"
#include "gameplay/slingshot/slingshot_content.h"
#include "gameplay/slingshot/slingshot_control_holder.h"
#include "gameplay/slingshot/slingshot_help_hand.h"
#include "gameplay/slingshot/slingshot_throw_result.h"
#include "ui/kit/pieces.h"
#include "ui/kit/shapes.h"

using namespace Engine;

namespace Game {
namespace {

constexpr Vector2 GrooveSize{620, 76};
constexpr float KnobSize = 124;
// (620 - 124) / 2 = 248, so a knob at full reach ends flush with the groove, 248 + 62 = 310 from
// the middle.
constexpr float Reach = (GrooveSize.X - KnobSize) / 2;    // of a knob to either side

/// Measured from the middle of its parent, y upwards.
SceneObject& AddMiddle(SceneObject& parent, const char* name, Vector2 position, Vector2 size) {
    const Ref<Rectangle> area = Rectangle::Create(name, &parent);
    area->Place({0.5f, 0.5f}, position, size);
    return area->Host();
}

/// A groove with its name before it. The finger may go down anywhere on it; its way to either side is the knob's.
Ref<Utilities::TouchControl> AddPad(SceneObject& parent, const char* name, const char* words) {
    // The pad is 496 wide, as far as a knob's middle can travel. The groove inside it stands out
    // by 62 more at either end and is what the finger hits.
    SceneObject& pad = AddMiddle(parent, name, {}, {2 * Reach, KnobSize});
    SceneObject& groove = AddMiddle(pad, "Groove", {}, GrooveSize);
    Kit::Wear(groove, Kit::Track(GrooveSize.Y))->SetHitTarget(true);
    Kit::AddText(groove, {-150, 6, 136, 60}, words, Kit::Letters::Head)->SetAlign(TextAlign::Right);
    return pad.Add<Utilities::TouchControl>();
}

// Goes by the child name that AddPad gives, and the result is dereferenced without a check, so the
// two places must change together.
SceneObject& GrooveOf(const Utilities::TouchControl& pad) { return *pad.Host().FindChild("Groove"); }

/// Where one may drag to.
void AddWays(SceneObject& groove, float fromMiddle) {
    for (const float side : {-1.0f, 1.0f}) {
        SceneObject& arrow = AddMiddle(groove, "Way", {side * fromMiddle, 0}, {40, 40});
        // A quarter turn in opposite directions, so that the two arrows mirror each other.
        arrow.SetLocalAngles({0, 0, -side * 90});
        Kit::AddShape(arrow, Kit::Shape::Arrow, Color::White().WithAlpha(0.8f));
    }
}

SceneObject& AddKnob(SceneObject& groove, const char* picture) {
    SceneObject& knob = AddMiddle(groove, "Knob", {}, {KnobSize, KnobSize});
    PlateStyle style = Kit::Knob(KnobSize);
    // This replaces whatever layers the kit's own knob style has behind it.
    style.Behind = {{Kit::Grey.Bottom, 6},
                    {Kit::Plum.Outline, 0, 0, 5},
                    {Kit::Plum.Outline, 6, 0, 5},
                    {Color::Black().WithAlpha(0.5f), 18, 18}};
    // The knob is 124 high and the groove 76, so it stands out by 24 above and below. It is a hit
    // target itself, or a finger on those parts would miss the groove.
    Kit::Wear(knob, std::move(style))->SetHitTarget(true);
    Kit::AddPicture(knob, {17, 16, 90, 90}, picture);
    return knob;
}

/// Its knob lies where the line turns to.
Callback<float> AddAimKnob(SceneObject& groove) {
    // An arrow 40 wide at 255 covers 235 to 275 and so stays within the groove's half width of
    // 310.
    AddWays(groove, 255);
    Rectangle* knob = Rectangle::On(AddKnob(groove, "UI/Stats/accuracy")).Get();
    return Bind(knob, [knob](float degrees) {
        // At the clamp angle the knob lies 248 from the middle, at half that angle 124, and the
        // sign picks the side. Nothing is clamped here, so the angle has to arrive within the
        // limit or the knob leaves its groove.
        knob->SetAnchoredPosition({degrees / Constants::AIM_CLAMP_ANGLE_DEGREE * Reach, 0});
    });
}

/// Violet as far as the ball can spin, gold from the middle to the knob.
Ref<ReleaseBar> AddSpinBar(SceneObject& groove) {
    constexpr float Height = GrooveSize.Y - 16;
    SceneObject& bar = AddMiddle(groove, "SpinBar", {}, {2 * Reach, Height});
    const auto side = [&](const char* name, bool isRight, const Kit::Tone& tone) {
        // Each half is 248 wide and centred 124 from the middle, so the two meet exactly at zero.
        SceneObject& half = AddMiddle(bar, name, {isRight ? Reach / 2 : -Reach / 2, 0}, {Reach, Height});
        const auto plate = Kit::Wear(half, Kit::Flat(0, tone.Top, tone.Bottom));
        // Both halves fill outwards from the middle: the right one from its left edge, the left
        // one from its right edge.
        plate->SetFill(isRight ? ImageFill::FromLeft : ImageFill::FromRight);
        return plate;
    };
    return bar.Add<ReleaseBar>([&](ReleaseBar& release) {
        // A gold half has the same place and size as its violet back, so the order in which they
        // are added matters. The knob comes last, over both.
        release.PositiveBack = side("RightBack", true, Kit::Plum);
        release.NegativeBack = side("LeftBack", false, Kit::Plum);
        release.PositiveSide = side("Right", true, Kit::Gold);
        release.NegativeSide = side("Left", false, Kit::Gold);
        release.Knob = &AddKnob(bar, "UI/Stats/spin");
    });
}

Ref<SlingshotControlHolder> AddPads(SceneObject& parent) {
    const Ref<SceneObject> object = parent.AddChild("Pads");
    Rectangle::On(*object)->Stretch();
    const auto direction = AddPad(*object, "DirectionPad", "AIM"), twist = AddPad(*object, "SpinPad", "SPIN");
    // Its progress turns the aim to the other side, as the rear end of a cue would. Players expect the line to
    // follow the finger, so this pad lies the other way round.
    direction->Host().SetLocalAngles({0, 0, 180});
    // The second half turn cancels the first for what lies in the groove: 180 + 180 = 360, so the
    // word, the knob and the lesson hand stand upright while the pad's own axis stays reversed.
    // Changing one turn without the other would set them upside down.
    GrooveOf(*direction).SetLocalAngles({0, 0, 180});
    const auto bar = AddSpinBar(GrooveOf(*twist));
    return object->Add<SlingshotControlHolder>([&](SlingshotControlHolder& holder) {
        holder.DirectionControl = direction;
        holder.TwistControl = twist;
        holder.TwistBar = bar;
    });
}

Ref<SlingshotHelpHand> AddHelpHand(SceneObject& parent) {
    const Ref<SceneObject> object = parent.AddChild("HelpHand");
    Rectangle::On(*object)->Stretch();
    SceneObject& hand = AddMiddle(*object, "Hand", {}, {140, 140});
    Kit::AddHand(hand, {70, 70}, {0, 330});    // pull back
    // Hidden from the start; the help hand gets it as HandRoot.
    hand.SetActive(false);
    return object->Add<SlingshotHelpHand>([&](SlingshotHelpHand& help) { help.HandRoot = &hand; });
}

/// Dark, with a green middle.
SceneObject& AddScale(SceneObject& parent, SlingshotThrowResult& grade) {
    constexpr float Height = 36;
    // The track is longer than ScaleWidth by its own height. A needle at the end of its way,
    // ScaleWidth / 2 from the middle, therefore still has 18 of track beyond it.
    SceneObject& scale = AddMiddle(parent, "Scale", {}, {SlingshotThrowResult::ScaleWidth + Height, Height});
    Kit::Wear(scale, Kit::Track(Height));
    // The width is 0 only until the first throw; ShowResult sets it from the size of the perfect
    // zone each time.
    SceneObject& middle = AddMiddle(scale, "Perfect", {}, {0, Height - 14});
    Kit::Wear(middle, Kit::Flat(8, Kit::Green.Top, Kit::Green.Bottom));
    // 62 high on a track of 36, so it stands out by 13 above and below.
    SceneObject& needle = AddMiddle(scale, "Needle", {}, {18, Height + 26});
    PlateStyle white = Kit::Flat(9, Color::White(), Kit::Grey.Top);
    white.Behind = {{Kit::Plum.Outline, 0, 0, 4}};
    Kit::Wear(needle, std::move(white));
    grade.PerfectZone = Rectangle::On(middle);
    grade.Needle = Rectangle::On(needle);
    return scale;
}

Ref<SlingshotThrowResult> AddGrade(SceneObject& parent) {
    const Ref<SceneObject> object = parent.AddChild("Grade");
    Rectangle::On(*object)->Stretch();
    Rectangle::On(*object)->SetAnchoredPosition({0, 230});    // the ball passes below it
    // The parts are laid in the middle for now; SetupPosition of the result moves them above the
    // ball.
    SceneObject& shine = AddMiddle(*object, "Shine", {}, {1000, 330});
    SceneObject& warning = AddMiddle(*object, "Warning", {}, {470, 150});
    Kit::AddShape(warning, Kit::Shape::Panel, Kit::Plum.Foot);
    Kit::AddShape(AddMiddle(warning, "Edge", {}, {470, 150}), Kit::Shape::Ring, Kit::Red.Middle);
    const auto label =
        Kit::AddText(AddMiddle(*object, "Word", {}, {900, 160}), {0, 0, 900, 160}, "", Kit::Letters::Huge);
    label->SetSize(110);
    return object->Add<SlingshotThrowResult>([&](SlingshotThrowResult& grade) {
        grade.Result = label;
        // One opacity on the parent fades the panel and its edge together, so they need no tweens
        // of their own.
        grade.Warning = warning.Add<GroupOpacity>();
        // AddScale also fills in PerfectZone and Needle of the grade; only the scale's own object
        // comes back for fading.
        grade.Scale = AddScale(*object, grade).Add<GroupOpacity>();
        grade.Shining = Kit::AddShape(shine, Kit::Shape::Glow, Color::White());
        // The gold has to come from the gradient, with the same tone at both ends, because
        // ShowResult overwrites the tint with white to fade the shine in.
        grade.Shining->SetColors(Gradient::Between(Kit::Gold.Middle, Kit::Gold.Middle));
    });
}

/// From above: the pads lie at the lower edge of the screen.
Ref<SceneObject> AddLessonHand(SceneObject& parent, const char* name) {
    SceneObject& hand = AddMiddle(parent, name, {}, {120, 120});
    hand.SetLocalAngles({0, 0, 180});
    Kit::AddHand(hand, {60, 60}, {120, 0});
    // Stays hidden until a lesson asks for it through SwitchAimHelpHand or SwitchSpinHelpHand.
    hand.SetActive(false);
    return &hand;
}

}    // namespace

Ref<SlingshotModule> SlingshotContent::BuildOnScreen(SceneObject& parent) {
    const Ref<SceneObject> root = parent.AddChild("SlingshotModule");
    // The root is switched off before any part is added, and nothing here switches it on again.
    // That is left to the module's SwitchState.
    root->SetActive(false);
    Rectangle::On(*root)->Stretch();
    root->Add<Touchable>();
    // These three are built before the module, whose setup below stores them in its handles.
    const auto pads = AddPads(*root);
    const auto help = AddHelpHand(*root);
    const auto grade = AddGrade(*root);
    return root->Add<SlingshotModule>([&](SlingshotModule& module) {
        module.ControlHolder = pads;
        module.HelpHand = help;
        module.ThrowResultDisplay = grade;
        module.ThrowSound = root->AddChild("ThrowSound")->Add<SoundBehaviour>();
        // The knob does not read the finger. It follows the angle that the module reports, so it
        // also moves when the angle comes from somewhere other than the pad.
        module.OnAimDirectionChanged.Attach(AddAimKnob(GrooveOf(*pads->DirectionControl)));
        module.AimHelpHand = AddLessonHand(GrooveOf(*pads->DirectionControl), "AimHand");
        module.SpinHelpHand = AddLessonHand(GrooveOf(*pads->TwistControl), "SpinHand");
    });
}

}    // namespace Game
