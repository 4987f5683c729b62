#include "match_flow/scripted_players/scripted_bowler.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/tween.h"
#include "engine/scene/time.h"
#include "engine/ui/pointers.h"
#include "gameplay/pins/pin_holder.h"
#include "gameplay/slingshot/slingshot_control_holder.h"

using namespace Engine;

namespace Game {
namespace {

constexpr int Finger = 1;
constexpr float TouchHeight = 0.1f;       // of the ball's middle, roughly
constexpr float SidewaysShare = 0.65f;    // of the finger's way that the ball goes along
constexpr float LongestAim = 5;           // seconds

Vector2 OnScreen(const TurnStateMachine& turn, Vector3 point) {
    return turn.Parts.ObjectHolder->InGameCamera->WorldToScreenPoint(point).XY();
}

}    // namespace

Routine ScriptedBowler::Bowl(Ref<TurnStateMachine> turn) {
    const TurnParts& parts = turn->Parts;
    co_await Seconds(Between(0.9f, 1.4f) * Manner.Haste);
    const auto& balls = parts.BallSelectMenu->BallButtons;
    const BallButton& ball = *balls[Below(static_cast<int>(balls.size()))];
    Pointers::Current().Tap(Rectangle::On(ball.Host())->WorldCenter().XY(), Finger);
    co_await Seconds(Between(1.5f, 2) * Manner.Haste);

    const float lying = parts.ObjectHolder->BallObject()->Position().X;    // aside in an experiment
    const float x = std::abs(lying) > 0.1f ? lying : ChooseLine(*parts.ObjectHolder->PinHolder) + Aside();
    if (std::abs(x - lying) > 0.02f) {
        const Vector3 middle{0, TouchHeight, 0};
        Pointers::Current().Down(Finger, OnScreen(*turn, middle));
        co_await Move(turn, middle, middle + Vector3{x / SidewaysShare, 0, 0});
        Pointers::Current().Up(Finger, OnScreen(*turn, Vector3{x, TouchHeight, 0}));
        co_await Seconds(Between(0.2f, 0.6f) * Manner.Haste);
    }
    co_await Pull(turn, x);
}

Routine ScriptedBowler::Pull(Ref<TurnStateMachine> turn, float x) {
    const Vector3 held{x, TouchHeight, 0}, pulled{x, TouchHeight, -Between(Manner.LeastPull, Manner.MostPull)};
    Pointers::Current().Down(Finger, OnScreen(*turn, held));
    co_await Move(turn, held, pulled);
    co_await Seconds(Between(0.3f, 0.6f) * Manner.Haste);
    co_await WaitForAim(turn);
    Pointers::Current().Up(Finger, OnScreen(*turn, pulled));
}

float ScriptedBowler::Aside() { return Manner.Aside > 0 ? Between(-Manner.Aside, Manner.Aside) : 0; }

/// Spins as much as the slider allows, as most would. When aiming, the pin is far away, so little is enough.
Routine ScriptedBowler::TakeLesson(Ref<TurnStateMachine> turn) {
    const TurnParts& parts = turn->Parts;
    const SlingshotControlHolder& pads = *parts.Slingshot->ControlHolder;
    co_await Seconds(Between(1.5f, 2.5f));
    const float x = parts.ObjectHolder->BallObject()->Position().X;
    if (pads.TwistControl->Host().IsActive()) {
        const std::function<bool()> neverEnough = [] { return false; };
        co_await Slide(&pads.TwistControl->Host(), 1, neverEnough);
    } else if (pads.DirectionControl->Host().IsActive()) {
        const int pin = parts.ObjectHolder->PinHolder->GetPinsUpIndices().front();
        const Vector3 target = parts.ObjectHolder->PinHolder->GetPinPosition(pin);
        const float wanted = (target.X - x) / target.Z;
        const std::function<bool()> isAimed = [turn, wanted] {
            const Vector3 aim = turn->Parts.Slingshot->AimDirection();
            return std::abs(aim.X / aim.Z) >= std::abs(wanted);
        };
        co_await Slide(&pads.DirectionControl->Host(), wanted > 0 ? 1 : -1, isAimed);
    }
    co_await Seconds(Between(0.6f, 1) * Manner.Haste);
    co_await Pull(turn, x);
}

/// Until it is enough, or the pad ends.
Routine ScriptedBowler::Slide(Handle<SceneObject> pad, float way, std::function<bool()> isThere) {
    constexpr int Steps = 200;
    const Rect area = Rectangle::On(*pad)->WorldArea();
    Vector2 finger = area.Center();
    Pointers::Current().Down(Finger, finger);
    for (int step = 0; step < Steps && !isThere(); ++step) {
        finger.X += way * area.Width() / 2 / Steps;
        Pointers::Current().Move(Finger, finger);
        if (step % 8 == 0) co_await NextFrame();
    }
    Pointers::Current().Up(Finger, finger);
}

Routine ScriptedBowler::Move(Ref<TurnStateMachine> turn, Vector3 from, Vector3 to) {
    constexpr int Steps = 12;
    for (int step = 1; step <= Steps; ++step) {
        co_await NextFrame();
        Pointers::Current().Move(Finger, OnScreen(*turn, Mix(from, to, static_cast<float>(step) / Steps)));
    }
}

Routine ScriptedBowler::WaitForAim(Ref<TurnStateMachine> turn) {
    const float miss = Between(0, Manner.Carelessness);
    for (float waited = 0; waited < LongestAim; waited += Time::FrameSeconds()) {
        const Vector3 force = turn->Parts.Slingshot->ThrowForce(), aim = turn->Parts.Slingshot->AimDirection();
        if (std::abs(force.X - aim.X * force.Length()) <= miss) co_return;
        co_await NextFrame();
    }
}

/// Beside the head pin of a full rack, at one of those that are left otherwise.
float ScriptedBowler::ChooseLine(const PinHolder& pins) {
    const std::vector<int> standing = pins.GetPinsUpIndices();
    const bool isFull = std::ssize(standing) == Shared::Messages::Constants::PIN_COUNT;
    if (standing.empty() || isFull) return (Below(2) == 0 ? -1.0f : 1.0f) * Between(0.05f, 0.09f);
    const int target = standing[Below(static_cast<int>(standing.size()))];
    return std::clamp(pins.GetPinPosition(target).X + Between(-0.04f, 0.04f), -0.4f, 0.4f);
}

}    // namespace Game
