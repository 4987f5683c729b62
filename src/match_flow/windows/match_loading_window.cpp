/*
 * Shows loading progress and tips while a match is prepared. The controller limits the progress
 * and gives it to the bar; RollsAlong reads the bar on each update and lets a ball follow it
 * smoothly, so the ball needs no call of its own. Tips arrive by event from the showing of the
 * window until it hides.
 */
#include "match_flow/windows/match_loading_window.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/time.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/kit/stage.h"
#include "ui/kit/window.h"

using namespace Kit;

namespace UISystem {
namespace {

/// Rolls along a bar with what is seen of its progress.
class RollsAlong : public Engine::Appearance {
public:
    Handle<UIProgressBarView> Bar;
    Handle<Rectangle> Ball;

    void Update() override {
        constexpr float Haste = 7, Degrees = 900;    // on the whole way
        // Closes a share of the gap that depends on the time passed, not on the frame rate: about
        // 11 percent in 1/60 second, about 90 in a third of a second. The ball nears its target
        // without overshooting.
        _seen += (Bar->Progress() - _seen) * (1 - std::exp(-Haste * Time::FrameSeconds()));
        Shift.X = _seen * Rectangle::On(Bar->Host())->Size().X;
        Ball->Host().SetLocalAngles({0, 0, -Degrees * _seen});
    }

private:
    float _seen = 0;
};

}    // namespace

void MatchLoadingView::LayOut(SceneObject& root) {
    AddHall(root, -1110, 1700, 0.63f);    // where the lanes begin, behind the ball
    AddTint(root, {{0, Night.Foot.WithAlpha(0.6f)},
                   {0.25f, Night.Foot.WithAlpha(0)},
                   {0.55f, Night.Foot.WithAlpha(0)},
                   {0.85f, Night.Foot.WithAlpha(0.95f)},
                   {1, Night.Foot}});
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    AddGlow(sheet, {-110, 480, 1300, 1100}, Gold.Middle, 0.5f);
    AddFloorShadow(sheet, {140, 1180, 800, 190});
    AddBall(sheet, {210, 640, 660, 660}, "comet", {0.3f, 0.85f, 0.95f, 1})->DegreesPerSecond = 130;
    LoadingBar = AddBar(sheet, {80, 1470, 840, 76}, Gold);
    for (const Vector2 pin : {Vector2{888, 1400}, {948, 1400}, {918, 1420}})
        AddPicture(sheet, {pin.X, pin.Y, 150, 150}, "UI/Icons/pin");
    // Centred on the bar's left end: 2 + 78 = 80 across, and 1430 + 78 = 1508 down, the bar's
    // middle at 1470 + 38.
    SceneObject& ball = AddArea(sheet, {2, 1430, 156, 156}, "Ball");
    const Ref<RollsAlong> rolling = ball.Add<RollsAlong>();
    rolling->Bar = LoadingBar;
    // A side of 138 with a radius of 69 gives a full circle. The picture inside is 156 wide, so it
    // fills the circle at any angle.
    SceneObject& round = AddRoundClip(ball, {9, 8, 138, 138}, 69);    // its shadow on the floor does not roll
    rolling->Ball = Rectangle::On(AddPicture(round, {}, "Items/Balls/ItmIcons/trajectory_8")->Host());
    rolling->Ball->Place({0.5f, 0.5f}, {}, {156, 156});
    LblTips = AddText(sheet, {90, 1640, 900, 180}, "", Letters::Text);
    LblTips->SetSize(44);
}

void MatchLoadingController::OnWindowDidShow() {
    // Listening comes first, so a tip chosen during StartTips is shown too.
    Listen(_tips->NewTipChoosen, Bind<&MatchLoadingController::ShowTip>(this));
    _tips->StartTips(0);
}

void MatchLoadingController::UpdateLoadingProgress(float percent) {
    // Progress that comes while there is no view is dropped, not kept for later. Values outside
    // the range go to its ends: 1.2 becomes 1.
    if (View()) LocalView<MatchLoadingView>().LoadingBar->SetProgress(std::clamp(percent, 0.0f, 1.0f));
}

namespace {
const RegisterWindow<MatchLoadingController, MatchLoadingView> window;
}

}    // namespace UISystem
