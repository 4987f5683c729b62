#pragma once

#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "engine/math/quaternion.h"
#include "engine/math/vector.h"
#include "engine/scene/component.h"

namespace Engine {

class Scene;

/// Works out where an object lies when that does not simply stand in it: a rectangle inside its parent's.
class Placement {
public:
    virtual Vector3 LocalPosition() const = 0;
    virtual void SetLocalPosition(Vector3 position) = 0;

protected:
    ~Placement() = default;
};

/// What looking for a T gives: a Ref, which is none when there is no such component and then throws
/// at `->`; for an interface that is no Object a plain pointer.
template <class T>
using Found = std::conditional_t<std::is_base_of_v<Object, T>, Ref<T>, T*>;

/// A thing in a scene: a place, children in order, and components in the order they were added.
/// Scenes and parents keep their objects; everybody else remembers them by Handle.
class SceneObject final : public Object {
public:
    /// A new object in the active scene, or below the parent at the parent's place. It is active at once.
    static Ref<SceneObject> Create(std::string name, SceneObject* parent = nullptr);
    Ref<SceneObject> AddChild(std::string name) { return Create(std::move(name), this); }

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    int Number() const { return _number; }    // its own for life, never used again
    int Layer() const { return _layer; }
    void SetLayer(int layer) { _layer = layer; }
    void SetLayerOfAll(int layer);    // its own and all below it

    // Activity. Hooks of the whole subtree have run when SetActive returns. While its own components
    // are told that they are no longer live, an object ignores what they do to its switch.
    void SetActive(bool isActive);
    bool IsActiveSelf() const { return _isActiveSelf; }
    bool IsActive() const { return _isActive; }    // and all its parents are

    // Components.
    /// Makes a component. On an active object OnCreated and OnActivated run inside this call; what
    /// must be set before them is set by `setUp`.
    template <class T>
    Ref<T> Add() {
        return Add<T>([](T&) {});
    }
    template <class T, class SetUp>
    Ref<T> Add(SetUp&& setUp) {
        Ref<T> component = Make<T>();
        setUp(*component);
        Attach(component, FrameHooksOf<T>());
        return component;
    }
    template <class T>
    Ref<T> GetOrAdd() {
        Ref<T> found = Find<T>();
        return found ? found : Add<T>();
    }
    /// The first T on this object.
    template <class T>
    Found<T> Find() const {
        for (const Ref<Component>& component : _components)
            if (T* found = As<T>(component.Get())) return found;
        return nullptr;
    }
    template <class T>
    std::vector<Found<T>> FindAll() const {
        std::vector<Found<T>> all;
        Collect<T>(all);
        return all;
    }
    /// The nearest T on this object or above it, inactive ones included.
    template <class T>
    Found<T> FindAbove() const {
        for (const SceneObject* object = this; object; object = object->_parent)
            if (Found<T> found = object->Find<T>()) return found;
        return nullptr;
    }
    /// The first T on this object or below it, depth first, inactive ones included.
    template <class T>
    Found<T> FindBelow() const {
        if (Found<T> found = Find<T>()) return found;
        for (const Ref<SceneObject>& child : _children)
            if (Found<T> found = child->FindBelow<T>()) return found;
        return nullptr;
    }
    template <class T>
    std::vector<Found<T>> FindAllBelow() const {
        std::vector<Found<T>> all;
        Walk([&all](const SceneObject& object) { object.Collect<T>(all); });
        return all;
    }
    const std::vector<Ref<Component>>& Components() const { return _components; }

    // Family.
    SceneObject* Parent() const { return _parent; }
    SceneObject& Root();
    const std::vector<Ref<SceneObject>>& Children() const { return _children; }
    /// None when no direct child bears the name. "Body/Hand" looks further down.
    Ref<SceneObject> FindChild(std::string_view path) const;
    bool IsBelow(const SceneObject& other) const;    // or the same
    /// Calls visit(object) for this one and all below it, depth first.
    template <class Visit>
    void Walk(Visit&& visit) const {
        visit(*this);
        for (const Ref<SceneObject>& child : _children) child->Walk(visit);
    }
    template <class Visit>
    void Walk(Visit&& visit) {
        visit(*this);
        for (const Ref<SceneObject>& child : _children) child->Walk(visit);
    }

    enum class Keep { World, Local };
    /// Becomes the last child, or a root of its scene when there is no parent. Keeps its place in the
    /// world, or its place relative to the parent.
    void SetParent(SceneObject* parent, Keep keep = Keep::World);
    int SiblingIndex() const;
    void SetSiblingIndex(int index);                       // beyond the last means last
    void MoveToFront() { SetSiblingIndex(0x7fffffff); }    // last among its siblings, so drawn on top

    /// The scene that it belongs to; none while a template is still building it.
    Ref<Scene> InScene() const;
    void MoveToScene(Scene& scene);    // roots only
    void Persist();                    // its root survives scene changes from now on

    // Place. Angles are degrees: yaw (y) after pitch (x) after roll (z), each read back in 0…360.
    Vector3 LocalPosition() const { return _placement ? _placement->LocalPosition() : _position; }
    Quaternion LocalRotation() const { return _rotation; }
    Vector3 LocalAngles() const { return _rotation.ToEuler(); }
    Vector3 LocalScale() const { return _scale; }
    void SetLocalPosition(Vector3 position) {
        _placement ? _placement->SetLocalPosition(position) : void(_position = position);
    }
    void SetLocalRotation(Quaternion rotation) { _rotation = rotation; }
    void SetLocalAngles(Vector3 degrees) { _rotation = Quaternion::FromEuler(degrees); }
    void SetLocalScale(Vector3 scale) { _scale = scale; }
    void SetLocalScale(float scale) { _scale = {scale, scale, scale}; }

    Vector3 Position() const { return _parent ? _parent->ToWorld(LocalPosition()) : LocalPosition(); }
    Quaternion Rotation() const { return _parent ? _parent->Rotation() * _rotation : _rotation; }
    Vector3 Angles() const { return Rotation().ToEuler(); }
    Vector3 Scale() const { return _parent ? _parent->Scale() * _scale : _scale; }    // along its own axes
    void SetPosition(Vector3 position) { SetLocalPosition(_parent ? _parent->ToLocal(position) : position); }
    void SetRotation(Quaternion rotation) { _rotation = _parent ? _parent->Rotation().Inverse() * rotation : rotation; }
    void SetAngles(Vector3 degrees) { SetRotation(Quaternion::FromEuler(degrees)); }

    Vector3 Forward() const { return Rotation() * Vector3::Forward(); }
    Vector3 Up() const { return Rotation() * Vector3::Up(); }
    Vector3 Right() const { return Rotation() * Vector3::Right(); }
    Vector3 ToWorld(Vector3 localPoint) const;
    Vector3 ToLocal(Vector3 worldPoint) const;
    /// Somebody else decides the local position from now on; null gives it back, where it is.
    void SetPlacement(Placement* placement);

    // End. Handles to the object, its components and all below it read as none from then on.
    void Destroy();       // at the end of the frame
    void DestroyNow();    // when this returns
    bool IsDestroyed() const { return _isDestroyed; }

    ~SceneObject() override;

private:
    friend class Component;
    friend class Template;
    friend struct SceneKeeper;

    explicit SceneObject(std::string name);

    template <class T>
    static T* As(Component* component) {
        if constexpr (std::is_base_of_v<Component, T>)
            if (&typeid(*component) == &typeid(T)) return static_cast<T*>(component);
        if constexpr (std::is_final_v<T>)
            return nullptr;
        else
            return dynamic_cast<T*>(component);
    }
    template <class T>
    void Collect(std::vector<Found<T>>& all) const {
        for (const Ref<Component>& component : _components)
            if (T* found = As<T>(component.Get())) all.push_back(found);
    }

    void Attach(Ref<Component> component, FrameHooks hooks);
    void Join(SceneObject* parent, Scene* scene);
    void Leave();
    std::vector<Ref<SceneObject>>* Siblings() const;
    std::vector<Ref<Component>> ComponentsOfAll() const;
    void RefreshActivity();
    void SpreadActivity(bool isParentActive);
    static void Wake(const std::vector<Ref<Component>>& components);
    static void FallAsleep(const std::vector<Ref<Component>>& components);
    void Retire();

    std::string _name;
    int _number;
    int _layer = 0;
    bool _isActiveSelf = true;
    bool _isActive = false;
    bool _isFallingAsleep = false;    // its components are being told that they are no longer live
    bool _isEnding = false;           // its end has begun: nothing wakes it up again
    bool _isDestroyed = false;

    SceneObject* _parent = nullptr;
    Scene* _scene = nullptr;    // null while being built
    std::vector<Ref<SceneObject>> _children;
    std::vector<Ref<Component>> _components;

    Vector3 _position;
    Quaternion _rotation;
    Vector3 _scale = Vector3::One();
    Placement* _placement = nullptr;
};

}    // namespace Engine

using Engine::SceneObject;
