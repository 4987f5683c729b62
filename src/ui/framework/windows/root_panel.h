#pragma once

#include <string>
#include <typeinfo>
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

    struct PathData {
        std::string Type;    // class of the controller, without its namespace
        std::string Path;    // of the view's template
    };
    std::vector<PathData> Pathes;

    /// Loaded at first use; none, and tried again next time, when it cannot be.
    static Ref<UIDataCollector> Default();

    // Empty when no entry matches.
    std::string GetViewPathForType(const std::type_info& controller) const;
    std::string GetViewNameForType(const std::type_info& controller) const;
};

/// Holds the views of a scene's windows. Each is made when its window is first shown and then kept.
class UIRootPanel : public Component {
public:
    const Ref<InterfaceCamera>& UICamera() const;
    Ref<BaseView> GetViewForController(const BaseController& controller);

    void OnCreated() override;
    void OnDestroy() override;

private:
    Ref<BaseView> MakeView(const std::string& path);

    std::vector<Handle<BaseView>> _views;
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
