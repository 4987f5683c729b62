#include <algorithm>
#include <cmath>

#include "core_loop/presentation/bowler_figures.h"
#include "core_loop/presentation/hall_view.h"
#include "core_loop/presentation/unit_main_menu_animator.h"
#include "engine/render/paint.h"
#include "engine/scene/catalogue.h"
#include "engine/scene/time.h"
#include "gameplay/scene/hall.h"
#include "gameplay/scene/hall_plan.h"
#include "match_flow/constants.h"
#include "ui/meta_shell/frame/main_menu_camera.h"

namespace {

/// Breathes: a few centimetres to the sides and back. On a tall screen it sees more above and below, not less beside
/// the bowler, who would stand behind the buttons.
class SlowSway : public Component {
public:
    static constexpr float FieldOfView = 40, UsualAspect = 9.0f / 16;

    void OnFirstFrame() override { _place = Host().LocalPosition(); }
    void Update() override {
        const float time = float(std::fmod(Time::Now(), 1000));
        Host().SetLocalPosition(_place + Vector3{0.12f * std::sin(time * 0.31f), 0.03f * std::sin(time * 0.23f), 0});
        const Ref<Camera> camera = Host().Find<Camera>();
        const float half = std::tan(FieldOfView / 2 * Engine::DegreesToRadians);
        const float wider = std::max(1.0f, UsualAspect / camera->Aspect());
        camera->FieldOfView = 2 * std::atan(half * wider) / Engine::DegreesToRadians;
    }

private:
    Vector3 _place;
};

constexpr const char* FirstBowler = "character_1";

void AddBowler() {
    const Ref<SceneObject> bowler = SceneObject::Create("Bowler");
    bowler->SetPosition({0, 0, -0.3f});
    bowler->SetAngles({0, 186, 0});
    bowler->Add<Game::UnitMainMenuAnimator>()->HandleInventoryUpdated({FirstBowler});
}

/// Behind the windows of the main menu: the player's bowler before the evening over the lanes.
void BuildMainMenu() {
    Gameplay::Hall::Build(Gameplay::Hall::Styles()[0]);
    AddBowler();

    const Ref<SceneObject> carrier = SceneObject::Create("MainMenuCameraRoot");
    carrier->Add<MainMenuCameraControl>();
    const Ref<SceneObject> eye = SceneObject::Create("MainMenuCamera", carrier.Get());
    eye->SetPosition({0, 0.97f, -3.45f});
    eye->SetAngles({2.2f, 0, 0});
    eye->Add<SlowSway>();
    const auto camera = eye->Add<Camera>([](Camera& made) { made.FieldOfView = SlowSway::FieldOfView; });
    AddHallEffects(*camera, 0.5f);
}

const RegisterScene MainMenu{Game::Constants::MAIN_MENU_VISUAL_SCENE_NAME, BuildMainMenu};

}    // namespace

void PaintMainMenuAhead() {
    using namespace Gameplay::Hall;
    std::vector<Engine::Picture*> pictures = BowlerFigures::PicturesOf(FirstBowler);
    for (const Surface surface : {LaneBoards, ApproachBoards, Slats, Mural}) pictures.push_back(PaintOf(surface).Get());
    Engine::Paint::Ahead(std::move(pictures));
}
