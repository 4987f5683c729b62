#include "ui/meta_shell/profile/settings_window.h"

namespace UISystem {

SettingsController::SettingsController(const Ref<Client::Services>& services, bool inMetaState)
    : _services(services), _inMetaState(inMetaState) {}

}    // namespace UISystem
