#include "pve_tutorial/tutorial/tutorial_rect_mask.h"

#include <algorithm>

#include "engine/scene/time.h"
#include "engine/ui/interface.h"
#include "foundation/util/format.h"
#include "match_flow/vocabulary.h"
#include "ui/kit/pieces.h"
#include "ui/kit/plates.h"

using namespace Kit;

namespace Tutorial {

/// To what lies right beneath, as if the mask were not there.
void TutorialRectBlocker::OnPointerClick(PointerEvent& event) {
    if (!IsOpen) return;
    const std::vector<SceneObject*> hits = Engine::Interface::Current().HitsAt(event.Position);
    const auto own = std::ranges::find(hits, &Host());
    if (own == hits.end() || own + 1 == hits.end()) return;
    for (SceneObject* object = *(own + 1); object; object = object->Parent())
        if (Pointers::Send(object, &Engine::TakesPointerClick::OnPointerClick, event)) return;
}

namespace {

constexpr Color Darkness = Color::FromHex(0x140b2b).WithAlpha(0.77f);

/// The window that an object belongs to.
const Canvas* SheetOf(const SceneObject* object) {
    for (; object; object = object->Parent())
        if (const Ref<Canvas> canvas = object->Find<Canvas>()) return canvas.Get();
    return nullptr;
}

PlateStyle FrameStyle(float width) {
    PlateStyle frame = Flat(44, Color::Clear(), Color::Clear());
    frame.Inside = {{WarmLetters, 0, 0, width}};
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
    for (Handle<Rectangle>& shadow : _shadows) {
        SceneObject& zone = AddLayer(Host(), "Shadow");
        zone.Add<Image>([](Image& image) {
            image.SetTint(Darkness);
            image.SetHitTarget(true);
        });
        const auto button = zone.Add<UISystem::UIButton>();
        button->UseStyle = button->UseDefaultTapSound = false;
        button->Command().OnClick().Attach(Bind<&TutorialRectMask::HandleZoneClick>(this));
        shadow = Rectangle::On(zone);
    }
    SceneObject& hole = AddLayer(Host(), "Hole");
    hole.Add<Engine::Touchable>();
    _blocker = hole.Add<TutorialRectBlocker>();
    for (Handle<SceneObject>& frame : _frames) {
        frame = &AddLayer(hole, "Frame");
        frame->Add<Plate>()->SetStyle(FrameStyle(8));
        frame->Add<Engine::GroupOpacity>();
    }
    const Ref<Rectangle> middle = Rectangle::Create("Middle", &hole);
    middle->Place({0.5f, 0.5f}, {}, {});
    _hand = &AddHand(middle->Host(), {}, {0, 24});

    const Ref<Rectangle> tooltip = Rectangle::Create("Tooltip", &Host());
    _tooltip = &tooltip->Host();
    _tooltip->Add<Plate>()->SetStyle(Paper(36));
    _lblTooltip = AddSpeech(*_tooltip, {}, "", 50);
    _lblTooltip->Area().Stretch(30, 24, 30, 24);
    HideAll();
}

void TutorialRectMask::HideAll() {
    for (const auto& shadow : _shadows) shadow->Host().SetActive(false);
    for (const auto& frame : _frames) frame->SetActive(false);
    _hand->SetActive(false);
    _tooltip->SetActive(false);
    _blocker->IsOpen = false;
    _blocker->Host().SetActive(true);
    _target = nullptr;
    _showTime = _coveredTime = 0;
    _hasClosedIn = _isUnlocked = _isAside = false;
    _hole = {{0, 0}, {1, 1}};
    PlaceHole();
}

void TutorialRectMask::OnDeactivated() {
    if (_tooltip) HideAll();    // or the whole window goes
}

// ---- Showing a control

void TutorialRectMask::BlockInputs() { HideAll(); }

void TutorialRectMask::RunShowAnimation(SceneObject& target, Spotlight spotlight) {
    HideAll();
    _target = &target;
    _spotlight = std::move(spotlight);
    for (const auto& shadow : _shadows) shadow->Host().SetActive(true);
}

/// The control may move all the time: its page slides, its list scrolls, the window changes its shape.
void TutorialRectMask::Update() {
    if (!_target) return;
    GiveWay();
    if (_isAside) return;
    const Rect whole = Rectangle::On(Host())->WorldArea(), goal = Rectangle::On(*_target)->WorldArea();
    const float share = Engine::Clamp01(_showTime / SHOW_ANIMATION_DURATION);
    const Vector2 perScreen{1 / whole.Width(), 1 / whole.Height()};
    _hole.Min = Engine::Mix(Vector2::Zero(), (goal.Min - whole.Min) * perScreen, share);
    _hole.Max = Engine::Mix(Vector2::One(), (goal.Max - whole.Min) * perScreen, share);
    PlaceHole();
    if (_showTime >= SHOW_ANIMATION_DURATION && !std::exchange(_hasClosedIn, true)) EndShowAnimation();
    if (_hasClosedIn) PlaceTooltip();
    if (_hasClosedIn && !_isUnlocked && (!_spotlight.IsReady || _spotlight.IsReady())) {
        _isUnlocked = _blocker->IsOpen = true;
        _hand->SetActive(_spotlight.ShowHand);
        OnInteractionUnlocked.Raise();
    }
    _showTime += Time::FrameSeconds();
}

bool TutorialRectMask::IsTargetCovered() const {
    const Canvas* own = SheetOf(&Host());
    for (const SceneObject* hit : Engine::Interface::Current().HitsAt(Rectangle::On(*_target)->WorldCenter().XY()))
        if (const Canvas* sheet = SheetOf(hit); sheet != own) return sheet != SheetOf(_target.Get());
    return false;
}

/// Not for what only passes by.
void TutorialRectMask::GiveWay() {
    constexpr float Patience = 0.6f;
    _coveredTime = IsTargetCovered() ? _coveredTime + Time::FrameSeconds() : 0;
    if (_isAside == (_coveredTime > Patience)) return;
    const Ref<SceneObject> target = _target.Lock();
    if (_isAside) return RunShowAnimation(*target, Spotlight(_spotlight));
    const float covered = _coveredTime;
    HideAll();
    _blocker->Host().SetActive(false);
    _target = target;
    _coveredTime = covered;
    _isAside = true;
}

void TutorialRectMask::PlaceHole() {
    const auto& [low, high] = _hole;
    const std::pair<Vector2, Vector2> places[] = {
        {{0, high.Y}, {1, 1}}, {{0, 0}, {1, low.Y}}, {{0, low.Y}, {low.X, high.Y}}, {{high.X, low.Y}, {1, high.Y}}};
    for (std::size_t i = 0; i < _shadows.size(); ++i) _shadows[i]->SetAnchors(places[i].first, places[i].second);
    Rectangle::On(_blocker->Host())->SetAnchors(low, high);
    _hand->SetLocalAngles({0, 0, PointsFromAbove() ? 180.0f : 0.0f});
}

/// Close to the lower edge the hand would point from outside the screen.
bool TutorialRectMask::PointsFromAbove() const {
    constexpr float HandHeight = 190;
    return (_hole.Min.Y + _hole.Max.Y) / 2 * Rectangle::On(Host())->Height() < HandHeight;
}

void TutorialRectMask::EndShowAnimation() {
    ShowTooltip();
    PlayFrameSelection();
}

// ---- What is said about it

void TutorialRectMask::UpdateTooltip(std::string_view message) {
    _spotlight.Tooltip = message;
    ShowTooltip();
}

void TutorialRectMask::ShowTooltip() {
    _tooltip->SetActive(!_spotlight.Tooltip.empty());
    _lblTooltip->SetText(Format(_spotlight.Tooltip, Game::Vocabulary::TUTORIAL_FOCUSED_TEXT_COLOR));
    PlaceTooltip();
}

/// On the other side where there is no room for it.
void TutorialRectMask::PlaceTooltip() {
    constexpr float Margin = 20;
    const float gap = PointsFromAbove() && _spotlight.ShowHand ? 140 : 50;    // the hand is not covered
    const Vector2 screen = Rectangle::On(Host())->Size();
    const float width = std::min(std::min(_lblTooltip->PreferredSize().X + 100, 900.0f), screen.X - 2 * Margin);
    const float height = _lblTooltip->PreferredSize(width - 60).Y + 60;
    const float above = _hole.Max.Y * screen.Y + gap + height / 2, below = _hole.Min.Y * screen.Y - gap - height / 2;
    const bool fitsAbove = above + height / 2 + Margin <= screen.Y, fitsBelow = below - height / 2 >= Margin;
    const bool isAbove = fitsAbove && (_spotlight.Position == TooltipPosition::Top || !fitsBelow);
    const Ref<Rectangle> place = Rectangle::On(*_tooltip);
    place->SetAnchors({0.5f, 0});
    place->SetSize({width, height});
    place->SetAnchoredPosition(
        {0, std::clamp(isAbove ? above : below, height / 2 + Margin, screen.Y - height / 2 - Margin)});
}

/// Two frames grow out of the hole, again with each tap beside it.
void TutorialRectMask::PlayFrameSelection() {
    constexpr float Seconds = 0.35f, Apart = 0.1f;
    constexpr float Growths[] = {16, 70}, Strengths[] = {1, 0.45f};
    const Vector2 size = Rectangle::On(_blocker->Host())->Size();
    if (size.X <= 0 || size.Y <= 0) return;
    if (_frameSequence) _frameSequence->Kill();
    _frameSequence = Make<Sequence>();
    for (int i = 0; i < 2; ++i) {
        SceneObject& frame = *_frames[i];
        frame.SetActive(true);
        const auto grow =
            TweenScale(frame, {1 + Growths[i] / size.X, 1 + Growths[i] / size.Y, 1}, Seconds, Engine::Ease::OutQuad);
        grow->SetStart(Vector3::One());
        Engine::GroupOpacity* opacity = frame.Find<Engine::GroupOpacity>().Get();
        opacity->SetAlpha(0);
        const auto fade = Engine::TweenValue<float>(
            opacity, [opacity] { return opacity->Alpha(); }, [opacity](float alpha) { opacity->SetAlpha(alpha); },
            Strengths[i], Seconds);
        fade->SetStart(0);
        _frameSequence->Insert(Apart * float(i), grow);
        _frameSequence->Insert(Apart * float(i), fade);
    }
    _frameSequence->Play();
}

void TutorialRectMask::HandleZoneClick(UISystem::UIButton&) {
    if (_hasClosedIn) PlayFrameSelection();
}

}    // namespace Tutorial
