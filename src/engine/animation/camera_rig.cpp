/*
 * Puts the host where the live virtual camera stands and blends over when another camera becomes
 * live. StateCameras chooses the camera by the animator's state, ViewOf reads its place and adds
 * noise, and AfterUpdate mixes the views and applies the result. The view last applied is kept,
 * because a blend that is interrupted starts from it.
 */
#include "engine/animation/camera_rig.h"

#include <cmath>

#include "engine/animation/ease.h"
#include "engine/animation/tween.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/time.h"

namespace Engine {
namespace {

/// Three swings that never meet again: smooth, without a visible pattern, the same in every run.
float Wander(double time, float seed) {
    const double t = time * 6.2831853;
    // The swings reach 1, 0.5 and 1 at most, so dividing by 2.5 keeps the result between -1 and 1.
    return static_cast<float>(std::sin(t + seed) + std::sin(t * 1.618 + seed * 2) / 2 +
                              std::sin(t * 0.414 + seed * 3)) /
           2.5f;
}

Vector3 Wander(double time, Vector3 reach, float seed) {
    return reach * Vector3{Wander(time, seed), Wander(time, seed + 1), Wander(time, seed + 2)};
}

}    // namespace

Ref<VirtualCamera> StateCameras::LiveChild() {
    const std::string state = States ? States->Current().State : "";
    // The last matching choice wins. Without a match the former camera stays live, and only when
    // there is none is one looked for below the host.
    for (const Choice& choice : Choices)
        if (choice.Camera && choice.State == state) _live = choice.Camera;
    if (!_live) _live = Host().FindBelow<VirtualCamera>();
    return _live.Lock();
}

CameraRig::View CameraRig::ViewOf(const VirtualCamera& camera) {
    const SceneObject& place = camera.Host();
    View view{place.Position(), place.Rotation(), camera.FieldOfView};
    const Ref<CameraNoise> noise = place.Find<CameraNoise>();
    if (!noise || !noise->IsLive() || !noise->Profile || noise->AmplitudeGain == 0) return view;

    const double time = Time::Now() * noise->Profile->PerSecond * noise->FrequencyGain;
    // Turned by the camera's rotation, so the sway runs along its own axes; this has to come
    // before the rotation gets its own noise. The seeds 0 and 5 keep the two from swinging alike.
    view.Position += view.Rotation * Wander(time, noise->Profile->Metres * noise->AmplitudeGain, 0);
    view.Rotation =
        view.Rotation * Quaternion::FromEuler(Wander(time, noise->Profile->Degrees * noise->AmplitudeGain, 5));
    return view;
}

void CameraRig::AfterUpdate() {
    const Ref<VirtualCamera> live = Active ? Active->LiveChild() : nullptr;
    if (!live) return;
    if (_shown != live.Get()) {
        _left = _shown && _blendTime >= _shown->BlendSeconds ? _shown : nullptr;    // none: the view was on its way
        _blendTime = _shown ? 0 : live->BlendSeconds;                               // the first one is simply there
        _from = _last;
        _shown = live;
    }

    View view = ViewOf(*live);
    _blendTime += Time::FrameSeconds();
    if (_blendTime < live->BlendSeconds) {
        // A camera whose blend was complete is read anew, so it may go on moving while it fades
        // out; otherwise _from stays the view at the moment of the change.
        if (_left) _from = ViewOf(*_left);
        // Slow at both ends: after 0.5 of 2 seconds the share is about 0.15, not 0.25.
        const float share = Eased(Ease::InOutSine, _blendTime / live->BlendSeconds);
        view = {Mix(_from.Position, view.Position, share), Mix(_from.Rotation, view.Rotation, share),
                Mix(_from.FieldOfView, view.FieldOfView, share)};
    }
    Apply(view);
}

void CameraRig::Apply(const View& view) {
    _last = view;
    Host().SetPosition(view.Position);
    Host().SetRotation(view.Rotation);
    if (SetFieldOfView) SetFieldOfView(view.FieldOfView);
}

}    // namespace Engine
