#pragma once

#include <vector>

#include "engine/render/picture.h"

/// What stands in the main menu takes a while to paint; the start has time for it while it waits.
std::vector<Ref<Picture>> PicturesOfMainMenu();

/// Shapes and shaders take long when they are drawn for the first time. Called behind a window that covers the screen,
/// this gets it over with before the main menu opens.
void RehearseMainMenu();
