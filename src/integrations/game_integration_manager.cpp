#include "integrations/game_integration_manager.h"

#include "common/adjust_events.h"
#include "engine/core/device_facts.h"
#include "engine/core/json.h"
#include "foundation/config/player_storage.h"
#include "foundation/config/project_configuration.h"
#include "gameplay/looks/visual_configs.h"
#include "integrations/consent/user_consent_manager.h"
#include "integrations/providers/attempt.h"
#include "integrations/providers/providers.h"

namespace Client {

using Providers::Try;

/// Members are named as the service names them.
struct ConversionData : Record {
    FIELDS((af_status, Text), (adset, Text))
};

namespace {

constexpr const char* Unknown = "non";
constexpr const char* AdRevenueSource = "ads";

struct Keys {
    Text Conversion, StoreId, Campaign;
};

Keys KeysOfPlatform() {
    const ConfigurationData& data = *ProjectConfiguration::Instance().StaticData;
    switch (Device().Platform) {
        case DevicePlatform::Android:
            return {data.AppsFlayerAndroidKey, "", data.AdjustAndroidKey};
        case DevicePlatform::Ios:
            return {data.AppsFlayerIOSKey, data.IosAppID, data.AdjustIOSKey};
        default:
            return {"_", "", "_"};
    }
}

}    // namespace

GameIntegrationManager::GameIntegrationManager() { SetCCPAAllowed(PlayerStorage::GetBool(IS_CCPA_ALLOWED, false)); }

void GameIntegrationManager::StartInitProcess() {
    UserConsentManager::Instance().HandleGdpr(Bind<&GameIntegrationManager::HandleConsent>(this));
}

void GameIntegrationManager::HandleConsent() {
    const bool hasConsent = UserConsentManager::Instance().HasUserConsent();
    SetPersonalAdAllowed(hasConsent);
    Try("the consent did not reach the advertisements",
        [&] { Providers::Set::Current().Ads->SetHasUserConsent(hasConsent); });
    OnEndCheckingPolicy.Raise();
}

void GameIntegrationManager::Start() {
    const Keys keys = KeysOfPlatform();
    const Providers::Set& services = Providers::Set::Current();
    Try("the conversion service did not start", [&] {
        services.Conversion->ConversionData.Attach(Bind<&GameIntegrationManager::OnConversionData>(this));
        services.Conversion->Start(keys.Conversion.OrEmpty(), keys.StoreId.OrEmpty());
    });
    Try("the campaign service did not start", [&] {
        services.Campaign->AttributionChanged.Attach(Bind<&GameIntegrationManager::OnAttributionChanged>(this));
        services.Campaign->Start(keys.Campaign.OrEmpty(), ProjectConfiguration::Instance().StaticData->AdjustDevMode);
    });
}

void GameIntegrationManager::OnConversionData(const std::string& json) {
    Try("the conversion data cannot be read", [&] {
        const auto data = Engine::FromJson<ConversionData>(json, Engine::UnknownKeys::Skip);
        if (data->af_status.Has()) _installSource = *data->af_status;
        if (data->adset.Has()) _adSet = *data->adset;
    });
}

void GameIntegrationManager::OnAttributionChanged(const Text& campaign) {
    if (_adSet == Unknown) _adSet = campaign.Or(Unknown);
    if (_installSource == Unknown) _installSource = _adSet == Unknown ? "organic" : "non-organic";
}

void GameIntegrationManager::SetCCPAAllowed(bool isAllowed) {
    if (isAllowed == _isCCPAAllowed) return;
    _isCCPAAllowed = isAllowed;
    PlayerStorage::SetBool(IS_CCPA_ALLOWED, isAllowed);
    Try("the choice about the player's data did not reach the conversion service",
        [&] { Providers::Set::Current().Conversion->AnonymizeUser(!isAllowed); });
    Try("the choice about the player's data did not reach the advertisements",
        [&] { Providers::Set::Current().Ads->SetDoNotSell(!isAllowed); });
}

bool GameIntegrationManager::IsPersonalAdAllowed() {
    return _isPersonalAdAllowed = UserConsentManager::Instance().HasUserConsent();
}

void GameIntegrationManager::SetPersonalAdAllowed(bool isAllowed) {
    if (isAllowed == _isPersonalAdAllowed) return;
    _isPersonalAdAllowed = isAllowed;
    Try("the campaign service did not look at the choice about tracking",
        [] { Providers::Set::Current().Campaign->CheckTrackingStatus(); });
}

void GameIntegrationManager::TrackAdjustEvent(const std::string& name) {
    const Game::AdjustEvents& events = *Game::LocalConfigHolder::Default()->AdjustEventsConfig;
    Providers::Set::Current().Campaign->TrackEvent(events.GetEventToken(name));
}

void GameIntegrationManager::TrackAdRevenue(double revenue, const std::string& currency) {
    Providers::Set::Current().Campaign->TrackAdRevenue(AdRevenueSource, revenue, currency);
}

}    // namespace Client

RECORDS((Client::ConversionData))
