/*
 * Keeps the state of loading operations and drives them through a queue. A pass starts what is
 * ready, by priority and while there are free places, then gives each running operation one
 * Update, and at last lets go of those that are complete. A running operation stays listed under
 * its priority too, so both lists have to be cleared when it ends. An exception costs only the
 * operation that threw it.
 */
#include "foundation/resources/operation.h"

#include <algorithm>

#include "engine/core/error.h"
#include "engine/core/log.h"
#include "engine/core/type_name.h"

namespace Client {

std::string Operation::Name() const {
    return _name.empty() ? Join(ShortTypeName(typeid(*this)), "(", Mark(), ")") : _name;
}

// Without dependencies this is true, so such an operation depends on SelfReady alone.
bool Operation::AreDependenciesComplete() const { return std::ranges::all_of(_dependencies, &Operation::IsComplete); }

void Operation::AddDependency(const Ref<Operation>& dependency) {
    if (_state == OperationState::Executing)
        throw Error(
            Join("Can't add dependency ", dependency->ToString(), " to ", ToString(), " in ", _state, " state"));
    _dependencies.push_back(dependency);
}
void Operation::RemoveDependency(const Ref<Operation>& dependency) {
    // Takes out one entry only. AddDependency does not look for duplicates, so a dependency added
    // twice has to be removed twice.
    const auto found = std::ranges::find(_dependencies, dependency);
    if (found != _dependencies.end()) _dependencies.erase(found);
}

void Operation::Start() {
    // A cancelled operation still passes through the queue to be removed. Without this check it
    // would come back to life as Executing.
    if (IsCancelled()) return;
    // Set before OnStart, because Finish works only on an executing operation and OnStart may
    // already call it.
    _state = OperationState::Executing;
    OnStart();
}

void Operation::Finish() {
    // The check keeps a late Finish from turning a cancelled operation into a finished one.
    if (_state == OperationState::Executing) SetState(OperationState::Finished);
}

void Operation::SetState(OperationState state) {
    if (_state == state) return;
    _state = state;
    if (!IsComplete()) return;
    // The handlers are taken out before they are called, so each hears of it once. If one of them
    // calls Cancel on a finished operation, the state changes but nobody is told a second time.
    Event<Operation&> handlers = std::exchange(OnComplete, {});
    handlers.Raise(*this);
}

// ---------------------------------------------------------------- the queue

void OperationQueue::AddOperation(const Ref<Operation>& operation) {
    // Read once: the operation stays on this level even if its Priority() changes later.
    const std::int32_t priority = operation->Priority();
    std::vector<Ref<Operation>>& level = _operations[priority];
    if (std::ranges::find(level, operation) == level.end()) level.push_back(operation);
    if (Debug)
        LogInfo("resources", "OperationQueue ", Name, ": operation added ", operation->ToString(), " with Priority ",
                priority);
}
void OperationQueue::AddOperation(const std::vector<Ref<Operation>>& operations) {
    for (const Ref<Operation>& operation : operations) AddOperation(operation);
}

bool OperationQueue::IsOperationInProgress(const Ref<Operation>& operation) const {
    return std::ranges::find(_operationsInProgress, operation) != _operationsInProgress.end();
}

void OperationQueue::StartReady() {
    std::vector<Ref<Operation>> candidates;    // a start may add operations
    // The map is sorted, so lower numbers come first, and within a level the order of adding
    // holds.
    for (const auto& [priority, level] : _operations) candidates.insert(candidates.end(), level.begin(), level.end());
    for (const Ref<Operation>& operation : candidates) {
        if (_operationsInProgress.size() >= MaxConcurrentOperations) return;
        // One that is not ready is passed over and holds nobody up. With two places, A and B at
        // 100, B waiting for A, and C at 101, this pass starts A and C.
        if (operation->IsReady() && !IsOperationInProgress(operation)) StartOperation(operation);
    }
}

void OperationQueue::StartOperation(const Ref<Operation>& operation) {
    try {
        operation->Start();
        // Comes after Start, so an operation that throws there takes no place.
        _operationsInProgress.push_back(operation);
    } catch (const std::exception& error) {
        LogError("resources", "Exception during start of operation ", operation->ToString(), ": ", error.what());
        operation->Cancel();    // the next pass lets go of it
    }
}

void OperationQueue::Update() {
    StartReady();
    // Loops over a copy, so the loop stays valid whatever an Update does to the list.
    for (const Ref<Operation>& operation : std::vector(_operationsInProgress)) {
        try {
            operation->Update();
        } catch (const std::exception& error) {
            LogError("resources", "Exception during update of operation ", operation->ToString(), ": ", error.what());
            operation->Cancel();
        }
    }
    // Places freed here are filled in the next pass, as StartReady has already run. The copy is
    // needed because StopOperation erases from the list.
    for (const Ref<Operation>& operation : std::vector(_operationsInProgress))
        if (operation->IsComplete()) StopOperation(operation);
}

// Tries the present priority first and then every level. A file that came with 102 and now answers
// 100 is not found at 100, but in the search. That search walks a copy of the map, since
// RemoveFrom may erase a level.
void OperationQueue::StopOperation(const Ref<Operation>& operation) {
    std::erase(_operationsInProgress, operation);
    // Its priority may have changed since it came.
    if (!RemoveFrom(operation->Priority(), operation))
        for (const auto& [priority, level] : std::map(_operations))
            if (RemoveFrom(priority, operation)) break;
    if (Debug)
        LogInfo("resources", "OperationQueue ", Name, ": operation removed ", operation->ToString(), " in state ",
                operation->State());
}

bool OperationQueue::RemoveFrom(std::int32_t priority, const Ref<Operation>& operation) {
    const auto level = _operations.find(priority);
    if (level == _operations.end() || std::erase(level->second, operation) == 0) return false;
    // Empty levels must go, because Count() counts levels.
    if (level->second.empty()) _operations.erase(level);
    return true;
}

}    // namespace Client
