#pragma once

#include <array>
#include <memory>
#include <set>
#include <typeindex>
#include <vector>

#include "foundation/logging/logger.h"
#include "foundation/state/bind_type.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

class TooltipManager;
class UIRootPanel;

/// Opens and closes all windows of the game. Each layer has a span of drawing priorities of its own; a
/// new window is drawn over the older ones of its layer.
class WindowsPool : public Object {
public:
    static constexpr int WINDOW_RENDER_PRIORITY_DELIMETER = 10;    // between two windows of a layer
    static constexpr int WINDOW_ON_LAYER_COUNT = 500;              // then the layers are numbered anew

    static WindowsPool& Instance();
    WindowsPool();
    ~WindowsPool() override;

    void ShowWindow(const Ref<BaseController>& window, WindowLayer layer);
    void HideWindow(const Ref<BaseController>& window);
    /// All but the pages and bars of the menu, the newest first.
    void CloseAllWindowsExceptMetaCore();

    IReadOnlyBindType<Ref<BaseController>>& FocusedWindow() { return _focusedWindow; }
    /// The oldest open window of this class, or none.
    template <class T>
    Ref<T> GetActiveController() const {
        for (const Ref<BaseController>& window : _activeWindows)
            if (Ref<T> found = window.As<T>()) return found;
        return nullptr;
    }
    const std::vector<Ref<BaseController>>& ActiveWindows() const { return _activeWindows; }

    static WindowLayer GetLayerForPriority(int priority);
    int CalculatePriority(WindowLayer layer) const;
    void ResetDefaultPriority();

    /// The panel that holds the views of the present scenes; none, with a warning, when there is no such scene.
    Ref<UIRootPanel> RootPanel();
    void SetRootPanel(const Ref<UIRootPanel>& panel);

    TooltipManager& Tooltips();

    /// Of windows that have asked the server for something: see BaseController::Ask.
    std::set<std::type_index> AwaitingClasses;

private:
    struct Layer {
        int LastPriority = 0;
        std::vector<Ref<BaseController>> Windows;    // in the order shown
    };

    Layer* Find(WindowLayer layer);
    int CheckedPriority(WindowLayer layer);
    void DefragmentatePriorityList();
    void AddWindowToPriorityList(const Ref<BaseController>& window, WindowLayer layer);
    void ShowCovered(WindowLayer from);
    void AfterHiding(const BaseController& window);    // the others get the screen and the focus back
    void Forget(const Ref<BaseController>& window);
    void OnWindowHide(const Ref<BaseController>& window);
    void OnWindowFocused(const Ref<BaseController>& window);

    Ref<Logger> _logger;
    std::array<Layer, 5> _layers;
    std::vector<Ref<BaseController>> _activeWindows;    // the last one was shown or focused last
    BindType<Ref<BaseController>> _focusedWindow;
    Handle<UIRootPanel> _rootPanel;
    Ref<TooltipManager> _tooltips;
};

}    // namespace UISystem

using UISystem::WindowsPool;
