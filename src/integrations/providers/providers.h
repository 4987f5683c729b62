#pragma once

#include <string>

#include "engine/core/event.h"
#include "integrations/fb_integration.h"
#include "integrations/local_notification_center.h"
#include "player/analytic_data.h"

/// What the game asks of outside services, and no more. Each has a stand-in that serves while its key is empty; a
/// test puts its own in.
namespace Client::Providers {

struct AdInfo {
    std::string Unit;
    std::string Network;    // whoever serves it
    double Revenue = 0;     // US dollars
    int RewardAmount = 0;
    std::string RewardLabel;    // as the service calls what it rewards with
};

/// Advertisements of one kind, by their units. Events come on the main thread.
class IAdChannel : public Object {
public:
    virtual void Load(const std::string& unit) = 0;    // Loaded or LoadFailed follows
    virtual bool IsReady(const std::string& unit) const = 0;
    /// Displayed and Hidden follow, or DisplayFailed.
    virtual void Show(const std::string& unit, const std::string& placement, const std::string& customData) = 0;

    Event<const AdInfo&> Loaded, LoadFailed, Displayed, DisplayFailed, Clicked, Hidden;
    Event<const AdInfo&> RewardReceived, RevenuePaid;    // of rewarded ones
};

class IAds : public Object {
public:
    virtual void Initialize(const std::string& key, const std::string& userId) = 0;    // Initialized follows each time
    virtual void SetExtraParameter(const std::string& name, const std::string& value) = 0;
    virtual void SetIsAgeRestrictedUser(bool isRestricted) = 0;
    virtual void SetHasUserConsent(bool hasConsent) = 0;
    virtual void SetDoNotSell(bool mayNotSell) = 0;
    virtual void ShowDebugger() = 0;

    Event<> Initialized;
    Ref<IAdChannel> Rewarded, Interstitial;
};

class IProductAnalytics : public Object {
public:
    virtual void Initialize(const std::string& key) = 0;
    virtual void SetUserId(const Text& userId) = 0;
    virtual void ClearUserProperties() = 0;
    virtual void LogEvent(const std::string& name, const AnalyticData& data) = 0;
    virtual void SetUploadPeriod(int seconds) = 0;
};

/// Tells where an install came from.
class IConversionAttribution : public Object {
public:
    virtual void Start(const std::string& key, const std::string& storeId) = 0;
    virtual void AnonymizeUser(bool isAnonymous) = 0;

    Event<const std::string&> ConversionData;    // JSON
};

/// Counts what players do after an advertisement has brought them here.
class ICampaignAttribution : public Object {
public:
    virtual void Start(const std::string& token, bool isSandbox) = 0;
    virtual void TrackEvent(const std::string& token) = 0;
    virtual void TrackAdRevenue(const std::string& source, double revenue, const std::string& currency) = 0;
    virtual void CheckTrackingStatus() = 0;

    Event<const Text&> AttributionChanged;    // the campaign's name
};

class ISocialLogin : public Object {
public:
    virtual bool IsInitialized() const = 0;
    virtual void Initialize(const Callback<>& onDone) = 0;
    virtual void ActivateApp() = 0;
    virtual void LogIn(const Callback<const SocialLoginResult&>& onDone) = 0;
    virtual void RetrieveLoginStatus(const Callback<const SocialLoginResult&>& onDone) = 0;
    virtual void LogOut() = 0;
    virtual bool IsLoggedIn() const = 0;
    virtual std::string UserId() const = 0;

    Event<bool> GameShown;    // false while a page of the service covers the game
};

/// The services of the running game.
class Set final : public Object {
public:
    Set();
    static Set& Current();

    Ref<IAds> Ads;
    Ref<IProductAnalytics> Analytics;
    Ref<IConversionAttribution> Conversion;
    Ref<ICampaignAttribution> Campaign;
    Ref<ISocialLogin> Social;
    Ref<BaseNotificationIntegration> Notifications;
};

}    // namespace Client::Providers
