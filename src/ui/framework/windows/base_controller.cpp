#include "ui/framework/windows/base_controller.h"

#include "engine/core/log.h"
#include "engine/core/type_name.h"
#include "engine/scene/runtime.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/windows_pool.h"

namespace UISystem {

int BaseController::Priority() const { return View()->Priority(); }

void BaseController::SetPriority(int priority) {
    if (IBaseViewInternal* view = ViewInternal()) view->ChangePriority(priority);
}

void BaseController::ForgetView() {
    if (_view) _view->OnObjectDestroy().Detach(Bind<&BaseController::OnDestroyView>(this));
}

void BaseController::SetView(const Ref<BaseView>& view) {
    ForgetView();
    _view = view;
    if (!_view) return;
    _view->SetUser(this);
    _view->OnObjectDestroy().Append(Bind<&BaseController::OnDestroyView>(this));
}

Ref<BaseView> BaseController::View() const { return _view.Lock(); }

IBaseViewInternal* BaseController::ViewInternal() const { return _view.Get(); }

void BaseController::ShowWindow(const Ref<BaseView>& view, int priority) {
    SetView(view);
    if (!View()) {
        LogError("interface", "BaseWindowController.ShowWindow: _presenter with type ", TypeName(typeid(*this)),
                 " is null ");
        _subscriptions.End();
        return;
    }
    if (!_isActive) {
        _isActive = true;
        ViewInternal()->ShowAt(priority);
    }
    if (IBaseViewInternal* shown = ViewInternal()) shown->ChangePriority(priority);
    _onWindowShow.Raise(this);
}

void BaseController::HideWindow() {
    if (!_isActive) return;

    const Ref<BaseController> kept = this;
    OnWindowWillHide();
    _subscriptions.End();
    _isActive = _hasStayedOpen = false;
    if (IBaseViewInternal* view = ViewInternal()) view->Hide();
    OnWindowDidHide();
    if (!Runtime::Current().IsQuitting()) _onWindowHide.Raise(this);    // else nobody has closed it
}

void BaseController::ShowView() {
    if (_view) ViewInternal()->ShowAt(_view->Priority());
}
void BaseController::HideView() {
    if (_view) ViewInternal()->Hide();
}

void BaseController::OnDestroyView() {
    ForgetView();
    HideWindow();
}

void BaseController::Destroy() {
    if (_view) _view->DestroyView();
}

bool BaseController::IsAwaiting() const { return WindowsPool::Instance().AwaitingClasses.contains(typeid(*this)); }

void BaseController::SetAwaiting(bool isAwaiting) {
    WindowsPool& pool = WindowsPool::Instance();
    pool.AwaitingClasses.erase(typeid(*this));
    if (isAwaiting) pool.AwaitingClasses.insert(typeid(*this));
    for (const Ref<BaseController>& window : std::vector(pool.ActiveWindows()))
        if (window->IsActive() && typeid(*window) == typeid(*this)) window->OnAwaitingChanged();
}

}    // namespace UISystem
