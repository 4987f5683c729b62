#pragma once

#include "gameplay/events/gameplay_event.h"
#include "gameplay/replay/replay_command_provider.h"

namespace Gameplay {

/// A source of gameplay events.
class Subject : public Object {
public:
    Event<const Ref<GameplayEvent>&> OnNotify;

protected:
    void NotifyObservers(const Ref<GameplayEvent>& event) { OnNotify.Raise(event); }
};

/// The course of the match.
class MatchSubject : public Subject {
public:
    void OnMatchStart() { NotifyObservers(Make<MatchEvent>(MatchEventType::MatchStart)); }
    void OnTurnEnded(Shared::Messages::ThrowResult throwResult, bool isPlayerTurn) {
        NotifyObservers(Make<ThrowEvent>(throwResult, isPlayerTurn));
    }
};

/// Ball and pins. The events that carry values travel as replay commands too, so that a recorded turn
/// raises them again.
class PhysicSubject : public Subject, public Replayer::IReplayCommandSender, public Replayer::IReplayCommandReceiver {
public:
    void OnThrow(float throwSpeedPercent, int32_t tossStat, float throwPower);
    void OnBallHitLane(float tossPower);
    void OnPinTossed(int32_t tossedPinIndex);
    void OnBallPassSpinPoint() { Notify(PhysicEvent::Type::OnBallPassSpinPoint); }
    void OnBallHitFirstPin(float throwPower);
    void OnBallHitPin() { Notify(PhysicEvent::Type::OnBallHitPin); }
    void OnBallHitGutter() { Notify(PhysicEvent::Type::OnBallHitGutter); }

    void ApplyCommand(const Ref<Replayer::ReplayCommand>& command) override;

private:
    void Notify(PhysicEvent::Type type) { NotifyObservers(Make<PhysicEvent>(type)); }
    void NotifyBallThrow(float throwSpeedPercent, int32_t tossStat, float throwPower);
    void NotifyBallHitLane(float tossPower);
    void NotifyPinTossed(int32_t tossedPinIndex);
    void Send(Shared::Messages::ReplayCommandType type, const List<float>& parameters);
};

}    // namespace Gameplay
