#include "match_flow/windows/way_out.h"

#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/popups/alert_window.h"
#include "ui/meta_shell/profile/settings_window.h"

namespace UISystem {

WayOut::WayOut(const Ref<Client::Services>& services, std::string question)
    : _words(std::move(question)), _settings(Make<SettingsController>(services, false)) {
    _settings->OnMatchLeavePressed.Attach(Bind<&WayOut::Ask>(this));
}
WayOut::~WayOut() = default;

void WayOut::ShowSettings() { WindowsPool::Instance().ShowWindow(_settings, WindowLayer::High); }

void WayOut::Close() {
    if (_question) Stay();
    if (_settings->IsActive()) WindowsPool::Instance().HideWindow(_settings);
}

void WayOut::Ask(const Ref<SettingsController>&) {
    _question = Make<BaseAlertWindowController>("", _words);
    _question->AddButton(HSVButtonType::Green, "PLAY", Bind<&WayOut::Stay>(this));
    _question->AddButton(HSVButtonType::Red, "LEAVE", Bind<&WayOut::Leave>(this));
    WindowsPool::Instance().ShowWindow(_question, WindowLayer::Blocker);
}

void WayOut::Stay() { WindowsPool::Instance().HideWindow(std::exchange(_question, nullptr)); }

void WayOut::Leave() {
    const Ref<WayOut> kept = this;
    Stay();
    OnLeave.Raise();
    Close();
}

}    // namespace UISystem
