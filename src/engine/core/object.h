#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <utility>

#include "engine/core/error.h"

namespace Engine {

class Object;

/// What handles and callbacks remember of an object. It outlives the object, and its address is
/// never used again while somebody still looks at it, so it also serves as the object's identity.
struct WeakMark {
    Object* Target;
    std::uint32_t Watchers;

    void Unwatch() {
        if (--Watchers == 0) Delete();
    }

private:
    void Delete();    // not inline: g++ cannot count watchers and would warn of each second handle
};

/// Base of all that is shared or called back: records, scene objects, components, controllers,
/// timers. Made with Make<T>(…) and kept by Ref. The count is a plain number: an object belongs to
/// one thread at a time; another thread may build one and hand it over.
class Object {
public:
    Object() = default;
    Object(const Object&) {}    // a copy is an object of its own
    Object& operator=(const Object&) { return *this; }
    virtual ~Object() {
        if (_mark) DropMark();
    }
    /// A plain `new` counts its maker, who could never let go: Make<T>(…) adopts that count.
    static void* operator new(std::size_t) = delete;

    void Keep() const { ++_count; }
    void Release() const {
        if (--_count != 0) return;
        _count = Ending;
        delete this;
    }

    /// The identity that handles share; made at first use.
    WeakMark* Mark() const;

protected:
    /// From here on handles read as none and callbacks drop out, though a Ref may still hold the
    /// memory. The destructor does this by itself; engine objects do it when they are destroyed.
    void RetireHandles() const { Mark()->Target = nullptr; }

private:
    void DropMark();

    /// The count while the destructor runs: calls from there may take a reference and let it go without
    /// ending the object a second time.
    static constexpr std::uint32_t Ending = 1u << 31;

    mutable WeakMark* _mark = nullptr;
    mutable std::uint32_t _count = 1;    // the maker's; a constructor may hand out references
};

/// Keeps an object. `->` and `*` on an absent one throw, so that a guard can log it.
/// T need only be declared where a Ref is a member, and defined where it is used.
template <class T>
class Ref {
public:
    using element_type = T;

    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : _object(object) { Keep(); }
    Ref(const Ref& other) : _object(other._object) { Keep(); }
    Ref(Ref&& other) noexcept : _object(std::exchange(other._object, nullptr)) {}
    template <class U>
    requires std::convertible_to<U*, T*> Ref(const Ref<U>& other) : _object(other.Raw()) { Keep(); }
    template <class U>
    requires std::convertible_to<U*, T*> Ref(Ref<U>&& other)
    noexcept : _object(other.Detach()) {}
    ~Ref() {
        if (_object) _object->Release();
    }
    Ref& operator=(Ref other) noexcept {
        std::swap(_object, other._object);
        return *this;
    }

    /// Takes over the count that a new object starts with.
    static Ref Adopt(Object* fresh) {
        Ref ref;
        ref._object = fresh;
        return ref;
    }
    /// Gives the reference away together with its count.
    Object* Detach() noexcept { return std::exchange(_object, nullptr); }

    T* Get() const { return static_cast<T*>(_object); }
    Object* Raw() const { return _object; }
    explicit operator bool() const { return _object != nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!_object) ThrowAbsent("an object");
        return *Get();
    }

    /// The same object as a U, or none when it is no U.
    template <class U>
    Ref<U> As() const {
        return Ref<U>(dynamic_cast<U*>(_object));
    }

    friend bool operator==(const Ref& a, const Ref& b) { return a._object == b._object; }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a._object; }

private:
    void Keep() const {
        if (_object) _object->Keep();
    }

    Object* _object = nullptr;
};

/// Makes an object and keeps it. The count starts at 1, so the constructor may already bind
/// callbacks and be called by them.
template <class T, class... Args>
Ref<T> Make(Args&&... args) {
    return Ref<T>::Adopt(::new T(std::forward<Args>(args)...));
}

/// Remembers an object without keeping it, and reads as none once it is gone.
template <class T>
class Handle {
public:
    Handle() = default;
    Handle(std::nullptr_t) {}
    Handle(T* object) : _mark(object ? object->Mark() : nullptr), _object(object) { Watch(); }
    template <class U>
    requires std::convertible_to<U*, T*> Handle(const Ref<U>& ref) : Handle(static_cast<T*>(ref.Get())) {}
    Handle(const Handle& other) : _mark(other._mark), _object(other._object) { Watch(); }
    Handle(Handle&& other) noexcept : _mark(std::exchange(other._mark, nullptr)), _object(other._object) {}
    template <class U>
    requires(std::convertible_to<U*, T*> && !std::same_as<U, T>) Handle(const Handle<U>& other)
        : Handle(static_cast<T*>(other.Get())) {}
    ~Handle() {
        if (_mark) _mark->Unwatch();
    }
    Handle& operator=(Handle other) noexcept {
        std::swap(_mark, other._mark);
        std::swap(_object, other._object);
        return *this;
    }

    T* Get() const { return _mark && _mark->Target ? _object : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        T* object = Get();
        if (!object) ThrowAbsent("an object");
        return *object;
    }
    Ref<T> Lock() const { return Ref<T>(Get()); }

    /// True once an object that was remembered here has gone; false for a handle that never held one.
    bool IsLost() const { return _mark && !_mark->Target; }
    const WeakMark* Identity() const { return _mark; }

    friend bool operator==(const Handle& a, const Handle& b) { return a._mark == b._mark; }
    friend bool operator==(const Handle& a, const T* b) { return a.Get() == b; }
    friend bool operator==(const Handle& a, std::nullptr_t) { return !a.Get(); }

private:
    void Watch() const {
        if (_mark) ++_mark->Watchers;
    }

    WeakMark* _mark = nullptr;
    T* _object = nullptr;
};

}    // namespace Engine

template <class T>
struct std::hash<Engine::Ref<T>> {
    std::size_t operator()(const Engine::Ref<T>& ref) const noexcept { return std::hash<const void*>{}(ref.Raw()); }
};

using Engine::Handle;
using Engine::Make;
using Engine::Object;
using Engine::Ref;
