#pragma once

#include "engine/render/camera.h"

/// What makes the hall look polished to this camera: the lanes mirror, and bright things shine so much. Weak devices do
/// without.
void AddHallEffects(Camera& camera, float shine);

/// What stands in the main menu takes a while to paint; the start has time for it while it waits.
void PaintMainMenuAhead();
