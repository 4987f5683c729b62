#include "ui/meta_shell/profile/profile_window.h"

namespace UISystem {

ProfileMenuController::ProfileMenuController(const Ref<Client::Services>& services) : _services(services) {}
void ProfileMenuController::ShowOwnProfile(ProfileShowSource) {}
void ProfileMenuController::ShowProfile(const Ref<ShortPlayerData>&, ProfileShowSource) {}

}    // namespace UISystem
