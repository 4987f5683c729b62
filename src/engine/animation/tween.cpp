/*
 * Moves values and sequences over game time. Play puts a tween on a shared list; each frame the
 * list calls MoveTo, which takes off the delay and lets ShowRounds split the step at the ends of
 * rounds, so that Show gets moments of one round. A sequence is itself a tween and calls MoveTo on
 * its parts, which are paused so that the list does not move them too. A start below 0 passes down
 * through these calls as the sign of a fresh round.
 */
#include "engine/animation/tween.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/guard.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/time.h"

namespace Engine {

/// The tweens that play, in the order started.
class Tweens final : public Object {
public:
    Tweens() { Runtime::Current().At(FrameStage::Animation).Attach(Bind<&Tweens::Advance>(this)); }

    void Add(Tween& tween) {
        // Paused and played again within a frame, it is still listed and must not move twice.
        if (!std::exchange(tween._isListed, true)) _playing.push_back(&tween);
    }

private:
    void Advance() {
        const std::size_t count = _playing.size();    // callbacks may start others
        for (std::size_t i = 0; i < count; ++i) {
            const Ref<Tween> tween = _playing[i];
            if (!tween->IsPlaying() || tween->_startFrame == Time::FrameCount()) continue;
            Guard(*tween, "MoveTo", [&tween] { tween->MoveTo(tween->_time + Time::FrameSeconds()); });
        }
        std::erase_if(_playing, [](const Ref<Tween>& tween) {
            tween->_isListed = tween->IsPlaying();
            return !tween->_isListed;
        });
    }

    std::vector<Ref<Tween>> _playing;
};

// ---- All tweens

void Tween::Play() {
    if (_isDead) return;
    _isPlaying = true;
    _startFrame = Time::FrameCount();
    Runtime::Current().Part<Tweens>().Add(*this);
}

void Tween::Rewind() {
    Pause();
    // Shows the start while the tween counts as begun; clearing that afterwards makes the next run
    // call Begin again.
    if (_hasBegun) MoveTo(0);
    _time = 0;
    _hasBegun = false;
}

void Tween::Restart() {
    Rewind();
    Play();
}

void Tween::Complete() {
    if (_isDead || Times == Endless || (_hasBegun && _time >= Length())) return Pause();
    // A callback may let go of the last Ref while MoveTo still runs.
    const Ref<Tween> self = this;
    _isPlaying = true;
    MoveTo(Length());
}

void Tween::Kill() {
    Pause();
    _isDead = true;
}

double Tween::Length() const {
    return Times == Endless ? std::numeric_limits<double>::infinity() : Delay + RoundLength() * Times;
}

float Tween::Share() const {
    if (_time >= Length()) return 1;
    const double length = RoundLength(), time = _time - Delay;
    return time <= 0 || length <= 0 ? 0 : static_cast<float>(std::fmod(time, length) / length);
}

void Tween::MoveTo(double time) {
    if (_isDead) return;
    if (IsLost()) return Kill();

    const double from = _time, end = Length();
    _time = std::clamp(time, 0.0, end);
    const bool isFirst = !_hasBegun;
    // Nothing is shown during the delay, so Begin reads the start value only when the movement
    // sets off.
    if (isFirst && _time < Delay) return;
    _hasBegun = true;
    if (isFirst) Begin();
    ShowRounds(isFirst ? -1 : std::max(0.0, from - Delay), std::max(0.0, _time - Delay));
    Updated.Raise();
    if (_isDead) return;

    // Going back tells no end, and a part of a sequence that already stood at its end does not
    // tell it again.
    if (time >= from && _time >= end && (_isPlaying || isFirst || from < end)) {
        Pause();
        Completed.Raise();
    }
}

/// Rounds that ended since the last step are shown to their end, so that no call of them is lost.
void Tween::ShowRounds(double from, double to) {
    const double length = RoundLength();
    if (Times == 1 || length <= 0) return Show(from, to);

    // With rounds of 2, moment 4 is the end of round 1, not the start of round 2.
    const auto roundOf = [length](double at) {
        return std::max(0.0, std::ceil(at / length) - 1);
    };    // its end is in it
    if (to < from) return ShowInRound(roundOf(to), length, to - roundOf(to) * length);

    // A step from 1.5 to 4.5 then shows 1.5 to 2, all of round 1, and 0 to 0.5 of round 2. From 2,
    // round 0 is skipped as already ended.
    double round = roundOf(from);
    double start = from < 0 ? from : from - round * length;
    for (; round < roundOf(to); ++round) {
        if (start < length) ShowInRound(round, start, length);
        start = -1;
    }
    ShowInRound(round, start, to - round * length);
}

void Tween::ShowInRound(double round, double from, double to) {
    // In a round of 2, 0.5 to 1 turns into 1.5 to 1, and a fresh start into 2.
    if (Swings && std::fmod(round, 2) == 1)
        Show(RoundLength() - std::max(0.0, from), RoundLength() - to);
    else
        Show(from, to);
}

// ---- Values of scene objects

Ref<ValueTween<Vector3>> TweenLocalPosition(SceneObject& object, Vector3 end, float seconds, Easing easing) {
    return TweenValue<Vector3>(
        &object, [&object] { return object.LocalPosition(); },
        [&object](const Vector3& position) { object.SetLocalPosition(position); }, end, seconds, std::move(easing));
}

Ref<ValueTween<Vector3>> TweenPosition(SceneObject& object, Vector3 end, float seconds, Easing easing) {
    return TweenValue<Vector3>(
        &object, [&object] { return object.Position(); },
        [&object](const Vector3& position) { object.SetPosition(position); }, end, seconds, std::move(easing));
}

Ref<ValueTween<Vector3>> TweenScale(SceneObject& object, Vector3 end, float seconds, Easing easing) {
    return TweenValue<Vector3>(
        &object, [&object] { return object.LocalScale(); },
        [&object](const Vector3& scale) { object.SetLocalScale(scale); }, end, seconds, std::move(easing));
}

Ref<ValueTween<float>> TweenRoll(SceneObject& object, float end, float seconds, Easing easing) {
    return TweenValue<float>(
        &object,
        [&object] {
            // 350 becomes -10, so a roll to 0 turns by 10 and not by 350.
            const float roll = object.LocalAngles().Z;
            return roll > 180 ? roll - 360 : roll;    // the short way to small angles
        },
        [&object](float roll) {
            const Vector3 angles = object.LocalAngles();
            object.SetLocalAngles({angles.X, angles.Y, roll});
        },
        end, seconds, std::move(easing));
}

// ---- Sequences

Sequence& Sequence::Append(Ref<Tween> tween) {
    // Noted before Insert lengthens the sequence: after 3 seconds of parts, a tween of 2 runs from
    // 3 to 5, and Join puts others at 3 too.
    _lastStart = _length;
    return Insert(_length, std::move(tween));
}

Sequence& Sequence::Join(Ref<Tween> tween) { return Insert(_lastStart, std::move(tween)); }

Sequence& Sequence::Insert(double seconds, Ref<Tween> tween) {
    tween->Pause();
    if (tween->Times == Endless) throw std::logic_error("an endless tween cannot be part of a sequence");
    const double end = seconds + tween->Length();
    Add({seconds, end, std::move(tween), {}});
    return *this;
}

Sequence& Sequence::AppendPause(double seconds) {
    _lastStart = _length;
    _length += seconds;
    return *this;
}

Sequence& Sequence::AppendCall(Callback<> call) {
    _lastStart = _length;
    return InsertCall(_length, std::move(call));
}

Sequence& Sequence::InsertCall(double seconds, Callback<> call) {
    Add({seconds, seconds, nullptr, std::move(call)});
    return *this;
}

void Sequence::Add(Part part) {
    _length = std::max(_length, part.End);
    // Among equal starts the new part goes last, so calls of one moment are made in the order
    // added. ShowForwards needs the sorting to stop early.
    const auto after = std::upper_bound(_parts.begin(), _parts.end(), part.Start,
                                        [](double start, const Part& other) { return start < other.Start; });
    _parts.insert(after, std::move(part));
}

bool Sequence::IsLost() const {
    return std::ranges::any_of(_parts, [](const Part& part) { return part.Movement && part.Movement->IsLost(); });
}

void Sequence::Show(double from, double to) {
    if (to < from) return ShowBackwards(from, to);
    // A fresh round sets the movements back, the last first, so that where several move one value
    // the earliest one's start remains.
    if (from < 0)
        for (auto part = _parts.rbegin(); part != _parts.rend(); ++part)
            if (part->Movement) part->Movement->Rewind();
    ShowForwards(from, to);
}

void Sequence::ShowForwards(double from, double to) {
    // By index, asking for the size and IsDead each time: a call may add parts or kill the
    // sequence.
    for (std::size_t i = 0; i < _parts.size() && _parts[i].Start <= to && !IsDead(); ++i) {
        const double start = _parts[i].Start;
        // A call at 1 is made by the step from 0.5 to 1 and skipped by the one from 1 to 1.5.
        if (start <= from && _parts[i].End <= from) continue;
        if (const Ref<Tween> movement = _parts[i].Movement)
            movement->MoveTo(to - start);
        else
            Callback<>(_parts[i].Call)();    // a copy: it may add more parts
    }
}

void Sequence::ShowBackwards(double from, double to) {
    // A part from 1 to 3 goes to its own 0 when the sequence steps from 4 back to 0.
    for (auto part = _parts.rbegin(); part != _parts.rend(); ++part)
        if (part->Movement && part->Start < from && part->End > to)
            part->Movement->MoveTo(std::max(0.0, to - part->Start));
}

}    // namespace Engine
