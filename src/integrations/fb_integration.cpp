#include "integrations/fb_integration.h"

#include "engine/core/log.h"
#include "engine/scene/time.h"
#include "foundation/config/player_storage.h"
#include "foundation/config/stored_names.h"
#include "integrations/consent/user_consent_manager.h"
#include "integrations/providers/providers.h"

namespace Client {
namespace {

Providers::ISocialLogin& Service() { return *Providers::Set::Current().Social; }

void StoreToken(const std::string& token) { PlayerStorage::SetToken(Game::Vocabulary::FB_TOKEN, token); }

}    // namespace

FBIntegration::FBIntegration() { UserConsentManager::Instance().WhenConfirmed(Bind<&FBIntegration::Init>(this)); }

void FBIntegration::Init() {
    Service().GameShown.Attach(Bind<&FBIntegration::OnHideMirren>(this));
    if (Service().IsInitialized())
        HandleInitialized();
    else
        Service().Initialize(Bind<&FBIntegration::HandleInitialized>(this));
}

void FBIntegration::HandleInitialized() {
    if (!Service().IsInitialized()) return LogError("social", "the social login did not start");
    Service().ActivateApp();
    Service().RetrieveLoginStatus(Bind<&FBIntegration::HandleRetriveLoginStatus>(this));
}

void FBIntegration::OnHideMirren(bool isGameShown) { Time::SetScale(isGameShown ? 1 : 0); }

void FBIntegration::Login(const Callback<const SocialLoginResult&>& callback) {
    _loginCallback = callback;
    Service().LogIn(Bind<&FBIntegration::HandleLogin>(this));
}

void FBIntegration::HandleLogin(const SocialLoginResult& result) {
    const bool hasFailed = !result.Error.IsBlank() || result.IsCancelled;
    if (hasFailed && Service().IsLoggedIn()) Service().LogOut();
    StoreToken(hasFailed ? std::string() : result.UserId.OrEmpty());
    if (!result.Error.IsBlank())
        LogError("social", "Error: ", result.Error);
    else
        LogInfo("social", result.IsCancelled ? "Login was canceled" : "the social login has succeeded");

    const auto callback = std::exchange(_loginCallback, {});    // it may log in again
    callback(result);
}

void FBIntegration::HandleRetriveLoginStatus(const SocialLoginResult& result) {
    if (!result.Error.IsBlank()) return LogError("social", "Error: ", result.Error);
    if (!result.UserId.Has()) return LogInfo("social", "Failure: Access Token could not be retrieved");
    StoreToken(*result.UserId);
}

void FBIntegration::Logout() { Service().LogOut(); }
bool FBIntegration::IsLoggedIn() const { return Service().IsLoggedIn(); }
std::string FBIntegration::UserId() const { return Service().UserId(); }
std::string FBIntegration::FBToken() const { return PlayerStorage::GetToken(Game::Vocabulary::FB_TOKEN); }

void FBIntegration::SetFBToken(const std::string& token) {
    if (token == FBToken()) return;
    Service().LogOut();
    StoreToken(token);
}

}    // namespace Client
