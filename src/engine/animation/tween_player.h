#pragma once

#include "engine/animation/tween.h"
#include "engine/scene/component.h"

namespace Engine {

/// A tween that belongs to a view: the view's builder makes it, and the game plays it. What is asked for
/// while the object is inactive happens when it becomes active.
class TweenPlayer : public Component {
public:
    Ref<Tween> Movement;
    bool RestartsWhenActivated = false;

    void Restart() { Do(&Tween::Restart); }
    void Play() { Do(&Tween::Play); }
    void PlayBackwards() { Do(&Tween::PlayBackwards); }
    void TogglePause() { Do(&Tween::TogglePause); }

    void OnActivated() override {
        if (RestartsWhenActivated && !_wanted) _wanted = &Tween::Restart;
        if (_wanted) Do(std::exchange(_wanted, nullptr));
    }

private:
    using Action = void (Tween::*)();
    void Do(Action action) {
        if (IsLive())
            (*Movement.*action)();
        else
            _wanted = action;
    }

    Action _wanted = nullptr;
};

}    // namespace Engine

using Engine::TweenPlayer;
