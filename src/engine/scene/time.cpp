#include "engine/scene/time.h"

#include "engine/math/vector.h"
#include "engine/scene/runtime_state.h"

namespace Engine::Time {
namespace {

Clocks& Clock() { return Runtime::State::Current().Clock; }

}    // namespace

double Now() { return Clock().Now; }
float FrameSeconds() { return Clock().IsInPhysicsStep ? Clock().PhysicsStep : Clock().FrameSeconds; }
float Scale() { return Clock().Scale; }
void SetScale(float scale) { Clock().Scale = scale > 0 ? scale : 0; }
double RealNow() { return Clock().RealNow; }
float RealFrameSeconds() { return Clock().RealFrameSeconds; }
float PhysicsStep() { return Clock().PhysicsStep; }
void SetPhysicsStep(float seconds) {
    if (seconds > 0) Clock().PhysicsStep = seconds;
}
bool IsInPhysicsStep() { return Clock().IsInPhysicsStep; }
float PhysicsStepShare() { return Clamp01(1 - static_cast<float>(Clock().PhysicsLead) / Clock().PhysicsStep); }
int FrameCount() { return Clock().FrameCount; }
void SetNow(double seconds) { Clock().Now = seconds; }
void SetRealNow(double seconds) { Clock().RealNow = seconds; }

}    // namespace Engine::Time
