#pragma once

#include <limits>
#include <map>
#include <string>
#include <vector>

#include "engine/core/describe.h"
#include "engine/core/event.h"

namespace Client {

ENUM(OperationState, std::int32_t, New, Executing, Finished, Cancelled)

class Operation;
using OnOperationCompleteEventHandler = Callback<Operation&>;    // hears of one that is complete

/// A piece of loading work that an OperationQueue carries on, a step in each of its passes. It may wait for others.
class Operation : public Object {
public:
    Event<Operation&> OnComplete;    // raised once, when it is finished or cancelled

    std::string Name() const;    // its type and number unless it was given one
    void SetName(std::string name) { _name = std::move(name); }

    OperationState State() const { return _state; }
    void SetState(OperationState state);
    bool IsComplete() const { return _state == OperationState::Finished || _state == OperationState::Cancelled; }
    bool IsCancelled() const { return _state == OperationState::Cancelled; }
    void Cancel() { SetState(OperationState::Cancelled); }

    bool AreDependenciesComplete() const;    // one that was cancelled counts too
    bool IsReady() const { return SelfReady() && AreDependenciesComplete(); }
    /// Throws when this one runs already.
    void AddDependency(const Ref<Operation>& dependency);
    void RemoveDependency(const Ref<Operation>& dependency);

    virtual std::int32_t Priority() const { return std::numeric_limits<std::int32_t>::max(); }    // lower goes first
    virtual bool SelfReady() const { return true; }
    virtual std::string ToString() const { return Name(); }

    // The queue's calls.
    void Start();
    virtual void Update() { Finish(); }    // one step; also the last one of an operation that was cancelled

protected:
    virtual void OnStart() {}
    void Finish();    // does nothing to one that does not run

private:
    OperationState _state = OperationState::New;
    std::vector<Ref<Operation>> _dependencies;
    std::string _name;
};

/// Starts operations by their priority, no more than a set number at a time, and lets go of them when they are
/// complete. One that fails is logged and cancelled; the others go on.
class OperationQueue {
public:
    explicit OperationQueue(std::string name = "default", bool debug = false) : Name(std::move(name)), Debug(debug) {}

    std::string Name;    // for the log
    bool Debug;          // it tells what comes and goes
    std::size_t MaxConcurrentOperations = 1;

    void AddOperation(const Ref<Operation>& operation);
    void AddOperation(const std::vector<Ref<Operation>>& operations);
    void Update();    // one pass

    std::size_t Count() const { return _operations.size(); }    // of priorities that somebody waits or runs with
    const std::vector<Ref<Operation>>& OperationsInProgress() const { return _operationsInProgress; }
    bool IsOperationInProgress(const Ref<Operation>& operation) const;

private:
    void StartReady();
    void StartOperation(const Ref<Operation>& operation);
    void StopOperation(const Ref<Operation>& operation);
    bool RemoveFrom(std::int32_t priority, const Ref<Operation>& operation);

    std::map<std::int32_t, std::vector<Ref<Operation>>> _operations;    // by the priority that each had when it came
    std::vector<Ref<Operation>> _operationsInProgress;
};

}    // namespace Client
