#include "ui/kit/movement.h"

#include <algorithm>
#include <cmath>

#include "engine/render/paint.h"
#include "engine/scene/time.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointers.h"
#include "engine/ui/shared_pictures.h"
#include "foundation/sound/sound_behaviour.h"
#include "ui/kit/pieces.h"

namespace Kit {

void Tweened::OnActivated() {
    Appearance::OnActivated();
    if (!_tween) _tween = MakeTween();
    _tween->Restart();
}
void Tweened::OnDeactivated() {
    Appearance::OnDeactivated();
    _tween->Pause();
}

Ref<Engine::Tween> Breathes::MakeTween() {
    constexpr float Most = 1.03f, HalfSeconds = 0.8f;
    const auto tween = Engine::TweenValue<float>(
        this, [] { return 1.0f; }, [this](float size) { Size = size; }, Most, HalfSeconds, Engine::Ease::InOutSine);
    tween->Times = Engine::Tween::Endless;
    tween->Swings = true;
    return tween;
}

Ref<Engine::Tween> Hops::MakeTween() {
    constexpr float Height = 16, Seconds = 2.5f, InAir = 0.16f;    // the share of the time
    const auto tween = Engine::TweenValue<float>(
        this, [] { return 0.0f; },
        [this](float share) { Shift.Y = share < InAir ? std::sin(share / InAir * 3.14159265f) * Height : 0; }, 1,
        Seconds, Engine::Ease::Linear);
    tween->Times = Engine::Tween::Endless;
    return tween;
}

// ---------------------------------------------------------------- coming in

namespace {

/// From one size to beyond the last, and back to it.
float Landing(float from, float beyond, float share) {
    constexpr float Landed = 0.65f;
    if (share >= Landed)
        return Engine::Mix(beyond, 1, Engine::Easing(Engine::Ease::InOutSine).At((share - Landed) / (1 - Landed)));
    return Engine::Mix(from, beyond, Engine::Easing(Engine::Ease::OutCubic).At(share / Landed));
}
float Left(float share) { return (1 - share) * (1 - share); }

/// In the order of Way.
constexpr struct {
    float Seconds;
    void (*Show)(Engine::Appearance& seen, float share);
} Courses[] = {{0.28f, [](Engine::Appearance& seen, float share) { seen.Alpha = share; }},
               {0.28f,
                [](Engine::Appearance& seen, float share) {
                    seen.Size = Landing(0.8f, 1.04f, share);
                    seen.Alpha = std::min(1.0f, share * 3);
                }},
               {0.2f,
                [](Engine::Appearance& seen, float share) {
                    seen.Shift.Y = 70 * Left(share);
                    seen.Alpha = std::min(1.0f, share * 2);
                }},
               {0.2f,
                [](Engine::Appearance& seen, float share) {
                    seen.Shift.Y = -50 * Left(share);
                    seen.Alpha = share;
                }},
               {0.3f,
                [](Engine::Appearance& seen, float share) {
                    seen.Size = Landing(0.4f, 1.1f, share);
                    seen.Alpha = std::min(1.0f, share * 3);
                }},
               {0.5f,
                [](Engine::Appearance& seen, float share) {
                    seen.Size = Landing(0.5f, 1.2f, share);
                    seen.Shift.Y = -1100 * Left(std::min(1.0f, share * 1.6f));
                    seen.Alpha = share > 0 ? 1 : 0;
                }},
               {0.45f, [](Engine::Appearance& seen, float share) { seen.Alpha = share > 0 ? Left(share) : 0; }}};
static_assert(std::size(Courses) == std::size_t(Way::Flashes) + 1);

}    // namespace

void ComesIn::Show(float share) { Courses[std::size_t(By)].Show(*this, share); }

Ref<Engine::Tween> ComesIn::MakeTween() {
    const auto tween = Engine::TweenValue<float>(
        this, [] { return 0.0f; }, [this](float share) { Show(share); }, 1, Courses[std::size_t(By)].Seconds,
        Engine::Ease::Linear);
    tween->Delay = DelaySeconds;
    return tween;
}

void ComesIn::OnActivated() {
    Show(0);
    Tweened::OnActivated();
}

void ComesIn::Finish() {
    _tween->Pause();
    Show(1);
}

void ComeIn(SceneObject& object, Way way, float delaySeconds) {
    object.Add<ComesIn>([=](ComesIn& comes) {
        comes.By = way;
        comes.DelaySeconds = delaySeconds;
    });
}

void FollowEachOther(std::initializer_list<SceneObject*> objects, float delaySeconds, float secondsApart) {
    for (SceneObject* object : objects) {
        ComeIn(*object, Way::Follows, delaySeconds);
        delaySeconds += secondsApart;
    }
}

void TapShowsAll::OnActivated() { Engine::Pointers::Current().OnPress().Attach(Bind<&TapShowsAll::ShowAll>(this)); }
void TapShowsAll::OnDeactivated() { Engine::Pointers::Current().OnPress().Detach(Bind<&TapShowsAll::ShowAll>(this)); }
void TapShowsAll::ShowAll(SceneObject*) {
    for (const Ref<ComesIn>& part : Host().FindAllBelow<ComesIn>()) part->Finish();
}

void Movement::OnActivated() {
    Appearance::OnActivated();
    _seconds = -DelaySeconds;
    Show(_seconds);
}
void Movement::Update() { Show(_seconds += Time::FrameSeconds()); }

// ---------------------------------------------------------------- numbers

namespace {

bool IsDigit(char letter) { return letter >= '0' && letter <= '9'; }

/// The first number of a text: its digits may stand in groups, as in "12 450".
struct Figure {
    std::size_t Start = 0, End = 0;
    long Value = 0;

    bool IsFound() const { return End > Start; }
    explicit Figure(const std::string& text) {
        while (Start < text.size() && !IsDigit(text[Start])) ++Start;
        for (End = Start; End < text.size(); ++End) {
            const bool isGap =
                (text[End] == ' ' || text[End] == ',') && End + 1 < text.size() && IsDigit(text[End + 1]);
            if (IsDigit(text[End]))
                Value = Value * 10 + text[End] - '0';
            else if (!isGap)
                break;
        }
    }
};

/// The text with another number, in the same groups.
std::string With(const std::string& text, const Figure& figure, long value) {
    std::string left = std::to_string(value), written;
    for (std::size_t i = figure.End; i-- > figure.Start && !left.empty();) {
        written.insert(written.begin(), IsDigit(text[i]) ? left.back() : text[i]);
        if (IsDigit(text[i])) left.pop_back();
    }
    return text.substr(0, figure.Start) + left + written + text.substr(figure.End);
}

}    // namespace

void CountsUp::OnActivated() {
    _hasGoal = false;
    Host().Find<Engine::Label>()->DrawInstead(StartsAtZero ? " " : "");
}

void CountsUp::AfterUpdate() {
    constexpr float Seconds = 0.6f;
    const Ref<Engine::Label> label = Host().Find<Engine::Label>();
    if (!_hasGoal || label->Written() != _goal) {
        const bool showsAtOnce = !_hasGoal && !StartsAtZero;
        _start = _hasGoal ? Figure(_goal).Value : 0;
        _goal = label->Written();
        _hasGoal = !_goal.empty();
        _time = showsAtOnce || !Figure(_goal).IsFound() ? Seconds : 0;
    } else if (_time > Seconds) {
        return;
    }
    const Figure goal(_goal);
    const float share = std::min(1.0f, _time / Seconds), left = (1 - share) * (1 - share);
    label->DrawInstead(share < 1 ? With(_goal, goal, goal.Value + std::lround(double(_start - goal.Value) * left))
                                 : "");
    // The goal itself is drawn, too, however long a frame takes.
    _time = _time < Seconds ? std::min(Seconds, _time + Time::FrameSeconds()) : 2 * Seconds;
}

// ---------------------------------------------------------------- bars and marks

void FillsSmoothly::AfterUpdate() {
    constexpr float Haste = 7, Near = 0.002f;
    const Ref<Engine::Image> image = Host().Find<Engine::Image>();
    const float goal = image->FillAmount(), left = _seen - goal;
    const bool isThere = !_isSeen || std::abs(left) < Near;
    _isSeen = true;
    _seen = isThere ? goal : goal + left * std::exp(-Haste * Time::FrameSeconds());
    image->SetSeenFill(isThere ? std::nullopt : std::optional(_seen));
}

namespace {

class Springs : public Engine::Appearance {
public:
    void Play(float by) {
        _by = by;
        _time = 0;
    }
    void Update() override {
        constexpr float Seconds = 0.3f;
        if (_time >= Seconds) return;
        _time = std::min(Seconds, _time + Time::FrameSeconds());
        const float share = _time / Seconds;
        Size = 1 + _by * std::sin(share * 3 * 3.14159265f) * (1 - share);
    }
    void OnDeactivated() override {
        Appearance::OnDeactivated();
        Size = 1;
        _time = 1;
    }

private:
    float _by = 0, _time = 1;
};

}    // namespace

void Pop(SceneObject& object, float by) { object.GetOrAdd<Springs>()->Play(by); }

namespace {

class Glides : public Engine::Appearance {
public:
    void Play(Vector2 away) {
        _away = Shift = away;
        _time = 0;
    }
    void Update() override {
        constexpr float Seconds = 0.4f;
        if (_time >= Seconds) return;
        _time = std::min(Seconds, _time + Time::FrameSeconds());
        Shift = _away * (1 - Engine::Eased(Engine::Ease::OutCubic, _time / Seconds));
    }
    void OnDeactivated() override {
        Appearance::OnDeactivated();
        Shift = {};
        _time = 1;
    }

private:
    Vector2 _away;
    float _time = 1;
};

}    // namespace

void GlideFrom(SceneObject& object, Vector2 away) { object.GetOrAdd<Glides>()->Play(away); }

namespace {

class Trembles : public Engine::Appearance {
public:
    void Play(float by) {
        _by = by;
        _time = 0;
    }
    void Update() override {
        constexpr float Seconds = 0.35f, Swings = 4;
        _time = std::min(Seconds, _time + Time::FrameSeconds());
        const float share = _time / Seconds;
        Shift.Y = -_by * std::sin(share * Swings * 2 * 3.14159265f) * Left(share);
    }

private:
    float _by = 0, _time = 1;
};

}    // namespace

void Shake(SceneObject& object, float by) { object.GetOrAdd<Trembles>()->Play(by); }

void Nods::Update() {
    _time += Time::FrameSeconds();
    if (_time < Seconds) return;
    _time = 0;
    Pop(Host(), 0.25f);
}

// ---------------------------------------------------------------- flights

namespace {

class Flight : public Engine::Graphic {
public:
    static constexpr float Apart = 0.05f, Seconds = 0.7f;

    Ref<Sprite> Shown;
    Vector2 Start, End;    // in its own units
    Handle<SceneObject> Goal;
    int Count = 0;
    float Size = 0;

    void Update() override {
        _time += Time::FrameSeconds();
        for (; _arrived < Count && _time >= _arrived * Apart + Seconds; ++_arrived) Land();
        if (_arrived >= Count) Host().Destroy();
    }

    void Paint(const Engine::Painting& painting) override {
        for (int i = _arrived; i < Count; ++i) {
            const float share = Engine::Clamp01((_time - i * Apart) / Seconds);
            if (share <= 0) continue;
            const float degrees = 360 * Paint::Chance(i, 1), reach = 90 + 130 * Paint::Chance(i, 2);
            const Vector2 out = Start + Paint::Turned({reach, 0}, degrees);
            const float burst = Engine::Easing(Engine::Ease::OutCubic).At(std::min(1.0f, share * 2.5f));
            const float drawn = Engine::Easing(Engine::Ease::InOutSine).At(std::max(0.0f, share - 0.25f) / 0.75f);
            const Vector2 middle = Engine::Lerp(Engine::Lerp(Start, out, burst), End, drawn);
            const float side = Size * (1 - 0.35f * drawn);
            painting.AddQuad(Shown->Source, Rect::FromSize(middle - Vector2{side, side} * 0.5f, {side, side}),
                             Shown->Area, Color::White());
        }
    }

private:
    void Land() {
        if (_arrived == 0) Host().GetOrAdd<SoundBehaviour>()->Play(SoundTypes::PostGameAddExtraCurrency, false);
        if (Goal) Pop(*Goal);
    }

    float _time = 0;
    int _arrived = 0;
};

}    // namespace

void FlyTo(SceneObject& from, SceneObject& to, std::string_view picture, int count, float size, int order) {
    const Ref<Sprite> shown = PictureAt(picture);
    if (!shown) return;
    SceneObject* top = &to;
    while (top->Parent()) top = top->Parent();
    SceneObject& layer = AddLayer(*top, "Flight");
    layer.Add<Engine::Canvas>([order](Engine::Canvas& canvas) {
        canvas.SetOverridesSorting(true);
        canvas.SetSortingLayer(Engine::SortingLayers::UI);
        canvas.SetSortingOrder(order);
    });
    const Ref<Flight> flight = layer.Add<Flight>();    // it needs its place to find the others
    flight->Shown = shown;
    flight->Count = count;
    flight->Size = size;
    flight->Goal = &to;
    const auto middleOf = [&](SceneObject& object) {
        Vector2 middle;
        Engine::ScreenToLocal(flight->Area(), Rectangle::On(object)->WorldCenter().XY(), nullptr, middle);
        return middle;
    };
    flight->Start = middleOf(from);
    flight->End = middleOf(to);
}

// ---------------------------------------------------------------- confetti

void MovingGraphic::OnActivated() {
    Graphic::OnActivated();
    _seconds = -DelaySeconds;
}
void MovingGraphic::Update() { _seconds += Time::FrameSeconds(); }

namespace {

/// A white scrap of paper with soft edges.
const Engine::SharedPictures::Place& Scrap() {
    static const Engine::SharedPictures::Place scrap = [] {
        constexpr int Width = 26, Height = 38;
        std::vector<std::uint32_t> pixels;
        for (int y = 0; y < Height; ++y) {
            for (int x = 0; x < Width; ++x) {
                const Vector2 point{x + 0.5f - Width / 2, y + 0.5f - Height / 2};
                const float distance = Paint::Box(point, {Width / 2 - 1.5f, Height / 2 - 1.5f}, 6);
                pixels.push_back(Engine::PackColor(Color::White().WithAlpha(Engine::Clamp01(0.5f - distance))));
            }
        }
        return Engine::SharedPictures::Add(Width, Height, pixels);
    }();
    return scrap;
}

}    // namespace

namespace {

Vector2 Raining(int scrap, float time) {
    constexpr float Seconds = 9;    // from the top to the bottom
    const float fallen =
        Paint::Fraction(Paint::Chance(scrap, 1) + time / Seconds * (0.7f + 0.6f * Paint::Chance(scrap, 2)));
    const float sway = std::sin(time * 1.7f + float(scrap)) * 0.02f;
    return {Paint::Chance(scrap, 3) + sway, 1.05f - 1.1f * fallen};
}

/// The air stops it soon; then it sinks.
Vector2 Bursting(int scrap, float time) {
    constexpr float Drag = 3.6f, Sinks = 0.2f;    // a second
    const float flown = (1 - std::exp(-Drag * time)) / Drag;
    const Vector2 way = Paint::Turned({0.9f + 1.1f * Paint::Chance(scrap, 1), 0}, 360 * Paint::Chance(scrap, 2));
    const float sway = std::sin(time * 2.3f + float(scrap)) * 0.015f;
    return Vector2{0.5f + sway, 0.5f} + way * flown - Vector2{0, Sinks * (time - flown)};
}

}    // namespace

void Confetti::Paint(const Engine::Painting& painting) {
    constexpr Tone tones[] = {Pink, Teal, Green, Cream, Orange, Blue, Gold};
    constexpr float BurstSeconds = 3.4f, Fading = 0.8f;
    const float alpha = IsBurst ? Engine::Clamp01((BurstSeconds - _seconds) / Fading) : 1;
    if (alpha <= 0 || _seconds < 0) return;
    const Engine::SharedPictures::Place& scrap = Scrap();
    const float paper = IsBurst ? 13 : 9, least = Coin ? 42 : paper, shape = Coin ? 1 : 1.5f;
    const Rect area = Area().Area();
    for (int i = 0; i < Count; ++i) {
        const auto chance = [i](int of) { return Paint::Chance(i, of); };
        const Vector2 middle = area.Min + area.Size() * (IsBurst ? Bursting(i, _seconds) : Raining(i, _seconds));
        const float half = least + 6 * chance(4), degrees = _seconds * (60 + 90 * chance(5)) + 360 * chance(6);
        const float tumbling = 0.4f + 0.6f * std::abs(std::cos(_seconds * 2 + float(i) * 2.4f));
        Engine::Painting turned = painting;
        turned.Opacity *= alpha;
        turned.Place = painting.Place * Engine::Affine{Paint::Turned({half, 0}, degrees),
                                                       Paint::Turned({0, half * shape * tumbling}, degrees), middle};
        if (Coin) {
            turned.AddQuad(Coin->Source, {{-1, -1}, {1, 1}}, Coin->Area, Color::White());
            continue;
        }
        const Tone& tone = tones[i % std::size(tones)];
        turned.AddQuad(scrap.Source, {{-1, -1}, {1, 1}}, scrap.Area, {tone.Bottom, tone.Top, tone.Top, tone.Bottom});
    }
}

}    // namespace Kit
