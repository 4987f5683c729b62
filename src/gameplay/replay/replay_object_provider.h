#pragma once

#include <vector>

#include "engine/physics/body.h"
#include "engine/scene/scene_object.h"
#include "match_rules/records/replay_turn_data.h"

namespace Game {
class ObjectHolder;
}

namespace Replayer {

using Shared::Messages::ReplayObjectType;

/// The ball or a pin as a recorded turn knows it.
struct ReplayObject {
    ReplayObjectType Type = ReplayObjectType::Pin1;
    Handle<SceneObject> Object;
    Handle<SceneObject> BodyObject;    // carries the rigid body, which a reset replaces
};

/// The things on the lane that a turn moves, by their type.
class ReplayObjectProvider : public Object {
public:
    void SetupReplayRecorder(const Ref<Game::ObjectHolder>& objectHolder);
    void AddObject(const ReplayObject& replayObject);    // takes the place of one of the same type

    Ref<SceneObject> GetObjectForType(ReplayObjectType type) const;    // or none
    Ref<Body> GetBodyForType(ReplayObjectType type) const;             // or none
    const std::vector<ReplayObject>& GetAllObjects() const { return _objects; }

private:
    const ReplayObject* Find(ReplayObjectType type) const;

    std::vector<ReplayObject> _objects;    // by type
};

}    // namespace Replayer
