#include <cmath>

#include "core_loop/presentation/scene_effects.h"
#include "core_loop/presentation/simplified_planar_reflection.h"
#include "core_loop/presentation/unit_main_menu_animator.h"
#include "engine/scene/catalogue.h"
#include "engine/scene/time.h"
#include "gameplay/scene/hall.h"
#include "gameplay/scene/hall_plan.h"
#include "match_flow/constants.h"

namespace {

/// Breathes: a few centimetres to the sides and back.
class SlowSway : public Component {
public:
    void OnFirstFrame() override { _place = Host().LocalPosition(); }
    void Update() override {
        const float time = float(std::fmod(Time::Now(), 1000));
        Host().SetLocalPosition(_place + Vector3{0.12f * std::sin(time * 0.31f), 0.03f * std::sin(time * 0.23f), 0});
    }

private:
    Vector3 _place;
};

constexpr float FrontLight = 1.35f;    // as if a lamp stood beside the camera

void AddPin(Vector3 place) {
    const Ref<SceneObject> pin = SceneObject::Create("Pin");
    pin->SetPosition(place);
    const auto look = pin->Add<Engine::Model>();
    Gameplay::Hall::DressPin(*look);
    look->OwnMaterial()->SetFloat("_AmbientPower", FrontLight);
}

void AddBall() {
    const Ref<SceneObject> ball = SceneObject::Create("Ball");
    ball->SetPosition({-0.3f, Game::Constants::BallRadius, -0.75f});
    ball->SetAngles({-25, 0, 0});
    ball->Add<Rotater>();
    const auto look = ball->Add<Engine::Model>();
    Gameplay::Hall::DressBall(*look);
    look->Materials[0]->SetTexture(
        "_MainCube", Catalogue::Load<Picture>("Assets/AssetBundles/Textures/Items/Balls/ItmTextures/carousel.png"));
    look->Materials[0]->SetColor(Color::FromHex(0xf5668f));
    look->Materials[0]->SetFloat("_AmbientPower", FrontLight);
    Gameplay::Hall::AddBallShadow(*ball);
}

void AddBowler() {
    const Ref<SceneObject> bowler = SceneObject::Create("Bowler");
    bowler->SetPosition({0.42f, 0, -0.3f});
    bowler->SetAngles({0, 190, 0});
    bowler->Add<Game::UnitMainMenuAnimator>()->HandleInventoryUpdated({"character_2"});
}

/// Behind the windows of the main menu: a ball and some pins at the foul line, and the evening over the lanes.
void BuildMainMenu() {
    Gameplay::Hall::Build(Gameplay::Hall::Styles()[0]);
    AddBall();
    AddBowler();
    for (const Vector3 place : {Vector3{-0.58f, 0, -0.42f}, {-0.12f, 0, -0.38f}, {-0.36f, 0, -0.1f}}) AddPin(place);

    const Ref<SceneObject> eye = SceneObject::Create("MainMenuCamera");
    eye->SetPosition({0, 0.9f, -4.3f});
    eye->SetAngles({5, 0, 0});
    eye->Add<SlowSway>();
    const auto camera = eye->Add<Camera>([](Camera& made) { made.FieldOfView = 40; });
    eye->Add<SimplifiedPlanarReflection>([&](SimplifiedPlanarReflection& mirror) {
        mirror.cam = camera;
        mirror.ReflectionTexResolution = 384;
    });
    eye->Add<Engine::Bloom>();
}

const RegisterScene MainMenu{Game::Constants::MAIN_MENU_VISUAL_SCENE_NAME, BuildMainMenu};

}    // namespace
