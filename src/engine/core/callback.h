#pragma once

#include <memory>
#include <string>
#include <type_traits>
#include <utility>

#include "engine/core/object.h"

namespace Engine {

/// The address of this constant stands for the method in comparisons; its type names it in log lines.
template <auto Method>
inline constexpr char MethodMark = 0;

std::string DescribeCallback(const Object* target, const char* methodText);

/// A function bound to its target. Two are equal when target and function are the same, so an owner
/// can take away what it added. The target is remembered weakly: once it is gone, a call does
/// nothing. During a call the target is kept, so that it may let go of itself, and of the callback.
template <class... Args>
class Callback {
public:
    Callback() = default;

    void operator()(Args... args) const {
        if (!_invoke || _span.IsLost()) return;
        if (_isFree) return _invoke(nullptr, _state, std::forward<Args>(args)...);

        const Ref<Object> target = _target.Lock();
        if (target) _invoke(target.Get(), _state, std::forward<Args>(args)...);
    }

    explicit operator bool() const { return _invoke && !IsLost(); }
    bool IsLost() const { return _target.IsLost() || _span.IsLost(); }
    bool HasEnded() const { return _span.IsLost(); }    // as planned: see During
    Object* Target() const { return _target.Get(); }

    /// A copy that keeps its target alive: for a helper that nobody else holds but whose one
    /// scheduled action must still run.
    Callback KeepingTarget() const {
        Callback copy = *this;
        copy._kept = _target.Lock();
        return copy;
    }

    /// An equal callback that ends with `span`, though its target may live on.
    Callback During(Object& span) const {
        Callback copy = *this;
        copy._span = &span;
        return copy;
    }

    /// "Namespace.Type.Method", for log lines.
    std::string Describe() const { return DescribeCallback(_target.Get(), _methodText); }

    friend bool operator==(const Callback& a, const Callback& b) {
        return a._identity == b._identity && a._target == b._target;
    }

    // Made by Bind.
    using Invoke = void (*)(Object* target, const std::shared_ptr<const void>& state, Args... args);
    Callback(Object* target, const void* identity, Invoke invoke, const char* methodText,
             std::shared_ptr<const void> state = nullptr)
        : _target(target),
          _identity(identity),
          _invoke(invoke),
          _methodText(methodText),
          _state(std::move(state)),
          _isFree(target == nullptr) {}

private:
    Handle<Object> _target;
    const void* _identity = nullptr;
    Invoke _invoke = nullptr;
    const char* _methodText = "";
    std::shared_ptr<const void> _state;    // the lambda, when it is one
    Ref<Object> _kept;
    Handle<Object> _span;
    bool _isFree = false;
};

namespace Detail {

template <class Class>
Class* TargetAs(Object* target) {
    if constexpr (std::is_base_of_v<Object, Class>)
        return static_cast<Class*>(target);
    else
        return dynamic_cast<Class*>(target);    // a method of an interface
}

template <auto Method>
constexpr const char* MethodText() {
    return __PRETTY_FUNCTION__;
}

template <auto Method, class Class, class... Args>
Callback<Args...> BindMethod(Object* target) {
    if (!target) ThrowAbsent("the target of a callback");
    return {target, &MethodMark<Method>,
            [](Object* object, const std::shared_ptr<const void>&, Args... args) {
                (TargetAs<Class>(object)->*Method)(std::forward<Args>(args)...);
            },
            MethodText<Method>()};
}

template <auto Method, class Result, class Class, class... Args>
Callback<Args...> BindAs(Object* target, Result (Class::*)(Args...)) {
    return BindMethod<Method, Class, Args...>(target);
}
template <auto Method, class Result, class Class, class... Args>
Callback<Args...> BindAs(Object* target, Result (Class::*)(Args...) const) {
    return BindMethod<Method, const Class, Args...>(target);
}

template <class Lambda, class Result, class Class, class... Args>
Callback<Args...> BindLambda(Object* target, Lambda&& lambda, Result (Class::*)(Args...) const) {
    using Kept = std::decay_t<Lambda>;
    auto state = std::make_shared<Kept>(std::forward<Lambda>(lambda));
    const void* identity = state.get();
    return {target, identity,
            [](Object*, const std::shared_ptr<const void>& state, Args... args) {
                const auto lambda = std::static_pointer_cast<const Kept>(state);    // the callback may go meanwhile
                (*lambda)(std::forward<Args>(args)...);
            },
            "", std::move(state)};
}

}    // namespace Detail

/// Bind<&Window::OnClick>(this)
template <auto Method>
auto Bind(Object* target) {
    return Detail::BindAs<Method>(target, Method);
}
template <auto Method, class T>
auto Bind(const Ref<T>& target) {
    return Detail::BindAs<Method>(target.Get(), Method);
}

/// Bind(this, [this](int pins) { … }): lives as long as its target. Each call of Bind makes an
/// identity of its own, so whoever wants to remove the callback keeps it.
template <class Lambda>
auto Bind(Object* target, Lambda lambda) {
    if (!target) ThrowAbsent("the target of a callback");
    return Detail::BindLambda(target, std::move(lambda), &Lambda::operator());
}

/// A callback without a target: lives as long as whoever holds it.
template <class Lambda>
requires(!std::is_convertible_v<Lambda, Object*>) auto Bind(Lambda lambda) {
    return Detail::BindLambda(nullptr, std::move(lambda), &Lambda::operator());
}

}    // namespace Engine

using Engine::Bind;
using Engine::Callback;
