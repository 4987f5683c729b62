#pragma once

#include <map>
#include <string>
#include <typeindex>
#include <vector>

#include "engine/core/describe.h"
#include "engine/ui/canvas.h"

namespace UISystem {

class BaseController;
class BaseView;

/// Which view belongs to which window controller.
class UIDataCollector : public Object {
public:
    static constexpr const char* DATA_PATH = "Assets/AssetBundles/Data/UIDataCollector.asset";
    static constexpr const char* UI_PREFAB_FOLDER_PATH = "Assets/AssetBundles/Prefabs/UIView";

    std::map<std::type_index, std::string> Pathes;    // of the views' templates, by the controllers' classes

    /// Loaded at first use; none, and tried again next time, when it cannot be.
    static Ref<UIDataCollector> Default();

    // A derived controller has the view of its base. Empty when no entry matches.
    std::string GetViewPathForType(const std::type_info& controller) const;
    std::string GetViewNameForType(const std::type_info& controller) const;
};

/// Holds the views of a scene's windows. Each is made when its window is first shown and then kept for the next
/// window of the class; two that are open at once have two.
class UIRootPanel : public Component {
public:
    const Ref<InterfaceCamera>& UICamera() const;
    Ref<BaseView> GetViewForController(const BaseController& controller);

    void OnCreated() override;
    void OnDestroy() override;

private:
    Ref<BaseView> MakeView(const std::string& path);

    std::vector<Handle<BaseView>> _views;
    bool _isEnding = false;
};

/// A root panel for the scene that is being built, measured in units of a screen of 1080 × 1920.
Ref<SceneObject> CreateRootPanel();

namespace CanvasHelper {
/// Popups shrink their effects by this on screens that are narrower than 9:16.
float GetScaleForCurrentAspect();
}    // namespace CanvasHelper

}    // namespace UISystem

using UISystem::UIDataCollector;
using UISystem::UIRootPanel;
namespace CanvasHelper = UISystem::CanvasHelper;
