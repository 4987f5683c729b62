#pragma once

#include "engine/render/ogre/window.h"
#include "engine/scene/runtime.h"

/// Bowls a game with a scripted finger, faster than in real life. Writes pictures of it into the folder
/// pictures/ and prints the score sheet.
void PlayByItself(Engine::Runtime& runtime, Engine::Window& window);
