/*
 * Poses an object by a function of time: Play shows a clip's first moment at once, Update the
 * later ones, and Ended is raised when one that does not loop runs out.
 */
#include "engine/animation/clip.h"

#include <cmath>

#include "engine/core/log.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/time.h"

namespace Engine {

void AnimationClip::Show(SceneObject& root, float share) const {
    if (!_pose) return;
    // A looping clip wraps: a share of 1.25 shows 0.25, and exactly 1 shows the start again.
    _pose(root, (IsLooping ? share - std::floor(share) : Clamp01(share)) * Seconds);
}

void ClipPlayer::Play() {
    if (!Clips.empty()) Start(Clips.front());
}

void ClipPlayer::Play(std::string_view name) {
    const Ref<AnimationClip> clip = Clip(name);
    if (!clip) return LogWarning("animation", Host().Name(), " has no clip ", name);
    Start(clip);
}

void ClipPlayer::Start(Ref<AnimationClip> clip) {
    _playing = std::move(clip);
    _time = 0;
    _playing->Show(Host(), 0);
}

Ref<AnimationClip> ClipPlayer::Clip(std::string_view name) const {
    for (const Ref<AnimationClip>& clip : Clips)
        if (clip->Name == name) return clip;
    return nullptr;
}

float ClipPlayer::Seconds() const { return Clips.empty() ? 0 : Clips.front()->Seconds; }

void ClipPlayer::Show(std::string_view name, float share) {
    if (const Ref<AnimationClip> clip = Clip(name)) clip->Show(Host(), share);
}

void ClipPlayer::OnActivated() {
    if (PlaysWhenActivated) Play();
}

void ClipPlayer::Update() {
    if (!_playing) return;
    _time += Time::FrameSeconds();
    const Ref<AnimationClip> clip = _playing;
    clip->Show(Host(), clip->Seconds > 0 ? _time / clip->Seconds : 1);
    // The pose may have stopped or replaced the clip itself; then no end is told.
    if (clip->IsLooping || _time < clip->Seconds || _playing != clip) return;

    // Cleared first, so that a handler of Ended can start the next clip without losing it.
    _playing = nullptr;
    Ended.Raise();
}

}    // namespace Engine
