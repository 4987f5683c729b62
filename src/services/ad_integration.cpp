#include "services/ad_integration.h"

#include <algorithm>

#include "core_loop/player/player_data.h"
#include "core_loop/services.h"
#include "engine/core/device_facts.h"
#include "foundation/config/project_configuration.h"
#include "foundation/scheduling/director.h"
#include "match_rules/records/player_attributes.h"
#include "model/configs/find.h"
#include "model/configs/meta/ad_placements.h"
#include "model/economy/placements.h"
#include "model/entities/base_entity.h"
#include "network/data/config_system.h"
#include "network/handlers/network_layer.h"
#include "protocol/messages/profile.h"
#include "protocol/messages/shop.h"
#include "services/client_analytic.h"
#include "services/providers/providers.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/popups/waiting_window.h"

using namespace Shared::Messages;
using Shared::Messages::Configs::PlacementPlatform;
using Shared::Messages::Models::Attributes::NumericAttribute;
using Shared::Messages::Models::Attributes::PlayerAttributes;

namespace Client {
namespace {

constexpr float LongestWaitSeconds = 50;    // for the reward of an advertisement that has closed
constexpr float CHECK_LOADED_ADS_DELAY_IN_SECONDS = 60;
constexpr int Attempts = 3;    // to load, then whoever waits is told
constexpr const char* Interstitial = "interstitial";

Providers::IAds& Sdk() { return *Providers::Set::Current().Ads; }

PlacementPlatform Platform() {
    return Device().Platform == DevicePlatform::Android ? PlacementPlatform::Android : PlacementPlatform::Ios;
}

float RetryDelay(int attempt) { return static_cast<float>(1 << std::min(attempt, 6)); }

/// The player's own count, or 0.
std::int32_t WatchedAds(const PlayerData& player) {
    const auto count = player.GetAttribute(DefaultPlayerAttributes::AD_WATCH_COUNT).As<NumericAttribute>();
    return count ? count->Value : 0;
}

}    // namespace

AdIntegration::AdIntegration(const Ref<Services>& services)
    : _networkLayer(services->Network),
      _analytic(services->Analytics),
      _playerData(services->Player),
      _waitingWindowController(Make<UISystem::WaitingWindowController>()) {}

// ---------------------------------------------------------------- start and end

void AdIntegration::Start(const std::string& userId) {
    _userId = userId;
    _adPlacementsConfig = ConfigLocator::GetTypedConfig<Configs::AdPlacementsConfig>();
    if (!_adPlacementsConfig) return;
    _session = Make<Object>();
    for (const auto& mapping : _adPlacementsConfig->PlacementMappings.OrEmpty()) {
        const std::string& unit = mapping->ServiceAdId.OrEmpty();
        if (mapping->Platform == Platform() &&
            std::ranges::find(_rewardedAdsForPlatform, unit) == _rewardedAdsForPlatform.end())
            _rewardedAdsForPlatform.push_back(unit);
    }
    _rewardedAdPlacementsToLoad = _rewardedAdsForPlatform;

    _networkLayer->RegisterSuccessHandler(Bind<&AdIntegration::OnRewardReceived>(this));
    Sdk().Initialized.Attach(Bind<&AdIntegration::OnSdkInitialized>(this).During(*_session));
    Sdk().SetExtraParameter("return_audio_focus", "true");
    Sdk().SetIsAgeRestrictedUser(false);
    Sdk().Initialize(ProjectConfiguration::Instance().StaticData->AdsKey.OrEmpty(), userId);
}

void AdIntegration::OnSdkInitialized() {
    const auto listen = [this](Event<const AdInfo&>& event, const Callback<const AdInfo&>& handler) {
        event.Attach(handler.During(*_session));
    };
    Providers::IAdChannel& rewarded = *Sdk().Rewarded;
    listen(rewarded.Loaded, Bind<&AdIntegration::OnRewardedAdLoadedEvent>(this));
    listen(rewarded.LoadFailed, Bind<&AdIntegration::OnRewardedAdLoadFailedEvent>(this));
    listen(rewarded.Displayed, Bind<&AdIntegration::OnRewardedAdDisplayedEvent>(this));
    listen(rewarded.DisplayFailed, Bind<&AdIntegration::OnRewardedAdFailedToDisplayEvent>(this));
    listen(rewarded.Clicked, Bind<&AdIntegration::OnRewardedAdClickedEvent>(this));
    listen(rewarded.Hidden, Bind<&AdIntegration::OnRewardedAdHiddenEvent>(this));
    listen(rewarded.RewardReceived, Bind<&AdIntegration::OnRewardedAdReceivedRewardEvent>(this));
    listen(rewarded.RevenuePaid, Bind<&AdIntegration::OnRewardedAdRevenuePaidEvent>(this));

    Providers::IAdChannel& interstitial = *Sdk().Interstitial;
    listen(interstitial.Loaded, Bind<&AdIntegration::OnInterstitialLoadedEvent>(this));
    listen(interstitial.LoadFailed, Bind<&AdIntegration::OnInterstitialLoadFailedEvent>(this));
    listen(interstitial.Displayed, Bind<&AdIntegration::OnInterstitialDisplayedEvent>(this));
    listen(interstitial.DisplayFailed, Bind<&AdIntegration::OnInterstitialAdFailedToDisplayEvent>(this));
    listen(interstitial.Clicked, Bind<&AdIntegration::OnInterstitialClickedEvent>(this));
    listen(interstitial.Hidden, Bind<&AdIntegration::OnInterstitialHiddenEvent>(this));

    if (!_rewardedAdPlacementsToLoad.empty()) rewarded.Load(_rewardedAdPlacementsToLoad.front());
    interstitial.Load(InterstitialUnit());
}

void AdIntegration::Stop() {
    _session = nullptr;
    _networkLayer->UnRegisterAllHandlers(this);
    Director::Instance().GlobalScheduler().UnscheduleAllByTarget(this);
    HideWaitingWindow();
    _isInterstitialShowDelayed = false;
    FailRequest();
    if (std::exchange(_isInterstitialRequested, false)) InterstitialHidden.Raise();
}

void AdIntegration::ShowDebugger() { Sdk().ShowDebugger(); }

// ---------------------------------------------------------------- rewarded: asking and showing

bool AdIntegration::IsRewardAvalible(PlacementId placement) const {
    return _session && Sdk().Rewarded->IsReady(UnitOf(placement));
}

bool AdIntegration::TryShowRewardedVideo(PlacementId placement) {
    _isCurrentShowedPlacementTrackedInAnalytic = false;
    _currentShowedPlacement = placement;
    _isRewardedRequested = true;
    if (!_session) {    // no connection, so nobody could pay for it
        FailRequest();
        return false;
    }
    ShowWaitingWindow();
    const std::string unit = UnitOf(placement);
    if (Sdk().Rewarded->IsReady(unit)) {
        ShowRewarded(placement, unit);
        return true;
    }
    _delayedShowedPlacement = placement;
    Sdk().Rewarded->Load(unit);
    return false;
}

void AdIntegration::ShowRewarded(PlacementId placement, const std::string& unit) {
    _analytic->TrackEvent("video_ads_available", {{"placement", placement}});
    const bool isDeveloper = ProjectConfiguration::Instance().StaticData->DebugMode == DebugMode::developer;
    Sdk().Rewarded->Show(unit, EnumName(placement), isDeveloper ? "debug" : "release");
}

/// Tells whoever waits; nothing starts later by itself.
void AdIntegration::FailRequest() {
    _delayedShowedPlacement = PlacementId::Undefined;
    if (std::exchange(_isRewardedRequested, false)) AdRewardForPlacementFailed.Raise(_currentShowedPlacement);
}

// ---------------------------------------------------------------- rewarded: loading

void AdIntegration::OnRewardedAdLoadedEvent(const AdInfo& ad) {
    LogWarning("ads", "OnRewardedAdLoadedEvent: ", ad.Unit, " ", ad.Network);
    _rewardedRetryAttempt = 0;
    for (const PlacementId placement : PlacementsOf(ad.Unit, true)) AdForPlacementLoaded.Raise(placement);

    const PlacementId delayed = std::exchange(_delayedShowedPlacement, PlacementId::Undefined);
    if (delayed != PlacementId::Undefined) ShowRewarded(delayed, ad.Unit);

    const auto waiting = std::ranges::find(_rewardedAdPlacementsToLoad, ad.Unit);
    if (waiting != _rewardedAdPlacementsToLoad.end()) {
        _rewardedAdPlacementsToLoad.erase(waiting);
        LoadNextOrWait();
    }
    HideWaitingWindow();
}

void AdIntegration::LoadNextOrWait() {
    if (!_rewardedAdPlacementsToLoad.empty()) return Sdk().Rewarded->Load(_rewardedAdPlacementsToLoad.front());
    Director::Instance().GlobalScheduler().Schedule(Bind<&AdIntegration::CheckLoadedAds>(this),
                                                    CHECK_LOADED_ADS_DELAY_IN_SECONDS);
}

void AdIntegration::CheckLoadedAds() {
    for (const std::string& unit : _rewardedAdsForPlatform)
        if (!Sdk().Rewarded->IsReady(unit)) _rewardedAdPlacementsToLoad.push_back(unit);
    LoadNextOrWait();
}

void AdIntegration::OnRewardedAdLoadFailedEvent(const AdInfo& ad) {
    const float delay = RetryDelay(++_rewardedRetryAttempt);
    LogWarning("ads", "OnRewardedAdLoadFailedEvent: ", ad.Unit, " retryDelay: ", delay);
    if (_rewardedRetryAttempt < Attempts) return LoadAfter(*Sdk().Rewarded, ad.Unit, delay);
    const PlacementId delayed = _delayedShowedPlacement;    // one that is being watched does not mind
    if (delayed != PlacementId::Undefined) FailRequest();
    for (const PlacementId placement : PlacementsOf(ad.Unit, false))
        if (placement != delayed) AdRewardForPlacementFailed.Raise(placement);
    HideWaitingWindow();
}

void AdIntegration::LoadAfter(Providers::IAdChannel& channel, const std::string& unit, float seconds) {
    const Ref<Providers::IAdChannel> kept = &channel;
    Director::Instance().GlobalScheduler().Schedule(Bind(this, [kept, unit] { kept->Load(unit); }), seconds);
}

// ---------------------------------------------------------------- rewarded: what comes of it

void AdIntegration::OnRewardedAdDisplayedEvent(const AdInfo&) {
    _analytic->TrackEvent("video_ads_started", {{"placement", _currentShowedPlacement}, {"result", "start"}});
}

void AdIntegration::OnRewardedAdFailedToDisplayEvent(const AdInfo& ad) {
    LogWarning("ads", "OnRewardedAdFailedToDisplayEvent: ", ad.Unit, " ", ad.Network);
    _analytic->TrackEvent("video_ads_started", {{"placement", _currentShowedPlacement}, {"result", "fail"}});
    Sdk().Rewarded->Load(ad.Unit);
    FailRequest();
    HideWaitingWindow();
}

void AdIntegration::OnRewardedAdClickedEvent(const AdInfo&) {
    LogWarning("ads", "OnRewardedAdClickedEvent");
    TrackWatchResult("clicked");
}

void AdIntegration::OnRewardedAdReceivedRewardEvent(const AdInfo& ad) {
    LogWarning("ads", "Rewarded user: ", ad.Unit);
    AdRewardForPlacementReceivedClientAnswer.Raise(ad.Unit);
    TrackWatchResult("watched");
    HideWaitingWindowLater();
}

void AdIntegration::OnRewardedAdHiddenEvent(const AdInfo& ad) {
    LogWarning("ads", "OnRewardedAdHiddenEvent");
    _isRewardedRequested = false;
    for (const PlacementId placement : PlacementsOf(ad.Unit, false)) AdRewardForPlacementHidden.Raise(placement);
    Sdk().Rewarded->Load(ad.Unit);
    TrackWatchResult("canceled");
    HideWaitingWindowLater();
}

void AdIntegration::TrackWatchResult(const char* result) {
    if (std::exchange(_isCurrentShowedPlacementTrackedInAnalytic, true)) return;
    _analytic->TrackEvent("video_ads_watch", {{"placement", _currentShowedPlacement}, {"result", result}});
}

void AdIntegration::OnRewardReceived(const Ref<AdPlacementRewardReceivedResponse>& push) {
    LogWarning("ads", "OnRewardReceived: ", push->PlacementId);
    AdRewardForPlacementReceived.Raise(push->PlacementId, push->Reward);
    HideWaitingWindow();
}

void AdIntegration::OnRewardedAdRevenuePaidEvent(const AdInfo& ad) {
    LogWarning("ads", "OnRewardedAdRevenuePaidEvent: ", ad.Unit, " ", ad.Revenue);
    CountWatchedAd();
    _analytic->TrackAdRevenue(ad.Revenue, "USD");
}

void AdIntegration::CountWatchedAd() {
    const auto count = Make<NumericAttribute>();
    count->Name = DefaultPlayerAttributes::AD_WATCH_COUNT;
    count->Value = WatchedAds(*_playerData) + 1;
    _analytic->TrackAdjustEvent("rew");
    for (const int milestone : {1, 5, 25, 50})
        if (count->Value == milestone) _analytic->TrackAdjustEvent("rw" + std::to_string(milestone));

    const auto request = Make<PlayerAttributesRequest>();
    request->Command = Operation::Set;
    request->Attributes = Make<PlayerAttributes>();
    request->Attributes->Values.Add(count);
    _networkLayer->Send(request);
}

// ---------------------------------------------------------------- without a reward

bool AdIntegration::IsInterstitialAvailable() const {
    return _session && Sdk().Interstitial->IsReady(InterstitialUnit());
}

bool AdIntegration::TryShowInterstitial() {
    if (!_session) return false;
    _isCurrentShowedInterstitialTrackedInAnalytic = false;
    _isInterstitialRequested = true;
    ShowWaitingWindow();
    const std::string unit = InterstitialUnit();
    if (Sdk().Interstitial->IsReady(unit)) {
        ShowInterstitial(unit);
        return true;
    }
    _isInterstitialShowDelayed = true;
    Sdk().Interstitial->Load(unit);
    return false;
}

void AdIntegration::ShowInterstitial(const std::string& unit) {
    _analytic->TrackEvent("video_ads_available", {{"placement", Interstitial}});
    Sdk().Interstitial->Show(unit, Interstitial, "");
}

void AdIntegration::OnInterstitialLoadedEvent(const AdInfo& ad) {
    LogWarning("ads", "OnInterstitialLoadedEvent: ", ad.Unit, " ", ad.Network);
    _interstitialRetryAttempt = 0;
    InterstitialLoaded.Raise();
    if (std::exchange(_isInterstitialShowDelayed, false)) ShowInterstitial(ad.Unit);
    HideWaitingWindow();
}

void AdIntegration::OnInterstitialLoadFailedEvent(const AdInfo& ad) {
    const float delay = RetryDelay(++_interstitialRetryAttempt);
    LogWarning("ads", "OnInterstitialLoadFailedEvent: ", ad.Unit, " retryDelay: ", delay);
    if (_interstitialRetryAttempt < Attempts) return LoadAfter(*Sdk().Interstitial, ad.Unit, delay);
    _isInterstitialShowDelayed = _isInterstitialRequested = false;
    InterstitialLoadFailed.Raise();
    HideWaitingWindow();
}

void AdIntegration::OnInterstitialDisplayedEvent(const AdInfo&) {
    _analytic->TrackEvent("video_ads_started", {{"placement", Interstitial}, {"result", "start"}});
}

/// The match's end waits for it, so it counts as closed.
void AdIntegration::OnInterstitialAdFailedToDisplayEvent(const AdInfo& ad) {
    LogWarning("ads", "OnInterstitialAdFailedToDisplayEvent: ", ad.Unit, " ", ad.Network);
    _analytic->TrackEvent("video_ads_started", {{"placement", Interstitial}, {"result", "fail"}});
    Sdk().Interstitial->Load(ad.Unit);
    if (std::exchange(_isInterstitialRequested, false)) InterstitialHidden.Raise();
}

void AdIntegration::OnInterstitialClickedEvent(const AdInfo&) {
    LogWarning("ads", "OnInterstitialClickedEvent");
    TrackInterstitialWatchResult("clicked");
}

void AdIntegration::OnInterstitialHiddenEvent(const AdInfo& ad) {
    LogWarning("ads", "OnInterstitialHiddenEvent");
    _isInterstitialRequested = false;
    _analytic->TrackAdjustEvent("int");
    InterstitialHidden.Raise();
    Sdk().Interstitial->Load(ad.Unit);
    TrackInterstitialWatchResult("watched");
    HideWaitingWindowLater();
}

void AdIntegration::TrackInterstitialWatchResult(const char* result) {
    if (std::exchange(_isCurrentShowedInterstitialTrackedInAnalytic, true)) return;
    _analytic->TrackEvent("video_ads_watch", {{"placement", Interstitial}, {"result", result}});
}

// ---------------------------------------------------------------- units, and the window that covers a wait

std::string AdIntegration::UnitOf(PlacementId placement) const {
    return _adPlacementsConfig->GetServiceAdByIDandPlatform(placement, Platform()).OrEmpty();
}

std::string AdIntegration::InterstitialUnit() const {
    return _adPlacementsConfig->GetInterstitialIdForPlatform(Platform()).OrEmpty();
}

/// Each once, though both platforms may name the same unit.
std::vector<AdIntegration::PlacementId> AdIntegration::PlacementsOf(const std::string& unit,
                                                                    bool onThisPlatform) const {
    std::vector<PlacementId> placements;
    for (const auto& mapping : _adPlacementsConfig->PlacementMappings.OrEmpty()) {
        const bool isMeant = mapping->ServiceAdId == unit && (!onThisPlatform || mapping->Platform == Platform());
        if (isMeant && std::ranges::find(placements, mapping->PlacementId) == placements.end())
            placements.push_back(mapping->PlacementId);
    }
    return placements;
}

void AdIntegration::ShowWaitingWindow() {
    WindowsPool::Instance().ShowWindow(_waitingWindowController, WindowLayer::System);
}

void AdIntegration::HideWaitingWindow() {
    Director::Instance().GlobalScheduler().Unschedule(Bind<&AdIntegration::HideWaitingWindow>(this));
    if (_waitingWindowController->IsActive()) WindowsPool::Instance().HideWindow(_waitingWindowController);
}

void AdIntegration::HideWaitingWindowLater() {
    Director::Instance().GlobalScheduler().Schedule(Bind<&AdIntegration::HideWaitingWindow>(this), LongestWaitSeconds);
}

bool CanWatchAd(const Services& services, AdIntegration::PlacementId placement) {
    using Shared::Messages::Placements::Placement;
    const auto known = services.Player->AdPlacements.Get();
    const auto counter = known ? Configs::FindRow(known->Placements.OrEmpty(), &Placement::Id, placement) : nullptr;
    return services.Ads && counter && counter->HasShowsLeft() && services.Ads->IsRewardAvalible(placement);
}

}    // namespace Client
