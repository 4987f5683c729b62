#include "engine/scene/scene_object.h"

#include <algorithm>
#include <stdexcept>

#include "engine/scene/guard.h"
#include "engine/scene/runtime_state.h"

namespace Engine {

// ---- Making and parting

SceneObject::SceneObject(std::string name) : _name(std::move(name)), _number(++Runtime::State::Current().LastNumber) {}

SceneObject::~SceneObject() {
    for (const Ref<SceneObject>& child : _children) child->_parent = nullptr;
    for (const Ref<Component>& component : _components) component->_host = nullptr;
}

Ref<SceneObject> SceneObject::Create(std::string name, SceneObject* parent) {
    const auto object = Ref<SceneObject>::Adopt(::new SceneObject(std::move(name)));
    SceneKeeper& scenes = Runtime::State::Current().Scenes;
    object->Join(parent, parent ? parent->_scene : (scenes.BeingBuilt ? scenes.BeingBuilt : scenes.Active).Get());
    object->RefreshActivity();
    return object;
}

void SceneObject::Destroy() { Runtime::State::Current().ToDestroy.push_back(this); }

void SceneObject::DestroyNow() {
    if (_isDestroyed) return;
    const Ref<SceneObject> self = this;
    _isEnding = true;
    RefreshActivity();
    for (const Ref<Component>& component : ComponentsOfAll()) component->TellDestroyed();
    if (_isDestroyed) return;    // something above it went in one of these hooks

    Leave();
    Retire();
}

void SceneObject::Retire() {
    _isDestroyed = _isEnding = true;
    _isActive = false;
    for (const Ref<Component>& component : std::exchange(_components, {})) component->Retire();
    for (const Ref<SceneObject>& child : std::exchange(_children, {})) {
        child->_parent = nullptr;
        child->Retire();
    }
    _scene = nullptr;
    RetireHandles();
    Runtime::State::Current().Parted.push_back(this);
}

// ---- Activity

void SceneObject::SetActive(bool isActive) {
    if (_isActiveSelf == isActive || _isFallingAsleep) return;
    _isActiveSelf = isActive;
    RefreshActivity();
}

void SceneObject::RefreshActivity() {
    const bool isParentActive = _parent ? _parent->_isActive : _scene && _scene->IsLoaded();
    const bool wasActive = _isActive;
    SpreadActivity(isParentActive);
    if (_isActive == wasActive) return;

    if (_isActive)
        Wake(ComponentsOfAll());
    else
        FallAsleep(ComponentsOfAll());
}

void SceneObject::SpreadActivity(bool isParentActive) {
    const bool isActive = isParentActive && _isActiveSelf && !_isEnding;
    if (_isActive == isActive) return;    // and so are all below it as they should be
    _isActive = isActive;
    for (const Ref<SceneObject>& child : _children) child->SpreadActivity(isActive);
}

std::vector<Ref<Component>> SceneObject::ComponentsOfAll() const {
    std::vector<Ref<Component>> all;
    Walk([&all](const SceneObject& object) {
        all.insert(all.end(), object._components.begin(), object._components.end());
    });
    return all;
}

/// All are created before the first is told that it is live, so that they find each other ready.
/// Hooks may switch objects on and off again; so each asks for the state as it is at its turn.
void SceneObject::Wake(const std::vector<Ref<Component>>& components) {
    for (const Ref<Component>& component : components)
        if (component->_host && component->_host->_isActive) component->BecomeCreated();
    for (const Ref<Component>& component : components) component->BecomeLive();
}

void SceneObject::FallAsleep(const std::vector<Ref<Component>>& components) {
    for (const Ref<Component>& component : components) {
        SceneObject* host = component->_host;
        if (!host || host->_isActive) continue;

        const Ref<SceneObject> kept = host;
        const bool wasFallingAsleep = std::exchange(host->_isFallingAsleep, true);
        component->StopBeingLive();
        host->_isFallingAsleep = wasFallingAsleep;
    }
}

// ---- Components

void SceneObject::Attach(Ref<Component> component, FrameHooks hooks) {
    if (_isDestroyed) throw std::logic_error("a component was added to " + _name + ", which is destroyed");
    component->_host = this;
    component->_hooks = hooks;
    _components.push_back(component);
    if (!_isActive) return;

    component->BecomeCreated();
    component->BecomeLive();
}

void SceneObject::SetLayerOfAll(int layer) {
    Walk([layer](SceneObject& object) { object._layer = layer; });
}

// ---- Family

std::vector<Ref<SceneObject>>* SceneObject::Siblings() const {
    if (_parent) return &_parent->_children;
    return _scene ? &_scene->_roots : nullptr;
}

void SceneObject::Join(SceneObject* parent, Scene* scene) {
    _parent = parent;
    Walk([scene](SceneObject& object) { object._scene = scene; });
    if (auto* siblings = Siblings()) siblings->push_back(this);
}

void SceneObject::Leave() {
    if (auto* siblings = Siblings()) std::erase(*siblings, Ref<SceneObject>(this));
    _parent = nullptr;
}

void SceneObject::SetParent(SceneObject* parent, Keep keep) {
    if (parent == _parent || _isDestroyed) return;
    if (parent && parent->IsBelow(*this)) throw std::logic_error(_name + " cannot become a child of what is below it");

    const Ref<SceneObject> self = this;
    const Vector3 position = Position(), scale = Scale();
    const Quaternion rotation = Rotation();
    Scene* scene = parent ? parent->_scene : _scene;
    Leave();
    Join(parent, scene);
    if (keep == Keep::World) {
        const Vector3 above = parent ? parent->Scale() : Vector3::One();
        const auto share = [](float own, float parents) { return parents != 0 ? own / parents : own; };
        _scale = {share(scale.X, above.X), share(scale.Y, above.Y), share(scale.Z, above.Z)};
        SetRotation(rotation);
        SetPosition(position);
    }

    RefreshActivity();
    for (const Ref<Component>& component : ComponentsOfAll())
        Guard(*component, "OnParentChanged", [&component] { component->OnParentChanged(); });
}

SceneObject& SceneObject::Root() {
    SceneObject* object = this;
    while (object->_parent) object = object->_parent;
    return *object;
}

bool SceneObject::IsBelow(const SceneObject& other) const {
    for (const SceneObject* object = this; object; object = object->_parent)
        if (object == &other) return true;
    return false;
}

Ref<SceneObject> SceneObject::FindChild(std::string_view path) const {
    const std::size_t slash = path.find('/');
    const std::string_view name = path.substr(0, slash);
    for (const Ref<SceneObject>& child : _children) {
        if (child->_name != name) continue;
        return slash == std::string_view::npos ? child : child->FindChild(path.substr(slash + 1));
    }
    return nullptr;
}

int SceneObject::SiblingIndex() const {
    const auto* siblings = Siblings();
    if (!siblings) return 0;
    return static_cast<int>(std::find(siblings->begin(), siblings->end(), this) - siblings->begin());
}

void SceneObject::SetSiblingIndex(int index) {
    auto* siblings = Siblings();
    if (!siblings) return;
    const Ref<SceneObject> self = this;
    std::erase(*siblings, self);
    siblings->insert(siblings->begin() + std::clamp<int>(index, 0, static_cast<int>(siblings->size())), self);
}

Ref<Scene> SceneObject::InScene() const { return _scene; }

void SceneObject::MoveToScene(Scene& scene) {
    if (_parent) throw std::logic_error(_name + " has a parent; only roots move between scenes");
    if (_scene == &scene || _isDestroyed) return;
    const Ref<SceneObject> self = this;
    Leave();
    Join(nullptr, &scene);
    RefreshActivity();
}

void SceneObject::Persist() { Root().MoveToScene(*Runtime::State::Current().Scenes.Loaded.front()); }

// ---- Place

Vector3 SceneObject::ToWorld(Vector3 point) const {
    for (const SceneObject* object = this; object; object = object->_parent)
        point = object->LocalPosition() + object->_rotation * (object->_scale * point);
    return point;
}

Vector3 SceneObject::ToLocal(Vector3 point) const {
    if (_parent) point = _parent->ToLocal(point);
    const Vector3 turned = _rotation.Inverse() * (point - LocalPosition());
    const auto unscale = [](float value, float scale) { return scale != 0 ? value / scale : 0; };
    return {unscale(turned.X, _scale.X), unscale(turned.Y, _scale.Y), unscale(turned.Z, _scale.Z)};
}

void SceneObject::SetPlacement(Placement* placement) {
    if (!placement && _placement) _position = _placement->LocalPosition();
    _placement = placement;
}

}    // namespace Engine
