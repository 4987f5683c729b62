#pragma once

#include "common/services.h"
#include "engine/core/event.h"

namespace UISystem {

class BaseAlertWindowController;
class SettingsController;

/// The settings over a match, and from there the way out of it.
class WayOut : public Object {
public:
    WayOut(const Ref<Client::Services>& services, std::string question);
    ~WayOut() override;

    Event<> OnLeave;    // the player is sure of it

    void ShowSettings();
    void Close();    // whatever of it is open

private:
    void Ask(const Ref<SettingsController>&);
    void Stay();
    void Leave();

    const std::string _words;
    const Ref<SettingsController> _settings;
    Ref<BaseAlertWindowController> _question;
};

}    // namespace UISystem
