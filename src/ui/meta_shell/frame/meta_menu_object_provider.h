#pragma once

#include "engine/core/callback.h"
#include "engine/scene/scene_object.h"

namespace UISystem {

/// Where rewards fly to in the menu's top bar, and how it hears of those that are on their way. All are absent while
/// the bar is hidden.
struct MetaMenuObjectProvider : Object {
    Handle<SceneObject> SilverCoinRoot, GoldCoinRoot, RatingRoot;
    Callback<std::uint64_t> ShowSilverWithout, ShowRatingWithout;    // a gain that is to come; 0 once all is there
};

}    // namespace UISystem
