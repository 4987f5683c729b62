#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/animation/tween.h"
#include "engine/ui/label.h"

/// What moves, moves for the eye alone: places, texts and touches are settled from the call on.
namespace Kit {

/// The base of what a tween moves. It begins anew each time its object is switched on.
class Tweened : public Engine::Appearance {
public:
    void OnActivated() override;
    void OnDeactivated() override;

protected:
    virtual Ref<Engine::Tween> MakeTween() = 0;

    Ref<Engine::Tween> _tween;
};

/// Grows by 3 % and back, again and again: the one thing to press.
class Breathes : public Tweened {
    Ref<Engine::Tween> MakeTween() override;
};

/// Hops now and then: something that is ready.
class Hops : public Tweened {
    Ref<Engine::Tween> MakeTween() override;
};

enum class Way {
    Fades,       // a veil
    Grows,       // a window's panel
    Drops,       // its ribbon
    Follows,     // rows and cards
    PopsUp,      // names and marks, out of nothing
    ShootsUp,    // a prize, from below
    Flashes      // seen for a moment only
};

/// Lets its object be seen coming in each time it is switched on, some time later.
class ComesIn : public Tweened {
public:
    Way By = Way::Grows;
    float DelaySeconds = 0;

    void Finish();    // at once

    void OnActivated() override;

private:
    Ref<Engine::Tween> MakeTween() override;
    void Show(float share);
};
void ComeIn(SceneObject& object, Way way, float delaySeconds = 0);
/// One after another, as the rows and cards of a window do when it opens.
void FollowEachOther(std::initializer_list<SceneObject*> objects, float delaySeconds = 0.2f,
                     float secondsApart = 0.04f);

/// A tap anywhere ends all coming in below its object.
class TapShowsAll : public Component {
public:
    void OnActivated() override;
    void OnDeactivated() override;

private:
    void ShowAll(SceneObject* pressed);
};

/// The base of a movement of its own. It is shown from the moment on when its object is switched on, so much later.
class Movement : public Engine::Appearance {
public:
    float DelaySeconds = 0;

    void OnActivated() override;
    void Update() override;

protected:
    virtual void Show(float seconds) = 0;    // below 0 it has not begun

private:
    float _seconds = 0;
};

/// Beside a label without tags: its first number counts up or down to what has been written.
class CountsUp : public Component {
public:
    bool StartsAtZero = false;    // or shows the first number at once

    void OnActivated() override;
    void AfterUpdate() override;    // when all that writes in this frame has written: the goal is never seen first

private:
    std::string _goal;
    long _start = 0;
    float _time = 0;
    bool _hasGoal = false;
};

/// Beside a picture that fills: it is seen filling up, or emptying, to where it is.
class FillsSmoothly : public Component {
public:
    void OnActivated() override { _isSeen = false; }
    void AfterUpdate() override;

private:
    float _seen = 0;
    bool _isSeen = false;
};

/// Grows once by this share and springs back: a button that was let go, a purse that something falls into.
void Pop(SceneObject& object, float by = 0.12f);

/// Glides to its place from where it was, so many units away: a row that closes up.
void GlideFrom(SceneObject& object, Vector2 away);

/// Trembles up and down by so much at first, units: something heavy has landed.
void Shake(SceneObject& object, float by);

/// Nods when it is shown, and now and then: a mark that something waits.
class Nods : public Component {
public:
    void OnActivated() override { _time = Seconds - 0.5f; }
    void Update() override;

private:
    static constexpr float Seconds = 4;
    float _time = 0;
};

constexpr int AboveAll = 30000;    // windows
/// Pictures burst out of one element and fly to another, which pops as each arrives: coins on their way to a purse.
/// They pass over all windows, if no other order is given, and catch no touch.
void FlyTo(SceneObject& from, SceneObject& to, std::string_view picture, int count = 8, float size = 86,
           int order = AboveAll);

/// Something painted that moves by itself, from the moment on when it is switched on.
class MovingGraphic : public Graphic {
public:
    float DelaySeconds = 0;    // it begins so much later

    void OnActivated() override;
    void Update() override;

protected:
    float _seconds = 0;    // since it began; below 0 it has not
};

/// Bright scraps that fall and turn over all of the element, or burst out of its middle once.
class Confetti : public MovingGraphic {
public:
    int Count = 36;
    bool IsBurst = false;
    Ref<Sprite> Coin;    // instead of paper

    void Paint(const Engine::Painting& painting) override;
};

}    // namespace Kit
