#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "engine/scene/component.h"

namespace Engine {

/// A movement of an object and what is below it, as a function of time: it sets places, colours, or
/// switches things on. Without a function it is only a length, which the game waits for.
class AnimationClip final : public Object {
public:
    using Pose = std::function<void(SceneObject& root, float seconds)>;

    AnimationClip(std::string name, float seconds, Pose pose = nullptr, bool isLooping = false)
        : Name(std::move(name)), Seconds(seconds), IsLooping(isLooping), _pose(std::move(pose)) {}

    const std::string Name;
    const float Seconds;
    const bool IsLooping;

    /// The moment at a share of the clip; beyond its ends it loops or stands still.
    void Show(SceneObject& root, float share) const;

private:
    Pose _pose;
};

/// Plays clips on its object, one at a time. The first is the one that Play() plays.
class ClipPlayer : public Component {
public:
    std::vector<Ref<AnimationClip>> Clips;
    bool PlaysWhenActivated = true;
    Event<> Ended;    // a clip came to its end by itself

    void Play();    // from its start
    void Play(std::string_view name);
    void Stop() { _playing = nullptr; }
    bool IsPlaying() const { return static_cast<bool>(_playing); }
    Ref<AnimationClip> Clip(std::string_view name) const;    // none: there is no such clip
    float Seconds() const;                                   // of the first clip
    /// The look at a share of a clip, at once and without playing it.
    void Show(std::string_view name, float share);

    void OnActivated() override;
    void OnDeactivated() override { Stop(); }
    void Update() override;

private:
    void Start(Ref<AnimationClip> clip);

    Ref<AnimationClip> _playing;
    float _time = 0;
};

}    // namespace Engine

using Engine::AnimationClip;
using Engine::ClipPlayer;
