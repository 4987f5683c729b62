#pragma once

#include <cmath>
#include <type_traits>

#include "engine/core/event.h"
#include "engine/core/list.h"
#include "engine/core/text.h"

/// How a value reaches its subscribers: numbers as they are, anything larger by const reference.
template <class T>
using ChangedValue = std::conditional_t<std::is_arithmetic_v<T> || std::is_enum_v<T>, T, const T&>;

template <class T>
using ValueChangedDelegate = Callback<ChangedValue<T>>;
template <class T>
using ValueChangedDelegateWithPrevValue = Callback<ChangedValue<T>, ChangedValue<T>>;

/// What readers see of an observable value.
template <class T>
class IReadOnlyBindType {
public:
    virtual const T& Get() const = 0;
    virtual const T& GetPrev() const = 0;
    /// Subscribes at the end, and calls the callback once at once unless silent. Bound twice, it is
    /// called twice for each change.
    virtual void Bind(const ValueChangedDelegate<T>& callback, bool silent = false) = 0;
    virtual void Detach(const ValueChangedDelegate<T>& callback) = 0;    // the latest equal one
    virtual void Bind(const ValueChangedDelegateWithPrevValue<T>& callback, bool silent = false) = 0;
    virtual void Detach(const ValueChangedDelegateWithPrevValue<T>& callback) = 0;

protected:
    ~IReadOnlyBindType() = default;
};

/// Whether setting `next` over `now` is no change. References are compared by identity, so a record
/// changed in place needs a forced set; absent ones and lists always count as changed.
template <class T>
bool IsSameValue(const T& now, const T& next) {
    if constexpr (std::is_floating_point_v<T>)
        return now == next || (std::isnan(now) && std::isnan(next));
    else if constexpr (std::is_same_v<T, Text>)
        return now.Has() && now == next;
    else if constexpr (requires { typename T::element_type; })
        return now && now == next;
    else if constexpr (requires { typename T::value_type; } && !std::is_same_v<T, std::string>)
        return false;
    else
        return now == next;
}

/// One value that remembers the one before and tells its subscribers of each change: first those who
/// take the value, then those who also take the previous one.
template <class T>
class BindType final : public IReadOnlyBindType<T> {
public:
    BindType() = default;
    BindType(const BindType&) = delete;
    BindType& operator=(const BindType&) = delete;

    const T& Value() const { return _value; }
    operator const T&() const { return _value; }
    const T& Get() const override { return _value; }
    const T& GetPrev() const override { return _prevValue; }

    void Set(T value, bool forced = false) {
        if (!forced && IsSameValue(_value, value)) return;

        const Handle<Object> life = &_life;    // a subscriber may let this value's owner go
        _prevValue = std::move(_value);
        _value = value;
        // A subscriber may set the value again: the rest of this round still hears of this change,
        // and then of the value that holds by then.
        _valueChanged.Raise(value);
        if (!life) return;
        const T now = _value, before = _prevValue;
        _valueChangedWithPrevValue.Raise(now, before);
    }

    void Bind(const ValueChangedDelegate<T>& callback, bool silent = false) override {
        if (!callback) return;
        _valueChanged.Append(callback);
        if (!silent) callback(T(_value));
    }
    void Detach(const ValueChangedDelegate<T>& callback) override { _valueChanged.Detach(callback); }
    void Bind(const ValueChangedDelegateWithPrevValue<T>& callback, bool silent = false) override {
        if (!callback) return;
        _valueChangedWithPrevValue.Append(callback);
        if (!silent) callback(T(_value), T(_prevValue));
    }
    void Detach(const ValueChangedDelegateWithPrevValue<T>& callback) override {
        _valueChangedWithPrevValue.Detach(callback);
    }
    /// Those who take the previous value too stay.
    void DetachAll() { _valueChanged.Clear(); }

private:
    T _value{};
    T _prevValue{};
    Event<ChangedValue<T>> _valueChanged;
    Event<ChangedValue<T>, ChangedValue<T>> _valueChangedWithPrevValue;
    Object _life;
};
