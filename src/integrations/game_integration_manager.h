#pragma once

#include <string>

#include "engine/core/event.h"
#include "player/analytic_data.h"

namespace Client {

/// What the player agrees to, and where the install came from. Carries the player's choices to the services for
/// advertisements and for counting installs; none of them starts before the consent window has been answered.
class GameIntegrationManager final : public Object {
public:
    static constexpr const char* IS_CCPA_ALLOWED = "IS_CCPA_ALLOWED";    // stored preference

    GameIntegrationManager();

    void StartInitProcess();    // asks for consent where it is needed; OnEndCheckingPolicy follows
    void Start();               // right after that
    Event<> OnEndCheckingPolicy;
    Event<bool> OnGDRPCallback;
    Event<> OnInitEnded;

    // "non" until it is known.
    const std::string& InstallSource() const { return _installSource; }
    const std::string& AdSet() const { return _adSet; }

    /// Whether the player's data may be sold.
    bool IsCCPAAllowed() const { return _isCCPAAllowed; }
    void SetCCPAAllowed(bool isAllowed);
    bool IsPersonalAdAllowed();
    void SetPersonalAdAllowed(bool isAllowed);
    bool CouldShowAdSwitch() const { return false; }
    bool ShowCCPAButton = false;    // the settings offer the choice: the law of the player's region wants it

    // Through ClientAnalytic, which logs what goes wrong.
    void TrackAdjustEvent(const std::string& name);
    void TrackAdRevenue(double revenue, const std::string& currency);

    // Nothing here listens to these yet.
    void TrackEvent(const std::string&, const AnalyticData&) {}
    void SetUserID(const Text&, bool /*isNewUser*/) {}
    void OnApplicationPause(bool) {}
    void ResetAccount() {}

private:
    void HandleConsent();
    void OnConversionData(const std::string& json);
    void OnAttributionChanged(const Text& campaign);

    std::string _installSource = "non", _adSet = "non";
    bool _isCCPAAllowed = true;
    bool _isPersonalAdAllowed = false;
};

}    // namespace Client
