#pragma once

#include <string>

#include "engine/core/event.h"
#include "engine/core/task.h"
#include "integrations/consent/user_consent_settings.h"

namespace Client {

/// Asks new players to accept the terms of use and the privacy policy, where the law wants it. There is no refusal:
/// the game goes on once they have.
class UserConsentManager final : public Object {
public:
    static constexpr const char* PlayerPrefsConsentKey = "cons";

    static UserConsentManager& Instance();    // of the running game
    UserConsentManager();

    /// Calls back once the player may go on; at once when nothing has to be asked.
    Task<> HandleGdpr(Callback<> onConfirmed);
    bool HasUserConsent() const { return _hasUserConsent; }
    void SetConsent();

    /// For whatever must not start before the player may go on.
    void WhenConfirmed(const Callback<>& action);

private:
    void ShowGdprScreen(const Callback<>& onConfirmed);
    void Confirm(const Callback<>& onConfirmed);

    Ref<UserConsentSettings> _userConsentSettings;
    Ref<UserConsentLocalization> _userConsentLocalization;
    Event<> _confirmed;
    bool _hasUserConsent = false;
    bool _isConfirmed = false;
};

}    // namespace Client
