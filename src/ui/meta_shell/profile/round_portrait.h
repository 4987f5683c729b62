#pragma once

#include "ui/kit/sheet.h"

namespace UISystem {

/// The player's bowler in a golden ring.
void AddRoundPortrait(SceneObject& parent, Kit::Box box);

}    // namespace UISystem
