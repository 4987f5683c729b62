#pragma once

#include <string>

#include "engine/core/callback.h"
#include "engine/core/text.h"

namespace Client {

/// How a social login ended: with an error, given up by the player, or with the account's id.
struct SocialLoginResult {
    Text Error;    // absent: none
    bool IsCancelled = false;
    Text UserId;
};

/// The player's account with the social network. Its id logs the player in on another device; it lies in
/// protected storage and never stands in the log.
class FBIntegration final : public Object {
public:
    FBIntegration();

    void Login(const Callback<const SocialLoginResult&>& callback);
    void Logout();
    bool IsLoggedIn() const;
    std::string UserId() const;    // empty when nobody is logged in

    std::string FBToken() const;                  // the linked account's id, or empty
    void SetFBToken(const std::string& token);    // another one than before ends the login

private:
    void Init();
    void HandleInitialized();
    void HandleLogin(const SocialLoginResult& result);
    void HandleRetriveLoginStatus(const SocialLoginResult& result);
    void OnHideMirren(bool isGameShown);    // the game waits while a page of the network covers it

    Callback<const SocialLoginResult&> _loginCallback;
};

}    // namespace Client
