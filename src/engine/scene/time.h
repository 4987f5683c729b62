#pragma once

/// The game's clocks. The frame loop moves them; a headless run may set each on its own. The date
/// and time of day stand in engine/core/date_time.h.
namespace Engine::Time {

/// Game time stands still at scale 0. During a physics step FrameSeconds is the length of the step.
double Now();
float FrameSeconds();
float Scale();
void SetScale(float scale);

/// Real time, whatever the scale.
double RealNow();
float RealFrameSeconds();

/// The length of a physics step: 0.02 s. Recorded throws hold one entry per step, so it belongs to
/// their format.
float PhysicsStep();
void SetPhysicsStep(float seconds);
bool IsInPhysicsStep();
/// The physics run ahead of the game's clock by less than a step. So much of their last step has passed; 0 to 1.
float PhysicsStepShare();

int FrameCount();    // frames begun

void SetNow(double seconds);
void SetRealNow(double seconds);

}    // namespace Engine::Time

namespace Time = Engine::Time;
