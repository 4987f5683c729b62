/*
 * Runs small, independent effects of views, from typed text and picture sequences to recoloured
 * buttons. Typing and the late layout are routines started on activation, the pictures and the
 * drifting pattern are called by the state scheduler until deactivation, and the shine advances in
 * Update.
 */
#include "gameplay/scene/view_helpers.h"

#include "engine/scene/time.h"
#include "engine/ui/layout.h"
#include "foundation/scene/hsv_helper.h"
#include "foundation/scheduling/director.h"
#include "gameplay/input/vibration.h"
#include "ui/framework/controls/button.h"

// ---- TextTyping

void TextTyping::OnActivated() {
    // The text is kept before the label is cleared, because Print writes from this copy.
    _story = Txt->Written();
    Txt->SetText("");
    StartRoutine(Print());
}

/// A slow frame writes several letters.
Routine TextTyping::Print() {
    constexpr float LetterSeconds = 0.0375f;
    // In UTF-8 the bytes after a letter's first one have the form 10xxxxxx. Stepping over them
    // keeps a letter of several bytes from being cut in the middle.
    const auto isInsideLetter = [](char byte) { return (byte & 0xc0) == 0x80; };
    float due = 0;    // seconds of writing that are left to do
    for (std::size_t end = 0; end < _story.size();) {
        // The first letter appears at once and leaves due at -0.0375. A frame of 0.1 s then makes
        // it 0.0625, which writes two letters and carries -0.0125 into the next frame.
        for (; due >= 0 && end < _story.size(); due -= LetterSeconds) {
            do ++end;
            while (end < _story.size() && isInsideLetter(_story[end]));
        }
        Txt->SetText(_story.substr(0, end));
        co_await NextFrame();
        due += Time::FrameSeconds();
    }
    // An empty text skips the loop and is reported as ended right away.
    OnPrintEnded();
}

// ---- UIImageAnimation

void UIImageAnimation::OnCreated() {
    _image = Host().Find<Image>();
    Director::Instance().StateScheduler().ScheduleUpdate(Bind<&UIImageAnimation::UpdateImage>(this), TimeBetweenImages);
}

void UIImageAnimation::OnDeactivated() {
    Director::Instance().StateScheduler().Unschedule(Bind<&UIImageAnimation::UpdateImage>(this));
}

void UIImageAnimation::UpdateImage() {
    // Covers an empty list as well as a finished run without Loop, where the index stays at the
    // end.
    if (_index >= Sprites.size()) return;
    _image->SetSource(Sprites[_index++]);
    if (_index < Sprites.size()) return;

    if (Loop) _index = 0;
    // Takes effect even with Loop set: the object goes after the first pass.
    if (DestroyOnEnd) Host().Destroy();
}

// ---- LightMoving

void LightMoving::Update() {
    const bool isOver = _time == AnimationTime || _time > AnimationTime + AnimationPauseTime;
    if (isOver) _time = 0;
    // With the defaults, 0.25 s puts the band at 0.25 of its way; during the pause the place is
    // -1, outside the 0 to 1 of the passage.
    Host().Find<Image>()->SetShinePlace(_time < AnimationTime ? _time / AnimationTime : -1);
    if (!isOver) _time += Time::FrameSeconds();
}

// ---- PatternBackScroll

void PatternBackScroll::OnActivated() {
    _paralaxOffet = 0;
    MatPrint->SetMainTextureOffset({0, 0});
    Director::Instance().StateScheduler().ScheduleUpdate(Bind<&PatternBackScroll::Scroll>(this), 0);
}

void PatternBackScroll::OnDeactivated() {
    Director::Instance().StateScheduler().Unschedule(Bind<&PatternBackScroll::Scroll>(this));
}

void PatternBackScroll::Scroll() {
    MatPrint->SetMainTextureOffset({_paralaxOffet, _paralaxOffet});
    _paralaxOffet -= Speed * Time::FrameSeconds();
    // On a repeating texture, offsets a whole pattern apart look alike, so going from -1.003 to
    // -0.003 shows no jump.
    if (_paralaxOffet < -1) _paralaxOffet += 1;
}

// ---- HSVApplier

void HSVApplier::ApplyButtonHSVToGreenButton() {
    Image& image = *Host().Find<Image>();
    ColorShift shift = image.Shift();
    shift.Target = Color::FromHex(0x64d833);
    // The changed copy must be written back before ApplyHSV works on the image.
    image.SetShift(shift);
    HSVHelper::ApplyHSV(image, Game::LocalConfigHolder::Default()->VisualHSVConfig->GetHSVSettingForButton(ButtonType));
}

void HSVApplier::ApplyTargetColor() {
    // Hue runs in a circle of length 1, so the shorter way round is taken: from 0.9 to 0.1 the
    // change of -0.8 becomes 0.2.
    const auto wrapped = [](float change) { return change > 0.5f ? change - 1 : change < -0.5f ? change + 1 : change; };
    Image& image = *Host().Find<Image>();
    ColorShift shift = image.Shift();
    const Engine::Hsv from = Engine::ToHsv(shift.Target), to = Engine::ToHsv(TargetColor);
    shift.Hue = wrapped(to.H - from.H);
    // Saturation and value are measured from the middle, 0.5, and not from the shift's target
    // colour as the hue is.
    shift.Saturation = wrapped(to.S - 0.5f);
    shift.Value = wrapped(to.V - 0.5f);
    image.SetShift(shift);
}

// ---- VibrationButton

void VibrationButton::OnActivated() {
    Host().Find<UISystem::UIButton>()->Command().OnClick().Attach(Bind<&VibrationButton::TellClick>(this));
}

void VibrationButton::OnDeactivated() {
    // Unlike on activation, a missing button is tolerated here.
    if (const auto button = Host().Find<UISystem::UIButton>())
        button->Command().OnClick().Detach(Bind<&VibrationButton::TellClick>(this));
}

void VibrationButton::Setup(bool enable, bool enableEffect) {
    CrossLine->SetActive(!enable);
    if (enable && enableEffect) Vibration::Vibrate(true);
}

// ---- DelayedLayoutRebuild

void DelayedLayoutRebuild::OnActivated() {
    // Rebuild uses the rectangle without a test, so it is started only where there is one.
    if (Host().Find<Engine::Rectangle>()) StartRoutine(Rebuild());
}

Routine DelayedLayoutRebuild::Rebuild() {
    co_await EndOfFrame();
    Engine::Layouts::Touch(*Host().Find<Engine::Rectangle>());
}
