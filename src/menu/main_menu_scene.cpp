#include "menu/main_menu_scene.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "common/constants.h"
#include "engine/core/log.h"
#include "engine/render/graphics.h"
#include "engine/scene/catalogue.h"
#include "engine/scene/time.h"
#include "gameplay/hall/hall.h"
#include "gameplay/hall/hall_plan.h"
#include "gameplay/hall/hall_view.h"
#include "gameplay/looks/bowler_figures.h"
#include "gameplay/looks/unit_main_menu_animator.h"
#include "menu/main_menu_camera.h"
#include "ui/kit/pieces.h"

namespace {

/// Breathes: a few centimetres to the sides and back. On a tall screen it sees more above and below, not less beside
/// the bowler, who would stand behind the buttons.
class SlowSway : public Component {
public:
    static constexpr float FieldOfView = 40, UsualAspect = 9.0f / 16;

    void OnFirstFrame() override { _place = Host().LocalPosition(); }
    void Update() override {
        const Ref<Camera> camera = Host().Find<Camera>();
        if (!Graphics::Current().IsSoftware()) _time += Time::FrameSeconds();    // else the hall is better kept
        Host().SetLocalPosition(_place + Vector3{0.12f * std::sin(_time * 0.31f), 0.03f * std::sin(_time * 0.23f), 0});
        const float half = std::tan(FieldOfView / 2 * Engine::DegreesToRadians);
        const float wider = std::max(1.0f, UsualAspect / camera->Aspect());
        camera->FieldOfView = 2 * std::atan(half * wider) / Engine::DegreesToRadians;
    }

private:
    Vector3 _place;
    float _time = 0;
};

constexpr const char* FirstBowler = "character_1";

void AddBowler(SceneObject* parent) {
    const Ref<SceneObject> bowler = SceneObject::Create("Bowler", parent);
    bowler->SetPosition({0, 0, -0.3f});
    bowler->SetAngles({0, 186, 0});
    bowler->Add<Game::UnitMainMenuAnimator>()->HandleInventoryUpdated({FirstBowler});
}

/// Behind the windows of the main menu: the player's bowler before the evening over the lanes.
void BuildMainMenu(SceneObject* parent = nullptr) {
    Gameplay::Hall::Build(Gameplay::Hall::Styles()[0], parent);
    AddBowler(parent);

    const Ref<SceneObject> carrier = SceneObject::Create("MainMenuCameraRoot", parent);
    carrier->Add<MainMenuCameraControl>();
    const Ref<SceneObject> eye = SceneObject::Create("MainMenuCamera", carrier.Get());
    eye->SetPosition({0, 0.97f, -3.45f});
    eye->SetAngles({2.2f, 0, 0});
    eye->Add<SlowSway>();
    const auto camera = eye->Add<Camera>([](Camera& made) {
        made.FieldOfView = SlowSway::FieldOfView;
        made.IsCalm = true;
        made.StillLayers = ~(1u << Game::UnitMainMenuAnimator::Layer);
    });
    AddHallEffects(*camera, 0.5f);
}

const RegisterScene MainMenu{Game::Constants::MAIN_MENU_VISUAL_SCENE_NAME, [] { BuildMainMenu(); }};

/// Draws the whole scene very small, two things a frame, and at last nothing in full size, for the room that the
/// picture takes.
class Rehearsal : public Component {
public:
    void OnCreated() override {
        BuildMainMenu(&Host());
        _camera = Host().FindBelow<Camera>();
        _camera->Area = {{0, 0}, {0.1f, 0.1f}};
        _waiting = Host().FindAllBelow<Engine::Drawn>();
        for (const Ref<Engine::Drawn>& thing : _waiting) thing->SetEnabled(false);
    }
    void Update() override {
        for (const Ref<Engine::Drawn>& thing : std::exchange(_shown, {})) thing->SetEnabled(false);
        if (_camera->Area.Max.X == 1) return Host().Destroy();
        if (_waiting.empty()) {
            _camera->Area = {{0, 0}, {1, 1}};
            return;
        }
        for (; _shown.size() < 2 && !_waiting.empty(); _waiting.pop_back()) {
            _waiting.back()->SetEnabled(true);
            _shown.push_back(_waiting.back());
        }
    }

private:
    Handle<Camera> _camera;
    std::vector<Ref<Engine::Drawn>> _waiting, _shown;
};

/// Signs that its windows show to everybody.
constexpr const char* Signs[] = {"silver", "gold", "trophy", "star", "gear", "home", "bag", "ball", "wheel"};

}    // namespace

void RehearseMainMenu() { SceneObject::Create("Rehearsal")->Add<Rehearsal>(); }

std::vector<Ref<Picture>> PicturesOfMainMenu() {
    using namespace Gameplay::Hall;
    std::vector<Ref<Picture>> pictures = BowlerFigures::PicturesOf(FirstBowler);
    for (const Surface surface : {LaneBoards, ApproachBoards, Slats, Mural}) pictures.push_back(PaintOf(surface));
    for (const char* sign : Signs)
        if (const Ref<Sprite> sprite = Kit::PictureAt(Join("UI/Icons/", sign))) pictures.push_back(sprite->Source);
    return pictures;
}
