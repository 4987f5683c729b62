/*
 * Shows how well the ball was let go: a word with a shine or a warning behind it, and a scale with
 * a needle. ShowResult sets the parts from the release and plays them as one sequence that fades
 * in, rests and fades out; a new result ends the one still running. SetupPosition only places the
 * parts and can be called apart from that.
 */
#include "gameplay/slingshot/slingshot_throw_result.h"

#include <algorithm>

using namespace Engine;

namespace Game {
namespace {

struct Grade {
    const char* Text;
    float LabelAlpha, ShineAlpha;
    bool HasWarning;
};
// ShowResult uses the status as the index, so the rows must follow the order of its values,
// counted from 0.
constexpr Grade Grades[] = {
    // by status
    {"GOOD", 0.35f, 0, true},
    {"GREAT", 0.7f, 0.5f, false},
    {"PERFECT", 1, 1, false},
};

constexpr Color WoodShade{0.16f, 0.07f, 0.03f, 1};    // around the letters; white alone is lost on the boards

constexpr float StepSeconds = 0.15f, ShownSeconds = 0.4f;

Ref<Tween> Fade(Graphic& graphic, float alpha, Ease ease) {
    return TweenValue<float>(
        &graphic, [&graphic] { return graphic.Tint().A; }, [&graphic](float now) { graphic.SetAlpha(now); }, alpha,
        StepSeconds, ease);
}

Ref<Tween> Fade(GroupOpacity& group, float alpha, Ease ease) {
    return TweenValue<float>(
        &group, [&group] { return group.Alpha(); }, [&group](float now) { group.SetAlpha(now); }, alpha, StepSeconds,
        ease);
}

Ref<Tween> Grow(Component& part, float scale, Ease ease) {
    return TweenScale(part.Host(), Vector3::One() * scale, StepSeconds, ease);
}

}    // namespace

void SlingshotThrowResult::OnActivated() {
    Result->SetText("");
    Shining->SetTint(Color::Clear());
    Warning->SetAlpha(0);
    Scale->SetAlpha(0);
}

void SlingshotThrowResult::ShowResult(const AimRelease& release) {
    const Grade& grade = Grades[static_cast<int>(release.Status)];
    if (_sequence) _sequence->Kill();
    Result->SetText(grade.Text);
    Result->SetTint(Color::White().WithAlpha(0));
    // The word needs no outline on the dark panel of the warning.
    Result->SetOutline(grade.HasWarning ? 0 : 6, WoodShade);
    Result->Host().SetLocalScale(0.5f);
    Shining->SetTint(Color::White().WithAlpha(0));
    Warning->SetAlpha(0);
    Warning->Host().SetLocalScale(0.5f);
    // Aside runs from -1 to 1 and Perfect from 0 to 1. With 0.5 and 0.25 the needle stands a
    // quarter of the width from the middle, while the zone reaches only an eighth, so the needle
    // is outside it.
    Needle->SetAnchoredPosition({release.Aside * ScaleWidth / 2, 0});
    PerfectZone->SetWidth(release.Perfect * ScaleWidth);

    _sequence = Make<Sequence>();
    const bool hasShine = !grade.HasWarning;
    // Append begins a new step and Join runs beside it, so the whole takes 0.15 + 0.4 + 0.15 = 0.7
    // seconds.
    _sequence->Append(Fade(*Result, grade.LabelAlpha, Ease::InQuad)).Join(Grow(*Result, 1, Ease::InQuad));
    _sequence->Join(Fade(*Scale, 1, Ease::InQuad));
    if (hasShine)
        _sequence->Join(Fade(*Shining, grade.ShineAlpha, Ease::InQuart)).Join(Grow(*Shining, 1, Ease::InQuart));
    if (!hasShine) _sequence->Join(Fade(*Warning, 1, Ease::InQuad)).Join(Grow(*Warning, 1, Ease::InQuad));
    _sequence->AppendPause(ShownSeconds);
    _sequence->Append(Fade(*Result, 0, Ease::OutQuad)).Join(Grow(*Result, 1.5f, Ease::OutQuad));
    _sequence->Join(Fade(*Scale, 0, Ease::OutQuad));
    if (hasShine) _sequence->Join(Fade(*Shining, 0, Ease::OutQuart)).Join(Grow(*Shining, 1.5f, Ease::OutQuart));
    if (!hasShine) _sequence->Join(Fade(*Warning, 0, Ease::OutQuad)).Join(Grow(*Warning, 1.5f, Ease::OutQuad));
    _sequence->Play();
}

/// Above the ball, but never beyond the edge of the screen: the opponent's lies far aside.
void SlingshotThrowResult::SetupPosition(Vector2 ball) {
    constexpr float WidestWord = 780;    // which grows as it fades
    const Ref<Rectangle> parent = Rectangle::On(*Host().Parent());
    // A parent 1920 wide leaves (1920 - 780) / 2 = 570 to either side. One narrower than the word
    // gives 0, which centres it and keeps the bounds of the clamp in order.
    const float reach = std::max(0.0f, (parent->Width() - WidestWord) / 2);
    // Changes from the parent's pivot to its middle. With the pivot at the left edge of a parent
    // 1000 wide, a ball at 600 comes out at 600 - 500 = 100.
    Vector2 place = ball + (parent->Pivot() - Vector2{0.5f, 0.5f}) * parent->Size();
    place.X = std::clamp(place.X, -reach, reach);
    for (Component* part : std::initializer_list<Component*>{Result.Get(), Shining.Get(), Warning.Get()})
        Rectangle::On(part->Host())->SetAnchoredPosition(place + Vector2{0, 300});
    Rectangle::On(Scale->Host())->SetAnchoredPosition(place + Vector2{0, 196});
}

}    // namespace Game
