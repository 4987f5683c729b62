#include "core_loop/scripted_newcomer.h"

#include <algorithm>

#include "core_loop/states/core_loop_state_machine.h"
#include "core_loop/states/game_state.h"
#include "core_loop/states/tutorial_game_state.h"
#include "engine/scene/time.h"
#include "match_flow/states/game_state_machine.h"
#include "match_flow/states/turn_game_state.h"
#include "menu/tutorial/comix_ui.h"
#include "menu/tutorial/guide_controller.h"
#include "pve_tutorial/tutorial/tutorial_ingame_step_controller.h"
#include "ui/framework/windows/windows_pool.h"

namespace Game {

using namespace Client::CoreLoop;

namespace {

void TapOn(SceneObject& object) { Pointers::Current().Tap(Rectangle::On(object)->WorldCenter().XY()); }

/// What leads on from a window, the best first.
constexpr const char* WaysOn[] = {"BtnTutorialCompleteClose",
                                  "BtnTrySpin",
                                  "BtnNext",
                                  "BtnOk",
                                  "BtnMainMenu",
                                  "BtnContinue",
                                  "BtnClose",
                                  "BtnCloseCross"};

SceneObject* WayOn(const BaseController& window) {
    UISystem::Fields fields;
    window.View()->Describe(fields);
    for (const char* name : WaysOn) {
        const UISystem::Field* field = fields.Find(name);
        SceneObject* object = field ? field->Object() : nullptr;
        if (object && object->IsActive() && object->Find<UISystem::UIButton>()->Enable()) return object;
    }
    return nullptr;
}

}    // namespace

void ScriptedNewcomer::Act() {
    constexpr float BetweenTaps = 0.35f;
    if (Time::Now() < _nextTap) return;
    _nextTap = Time::Now() + BetweenTaps;
    const CoreLoopState state = _game->CurrentStateType();
    if (state == CoreLoopState::TutorialGame) TakeLesson();
    if (state == CoreLoopState::Game) PlayMatch();
    if (state == CoreLoopState::MainMenu) GoThroughMenu();
}

// ---- On the lane

/// Again and again, until the ball has gone.
void ScriptedNewcomer::Bowl(const Ref<TurnStateMachine>& turn, bool isLesson) {
    if (!turn || turn->CurrentStateType() != Core::TurnState::Throw || (_bowler && _bowler->IsThrowing())) return;
    if (turn->Parts.Slingshot->Mode().Get() != Core::SlingshotMode::None) return;
    if (!_bowler) _bowler = SceneObject::Create("Newcomer")->Add<ScriptedBowler>();
    _bowler->Manner = Manner;
    isLesson ? _bowler->Learn(turn) : _bowler->Throw(turn);
}

void ScriptedNewcomer::TakeLesson() {
    const auto lessons = _game->CurrentState().As<TutorialGameState>()->Lessons();
    const auto guide = WindowsPool::Instance().GetActiveController<UISystem::InGameTutorialController>();
    if (!lessons || !guide) return;
    const UISystem::TutorialPanel& panel = *guide->TutorialView().ObjPanel;
    if (panel.BtnClose->Host().IsActive()) return TapOn(panel.BtnClose->Host());
    if (panel.Host().IsActive()) Bowl(lessons->Turn(), true);
}

void ScriptedNewcomer::PlayMatch() {
    const auto match = _game->CurrentState().As<GameState>()->Match();
    const auto turn = match ? match->CurrentState().As<TurnGameState>() : nullptr;
    if (turn && turn->LocalTurn()) return Bowl(turn->LocalTurn()->Turn(), false);
    TapOpenWindow();
}

// ---- In the menu

void ScriptedNewcomer::GoThroughMenu() {
    for (const Ref<BaseController>& window : WindowsPool::Instance().ActiveWindows()) {
        const auto guide = window.As<UISystem::GuideController>();
        if (guide && guide->Mask().Host().IsActive() && !guide->Mask().IsAside()) {
            if (guide->Mask().IsUnlocked()) Pointers::Current().Tap(guide->Mask().HoleCenter());
            return;
        }
    }
    if (TapOpenWindow()) return;
    const Ref<ComixUI> comic = Scenes::FindFirst<ComixUI>();
    if (comic && comic->BtnContinue->Host().IsActive()) TapOn(comic->BtnContinue->Host());
}

bool ScriptedNewcomer::TapOpenWindow() {
    const auto windows = WindowsPool::Instance().ActiveWindows();
    for (auto window = windows.rbegin(); window != windows.rend(); ++window) {
        if (!(*window)->View() || dynamic_cast<const IMetaCoreController*>(window->Get())) continue;
        if (SceneObject* way = WayOn(**window)) {
            TapOn(*way);
            return true;
        }
    }
    return false;
}

}    // namespace Game
