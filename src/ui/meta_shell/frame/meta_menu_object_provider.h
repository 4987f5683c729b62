#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/label.h"

namespace UISystem {

/// Where rewards fly to in the menu's top bar, and the labels that count up meanwhile. All are absent while the bar is
/// hidden.
struct MetaMenuObjectProvider : Object {
    Handle<SceneObject> SilverCoinRoot, GoldCoinRoot, RatingRoot;
    Handle<Engine::Label> LblSilver, LblRating;
};

}    // namespace UISystem
