#pragma once

#include "foundation/state/subscriptions.h"
#include "ui/framework/windows/constants.h"

namespace UISystem {

class BaseView;

/// What only the holder of a view may do with it: its controllers.
struct IBaseViewInternal {
    virtual void ShowAt(int priority) = 0;
    virtual void ChangePriority(int priority) = 0;
    virtual void Hide() = 0;

protected:
    ~IBaseViewInternal() = default;
};

/// Marks the pages and bars of the menu, which stay when all other windows are closed.
struct IMetaCoreController {
protected:
    ~IMetaCoreController() = default;
};

/// The half of a window that decides. Its opener makes it and hands it to the WindowsPool, which gives
/// it a view. The same controller may be shown and hidden any number of times.
///
/// It hears buttons, data and answers with Listen, called in OnWindowDidShow.
class BaseController : public Object {
public:
    using WindowEvent = Event<const Ref<BaseController>&>;

    ~BaseController() override { ForgetView(); }

    WindowEvent& OnWindowShow() { return _onWindowShow; }
    WindowEvent& OnWindowHide() { return _onWindowHide; }
    WindowEvent& OnFocused() { return _onFocused; }    // raised by a page that becomes the current one

    Constants::WindowLayer Layer = Constants::WindowLayer::Default;    // written by the pool
    bool IsActive() const { return _isActive; }
    bool IsFullScreen() const { return _isFullScreen; }    // hides the windows below it
    int Priority() const;
    void SetPriority(int priority);

    virtual void SetView(const Ref<BaseView>& view);
    virtual Ref<BaseView> View() const;
    virtual void ShowWindow(const Ref<BaseView>& view, int priority);
    virtual void HideWindow();
    virtual void ShowView();    // after a full-screen window has gone; the window was active all the time
    virtual void HideView();
    virtual void OnWindowWillShow() {}
    virtual void OnWindowDidShow() {}
    virtual void OnWindowWillHide() {}
    virtual void OnWindowDidHide() {}
    /// After OnWindowDidShow, and when the window has begun to wait for an answer or has done: it sets the buttons that
    /// ask. See Ask.
    virtual void OnAwaitingChanged() {}
    virtual void OnDestroyView();

    void Destroy();

protected:
    /// The view as the window's own class; throws when there is none of that class.
    template <class T>
    T& LocalView() const {
        return *View().template As<T>();
    }

    /// Hears an event, an observable value or the good answers of a message's type while the window is open: it ends
    /// by itself right after OnWindowWillHide. An equal handler is replaced.
    ///     Listen(Shown().BtnBuy->Command().OnClick(), Bind<&StoreController::Buy>(this));
    template <class Source, class Handler>
    void Listen(Source& source, const Handler& handler) {
        _subscriptions.Listen(source, handler);
    }
    /// The same for all answers; the handler looks at their Error first.
    template <class Hub, class Handler>
    void ListenWithErrors(Hub& hub, const Handler& handler) {
        _subscriptions.ListenWithErrors(hub, handler);
    }

    /// For whatever pays, claims or deletes: sends the request and hears its answer, errors too, also when the window
    /// has closed meanwhile. Until then, or until the line says that no answer will come, all windows of this class are
    /// awaiting, also one opened anew: they ask for nothing else, and their buttons are grey.
    template <class Network, class Request, class Response>
    void Ask(Network& network, const Ref<Request>& request, const Callback<const Ref<Response>&>& handler) {
        if (IsAwaiting()) return;
        _hasStayedOpen = _isActive;
        const Ref<BaseController> kept = this;
        const auto onAnswer = [kept, handler](const Ref<Response>& answer) {
            kept->SetAwaiting(false);
            handler(answer);
        };
        SetAwaiting(true);
        network.Ask(request, Callback<const Ref<Response>&>(Bind(onAnswer)),
                    Callback<>(Bind([kept] { kept->SetAwaiting(false); })));
    }
    bool IsAwaiting() const;
    /// The window is open, and has been since it asked. One opened anew shows something else, which a late answer must
    /// not close.
    bool HasStayedOpen() const { return _hasStayedOpen; }

    bool _isFullScreen = false;

private:
    void SetAwaiting(bool isAwaiting);
    IBaseViewInternal* ViewInternal() const;
    void ForgetView();    // its end no longer matters to this controller

    WindowEvent _onWindowShow, _onWindowHide, _onFocused;
    Subscriptions _subscriptions;
    Handle<BaseView> _view;
    bool _isActive = false;
    bool _hasStayedOpen = false;
};

}    // namespace UISystem

using UISystem::BaseController;
using UISystem::IMetaCoreController;
