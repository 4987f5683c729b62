#pragma once

#include <functional>
#include <string>

#include "engine/core/callback.h"

namespace Console {

/// A word that developers can type, with its help text and, where there is one, a value to watch.
class ConsoleCommandBase : public Object {
public:
    ConsoleCommandBase(std::string id, std::string description)
        : Id(std::move(id)), Description(std::move(description)) {}

    const std::string Id;
    const std::string Description;

    /// The live value is asked of its owner; once that has gone, the last text stays.
    void SetLiveValue(const Object* owner, std::function<std::string()> value) {
        _liveValueOwner = owner;
        _liveValue = std::move(value);
    }
    bool HasLiveValue() const { return static_cast<bool>(_liveValue); }
    std::string LiveValue() const {
        if (_liveValue && _liveValueOwner) _lastValue = _liveValue();
        return _lastValue;
    }

    virtual std::string Format() const { return Id; }    // what the input line shows when it is picked
    virtual bool CanBeExecuted() const { return false; }

private:
    Handle<const Object> _liveValueOwner;
    std::function<std::string()> _liveValue;
    mutable std::string _lastValue;
};

/// Without an action it only shows its live value.
class ConsoleCommand : public ConsoleCommandBase {
public:
    ConsoleCommand(std::string id, std::string description, Callback<> action = {})
        : ConsoleCommandBase(std::move(id), std::move(description)), _action(std::move(action)) {}

    bool CanBeExecuted() const override { return static_cast<bool>(_action); }
    void Invoke() const { _action(); }

private:
    Callback<> _action;
};

/// T is std::int32_t, float or std::string.
template <class T>
class ConsoleCommandWithArgument : public ConsoleCommandBase {
public:
    ConsoleCommandWithArgument(std::string id, std::string description, Callback<T> action = {})
        : ConsoleCommandBase(std::move(id), std::move(description)), _action(std::move(action)) {}

    std::string Format() const override { return Id + " <value>"; }
    bool CanBeExecuted() const override { return static_cast<bool>(_action); }
    void Invoke(T value) const { _action(std::move(value)); }

private:
    Callback<T> _action;
};

}    // namespace Console
