/*
 * Gives a camera a mirror for the floor, on a child object of its own, and a bloom on the camera's
 * object.
 */
#include "gameplay/hall/hall_view.h"

#include "gameplay/hall/simplified_planar_reflection.h"
#include "gameplay/looks/scene_effects.h"

using Client::Quality::LevelOfQuality;
using Client::Quality::QualityControlGameObject;

void AddHallEffects(Camera& camera, float shine) {
    SceneObject& eye = camera.Host();
    const Ref<SceneObject> mirror = eye.AddChild("Mirror");
    // The camera has to be set here: without it the mirror's OnActivated builds nothing.
    mirror->Add<SimplifiedPlanarReflection>([&](SimplifiedPlanarReflection& added) {
        added.cam = &camera;
        added.ReflectionTexResolution = 384;    // the lane blurs it anyway
    });
    const auto bloom = eye.Add<Engine::Bloom>();
    eye.Add<FastMobileBloomEnabler>([&](FastMobileBloomEnabler& added) {
        added.MobileBloom = bloom;
        added.Intensity = shine;
    });
    // The mirror is an object of its own so that Low can switch it off whole and Default on again.
    eye.Add<QualityControlGameObject>([&](QualityControlGameObject& control) {
        control.Data = {{LevelOfQuality::Low, {{false, mirror}}}, {LevelOfQuality::Default, {{true, mirror}}}};
    });
}
