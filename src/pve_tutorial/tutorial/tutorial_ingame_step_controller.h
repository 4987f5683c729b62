#pragma once

#include "pve_tutorial/tutorial/tutorial_ingame_step.h"

namespace Shared::Messages::Models {
struct MatchData;
}

namespace Tutorial {

/// Gives the lessons of the present stage, one throw at a time, each until it has been learned.
class TutorialIngameStepController final : public Object {
public:
    explicit TutorialIngameStepController(const LessonContext& context);

    Event<> OnTutorialEnded;

    void Start();    // with the first lesson, as soon as the view has arrived
    void Stop();
    void Update(float seconds);

    const Ref<Game::TurnStateMachine>& Turn() const { return _turn; }    // of the present throw, or none

private:
    void MoveToNextStep();
    void StartAttempt();
    Ref<Shared::Messages::Models::MatchData> MakeSheet() const;
    void OfferBalls();
    void HandleThrowEnded();
    void HandleFXEnded();
    void HandleStepEnded();
    void EndAttempt();

    const LessonContext _context;
    const std::vector<Ref<TutorialIngameStepBase>> _steps;
    int _activeStep = -1;
    Ref<Game::TurnStateMachine> _turn;
    Ref<Shared::Messages::Models::MatchData> _match;
};

}    // namespace Tutorial
