#include "foundation/resources/operation.h"

#include <algorithm>

#include "engine/core/error.h"
#include "engine/core/log.h"
#include "engine/core/type_name.h"

namespace Client {

bool Operation::IsReady() const {
    return std::ranges::all_of(_dependencies,
                               [](const Ref<Operation>& dependency) { return dependency->IsComplete(); });
}

void Operation::AddDependency(const Ref<Operation>& dependency) {
    if (_state == OperationState::Executing)
        throw Error(
            Join("Can't add dependency ", dependency->ToString(), " to ", ToString(), " in ", _state, " state"));
    _dependencies.push_back(dependency);
}

std::string Operation::ToString() const { return ShortTypeName(typeid(*this)); }

void Operation::Start() {
    if (_state != OperationState::Cancelled) _state = OperationState::Executing;
}

void Operation::Finish() {
    if (_state == OperationState::Executing) SetState(OperationState::Finished);
}

void Operation::SetState(OperationState state) {
    if (_state == state) return;
    _state = state;
    Event<Operation&> handlers = std::exchange(OnComplete, {});
    handlers.Raise(*this);
}

void OperationQueue::AddOperation(const Ref<Operation>& operation) {
    if (std::ranges::find(_operations, operation, &Queued::Work) != _operations.end()) return;
    const std::int32_t priority = operation->Priority();
    _operations.insert(std::ranges::upper_bound(_operations, priority, {}, &Queued::Priority), {operation, priority});
    LogInfo("resources", _name, ": ", operation->ToString(), " waits, priority ", priority);
}

void OperationQueue::StartReady() {
    std::size_t running = std::ranges::count_if(_operations, &Queued::IsInProgress);
    for (Queued& queued : _operations) {
        if (running >= _maxConcurrentOperations) return;
        if (queued.IsInProgress || !queued.Work->IsReady()) continue;
        queued.Work->Start();
        queued.IsInProgress = true;
        ++running;
    }
}

void OperationQueue::Update() {
    StartReady();
    std::vector<Ref<Operation>> running;    // a step may add operations
    for (const Queued& queued : _operations)
        if (queued.IsInProgress) running.push_back(queued.Work);
    for (const Ref<Operation>& operation : running) {
        try {
            operation->Update();
        } catch (const std::exception& error) {
            LogError("resources", "Exception during update of operation ", operation->ToString(), ": ", error.what());
            operation->Cancel();
        }
    }
    std::erase_if(_operations, [](const Queued& queued) { return queued.IsInProgress && queued.Work->IsComplete(); });
}

void OperationQueue::CancelAll() {
    for (const Queued& queued : std::exchange(_operations, {})) queued.Work->Cancel();
}

}    // namespace Client
