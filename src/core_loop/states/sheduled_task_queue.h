#pragma once

#include <deque>

#include "engine/core/object.h"

namespace Client {

class PlayerData;

namespace CoreLoop {

class CoreLoopStateMachine;

/// A step that may take many frames. It sets IsDone itself.
class SheduledTask : public Object {
public:
    bool IsStarted = false, IsDone = false;

    virtual void Update() {}
    virtual void Start(const Ref<CoreLoopStateMachine>&, const Ref<PlayerData>&) { IsStarted = true; }
    virtual void ForceDone() {}
};

/// Steps of which each begins when the one before it is done, in the same frame if it can.
class SheduledTaskQueue {
public:
    void AddTask(const Ref<SheduledTask>& task) { _tasks.push_back(task); }
    void Process(const Ref<CoreLoopStateMachine>& machine, const Ref<PlayerData>& player);    // once a frame

private:
    std::deque<Ref<SheduledTask>> _tasks;
};

}    // namespace CoreLoop
}    // namespace Client
