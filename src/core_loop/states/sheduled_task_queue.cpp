#include "core_loop/states/sheduled_task_queue.h"

#include "core_loop/states/core_loop_state_machine.h"
#include "player/player_data.h"

namespace Client::CoreLoop {

void SheduledTaskQueue::Process(const Ref<CoreLoopStateMachine>& machine, const Ref<PlayerData>& player) {
    while (!_tasks.empty()) {
        const Ref<SheduledTask> task = _tasks.front();    // kept, whatever it does to the queue
        if (!task->IsStarted) task->Start(machine, player);
        if (task->IsStarted) task->Update();
        if (!task->IsDone) return;
        _tasks.pop_front();
    }
}

}    // namespace Client::CoreLoop
