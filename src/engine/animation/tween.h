#pragma once

#include <functional>
#include <limits>
#include <optional>
#include <vector>

#include "engine/animation/ease.h"
#include "engine/core/event.h"
#include "engine/math/quaternion.h"

namespace Engine {

class SceneObject;

/// Something that happens over game time: a value on its way, or a sequence of such. It is made
/// standing still; Play starts it, and its first step comes in the next frame. While it plays it keeps
/// itself; afterwards its owner may restart it, with other values if need be. When its target is gone
/// it is dead.
class Tween : public Object {
public:
    static constexpr int Endless = std::numeric_limits<int>::max();

    // Settings, before it starts.
    float Delay = 0;
    int Times = 1;
    bool Swings = false;    // every second time backwards

    Event<> Updated;      // after each step; Share tells how far it is
    Event<> Completed;    // each time it gets to its end

    void Play();    // on from where it stands
    void Pause() { _isPlaying = false; }
    void Rewind();      // to the start, standing still
    void Restart();     // to the start, playing
    void Complete();    // to the end at once, and tells so; an endless one only stops
    void Kill();        // no further step, ever; tells nobody

    bool IsPlaying() const { return _isPlaying; }
    bool IsDead() const { return _isDead; }
    float Share() const;      // of the present round, 0…1, before easing
    double Length() const;    // with delay and all rounds

protected:
    virtual double RoundLength() const = 0;
    /// Before the first step.
    virtual void Begin() {}
    /// Shows a moment of a round. It stood at `from` before; below 0, the round begins afresh.
    virtual void Show(double from, double to) = 0;
    /// The target is gone.
    virtual bool IsLost() const { return false; }

private:
    friend class Sequence;
    friend class Tweens;

    void MoveTo(double time);
    void ShowRounds(double from, double to);
    void ShowInRound(double round, double from, double to);

    double _time = 0;
    int _startFrame = 0;
    bool _isPlaying = false;
    bool _hasBegun = false;    // since it last stood at the start
    bool _isDead = false;
    bool _isListed = false;    // among those that move each frame
};

// Between two values, and beyond them where an ease overshoots.
inline float Mix(float a, float b, float t) { return a + (b - a) * t; }
inline Vector2 Mix(Vector2 a, Vector2 b, float t) { return a + (b - a) * t; }
inline Vector3 Mix(Vector3 a, Vector3 b, float t) { return a + (b - a) * t; }
inline Color Mix(Color a, Color b, float t) {
    return {Mix(a.R, b.R, t), Mix(a.G, b.G, t), Mix(a.B, b.B, t), Mix(a.A, b.A, t)};
}
inline Quaternion Mix(const Quaternion& a, const Quaternion& b, float t) { return Slerp(a, b, t); }

/// A value of its target on its way to another. Where no start is set, it is the value at the first step.
template <class T>
class ValueTween final : public Tween {
public:
    using Get = std::function<T()>;
    using Set = std::function<void(const T&)>;

    ValueTween(Object* target, Get get, Set set, T end, float seconds, Easing easing)
        : _target(target),
          _get(std::move(get)),
          _set(std::move(set)),
          _end(end),
          _seconds(seconds),
          _easing(std::move(easing)) {}

    void SetStart(T start) { _start = start; }
    void SetEnd(T end) { _end = end; }
    void SetSeconds(float seconds) { _seconds = seconds; }

protected:
    double RoundLength() const override { return _seconds; }
    void Begin() override {
        if (!_start) _start = _get();
    }
    void Show(double, double to) override {
        const float share = _seconds > 0 ? static_cast<float>(to / _seconds) : 1;
        _set(Mix(*_start, _end, _easing.At(share)));
    }
    bool IsLost() const override { return _target.IsLost(); }

private:
    Handle<Object> _target;
    Get _get;
    Set _set;
    std::optional<T> _start;
    T _end;
    float _seconds;
    Easing _easing;
};

/// Any value: TweenValue<float>(label, [label] { return …; }, [label](float alpha) { … }, 1, 0.3f)
/// The functions are not called once the target is gone.
template <class T>
Ref<ValueTween<T>> TweenValue(Object* target, typename ValueTween<T>::Get get, typename ValueTween<T>::Set set, T end,
                              float seconds, Easing easing = {}) {
    return Make<ValueTween<T>>(target, std::move(get), std::move(set), end, seconds, std::move(easing));
}
Ref<ValueTween<Vector3>> TweenLocalPosition(SceneObject& object, Vector3 end, float seconds, Easing easing = {});
Ref<ValueTween<Vector3>> TweenPosition(SceneObject& object, Vector3 end, float seconds, Easing easing = {});
Ref<ValueTween<Vector3>> TweenScale(SceneObject& object, Vector3 end, float seconds, Easing easing = {});
/// About the view axis, in degrees, counter-clockwise; the other two angles stay.
Ref<ValueTween<float>> TweenRoll(SceneObject& object, float end, float seconds, Easing easing = {});

/// Tweens, pauses and calls, each at its moment. Tweens in it no longer play by themselves. It ends with the first
/// target that goes: what it would still call belongs to the same screen.
class Sequence final : public Tween {
public:
    Sequence& Append(Ref<Tween> tween);                    // when all before it is over
    Sequence& Join(Ref<Tween> tween);                      // together with the last one appended
    Sequence& Insert(double seconds, Ref<Tween> tween);    // at a moment of the sequence
    Sequence& AppendPause(double seconds);
    Sequence& AppendCall(Callback<> call);    // calls are made on the way forwards only
    Sequence& InsertCall(double seconds, Callback<> call);

protected:
    double RoundLength() const override { return _length; }
    void Show(double from, double to) override;
    bool IsLost() const override;

private:
    struct Part {
        double Start, End;
        Ref<Tween> Movement;    // or
        Callback<> Call;
    };
    void Add(Part part);
    void ShowForwards(double from, double to);
    void ShowBackwards(double from, double to);

    std::vector<Part> _parts;    // by their start
    double _length = 0;
    double _lastStart = 0;    // of what was appended last
};

}    // namespace Engine

using Engine::Sequence;
using Engine::Tween;
using Engine::TweenLocalPosition;
using Engine::TweenPosition;
using Engine::TweenRoll;
using Engine::TweenScale;
using Engine::TweenValue;
using Engine::ValueTween;
