#pragma once

#include <string>
#include <type_traits>
#include <utility>

#include "engine/core/object.h"

namespace Engine {

/// The address of this constant stands for the method in comparisons; its type names it in log lines.
template <auto Method>
inline constexpr char MethodMark = 0;

/// What callbacks of all kinds share. Its functions are not inline, since half the game's files use them.
class AnyCallback {
public:
    AnyCallback();
    AnyCallback(const AnyCallback& other);
    AnyCallback(AnyCallback&& other) noexcept;
    AnyCallback& operator=(const AnyCallback& other);
    AnyCallback& operator=(AnyCallback&& other) noexcept;
    ~AnyCallback();

    explicit operator bool() const { return _invoke && !IsLost(); }
    bool IsLost() const { return _target.IsLost() || _span.IsLost(); }
    bool HasEnded() const { return _span.IsLost(); }    // as planned: see During
    Object* Target() const { return _target.Get(); }

    /// "Namespace.Type.Method", for log lines.
    std::string Describe() const;
    void ReportLoss() const;    // its target has gone without a word

    friend bool operator==(const AnyCallback& a, const AnyCallback& b) {
        return a._identity == b._identity && a._target == b._target;
    }

protected:
    template <class... Args>
    friend class Event;
    template <class... Args>
    using Invoke = void (*)(Object* target, Object* lambda, Args... args);

    /// For exactly the arguments that it was made with.
    template <class... Args>
    void Call(Args... args) const {
        if (const Callee callee = Hold(); callee.Exists)
            reinterpret_cast<Invoke<Args...>>(_invoke)(callee.Target.Get(), callee.Lambda.Get(),
                                                       std::forward<Args>(args)...);
    }

    Handle<Object> _target;
    const void* _identity = nullptr;
    void (*_invoke)() = nullptr;    // an Invoke of the callback's arguments
    const char* _methodText = "";
    Ref<Object> _lambda;    // when it is one
    Ref<Object> _kept;
    Handle<Object> _span;

private:
    /// Lives on while it is called, though the call may let go of it, and of the callback.
    struct Callee {
        Ref<Object> Target, Lambda;
        bool Exists = false;
    };
    Callee Hold() const;
};

/// A function bound to its target. Two are equal when target and function are the same, so an owner
/// can take away what it added. The target is remembered weakly: once it is gone, a call does
/// nothing. During a call the target is kept, so that it may let go of itself, and of the callback.
template <class... Args>
class Callback : public AnyCallback {
public:
    Callback() = default;

    void operator()(Args... args) const { Call<Args...>(std::forward<Args>(args)...); }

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

    // Made by Bind.
    Callback(Object* target, const void* identity, Invoke<Args...> invoke, const char* methodText,
             Ref<Object> lambda = nullptr) {
        _target = target;
        _identity = identity;
        _invoke = reinterpret_cast<void (*)()>(invoke);
        _methodText = methodText;
        _lambda = std::move(lambda);
    }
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
    return {
        target, &MethodMark<Method>,
        [](Object* object, Object*, Args... args) { (TargetAs<Class>(object)->*Method)(std::forward<Args>(args)...); },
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

template <class Lambda>
struct KeptLambda : Object {
    explicit KeptLambda(Lambda lambda) : Run(std::move(lambda)) {}
    const Lambda Run;
};

template <class Lambda, class Result, class Class, class... Args>
Callback<Args...> BindLambda(Object* target, Lambda lambda, Result (Class::*)(Args...) const) {
    const Ref<Object> kept = Make<KeptLambda<Lambda>>(std::move(lambda));
    return {target, kept.Get(),
            [](Object*, Object* kept, Args... args) {
                static_cast<const KeptLambda<Lambda>*>(kept)->Run(std::forward<Args>(args)...);
            },
            "", kept};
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
