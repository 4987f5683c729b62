#include "gameplay/slingshot/slingshot_throw_result.h"

using namespace Engine;

namespace Game {
namespace {

struct Grade {
    const char* Text;
    float LabelAlpha, ShineAlpha;
    bool HasOutline;
};
constexpr Grade Grades[] = {
    // by status
    {"GOOD", 0.35f, 0, true},
    {"GREAT", 0.7f, 0.5f, false},
    {"PERFECT", 1, 1, false},
};

constexpr float StepSeconds = 0.15f, ShownSeconds = 0.4f;

Ref<Tween> Fade(Graphic& graphic, float alpha, Ease ease) {
    return TweenValue<float>(
        &graphic, [&graphic] { return graphic.Tint().A; }, [&graphic](float now) { graphic.SetAlpha(now); }, alpha,
        StepSeconds, ease);
}

Ref<Tween> Grow(Graphic& graphic, float scale, Ease ease) {
    return TweenScale(graphic.Host(), Vector3::One() * scale, StepSeconds, ease);
}

}    // namespace

void SlingshotThrowResult::OnActivated() {
    Result->SetText("");
    Shining->SetTint(Color::Clear());
}

void SlingshotThrowResult::ShowResult(Core::SlingshotThrowStatus status) {
    const Grade& grade = Grades[static_cast<int>(status)];
    if (_sequence) _sequence->Kill();
    Result->SetText(grade.Text);
    Result->SetTint(Color::White().WithAlpha(0));
    Result->SetShadow({0, -3}, grade.HasOutline ? Color::Black() : Color::Clear());
    Result->Host().SetLocalScale(0.5f);
    Shining->SetTint(Color::White().WithAlpha(0));

    _sequence = Make<Sequence>();
    const bool hasShine = grade.ShineAlpha > 0;
    _sequence->Append(Fade(*Result, grade.LabelAlpha, Ease::InQuad)).Join(Grow(*Result, 1, Ease::InQuad));
    if (hasShine)
        _sequence->Join(Fade(*Shining, grade.ShineAlpha, Ease::InQuart)).Join(Grow(*Shining, 1, Ease::InQuart));
    _sequence->AppendPause(ShownSeconds);
    _sequence->Append(Fade(*Result, 0, Ease::OutQuad)).Join(Grow(*Result, 1.5f, Ease::OutQuad));
    if (hasShine) _sequence->Join(Fade(*Shining, 0, Ease::OutQuart)).Join(Grow(*Shining, 1.5f, Ease::OutQuart));
    _sequence->Play();
}

void SlingshotThrowResult::SetupPosition(Vector2 ball) {
    const Ref<Rectangle> parent = Rectangle::On(*Host().Parent());
    const Vector2 aside = (parent->Pivot() - Vector2{0.5f, 0.5f}) * parent->Size();
    for (Graphic* part : {static_cast<Graphic*>(Result.Get()), static_cast<Graphic*>(Shining.Get())})
        Rectangle::On(part->Host())->SetAnchoredPosition(ball + aside + Vector2{0, 300});
}

}    // namespace Game
