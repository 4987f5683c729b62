#include "core_loop/states/core_loop_state_machine.h"
#include "engine/scene/time.h"
#include "foundation/logging/logger.h"
#include "foundation/reporting/cloud_reporter.h"
#include "foundation/scheduling/director.h"

namespace Client::CoreLoop {

void AddAllStates(CoreLoopStateMachine& machine);

Ref<MonoCoreLoop> MonoCoreLoop::CreateCoreLoop() {
    Logger::CreateGlobalLogger(Logger::LoggingLevel::All, Logger::StackTraceLevel::All);
    Director::Instance().SimpleTimer().StartTimer(TickTimer::TimerType::MMLoading, true);
    const auto loop = SceneObject::Create("Client.CoreLoop.MonoCoreLoop")->Add<MonoCoreLoop>();
    loop->Init();
    return loop;
}

void MonoCoreLoop::Init() {
    Host().Persist();
    _coreLoopSM = Make<CoreLoopStateMachine>();
    Scenes::OnLoaded().Attach(Bind<&CoreLoopStateMachine::HandleSceneLoaded>(_coreLoopSM));
    Scenes::OnUnloaded().Attach(Bind<&CoreLoopStateMachine::HandleSceneUnloaded>(_coreLoopSM));
    AddAllStates(*_coreLoopSM);
    _coreLoopSM->SetStartState(CoreLoopState::Init);
}

void MonoCoreLoop::Update() { _coreLoopSM->Update(Time::FrameSeconds()); }
void MonoCoreLoop::FixedUpdate() { _coreLoopSM->FixedUpdate(Time::PhysicsStep()); }
void MonoCoreLoop::OnApplicationPause(bool isPaused) { _coreLoopSM->OnApplicationPause(isPaused); }
void MonoCoreLoop::OnApplicationQuit() { _coreLoopSM->Quit(); }

}    // namespace Client::CoreLoop
