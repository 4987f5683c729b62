#pragma once

#include <string>
#include <vector>

#include "engine/animation/tween.h"
#include "foundation/state/subscriptions.h"
#include "gameplay/slingshot/slingshot_mode.h"
#include "match_flow/lane_setup.h"
#include "match_flow/windows/ingame_window.h"
#include "modules/tutorial_module.h"
#include "player/analytic_data.h"
#include "pve_tutorial/tutorial/ingame_tutorial_window.h"

namespace Tutorial {

/// What lessons on the lane work with.
struct LessonContext {
    Ref<Client::Services> Services;
    Ref<Game::LaneSetup> Lane;
    Handle<UISystem::InGameView> Screen;
    Handle<UISystem::InGameTutorialView> Guide;
};

/// One lesson on the lane: explains a control, lets the player throw with it, and judges the throw. A failed one
/// begins again, without its greeting.
class TutorialIngameStepBase : public Object {
public:
    ENUM_MEMBER(StepState, std::int32_t, None, Done, Failed)

    /// The event names of a lesson begin with its tag: "tutor_3" gives "tutor_3_2_drag".
    TutorialIngameStepBase(LessonContext context, TutorialStage stage, std::vector<int> initialPins, std::string tag);

    Event<> OnStepEnded;
    StepState State() const { return _state; }

    const TutorialStage Stage;             // completed by this lesson
    const std::vector<int> InitialPins;    // the others are down already

    // Called by the controller, in this order. The first once the slingshot is there.
    void Setup();
    virtual void Start() = 0;
    virtual void Restart() { Start(); }
    virtual void Update();                         // each frame of the throw
    virtual void OnResultShown(int pinsUp) = 0;    // after the cheers
    void Stop() { _listening.End(); }

protected:
    using SlingshotMode = Core::SlingshotMode;

    virtual void LockControls() = 0;
    virtual void OnSlingshotMode(SlingshotMode mode);

    Game::SlingshotModule& Slingshot() const { return *_context.Screen->Slingshot; }
    UISystem::InGameTutorialView& Guide() const { return *_context.Guide; }
    void Track(const std::string& event, Client::AnalyticData data = {}) const;
    void Say(std::string_view text) { Guide().ObjPanel->ShowPanel(text, false); }
    void SayAndWait(std::string_view text, const Callback<>& onTap);
    void UseBall(int index);                                               // of the rack; its way is shown to the end
    void MoveBall(float metres) const;                                     // aside
    void PointAtPin() const { Guide().ObjPinPointer->SetActive(true); }    // the one to hit; until the throw
    Vector2 OnScreen(Vector3 place) const;                                 // of the lane; pixels
    void PutAt(SceneObject& pointer, Vector3 place) const;                 // over the lane
    void SlowDownArrow() const;                                            // for this throw; it also forgives more
    /// From now on the player may throw.
    void AllowThrow(std::string_view words, float secondsToHelp = 0);
    void HearTouches();
    void End(StepState state);

    const LessonContext _context;
    const std::string _tag;
    Subscriptions _listening;    // to one attempt

private:
    void OnControlTouched() { Track("2_control"); }
    void OnBallThrow(Vector3);

    StepState _state = StepState::None;
};

std::vector<Ref<TutorialIngameStepBase>> MakeLessons(const LessonContext& context, TutorialStage stage);

}    // namespace Tutorial
