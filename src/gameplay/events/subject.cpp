/*
 * Turns what the physics reports into gameplay events, and for throws, lane hits and lucky pins
 * into replay commands as well. A live call sends the command and then notifies the observers.
 * ApplyCommand goes the other way and calls only the Notify methods, so a replayed turn raises its
 * events without sending commands again.
 */
#include "gameplay/events/subject.h"

#include "engine/math/whole.h"

namespace Gameplay {

using namespace Shared::Messages;
using Replayer::ReplayCommand;

// The parameters have no names, only places: the order in which the callers list them must stay
// the order in which ApplyCommand reads them.
void PhysicSubject::Send(ReplayCommandType type, const List<float>& parameters) {
    auto command = Make<ReplayCommand>(ReplayCommandSource::PhysicEvent);
    command->Type = type;
    command->State = ReplayCommandState::Invoke;
    command->Parameters = parameters;
    OnCommandSended.Raise(command);
}

void PhysicSubject::OnThrow(float throwSpeedPercent, int32_t tossStat, float throwPower) {
    // The stat travels as a float, which holds whole numbers exactly up to 16777216; ToWhole
    // brings it back on replay.
    Send(ReplayCommandType::ThrowBall, {throwSpeedPercent, static_cast<float>(tossStat), throwPower});
    NotifyBallThrow(throwSpeedPercent, tossStat, throwPower);
}
void PhysicSubject::OnBallHitLane(float tossPower) {
    Send(ReplayCommandType::BallHitLane, {tossPower});
    NotifyBallHitLane(tossPower);
}
void PhysicSubject::OnPinTossed(int32_t tossedPinIndex) {
    Send(ReplayCommandType::LuckyPinToss, {static_cast<float>(tossedPinIndex)});
    NotifyPinTossed(tossedPinIndex);
}
void PhysicSubject::OnBallHitFirstPin(float throwPower) {
    auto event = Make<PhysicEvent>(PhysicEvent::Type::OnBallHitFirstPin);
    event->ThrowPower = throwPower;
    NotifyObservers(event);
}

void PhysicSubject::NotifyBallThrow(float throwSpeedPercent, int32_t tossStat, float throwPower) {
    auto event = Make<PhysicEvent>(PhysicEvent::Type::OnThrow);
    event->BallSpeedPercent = throwSpeedPercent;
    event->TossStat = tossStat;
    event->ThrowPower = throwPower;
    NotifyObservers(event);
}
void PhysicSubject::NotifyBallHitLane(float tossPower) {
    auto event = Make<PhysicEvent>(PhysicEvent::Type::OnBallHitLane);
    event->TossPower = tossPower;
    NotifyObservers(event);
}
void PhysicSubject::NotifyPinTossed(int32_t tossedPinIndex) {
    auto event = Make<PhysicEvent>(PhysicEvent::Type::OnLuckyPinTossed);
    event->TossedPinIndex = tossedPinIndex;
    NotifyObservers(event);
}

void PhysicSubject::ApplyCommand(const Ref<ReplayCommand>& command) {
    if (command->Source != ReplayCommandSource::PhysicEvent) return;

    // Recorded turns come from outside and may lack values.
    const std::vector<float>& values = command->Parameters.OrEmpty();
    // A missing value reads as 0, so an empty list for BallHitLane gives a toss power of 0.
    const auto value = [&](std::size_t i) { return i < values.size() ? values[i] : 0; };
    switch (command->Type) {
        case ReplayCommandType::ThrowBall:
            // A throw needs at least speed and stat: {0.9} alone becomes 0, 0, 0, while {0.9, 3}
            // keeps both and only the throw power falls back to 0.
            if (values.size() < 2) return NotifyBallThrow(0, 0, 0);
            return NotifyBallThrow(value(0), ToWhole<int32_t>(value(1)), value(2));
        case ReplayCommandType::BallHitLane:
            return NotifyBallHitLane(value(0));
        case ReplayCommandType::LuckyPinToss:
            return NotifyPinTossed(ToWhole<int32_t>(value(0)));
        default:
            return;
    }
}

}    // namespace Gameplay
