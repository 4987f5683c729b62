#include "gameplay/looks/bowler_portrait.h"

#include <cmath>

#include "engine/scene/scene.h"
#include "engine/scene/time.h"
#include "engine/ui/image.h"
#include "engine/ui/rectangle.h"
#include "gameplay/looks/unit_main_menu_animator.h"

namespace Game {

void BowlerPortrait::OnActivated() {
    constexpr float Distance = 3.2f;
    const auto bowler = Scenes::FindFirst<UnitMainMenuAnimator>();
    if (!bowler || _eye) return;
    const Vector2 size = Rectangle::On(Host())->Size();
    const auto picture = Make<Engine::RenderTexture>("portrait", int(size.X), int(size.Y));
    picture->Smoothing = 4;

    const Ref<SceneObject> eye = SceneObject::Create("Portrait", bowler->Host().Parent());
    eye->SetPosition(bowler->Host().Position() + Vector3{0, (Top + Bottom) / 2, -Distance});
    eye->Add<Engine::Camera>([&](Engine::Camera& camera) {
        camera.FieldOfView = 2 * std::atan((Top - Bottom) / 2 / Distance) / Engine::DegreesToRadians;
        camera.Order = -1;    // before the windows
        camera.Target = picture;
        camera.IsCalm = true;
        if (!IsAlone) return;
        camera.SeenLayers = 1u << UnitMainMenuAnimator::Layer;
        camera.Background = Color::Clear();
    });
    _eye = eye;
    Host().Find<Engine::Image>()->SetSource(Make<Engine::Sprite>(picture, Rect{{0, 0}, size}));
    _bowler = bowler;
    _untilWave = 0;
}

void BowlerPortrait::Update() {
    constexpr float Apart = 3.2f;
    if (!IsWaving || !_eye || !_bowler || (_untilWave -= Time::FrameSeconds()) > 0) return;
    _untilWave = Apart;
    _bowler->PlayCallAnimation();
}

void BowlerPortrait::OnDeactivated() {
    if (_eye) _eye->Destroy();
    _eye = nullptr;
}

}    // namespace Game
