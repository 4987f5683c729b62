#include <algorithm>
#include <iostream>

#include "common/constants.h"
#include "engine/animation/camera_rig.h"
#include "engine/core/log.h"
#include "engine/core/main_thread.h"
#include "engine/physics/body.h"
#include "engine/render/camera.h"
#include "engine/render/ogre/window.h"
#include "engine/scene/data_asset.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene.h"
#include "foundation/quality/quality_manager.h"
#include "foundation/resources/resource_system.h"
#include "gameplay/ball/ball.h"
#include "gameplay/ball/ball_visual_behaviour.h"
#include "gameplay/hall/hall.h"
#include "gameplay/hall/hall_plan.h"
#include "gameplay/looks/bowler_figures.h"
#include "gameplay/looks/unit_animator.h"
#include "gameplay/physics/track_friction.h"
#include "gameplay/pins/pin_holder.h"
#include "gameplay/scene/object_holder.h"
#include "model/configs/sheets/visual_tables.h"
#include "support/temporary_folder.h"

/// Photographs the pictures of the comic that a new player sees, in the hall of the first room. Needs a display.
namespace {

using namespace Engine;
using namespace Game;

constexpr int Width = 1008, Height = 600;    // of the comic's large pictures

struct View {
    const char* Name;
    Vector3 Eye, Angles;
    float FieldOfView;
    int Width = ::Width;
};

Ref<Picture> MiddleOf(const Picture& whole, int width) {
    const auto part = Make<Picture>(whole.Name, width, whole.Height);
    part->Pixels.clear();
    for (int row = 0; row < whole.Height; ++row) {
        const auto first = whole.Pixels.begin() + row * whole.Width + (whole.Width - width) / 2;
        part->Pixels.insert(part->Pixels.end(), first, first + width);
    }
    return part;
}

class Studio {
public:
    explicit Studio(Runtime& game) : _game(game) {
        Client::ResourceSystem::Initialize();
        Client::Quality::QualityManagerSource::Instance().SetQuality(Client::Quality::LevelOfQuality::High);
        Scenes::Load(Game::Constants::GAME_SCENE_NAME);
        _game.RunUntil([] { return bool(Scenes::FindFirst<ObjectHolder>()); }, 1);
        _scene = Scenes::FindFirst<ObjectHolder>();
        _scene->PinHolder->SpawnPins(10);
        _scene->TrackFriction->Setup();
        Gameplay::Hall::Build(Gameplay::Hall::Styles()[0]);
        const auto balls = Catalogue::Load<Sheets::ballsVisual>("Assets/Data/ExportData/ballsVisual.asset");
        _scene->Ball->Visual->Setup(**std::ranges::find(balls->dataArray, "spin_1", &Sheets::ballsVisualData::id));
        _bowler =
            Catalogue::Load<Template>(BowlerFigures::PathOf("character_1"))->Create(nullptr)->Find<CharacterRoot>();
        _game.RunFor(2);
    }

    void TakeAll() {
        Pose(BowlerFigures::MenuTable(), "Call", 0.2f, {-0.85f, 0, -2.6f}, 0);
        _scene->Ball->HideBall();
        Photograph({"comic_1", {0, 1.35f, -4.6f}, {4, 0, 0}, 44});

        Pose(BowlerFigures::MatchTable(), "Aim", 0, {0, 0, -0.8f}, 180);
        const Vector3 hand = _bowler->BallHolderTransform->Position();
        PutBall({0, hand.Y + 0.04f, hand.Z});
        Photograph({"comic_2", {0.35f, 1.2f, -2.6f}, {4, -10, 0}, 36, Small});

        _bowler->Host().SetActive(false);
        PutBall({-0.28f, 0.11f, 16.2f});
        Photograph({"comic_3", {0, 0.75f, 14.2f}, {7, 0, 0}, 42, Small});

        Strike();
        Photograph({"comic_4", {-0.32f, 0.6f, 16.9f}, {8.5f, 0, 0}, 23});
    }

private:
    static constexpr int Small = 526;    // wide

    void Photograph(const View& view) {
        Camera& camera = *Camera::Main();
        camera.Host().Find<CameraRig>()->SetEnabled(false);
        camera.Host().SetPosition(view.Eye);
        camera.Host().SetAngles(view.Angles);
        camera.FieldOfView = view.FieldOfView;
        for (int frame = 0; frame < 3; ++frame) _game.RunFrame(0.0001f);
        const std::string path = ContentPath(Join("AssetBundles/Textures/UI/Tutorial/", view.Name, ".png"));
        if (!WritePicture(*MiddleOf(*_window->Capture(), view.Width), path)) throw Error("cannot write " + path);
    }
    void Pose(const Ref<AnimatorTable>& table, const char* state, float share, Vector3 place, float degrees) {
        _bowler->Host().SetPosition(place);
        _bowler->Host().SetAngles({0, degrees, 0});
        _bowler->Animator->SetTable(table);
        _bowler->Animator->SetTrigger(state);
        _game.RunFrame(0.0001f);
        _bowler->AnimatorToNormalizedTime(share, 0);
    }
    void PutBall(Vector3 place) {
        _scene->Ball->ShowBall();
        _scene->Ball->SwitchFreeze(true);
        _scene->Ball->Body->Host().SetPosition(place);
        _scene->Ball->RotatedRoot().SetAngles({-55, 0, 15});    // its holes are seen
    }
    /// Until the pins fly.
    void Strike() {
        _scene->Ball->ResetBall();
        _scene->Ball->Body->Host().SetPosition({0.06f, 0.11f, 16.5f});
        _scene->Ball->SetMass(12);
        _scene->Ball->ThrowBall({0, 0, 20}, {60, 0, 0});
        _game.RunFor(0.24f);
    }

    Runtime& _game;
    const Ref<Window> _window = Make<Window>(Window::Options{.Width = Width, .Height = Height});
    Ref<ObjectHolder> _scene;
    Ref<CharacterRoot> _bowler;
};

}    // namespace

int main() {
    MainThread::Adopt();
    try {
        const TemporaryFolder folder;    // the player's own settings stay as they are
        Runtime game;
        Studio(game).TakeAll();
        game.RequestQuit();
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
