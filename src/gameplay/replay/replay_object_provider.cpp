/*
 * Keeps the ball and pins of the lane in a list sorted by type, with one entry for each type. The
 * recorder walks the whole list to write its frames, and the player asks for the body of one type
 * to lead it.
 */
#include "gameplay/replay/replay_object_provider.h"

#include <algorithm>

#include "gameplay/ball/ball.h"
#include "gameplay/pins/pin.h"
#include "gameplay/pins/pin_holder.h"
#include "gameplay/scene/object_holder.h"

namespace Replayer {

void ReplayObjectProvider::SetupReplayRecorder(const Ref<Game::ObjectHolder>& objectHolder) {
    AddObject(objectHolder->Ball->ToReplayObject(ReplayObjectType::Ball));
    // Pins are numbered by their order in GetPins, the third one being Pin1 + 2. Recording and
    // playing must see the same order, or the wrong pins move.
    int type = static_cast<int>(ReplayObjectType::Pin1);
    for (const Ref<Game::Pin>& pin : objectHolder->PinHolder->GetPins())
        AddObject(pin->ToReplayObject(static_cast<ReplayObjectType>(type++)));
}

void ReplayObjectProvider::AddObject(const ReplayObject& replayObject) {
    // Finds the first entry that is not below the new type: with 1 and 3 held, 2 goes between
    // them, and another 3 replaces the old.
    const auto place = std::lower_bound(_objects.begin(), _objects.end(), replayObject.Type,
                                        [](const ReplayObject& object, auto type) { return object.Type < type; });
    if (place != _objects.end() && place->Type == replayObject.Type)
        *place = replayObject;
    else
        _objects.insert(place, replayObject);
}

Ref<SceneObject> ReplayObjectProvider::GetObjectForType(ReplayObjectType type) const {
    const ReplayObject* found = Find(type);
    return found ? found->Object.Lock() : nullptr;
}

// Looks for the body anew at each call, since one kept from before a reset would be the replaced
// one.
Ref<Body> ReplayObjectProvider::GetBodyForType(ReplayObjectType type) const {
    const ReplayObject* found = Find(type);
    return found && found->BodyObject ? found->BodyObject->Find<Body>() : nullptr;
}

// The pointer leads into the list and is good only until the next AddObject.
const ReplayObject* ReplayObjectProvider::Find(ReplayObjectType type) const {
    const auto found = std::find_if(_objects.begin(), _objects.end(),
                                    [type](const ReplayObject& object) { return object.Type == type; });
    return found == _objects.end() ? nullptr : &*found;
}

}    // namespace Replayer
