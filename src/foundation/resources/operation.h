#pragma once

#include <limits>
#include <string>
#include <vector>

#include "engine/core/describe.h"
#include "engine/core/event.h"

namespace Client {

ENUM(OperationState, std::int32_t, New, Executing, Finished, Cancelled)

/// A piece of loading work that an OperationQueue carries on, a step in each of its passes. It may wait for others.
class Operation : public Object {
public:
    Event<Operation&> OnComplete;    // raised once, when it is finished or cancelled

    OperationState State() const { return _state; }
    bool IsComplete() const { return _state == OperationState::Finished || _state == OperationState::Cancelled; }
    bool IsReady() const;    // nothing that it waits for is left; what was cancelled counts as done

    /// Throws when this one runs already.
    void AddDependency(const Ref<Operation>& dependency);
    void Cancel() { SetState(OperationState::Cancelled); }

    virtual std::int32_t Priority() const { return std::numeric_limits<std::int32_t>::max(); }    // lower goes first
    virtual std::string ToString() const;

protected:
    friend class OperationQueue;

    void Start();
    virtual void Update() { Finish(); }    // one step
    void Finish();                         // does nothing to one that was cancelled

private:
    void SetState(OperationState state);

    OperationState _state = OperationState::New;
    std::vector<Ref<Operation>> _dependencies;
};

/// Starts operations by their priority, no more than a set number at a time, and lets go of them when they are
/// complete. One that fails is logged and cancelled; the others go on.
class OperationQueue {
public:
    OperationQueue(std::string name, std::size_t maxConcurrentOperations)
        : _name(std::move(name)), _maxConcurrentOperations(maxConcurrentOperations) {}

    void AddOperation(const Ref<Operation>& operation);    // one that is there already stays as it is
    void Update();                                         // one pass
    void CancelAll();
    bool IsEmpty() const { return _operations.empty(); }

private:
    struct Queued {
        Ref<Operation> Work;
        std::int32_t Priority;    // as it was when it came
        bool IsInProgress = false;
    };

    void StartReady();

    std::string _name;
    std::size_t _maxConcurrentOperations;
    std::vector<Queued> _operations;    // by priority
};

}    // namespace Client
