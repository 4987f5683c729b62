#pragma once

#include "engine/render/camera.h"

/// What makes the hall look polished to this camera: the lanes mirror, and bright things shine so much. Weak devices do
/// without.
void AddHallEffects(Camera& camera, float shine);
