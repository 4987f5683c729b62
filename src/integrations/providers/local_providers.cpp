#include "engine/platform/system.h"
#include "engine/scene/runtime.h"
#include "integrations/providers/local_ads.h"
#include "integrations/providers/providers.h"

namespace Client::Providers {
namespace {

/// Events go nowhere: developers read them in the log, where their sender notes each.
class LocalAnalytics final : public IProductAnalytics {
public:
    void Initialize(const std::string&) override {}
    void SetUserId(const Text&) override {}
    void ClearUserProperties() override {}
    void SetUploadPeriod(int) override {}
    void LogEvent(const std::string&, const AnalyticData&) override {}
};

// Raises no ConversionData, so listeners get nothing from this one.
class LocalConversion final : public IConversionAttribution {
public:
    void Start(const std::string&, const std::string&) override {}
    void AnonymizeUser(bool) override {}
};

// Raises no AttributionChanged either, not even after Start.
class LocalCampaign final : public ICampaignAttribution {
public:
    void Start(const std::string&, bool) override {}
    void TrackEvent(const std::string&) override {}
    void TrackAdRevenue(const std::string&, double, const std::string&) override {}
    void CheckTrackingStatus() override {}
};

/// Everybody has an account, named after the device.
class LocalSocialLogin final : public ISocialLogin {
public:
    bool IsInitialized() const override { return true; }
    // onDone runs inside the call, so whatever it uses must be ready before Initialize is called.
    void Initialize(const Callback<>& onDone) override { onDone(); }
    void ActivateApp() override {}
    void LogIn(const Callback<const SocialLoginResult&>& onDone) override {
        // The id is built from the device identifier, so logging out and in again gives the same
        // account as long as that identifier stays the same. The id is stored before onDone runs,
        // so IsLoggedIn is already true there.
        _userId = "local-" + DeviceIdentifier();
        onDone({nullptr, false, _userId});
    }
    void RetrieveLoginStatus(const Callback<const SocialLoginResult&>& onDone) override {
        // Calls back only while logged in; a caller must not wait for an answer otherwise.
        if (IsLoggedIn()) onDone({nullptr, false, _userId});
    }
    void LogOut() override { _userId.clear(); }
    bool IsLoggedIn() const override { return !_userId.empty(); }
    std::string UserId() const override { return _userId; }

private:
    std::string _userId;
};

}    // namespace

Set::Set()
    : Ads(Make<LocalAds>()),
      Analytics(Make<LocalAnalytics>()),
      Conversion(Make<LocalConversion>()),
      Campaign(Make<LocalCampaign>()),
      Social(Make<LocalSocialLogin>()),
      Notifications(Make<LocalNotificationIntegrationDummy>()) {}

Set& Set::Current() { return Runtime::Current().Part<Set>(); }

}    // namespace Client::Providers
