/*
 * Builds the cameras of a match from two tables: Shots, with one virtual camera for each state of
 * the camera animator, and Flights, the ways of the intro. A trigger moves the animator to a
 * state, StateCameras pairs that state with a camera by name, and the rig on the real camera shows
 * it. The intro has an animator of its own, which moves just its camera while the first animator
 * stays in Intro. Strings tie all this together, so a name changed here must change in the
 * controller or in IntroKeys too.
 */
#include "gameplay/cameras/match_cameras.h"

#include "engine/animation/ease.h"
#include "engine/animation/tween.h"
#include "engine/physics/layers.h"
#include "engine/scene/scene_object.h"
#include "gameplay/ball/ball_render.h"
#include "gameplay/cameras/camera_follow.h"
#include "gameplay/cameras/pins_view.h"
#include "gameplay/hall/hall_view.h"
#include "gameplay/looks/custom_image_effects.h"
#include "gameplay/scene/object_holder.h"

namespace Game {
namespace {

/// Near and steep enough that the finger has a long way for the power, with the pins still in view.
constexpr Vector3 AimPlace{0, 1.42f, -2.9f}, AimLooksAt{0, 0, 2.47f};
constexpr float AimFieldOfView = 50;

/// One place for the camera in one state of the camera animator. The picture stands upright, so
/// the angles are taken from top to bottom.
struct Shot {
    // Also the name of the camera's object and the key by which BuildMatchCameras looks it up.
    const char* State;
    const char* Trigger;
    Vector3 Place, LooksAt;
    float FieldOfView;
    // Time to glide into this view; 0 cuts to it at once.
    float BlendSeconds;
};
const Shot Shots[] = {
    {"PlayerAim", "OnPlayerTurnStarted", AimPlace, AimLooksAt, AimFieldOfView, 1},
    {"OpponentAim", "OnOpponentTurnStarted", {-0.6f, 1.6f, -4.8f}, {0.25f, 0, 3.4f}, 45, 1},
    {"PlayerMove_1", "OnPlayerMoveStarted_1", {0.2f, 1.6f, -4.3f}, {0, 0, 3.4f}, 41, 0.4f},
    {"PlayerMove_2", "OnPlayerMoveStarted_2", AimPlace, AimLooksAt, AimFieldOfView, 0},
    {"Throw", "OnTurnEnded", {}, {0, 0, 1}, 46, 0.8f},    // moved by the follow
    {"Pins", "OnThrowEnded", {}, {0, 0, 1}, 46, 0.8f},    // moved by its view
    {"Character", "CharacterAnimationStarted", {0.4f, 1.2f, -3.2f}, {0, 0.98f, -0.8f}, 50, 0},
    {"EndGame", "EndGame", {-1.3f, 1.5f, -4.1f}, {0, 1, -0.8f}, 50, 0.8f},
};

/// A flight that ends where the player aims from.
struct Flight {
    const char* State;
    // The clip divides by it, so even intro_0, which stays where it is, needs a little more than
    // 0.
    float Seconds;
    Vector3 From, LooksAt;
};
const Flight Flights[] = {
    {"intro_0", 0.02f, AimPlace, AimLooksAt},
    {"intro_1", 1.2f, {0, 0.7f, 16.3f}, {0, 0.2f, 18.7f}},
    {"intro_2", 1.2f, {-3, 2.5f, 5.5f}, {0, 0.3f, 15}},
    {"intro_3", 1.2f, {0.42f, 0.22f, 13.5f}, {0, 0.15f, 18.5f}},
};

// The two points must differ, or there is no direction to look in; the shots that something else
// moves therefore still look at {0, 0, 1}.
void Look(SceneObject& camera, Vector3 from, Vector3 at) {
    camera.SetPosition(from);
    camera.SetRotation(Quaternion::LookRotation(at - from));
}

// No trigger leads to Intro, so once a shot has been triggered the intro's camera does not come
// back.
Ref<AnimatorTable> MakeCameraTable() {
    std::vector<AnimatorState> states{{.Name = "Intro"}};
    for (const Shot& shot : Shots) states.push_back({.Name = shot.State});
    const auto table = Make<AnimatorTable>(std::move(states));
    for (const Shot& shot : Shots) table->OnTrigger(shot.Trigger, shot.State);
    return table;
}

Ref<AnimatorTable> MakeIntroTable() {
    std::vector<AnimatorState> states{{.Name = "Waiting"}, {.Name = "Over"}};
    for (const Flight& flight : Flights) {
        // Flights lives as long as the program, so the clip may keep a reference to its entry.
        const auto fly = [&flight](SceneObject& camera, float seconds) {
            // Halfway, at 0.6 of 1.2 seconds, the share is 0.5: intro_2 is then at (-1.5, 1.96,
            // 1.3), midway between its start and AimPlace.
            const float share = Engine::Eased(Ease::InOutCubic, seconds / flight.Seconds);
            Look(camera, Engine::Mix(flight.From, AimPlace, share), Engine::Mix(flight.LooksAt, AimLooksAt, share));
        };
        states.push_back({.Name = flight.State,
                          .Seconds = flight.Seconds,
                          .Clip = Make<AnimationClip>(flight.State, flight.Seconds, fly),
                          .MakeBehaviour = [] { return Make<NotifyAnimationChanged>(); }});
    }
    const auto table = Make<AnimatorTable>(std::move(states));
    // A flight goes on to Over by itself; leaving its state is what tells GameIntroCameraVariants
    // that the intro has ended.
    for (const Flight& flight : Flights) table->OnTrigger(flight.State, flight.State).AtEnd(flight.State, "Over");
    return table;
}

Ref<GameIntroCameraVariants> AddIntro(StateCameras& cameras) {
    const Ref<SceneObject> object = cameras.Host().AddChild("Intro");
    // Waiting has no clip, so until a flight begins the camera stands where it is put here.
    Look(*object, AimPlace, AimLooksAt);
    const auto camera = object->Add<VirtualCamera>([](VirtualCamera& c) { c.FieldOfView = AimFieldOfView; });
    cameras.Choices.push_back({"Intro", camera});

    const auto notifier = object->Add<AnimationNotifier>();
    const auto animator = object->Add<Animator>([](Animator& a) { a.SetTable(MakeIntroTable()); });
    return object->Add<GameIntroCameraVariants>([&](GameIntroCameraVariants& variants) {
        variants.AnimationNotifier = notifier;
        variants.IntroAnimator = animator;
    });
}

Ref<NoiseProfile> MakeHandNoise() {
    const auto profile = Make<NoiseProfile>();
    profile->Metres = {0.012f, 0.01f, 0};
    profile->Degrees = {0.25f, 0.3f, 0.15f};
    profile->PerSecond = 0.6f;
    return profile;
}

// Takes the place of the hand noise for the length of a shake and is thirty times as quick, 18
// against 0.6.
Ref<NoiseProfile> MakeShakeNoise() {
    const auto profile = Make<NoiseProfile>();
    profile->Metres = {0.008f, 0.014f, 0};
    profile->Degrees = {0.5f, 0.25f, 0.35f};
    profile->PerSecond = 18;
    return profile;
}

/// The ball itself turns as it rolls; the cameras go after something that only goes along with it.
Ref<BallFollow> AddBallFollow(SceneObject& root, const ObjectHolder& holder) {
    return root.AddChild("BallFollow")->Add<BallFollow>([&](BallFollow& follow) { follow.Ball = holder.BallObject(); });
}

/// Past the place where the view changes to the pins, so that it leaves the ball without a halt.
constexpr float FollowEnd = 19;

Ref<CameraFollowController> AddFollow(SceneObject& root, const ObjectHolder& holder) {
    const auto player = Make<PlayerTurnFollow>();
    player->ZEndPosition = FollowEnd;
    player->ZDistance = 3.1f;
    player->Offset = {0, 1.2f, 0};
    player->LookOffset = {0, 0.1f, 3};
    player->PositionDamping = {0.12f, 0.15f, 0};

    const auto opponent = Make<OpponentTurnFollow>();
    opponent->ZEndPosition = FollowEnd;
    opponent->ZDistance = Curve::Smooth({{0, 3}, {6, 3.8f}, {13, 3.1f}});
    opponent->Offset = {-0.9f, 1.3f, 0};
    opponent->LookOffset = {0, 0.1f, 3};
    opponent->PositionDamping = {0.12f, 0.15f, 0};
    opponent->XOffsetToZeroByTargetZPosition = 11;

    const Ref<SceneObject> object = root.AddChild("Follow");
    Look(*object, AimPlace, AimLooksAt);
    return object->Add<CameraFollowController>([&](CameraFollowController& follow) {
        follow.Target = &holder.BallFollow->Host();
        follow.PlayerTurn = player;
        follow.OpponentTurn = opponent;
    });
}

Ref<PinsView> AddPinsView(SceneObject& camera, const ObjectHolder& holder) {
    return camera.Add<PinsView>([&](PinsView& view) {
        view.Near = {{0, 0.82f, 16.75f}, {0, 0.54f, 18.7f}, 49};
        view.Far = {{0, 1.05f, 15.6f}, {0, 0.32f, 18.6f}, 46};
        view.Ball = holder.BallObject();
    });
}

}    // namespace

// The controller's FixedUpdate shifts an unsigned 1 by this number, so it must lie from 0 to 31.
int AimLayer() { return Engine::Layers::Number("Aim"); }

Ref<GameAnimationsStateController> BuildMatchCameras(SceneObject& root, ObjectHolder& holder) {
    const auto animator =
        root.AddChild("CameraStates")->Add<Animator>([](Animator& a) { a.SetTable(MakeCameraTable()); });
    const auto cameras = root.AddChild("VirtualCameras")->Add<StateCameras>();
    cameras->States = animator;
    const auto intro = AddIntro(*cameras);

    std::map<std::string, Ref<VirtualCamera>> byState;
    for (const Shot& shot : Shots) {
        const auto camera = cameras->Host().AddChild(shot.State)->Add<VirtualCamera>();
        Look(camera->Host(), shot.Place, shot.LooksAt);
        camera->FieldOfView = shot.FieldOfView;
        camera->BlendSeconds = shot.BlendSeconds;
        camera->Host().Add<CameraNoise>([](CameraNoise& noise) {
            noise.Profile = MakeHandNoise();
            // Present but still: Shake raises the gain for a moment, and Setup may give the throw
            // camera a lasting one.
            noise.AmplitudeGain = 0;
        });
        cameras->Choices.push_back({shot.State, camera});
        byState[shot.State] = camera;
    }

    // The map makes an empty entry for an unknown name, so a state missing from Shots would give a
    // null camera here.
    const auto pinsView = AddPinsView(byState["Pins"]->Host(), holder);

    const auto real = root.AddChild("InGameCamera")->Add<Camera>();
    AddHallEffects(*real, 0.45f);
    real->Host().Add<CustomImageEffects>([](CustomImageEffects& blur) { blur.SetEnabled(false); });
    const auto rig = real->Host().Add<CameraRig>();
    rig->Active = cameras;
    // A plain pointer will do, as the rig and the camera sit on the same object.
    rig->SetFieldOfView = [camera = real.Get()](float degrees) { camera->FieldOfView = degrees; };

    // Has to come before AddFollow, which takes its target from holder.BallFollow.
    holder.BallFollow = AddBallFollow(root, holder);
    const auto follow = AddFollow(cameras->Host(), holder);
    const Ref<SceneObject> thrown = &byState["Throw"]->Host();
    thrown->SetParent(&follow->Host(), SceneObject::Keep::Local);
    // At the parent's own place and angle, so that the follow's movement is the camera's; the pose
    // from Shots no longer counts.
    thrown->SetLocalPosition({});
    thrown->SetLocalRotation({});

    const auto controller = root.Add<GameAnimationsStateController>([&](GameAnimationsStateController& c) {
        // Replaces the header's 64 by the shot's 46, so the zoom ends between 36 and 56 degrees.
        c.InitialThrowCameraFOV = byState["Throw"]->FieldOfView;
        c.AimCamera = byState["PlayerAim"];
        c.Move2Camera = byState["PlayerMove_2"];
        c.ThrowCamera = byState["Throw"];
        c.PinsCamera = pinsView;
        c.AnimationController = animator;
        c.IntroCamera = intro;
        c.CameraBrain = rig;
        c.ShakeNoise = MakeShakeNoise();
    });
    // The controller's FixedUpdate uses this camera unchecked as soon as Setup has given it the
    // holder and there is a ball.
    holder.InGameCamera = real;
    holder.FollowController = follow;
    holder.GameAnimationController = controller;
    return controller;
}

}    // namespace Game
