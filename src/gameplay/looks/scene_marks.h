#pragma once

#include "engine/scene/scene_object.h"

/// Marks that scenes may carry for whoever works on them. The game does nothing with them.
namespace Client {

class TestCompression : public Component {};
class ReferencedFrom : public Component {};
class InputSystemWarning : public Component {};

class UIState : public Component {
public:
    Handle<SceneObject> LogScroller;    // the list that shows the log
};

}    // namespace Client
