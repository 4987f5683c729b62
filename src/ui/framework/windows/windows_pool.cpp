#include "ui/framework/windows/windows_pool.h"

#include <algorithm>

#include "engine/core/type_name.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/root_panel.h"
#include "ui/framework/windows/tooltips.h"

namespace UISystem {

namespace {

constexpr int LayerSpan = WindowsPool::WINDOW_ON_LAYER_COUNT * WindowsPool::WINDOW_RENDER_PRIORITY_DELIMETER;
constexpr int FirstPriority = 5;

int StartOf(WindowLayer layer) { return int(layer) * LayerSpan + FirstPriority; }

template <class T>
void EraseFirst(std::vector<T>& items, const T& item) {
    const auto found = std::find(items.begin(), items.end(), item);
    if (found != items.end()) items.erase(found);
}

}    // namespace

WindowsPool& WindowsPool::Instance() { return Runtime::Current().Part<WindowsPool>(); }

WindowsPool::WindowsPool() : _logger(Logger::CreateLocalLogger(this)), _tooltips(Make<TooltipManager>(*this)) {
    ResetDefaultPriority();
}
WindowsPool::~WindowsPool() = default;

TooltipManager& WindowsPool::Tooltips() { return *_tooltips; }

void WindowsPool::ResetDefaultPriority() {
    for (int layer = 0; layer < int(_layers.size()); ++layer) _layers[layer].LastPriority = StartOf(WindowLayer(layer));
}

WindowsPool::Layer* WindowsPool::Find(WindowLayer layer) {
    const auto index = std::size_t(layer);
    return index < _layers.size() ? &_layers[index] : nullptr;
}

int WindowsPool::CalculatePriority(WindowLayer layer) const {
    const auto index = std::size_t(layer);
    return (index < _layers.size() ? _layers[index].LastPriority : 0) + WINDOW_RENDER_PRIORITY_DELIMETER;
}

WindowLayer WindowsPool::GetLayerForPriority(int priority) {
    for (int layer = 0; layer < 5; ++layer) {
        const int start = StartOf(WindowLayer(layer));
        if (priority >= start && priority < start + LayerSpan) return WindowLayer(layer);
    }
    return WindowLayer::Default;
}

void WindowsPool::ShowWindow(const Ref<BaseController>& window, WindowLayer layer) {
    if (!window) {
        _logger->LogError("Can't find window!");
        return;
    }
    const Ref<BaseController> kept = window;
    window->Layer = layer;
    window->OnWindowWillShow();
    if (window->IsFullScreen()) {
        for (const Ref<BaseController>& active : std::vector(_activeWindows)) {
            if (active != window && active->Layer <= layer) active->HideView();
        }
    }

    const Ref<BaseController> before = _focusedWindow.Value();
    if (const auto found = std::find(_activeWindows.begin(), _activeWindows.end(), before);
        before && found != _activeWindows.end())
        std::rotate(found, found + 1, _activeWindows.end());
    _focusedWindow.Set(window);

    const int priority = CheckedPriority(layer);
    const Ref<UIRootPanel> panel = RootPanel();
    window->ShowWindow(panel ? panel->GetViewForController(*window) : nullptr, priority);
    if (!window->IsActive()) return AfterHiding(*window);    // it has no view, or a handler has closed it again

    AddWindowToPriorityList(window, layer);
    _activeWindows.push_back(window);
    window->OnWindowHide().Append(Bind<&WindowsPool::OnWindowHide>(this));
    window->OnFocused().Append(Bind<&WindowsPool::OnWindowFocused>(this));
    window->OnWindowDidShow();
    if (window->IsActive()) window->OnAwaitingChanged();
}

int WindowsPool::CheckedPriority(WindowLayer layer) {
    const int priority = CalculatePriority(layer);
    const int limit = StartOf(layer) + LayerSpan;
    if (priority < limit) return priority;

    _logger->LogWarning("<b>priority {0} restriction value for level = {1} need defragmentstion</b>", layer, limit);
    DefragmentatePriorityList();
    return CalculatePriority(layer);
}

void WindowsPool::DefragmentatePriorityList() {
    ResetDefaultPriority();
    for (Layer& layer : _layers) {
        for (const Ref<BaseController>& window : layer.Windows) {
            const std::string& type = TypeName(typeid(*window));
            _logger->LogInfo("Prev priority for window {0} = {1}", type, window->Priority());
            layer.LastPriority += WINDOW_RENDER_PRIORITY_DELIMETER;
            window->SetPriority(layer.LastPriority);
            _logger->LogInfo("New priority for window {0} = {1}", type, window->Priority());
        }
    }
}

void WindowsPool::AddWindowToPriorityList(const Ref<BaseController>& window, WindowLayer layer) {
    if (Layer* list = Find(layer)) {
        list->LastPriority = window->Priority();
        list->Windows.push_back(window);
    }
    _logger->LogInfo("Last window {0} priority {1} priorityValue {2}", TypeName(typeid(*window)), layer,
                     window->Priority());
}

void WindowsPool::HideWindow(const Ref<BaseController>& window) {
    if (!window || std::find(_activeWindows.begin(), _activeWindows.end(), window) == _activeWindows.end()) return;
    const Ref<BaseController> kept = window;
    kept->HideWindow();
}

void WindowsPool::CloseAllWindowsExceptMetaCore() {
    std::vector<Ref<BaseController>> others;
    for (auto window = _activeWindows.rbegin(); window != _activeWindows.rend(); ++window) {
        if (!dynamic_cast<IMetaCoreController*>(window->Get())) others.push_back(*window);
    }
    for (const Ref<BaseController>& window : others) HideWindow(window);
}

void WindowsPool::Forget(const Ref<BaseController>& window) {
    EraseFirst(_activeWindows, window);
    for (Layer& layer : _layers) EraseFirst(layer.Windows, window);
}

void WindowsPool::OnWindowHide(const Ref<BaseController>& window) {
    const Ref<BaseController> kept = window;
    kept->OnWindowHide().Detach(Bind<&WindowsPool::OnWindowHide>(this));
    kept->OnFocused().Detach(Bind<&WindowsPool::OnWindowFocused>(this));
    Forget(kept);
    AfterHiding(*kept);
}

void WindowsPool::AfterHiding(const BaseController& window) {
    if (window.IsFullScreen()) ShowCovered(window.Layer);
    if (!_activeWindows.empty()) _focusedWindow.Set(Ref(_activeWindows.back()));
}

/// Shows again what a full-screen window had covered, down to the next full-screen one.
void WindowsPool::ShowCovered(WindowLayer from) {
    for (int layer = std::min(int(from), 4); layer >= 0; --layer) {
        const std::vector<Ref<BaseController>> windows = _layers[layer].Windows;
        for (auto window = windows.rbegin(); window != windows.rend(); ++window) {
            if (!(*window)->IsActive()) {
                EraseFirst(_layers[layer].Windows, *window);
                EraseFirst(_activeWindows, *window);
                continue;
            }
            (*window)->ShowView();
            if ((*window)->IsFullScreen()) return;
        }
    }
}

void WindowsPool::OnWindowFocused(const Ref<BaseController>& window) {
    _focusedWindow.Set(window);
    const auto found = std::find(_activeWindows.begin(), _activeWindows.end(), window);
    if (found != _activeWindows.end()) std::rotate(found, found + 1, _activeWindows.end());
}

Ref<UIRootPanel> WindowsPool::RootPanel() {
    if (_rootPanel) return _rootPanel.Lock();

    const Ref<SceneObject> object = Scenes::FindRoot(Constants::RootPanelName);
    const Ref<UIRootPanel> panel = object ? object->Find<UIRootPanel>() : nullptr;
    if (panel)
        SetRootPanel(panel);
    else
        _logger->LogWarning("Can't find root UI object with name={0} !!!!", Constants::RootPanelName);
    return panel;
}

void WindowsPool::SetRootPanel(const Ref<UIRootPanel>& panel) {
    if (_rootPanel == panel.Get()) return;

    constexpr int OlderPanel = 100, NewestPanel = 101;
    if (_rootPanel) {
        if (const Ref<Canvas> canvas = _rootPanel->Host().Find<Canvas>()) canvas->SetSortingOrder(OlderPanel);
    }
    _rootPanel = panel;
    if (!panel) return;
    if (const Ref<Canvas> canvas = panel->Host().Find<Canvas>())
        canvas->SetSortingOrder(NewestPanel);
    else
        _logger->LogWarning("New root panel might have Canvas component!");
}

}    // namespace UISystem
