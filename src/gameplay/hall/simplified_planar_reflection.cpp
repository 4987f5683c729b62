/*
 * Draws the scene a second time from a camera mirrored at the floor, y 0, and publishes the
 * picture, its heights and its matrix as global shader values. OnActivated builds that camera on
 * an object of its own and attaches Refresh to the watched camera, which then calls it before each
 * drawing. OnDeactivated undoes this and leaves a dark picture behind, so that materials still
 * find something to read.
 */
#include "gameplay/hall/simplified_planar_reflection.h"

#include <cmath>

#include "engine/render/graphics.h"
#include "engine/scene/scene.h"

using namespace Engine;

namespace {
// Things on this layer are left out of the reflection whatever LayersToReflect says.
constexpr int NotMirroredLayer = 4;
}

void ReflectionCameraTexturePosition::OnActivated() {
    material = Make<Material>("Hidden/SH_ReflectionCameraTexturePosition");
    reflectionDepthTexture = Make<RenderTexture>("heights of a reflection", texResolution, texResolution, false);
}

void ReflectionCameraTexturePosition::Read(RenderTexture& seen) {
    Graphics::Current().Copy(seen, reflectionDepthTexture.Get(), material);
    GlobalShaderValues().SetTexture("_SimplifiedPlanarReflectionDepth", reflectionDepthTexture);
    // Takes back the flag that MirrorNothing sets, as there are heights to read again.
    GlobalShaderValues().SetInt("_NoDepthInPlanarReflection", 0);
}

void SimplifiedPlanarReflection::OnActivated() {
    // Leaves the handles empty, which RenderObjectCamera and OnDeactivated both check for.
    if (!cam) return;

    const Ref<SceneObject> eye = SceneObject::Create(std::to_string(Host().Number()));
    eye->MoveToScene(*Host().InScene());
    eye->SetPosition(Host().Position());
    eye->SetRotation(Host().Rotation());
    reflectionCamera = eye->Add<Camera>([this](Camera& made) {
        made.Clears = cam->Clears;
        made.Background = cam->Background;
        made.Near = cam->Near;
        made.Far = cam->Far;
        made.IsOrthographic = cam->IsOrthographic;
        made.OrthographicSize = cam->OrthographicSize;
        made.SetEnabled(false);    // draws only when asked
    });
    Heights = eye->Add<ReflectionCameraTexturePosition>(
        [this](ReflectionCameraTexturePosition& added) { added.texResolution = ReflectionTexResolution; });

    const float half = reflectionCamera->FieldOfView * 0.5f * DegreesToRadians;
    ShaderValues& values = GlobalShaderValues();
    // Twice the tangent is how many metres the view spans at one metre. A field of view of 90
    // degrees and 1024 pixels give -512.
    values.SetFloat("_ReflectionCameraPixelsPerMeterAtOneMeter", ReflectionTexResolution / (-2 * std::tan(half)));
    reflectionTexture = Make<RenderTexture>("reflection", ReflectionTexResolution, ReflectionTexResolution);
    // Halvings down to one pixel, plus the full size: 1024 gives 11, and 384 gives 9, as its
    // logarithm of 8.58 is cut to 8.
    values.SetInt("_SimplifiedPlanarReflectionMipCount", int(std::log2(ReflectionTexResolution)) + 1);
    values.SetTexture("_BlueNoise", blueNoise);
    cam->BeforeDrawing.Attach(Bind<&SimplifiedPlanarReflection::Refresh>(this));
}

/// On a floor that is kept as a picture, what moves fast would leave its image behind.
void SimplifiedPlanarReflection::Refresh(std::uint32_t layers) {
    _shownLayers = layers;
    RenderObjectCamera(*cam);
}

void SimplifiedPlanarReflection::RenderObjectCamera(const Camera& camera) {
    if (!reflectionCamera) return;

    // A layer is mirrored only if it is wanted, is not the excluded one, and is shown by the
    // watched camera in this drawing.
    reflectionCamera->SeenLayers = LayersToReflect & ~(1u << NotMirroredLayer) & _shownLayers;
    reflectionCamera->FieldOfView = camera.FieldOfView;
    // The texture is square, so the shape of the view has to come from the watched camera.
    reflectionCamera->FixedAspect = camera.Aspect();
    const SceneObject& from = camera.Host();
    const Vector3 position = from.Position(), angles = from.Angles();
    SceneObject& eye = reflectionCamera->Host();
    // A camera at height 1.5 that looks 10 degrees down is mirrored to height -1.5, looking 10
    // degrees up; the turn around the vertical stays.
    eye.SetPosition({position.X, -position.Y, position.Z});
    eye.SetAngles({-angles.X, angles.Y, -angles.Z});

    // Set just for this drawing and taken back at once, or the camera's own picture would be drawn
    // with it too. Heights then reads the finished picture, so it has to come after Render.
    GlobalShaderValues().SetFloat("_HeightAsOpacity", 1);
    Graphics::Current().Render(*reflectionCamera, *reflectionTexture);
    GlobalShaderValues().SetFloat("_HeightAsOpacity", 0);
    Heights->Read(*reflectionTexture);
    GlobalShaderValues().SetTexture("_SimplifiedPlanarReflection", reflectionTexture);
    GlobalShaderValues().SetMatrix("_ReflectionView", reflectionCamera->PictureMatrix());
}

void SimplifiedPlanarReflection::OnDeactivated() {
    // Detached first, so that no drawing calls Refresh once the texture and the camera are gone.
    if (cam) cam->BeforeDrawing.Detach(Bind<&SimplifiedPlanarReflection::Refresh>(this));
    reflectionTexture = nullptr;
    // Heights sits on the same object and goes with it.
    if (reflectionCamera) reflectionCamera->Host().DestroyNow();
    MirrorNothing();
}

void SimplifiedPlanarReflection::MirrorNothing() {
    // One black pixel, made at the first call and shared by all mirrors.
    static const Ref<Picture> dark =
        Make<Picture>("dark", 1, 1, [](Picture& picture) { picture.Pixels = {Picture::Pack(0, 0, 0, 255)}; });
    GlobalShaderValues().SetTexture("_SimplifiedPlanarReflection", dark);
    GlobalShaderValues().SetInt("_NoDepthInPlanarReflection", 1);
}
