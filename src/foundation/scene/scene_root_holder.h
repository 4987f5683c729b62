#pragma once

#include <vector>

#include "engine/scene/component.h"

/// Sits on the root of a scene and names the objects that the core loop's states look for.
class SceneRootHolder : public Component {
public:
    std::vector<Handle<Object>> RootObjects;
};
