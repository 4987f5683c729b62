/*
 * Reports a player who is not logged in, with an empty user id. Only the token has a source, the
 * player storage, and `SetFBToken` does not change it.
 */
#include "services/fb_integration.h"

#include "foundation/config/player_storage.h"

namespace Client {

FBIntegration::FBIntegration() {}
void FBIntegration::Login(const Callback<const SocialLoginResult&>&) {}
void FBIntegration::Logout() {}
bool FBIntegration::IsLoggedIn() const { return false; }
std::string FBIntegration::UserId() const { return {}; }
std::string FBIntegration::FBToken() const { return PlayerStorage::GetToken(PlayerStorage::FacebookToken); }
void FBIntegration::SetFBToken(const std::string&) {}

}    // namespace Client
