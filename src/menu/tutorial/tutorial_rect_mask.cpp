/*
 * Darkens the screen around one control and passes clicks on to it, with frames, a hand and a
 * tooltip to point it out. RunShowAnimation resets the mask and sets the target; from then on
 * Update steps aside if another window covers the control, follows it as it moves, closes the
 * hole, and opens the blocker once the spotlight is ready. Until then the blocker keeps clicks
 * from the control. Places are reckoned in the mask's own units, upwards from its lower left
 * corner.
 */
#include "menu/tutorial/tutorial_rect_mask.h"

#include <algorithm>

#include "common/vocabulary.h"
#include "engine/scene/time.h"
#include "engine/ui/interface.h"
#include "foundation/util/format.h"
#include "ui/kit/outline.h"
#include "ui/kit/pieces.h"
#include "ui/kit/plates.h"

using namespace Kit;

namespace Tutorial {

namespace {

/// The window that an object belongs to.
const Canvas* SheetOf(const SceneObject* object) {
    // Walks up from the object itself, so the nearest canvas wins. Without one on the way the
    // result is null.
    for (; object; object = object->Parent())
        if (const Ref<Canvas> canvas = object->Find<Canvas>()) return canvas.Get();
    return nullptr;
}

}    // namespace

/// To what lies right beneath the mask's window, as if it were not there.
void TutorialRectBlocker::OnPointerClick(PointerEvent& event) {
    if (!IsOpen) return;
    for (SceneObject* hit : Engine::Interface::Current().HitsAt(event.Position)) {
        // The mask's own parts lie under the pointer as well and must not get the click back.
        if (SheetOf(hit) == SheetOf(&Host())) continue;
        for (SceneObject* object = hit; object; object = object->Parent())
            if (Pointers::Send(object, &Engine::TakesPointerClick::OnPointerClick, event)) return;
        // The first hit beyond the mask decides. If neither it nor a parent takes the click, the
        // click is dropped and not offered to anything further down.
        return;
    }
}

namespace {

constexpr Color Night = Color::FromHex(0x140b2b);
constexpr float MostDarkness = 0.77f, HandHeight = 190;

Rect Grown(const Rect& area, float by) { return {area.Min - Vector2::One() * by, area.Max + Vector2::One() * by}; }

Rect Around(const Rect& a, const Rect& b) {
    return {{std::min(a.Min.X, b.Min.X), std::min(a.Min.Y, b.Min.Y)},
            {std::max(a.Max.X, b.Max.X), std::max(a.Max.Y, b.Max.Y)}};
}

/// Pixels. With the badges that stick out of it, but not the light around it.
Rect SeenArea(SceneObject& object) {
    const Rect own = Rectangle::On(object)->WorldArea();
    // The limit is 30 per cent of the shorter side. A control of 400 by 200 may grow by 60 each
    // way: a badge that sticks out by 40 is counted, a glow that reaches out by 100 is not.
    const Rect most = Grown(own, std::min(own.Width(), own.Height()) * 0.3f);
    Rect seen = own;
    for (const Ref<Image>& part : object.FindAllBelow<Image>()) {
        const Rect area = part->Area().WorldArea();
        // An area that equals its own intersection with the limit lies wholly inside it.
        if (part->Host().IsActive() && area.Intersection(most) == area) seen = Around(seen, area);
    }
    return seen;
}

/// Of the plate that it is.
float RoundingOf(SceneObject& object) {
    // Also the rounding for a control that has no plate.
    constexpr float Least = 28;
    const Ref<Plate> plate = object.FindBelow<Plate>();
    return plate ? std::max(plate->Style().Rounding, Least) : Least;
}

PlateStyle FrameStyle(float rounding) {
    PlateStyle frame = Flat(rounding, Color::Clear(), Color::Clear());
    frame.Inside = {{WarmLetters, 0, 0, 8}};
    return frame;
}

}    // namespace

// ---- Its parts

Ref<TutorialRectMask> TutorialRectMask::Add(SceneObject& root) {
    SceneObject& layer = AddLayer(root, "Mask");
    layer.SetActive(false);
    const auto mask = layer.Add<TutorialRectMask>();
    mask->LayOut();
    return mask;
}

void TutorialRectMask::LayOut() {
    SceneObject& everywhere = AddLayer(Host(), "Darkness");
    _darkness = everywhere.Add<Kit::Darkness>();
    _darkness->SetHitTarget(true);
    const auto button = everywhere.Add<UISystem::UIButton>();
    // It catches the taps beside the control and should neither look nor sound like a button.
    button->UseStyle = button->UseDefaultTapSound = false;
    button->Command().OnClick().Attach(Bind<&TutorialRectMask::HandleZoneClick>(this));

    // The frames are children of this one rectangle, which PlaceHole lays over the control, so
    // they follow it without being placed themselves.
    _framed = Rectangle::Create("Frames", &Host());
    for (Handle<SceneObject>& frame : _frames) {
        frame = &AddLayer(_framed->Host(), "Frame");
        frame->Add<Plate>();
        frame->Add<Engine::GroupOpacity>();
    }
    SceneObject& hole = AddLayer(Host(), "Hole");
    hole.Add<Engine::Touchable>();
    _blocker = hole.Add<TutorialRectBlocker>();
    _hand = &AddHand(Host(), {}, {0, 24});

    const Ref<Rectangle> tooltip = Rectangle::Create("Tooltip", &Host());
    _tooltip = &tooltip->Host();
    _tooltip->Add<Plate>()->SetStyle(Paper(36));
    _lblTooltip = AddSpeech(*_tooltip, {}, "", 50);
    _lblTooltip->Area().Stretch(30, 24, 30, 24);
    HideAll();
}

// The state that each show starts from: no target, clocks at zero, and a closed blocker stretched
// over the whole layer to catch clicks wherever they fall. The spotlight is left alone, because
// GiveWay needs it to show the control again.
void TutorialRectMask::HideAll() {
    _darkness->Host().SetActive(false);
    for (const auto& frame : _frames) frame->SetActive(false);
    _hand->SetActive(false);
    _tooltip->SetActive(false);
    _blocker->IsOpen = false;
    _blocker->Host().SetActive(true);
    _target = nullptr;
    _showTime = _coveredTime = 0;
    _hasClosedIn = _isUnlocked = _isAside = false;
    Rectangle::On(_blocker->Host())->Stretch();
}

void TutorialRectMask::OnDeactivated() {
    if (_tooltip) HideAll();    // or the whole window goes
}

// ---- Showing a control

void TutorialRectMask::BlockInputs() { HideAll(); }

void TutorialRectMask::RunShowAnimation(SceneObject& target, Spotlight spotlight) {
    // Has to come first, since it clears the target and would undo the lines below.
    HideAll();
    _target = &target;
    _spotlight = std::move(spotlight);
    _darkness->Host().SetActive(true);
    // Placed at once, so that the darkness doesn't appear with the hole of the control before.
    PlaceHole();
}

/// The control may move all the time: its page slides, its list scrolls, the window changes its shape.
void TutorialRectMask::Update() {
    if (!_target) return;
    GiveWay();
    // GiveWay may just have cleared the mask away, and then nothing is to be placed.
    if (_isAside) return;
    PlaceHole();
    // The exchange sets the flag and returns its old value, so the animation ends once in each
    // show.
    if (_showTime >= SHOW_ANIMATION_DURATION && !std::exchange(_hasClosedIn, true)) EndShowAnimation();
    if (_hasClosedIn) PlaceTooltip();
    // IsReady is asked until it first agrees, and not again in this show. It may call BlockInputs,
    // but must then return false: the blocker is stretched over the whole layer by that time and
    // would open everywhere.
    if (_hasClosedIn && !_isUnlocked && (!_spotlight.IsReady || _spotlight.IsReady())) {
        _isUnlocked = _blocker->IsOpen = true;
        _hand->SetActive(_spotlight.ShowHand);
        OnInteractionUnlocked.Raise();
    }
    _showTime += Time::FrameSeconds();
}

bool TutorialRectMask::IsTargetCovered() const {
    const Canvas* own = SheetOf(&Host());
    // Tests the control's centre. The first hit that is not on the mask's canvas decides: on the
    // control's own canvas it is free, on another it is covered. Without such a hit it counts as
    // free.
    for (const SceneObject* hit : Engine::Interface::Current().HitsAt(Rectangle::On(*_target)->WorldCenter().XY()))
        if (const Canvas* sheet = SheetOf(hit); sheet != own) return sheet != SheetOf(_target.Get());
    return false;
}

/// Not for what only passes by.
void TutorialRectMask::GiveWay() {
    constexpr float Patience = 0.6f;
    // The clock falls back to zero as soon as the control is free. Covered for 0.4 seconds,
    // nothing changes; past 0.6 the mask steps aside, and once the control is free the show starts
    // from the beginning.
    _coveredTime = IsTargetCovered() ? _coveredTime + Time::FrameSeconds() : 0;
    if (_isAside == (_coveredTime > Patience)) return;
    // Held here because HideAll clears the target.
    const Ref<SceneObject> target = _target.Lock();
    if (_isAside) return RunShowAnimation(*target, Spotlight(_spotlight));
    const float covered = _coveredTime;
    HideAll();
    // The other parts are off already. Without the blocker the mask catches no touches, and the
    // window on top can be used.
    _blocker->Host().SetActive(false);
    _target = target;
    // The clock must stay above the limit. Left at zero, it would bring the mask back in the next
    // frame.
    _coveredTime = covered;
    _isAside = true;
}

/// From the lower left corner of the screen.
Rect TutorialRectMask::InUnits(const Rect& area) const {
    const Ref<Rectangle> own = Rectangle::On(Host());
    const Rect whole = own->WorldArea();
    // Units for each pixel, used for both axes. If the layer is 1080 units wide and covers 540
    // pixels, this is 2, and a point 100 pixels from the left edge lies at 200.
    const float unit = own->Width() / whole.Width();
    return {(area.Min - whole.Min) * unit, (area.Max - whole.Min) * unit};
}

/// It grows dark around a hole that closes in on the control.
void TutorialRectMask::PlaceHole() {
    constexpr float Margin = 14, ClosesIn = 120;
    const auto place = [](Rectangle& part, const Rect& area) { part.Place({0, 0}, area.Min, area.Size()); };
    // The control's plain area, without badges or margin: clicks are passed on just here.
    place(*Rectangle::On(_blocker->Host()), InUnits(Rectangle::On(*_target)->WorldArea()));
    _control = InUnits(SeenArea(*_target));
    const Ref<SceneObject> subject = _spotlight.Subject.Lock();
    _bright = subject ? Around(_control, InUnits(SeenArea(*subject))) : _control;
    const Vector2 screen = Rectangle::On(Host())->Size(), edge = Vector2::One() * 6;
    const Rect visible{edge, screen - edge};
    place(*_framed, Grown(_control, Margin).Intersection(visible));

    // The darkness grows evenly, while the hole closes fast at first. Halfway through, share is
    // 0.5 and left is 0.25, so the hole is still 120 * 0.25 = 30 units too wide on each side.
    const float share = Engine::Clamp01(_showTime / SHOW_ANIMATION_DURATION), left = (1 - share) * (1 - share);
    // The hole is given in the darkness's own coordinates, which need not start at its corner, so
    // that corner is added.
    const Vector2 corner = _darkness->Area().Area().Min;
    const Rect hole = Grown(Grown(_bright, Margin).Intersection(visible), ClosesIn * left);
    _darkness->Hole = {corner + hole.Min, corner + hole.Max};
    _darkness->Rounding = RoundingOf(subject ? *subject : *_target) + Margin + ClosesIn * left;
    _darkness->SetTint(Night.WithAlpha(MostDarkness * share));
    PlaceHand();
}

/// Its finger touches the edge and leaves the words to be read.
void TutorialRectMask::PlaceHand() {
    constexpr float Aside = 0.25f, Inside = 10;
    const bool isAbove = PointsFromAbove();
    const Ref<Rectangle> hand = Rectangle::On(*_hand);
    hand->SetAnchors({0, 0});
    // A quarter of the width to the right of the centre: for a control from 100 to 500 that is
    // 400. It reaches ten units in from the edge it points at.
    hand->SetAnchoredPosition(
        {_control.Center().X + _control.Width() * Aside, isAbove ? _control.Max.Y - Inside : _control.Min.Y + Inside});
    _hand->SetLocalAngles({0, 0, isAbove ? 180.0f : 0.0f});
}

/// Close to the lower edge it would point from outside the screen.
bool TutorialRectMask::PointsFromAbove() const { return _control.Min.Y < HandHeight * 0.8f; }

void TutorialRectMask::EndShowAnimation() {
    ShowTooltip();
    PlayFrameSelection();
}

// ---- What is said about it

void TutorialRectMask::UpdateTooltip(std::string_view message) {
    // Kept in the spotlight, so that the new words are still there if GiveWay has to start the
    // show again.
    _spotlight.Tooltip = message;
    ShowTooltip();
}

void TutorialRectMask::ShowTooltip() {
    _tooltip->SetActive(!_spotlight.Tooltip.empty());
    _lblTooltip->SetText(Format(_spotlight.Tooltip, Game::Vocabulary::TUTORIAL_FOCUSED_TEXT_COLOR));
    PlaceTooltip();
}

/// Over what is bright, or where there is no room for it over the control, or below.
void TutorialRectMask::PlaceTooltip() {
    constexpr float Margin = 20, Gap = 44;
    const Vector2 screen = Rectangle::On(Host())->Size();
    const float width = std::min(std::min(_lblTooltip->PreferredSize().X + 100, 900.0f), screen.X - 2 * Margin);
    // The text is 60 narrower and 48 lower than its box, which matches the 30 and 24 that LayOut
    // leaves on each side. Height depends on width, so width is settled first.
    const float height = _lblTooltip->PreferredSize(width - 60).Y + 48;
    const float highest = screen.Y - height / 2 - Margin, lowest = height / 2 + Margin;
    const bool hasHandAbove = _spotlight.ShowHand && PointsFromAbove();
    // The side with the hand needs room for all of it; the other makes do with the small gap.
    const float gapAbove = hasHandAbove ? HandHeight : Gap, gapBelow = hasHandAbove ? Gap : HandHeight;
    const float aboveAll = _bright.Max.Y + gapAbove + height / 2, above = _control.Max.Y + gapAbove + height / 2;
    const float below = _control.Min.Y - gapBelow - height / 2;
    // On a screen 1920 high, a box of 200 may have its centre between 120 and 1800. Over a control
    // that ends at 1700, with a gap of 44, it would be at 1844, so it goes below.
    const bool isAbove = above <= highest && (_spotlight.Position == TooltipPosition::Top || below < lowest);

    const Ref<Rectangle> place = Rectangle::On(*_tooltip);
    place->SetAnchors({0, 0});
    place->SetSize({width, height});
    // The clamps keep the box on the screen even when neither side has room, though it may then
    // cover the control.
    place->SetAnchoredPosition({Engine::Clamp(_control.Center().X, width / 2 + Margin, screen.X - width / 2 - Margin),
                                Engine::Clamp(!isAbove              ? below
                                              : aboveAll <= highest ? aboveAll
                                                                    : above,
                                              lowest, highest)});
}

/// Two frames grow out of the hole, again with each tap beside it.
void TutorialRectMask::PlayFrameSelection() {
    constexpr float Seconds = 0.35f, Apart = 0.1f;
    constexpr float Growths[] = {16, 70}, Strengths[] = {1, 0.45f};
    const Vector2 size = _framed->Size();
    // The 14 is the margin by which PlaceHole grows the framed area, so the corners run alongside
    // those of the control.
    const PlateStyle style = FrameStyle(RoundingOf(*_target) + 14);
    // A tap can come while the frames still move, and two sequences must not drive the same ones.
    if (_frameSequence) _frameSequence->Kill();
    _frameSequence = Make<Sequence>();
    for (int i = 0; i < 2; ++i) {
        SceneObject& frame = *_frames[i];
        frame.SetActive(true);
        frame.Find<Plate>()->SetStyle(style);
        // Growth is given in units and turned into a scale. A frame 200 wide that grows by 16 ends
        // at 1.08, which is 8 more on each side, whatever the control's size.
        const auto grow =
            TweenScale(frame, {1 + Growths[i] / size.X, 1 + Growths[i] / size.Y, 1}, Seconds, Engine::Ease::OutQuad);
        grow->SetStart(Vector3::One());
        Engine::GroupOpacity* opacity = frame.Find<Engine::GroupOpacity>().Get();
        opacity->SetAlpha(0);
        const auto fade = Engine::TweenValue<float>(
            opacity, [opacity] { return opacity->Alpha(); }, [opacity](float alpha) { opacity->SetAlpha(alpha); },
            Strengths[i], Seconds);
        fade->SetStart(0);
        // The second frame sets out 0.1 seconds after the first and stays invisible until then.
        _frameSequence->Insert(Apart * float(i), grow);
        _frameSequence->Insert(Apart * float(i), fade);
    }
    _frameSequence->Play();
}

void TutorialRectMask::HandleZoneClick(UISystem::UIButton&) {
    // Until the hole has closed in, taps beside the control do nothing.
    if (_hasClosedIn) PlayFrameSelection();
}

}    // namespace Tutorial
