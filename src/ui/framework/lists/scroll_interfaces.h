#pragma once

#include <optional>
#include <string>

#include "engine/core/text.h"
#include "engine/scene/scene_object.h"

namespace UISystem {

class UIScrollViewCell;

/// Tells a list what it shows. Indices are those of the data.
struct IScrollViewDataSource {
    virtual int GetCellsCount() = 0;
    virtual void UpdateCellAtIndex(UIScrollViewCell& cell, int index) = 0;    // fill it
    /// Which template; absent or empty: the first.
    virtual Text GetCellTypeKeyForIndex(int index) = 0;
    /// `cell` is a sample of the right template, `parentSize` the list's window. No value, or a zero in
    /// one direction: the template's own size.
    virtual std::optional<Vector2> GetCellSizeForIndex(UIScrollViewCell& cell, int index, Vector2 parentSize) = 0;

protected:
    ~IScrollViewDataSource() = default;
};

/// Hears what a list does with its cells.
struct IScrollViewDelegate {
    virtual void CellWillDraw(UIScrollViewCell&) {}    // filled and placed, about to be shown
    virtual void CellWillHide(UIScrollViewCell&) {}    // about to go back to the pool
    virtual void TableReloaded() {}                    // laid out anew or moved to another place

protected:
    ~IScrollViewDelegate() = default;
};

/// Where a list gets its cells from.
struct IScrollViewPool {
    virtual Ref<SceneObject> Spawn(const std::string& path) = 0;    // inactive; none when it cannot be made
    virtual void Despawn(const Ref<SceneObject>& object) = 0;

protected:
    ~IScrollViewPool() = default;
};

/// Remembers an object by one of its interfaces, and reads as none once it is gone.
template <class Interface>
class InterfaceHandle {
public:
    InterfaceHandle() = default;
    InterfaceHandle(Interface* object) : _object(dynamic_cast<Object*>(object)), _interface(object) {}

    Interface* Get() const { return _object ? _interface : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }
    Interface* operator->() const {
        if (!Get()) Engine::ThrowAbsent("an object");
        return _interface;
    }

private:
    Handle<Object> _object;
    Interface* _interface = nullptr;
};

/// One template of a list.
struct UIScrollCellPrefab {
    std::string Key;
    std::string PrefabPath;
};

}    // namespace UISystem

using UISystem::IScrollViewDataSource;
using UISystem::IScrollViewDelegate;
using UISystem::IScrollViewPool;
using UISystem::UIScrollCellPrefab;
