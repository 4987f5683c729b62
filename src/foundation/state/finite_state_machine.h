#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/core/describe.h"
#include "engine/core/event.h"
#include "engine/core/type_name.h"
#include "foundation/logging/logger.h"
#include "foundation/state/subscriptions.h"

template <class T>
class FiniteStateMachine;

template <class T>
class IState : public Object {
public:
    virtual FiniteStateMachine<T>* StateMachine() const = 0;
    virtual void SetStateMachine(FiniteStateMachine<T>* machine) = 0;
    virtual void ReInit() = 0;     // about to become current; nothing has been handed to it yet
    virtual void OnEnter() = 0;    // it is current
    virtual void Execute(float deltaTime) = 0;
    virtual void OnExit() = 0;
    virtual void EndListening() {}    // right after OnExit
};

/// A state that takes something along when it is entered.
template <class TContext>
class IParametrizedState {
public:
    virtual void SetParameters(TContext parameters) = 0;

protected:
    ~IParametrizedState() = default;
};

/// What concrete states derive from; they override what they need.
template <class TContext, class TType>
class BaseState : public IState<TType> {
public:
    explicit BaseState(TContext* context) : _context(context) {}

    FiniteStateMachine<TType>* StateMachine() const override { return _stateMachine.Get(); }
    void SetStateMachine(FiniteStateMachine<TType>* machine) override { _stateMachine = machine; }
    void ReInit() override {}
    void OnEnter() override {}
    void Execute(float) override {}
    void OnExit() override {}
    void EndListening() final { _subscriptions.End(); }

protected:
    /// Hears an event, an observable value or the good answers of a message's type until the state is left.
    template <class Source, class Handler>
    void Listen(Source& source, const Handler& handler) {
        _subscriptions.Listen(source, handler);
    }
    /// All answers of a message's type: the handler looks at their Error first.
    template <class Hub, class Handler>
    void ListenWithErrors(Hub& hub, const Handler& handler) {
        _subscriptions.ListenWithErrors(hub, handler);
    }

    Handle<TContext> _context;    // what the state works on

private:
    Handle<FiniteStateMachine<TType>> _stateMachine;
    Subscriptions _subscriptions;
};

/// Holds states under the names of an enumeration, runs the current one and switches between them in
/// a fixed order: the old one's OnExit, StateWillChange, the new one's ReInit, its parameters,
/// OnEnter, StateChanged. An error on the way reaches the caller and leaves the switch where it is.
template <class T>
class FiniteStateMachine : public Object {
public:
    Event<T> StateChanged;
    Event<T, T> StateWillChange;    // previous and next
    bool IsFrozen = false;          // Execute does nothing; switches still work
    bool LogEnabled = false;

    void AddState(T nameOfState, Ref<IState<T>> newState) {
        newState->SetStateMachine(this);
        if (!_states.emplace(nameOfState, newState).second)
            throw Error("there is a state " + EnumName(nameOfState) + " already");
    }

    virtual Ref<IState<T>> CurrentState() const { return _currentState; }
    T CurrentStateType() const { return _currentStateType; }
    /// The state of this name, or none, which is logged.
    Ref<IState<T>> GetState(T stateType) const {
        const auto found = _states.find(stateType);
        if (found != _states.end() && found->second) return found->second;
        _logger->LogError("FiniteStateMachine.GetState: fsm {0} don't have state with name: {1}", MachineName(),
                          EnumName(stateType));
        return nullptr;
    }

    /// Without a switch: only OnEnter is called.
    virtual void SetStartState(T startState) {
        const auto found = _states.find(startState);
        if (found == _states.end()) throw Error("there is no state " + EnumName(startState) + " to start with");
        const Ref<FiniteStateMachine> kept = this;    // a state may end what the machine belongs to
        const Ref<IState<T>> first = _currentState = found->second;
        _currentStateType = startState;
        first->OnEnter();
    }

    /// Switching to the current state needs `force`.
    virtual void SwitchState(T nextStateType, bool force = false) {
        if (nextStateType == _currentStateType && !force) return;
        const Ref<IState<T>> next = GetState(nextStateType);
        if (!next) return;

        const Ref<FiniteStateMachine> kept = this;    // a state may end what the machine belongs to
        LeaveCurrentState(nextStateType);
        _currentState = next;
        next->ReInit();
        _currentStateType = nextStateType;
        if (LogEnabled) _logger->LogInfo("<b>{0}: Transition -> {1}</b>", MachineName(), EnumName(nextStateType));
        next->OnEnter();
        StateChanged.Raise(nextStateType);
    }

    /// The next state must be an IParametrizedState of exactly this type.
    template <class TContext>
    void SwitchStateWithParameters(T nextStateType, TContext parameters, bool force = false) {
        const Parameters erased{[&](IState<T>& state) {
                                    auto* taker = dynamic_cast<IParametrizedState<TContext>*>(&state);
                                    if (taker) taker->SetParameters(std::move(parameters));
                                    return taker != nullptr;
                                },
                                TypeName<std::remove_cvref_t<TContext>>()};
        SwitchStateWith(nextStateType, erased, force);
    }

    virtual void Execute(float deltaState) {
        const Ref<IState<T>> current = _currentState;    // it may switch
        if (!IsFrozen && current) current->Execute(deltaState);
    }

protected:
    /// Parameters of any type on their way to a state.
    struct Parameters {
        std::function<bool(IState<T>&)> HandTo;    // false: the state does not take them
        std::string Name;
    };

    /// What SwitchStateWithParameters does; machines that add steps to a switch override it.
    virtual void SwitchStateWith(T nextStateType, const Parameters& parameters, bool force) {
        if (nextStateType == _currentStateType && !force) {
            if (LogEnabled)
                _logger->LogWarning("Trying switch to same state, switch disabled " + EnumName(nextStateType));
            return;
        }
        const Ref<IState<T>> next = GetState(nextStateType);
        if (!next) return;

        const Ref<FiniteStateMachine> kept = this;
        const T previous = _currentStateType;
        LeaveCurrentState(nextStateType);
        _currentStateType = nextStateType;
        _currentState = next;
        next->ReInit();
        if (!parameters.HandTo(*next))
            throw Error("SwitchStateWithParameters with null argument. Possibly missing base class generic param");
        if (LogEnabled)
            _logger->LogInfo("<b>{0}: Transition {1} -> {2} ({3})</b>", MachineName(), EnumName(previous),
                             EnumName(nextStateType), parameters.Name);
        next->OnEnter();
        StateChanged.Raise(nextStateType);
    }

    std::map<T, Ref<IState<T>>> _states;
    Ref<IState<T>> _currentState;
    T _currentStateType{};

private:
    void LeaveCurrentState(T nextStateType) {
        if (const Ref<IState<T>> current = _currentState) {
            current->OnExit();
            current->EndListening();
        }
        StateWillChange.Raise(_currentStateType, nextStateType);
    }
    const std::string& MachineName() const { return TypeName(typeid(*this)); }

    Ref<Logger> _logger = Logger::CreateLocalLogger(this);
};
