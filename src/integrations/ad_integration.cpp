#include "integrations/ad_integration.h"

#include <algorithm>

#include "common/services.h"
#include "engine/core/device_facts.h"
#include "foundation/config/project_configuration.h"
#include "foundation/scheduling/director.h"
#include "integrations/client_analytic.h"
#include "integrations/providers/providers.h"
#include "match_rules/records/player_attributes.h"
#include "model/configs/find.h"
#include "model/configs/meta/ad_placements.h"
#include "model/economy/placements.h"
#include "network/data/config_system.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "protocol/messages/profile.h"
#include "protocol/messages/shop.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/waiting_window.h"

using namespace Shared::Messages;
using Shared::Messages::Configs::PlacementPlatform;
using Shared::Messages::Models::Attributes::NumericAttribute;

namespace Client {
namespace {

constexpr float LongestWaitSeconds = 50;    // for the reward of an advertisement that has closed
constexpr float CHECK_LOADED_ADS_DELAY_IN_SECONDS = 60;
constexpr int Attempts = 3;    // to load, then whoever waits is told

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

AdIntegration::AdIntegration(const Ref<PlayerData>& player, const Ref<Network::Handler::NetworkLayer>& network,
                             const Ref<ClientAnalytic>& analytics)
    : _networkLayer(network),
      _analytic(analytics),
      _playerData(player),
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
    // A login brings what was told on a line that was gone.
    _networkLayer->OnLogin.Attach(Bind<&AdIntegration::HideWaitingWindow>(this).During(*_session));
    Sdk().Initialized.Attach(Bind<&AdIntegration::OnSdkInitialized>(this).During(*_session));
    Sdk().SetExtraParameter("return_audio_focus", "true");
    Sdk().SetIsAgeRestrictedUser(false);
    Sdk().Initialize(ProjectConfiguration::Instance().StaticData->AdsKey.OrEmpty(), userId);
}

void AdIntegration::OnSdkInitialized() {
    const auto listen = [this](Event<const AdInfo&>& event, const Callback<const AdInfo&>& handler) {
        event.Attach(handler.During(*_session));
    };
    Channel& rewarded = *Sdk().Rewarded;
    Follow(rewarded, _rewarded);
    listen(rewarded.Loaded, Bind<&AdIntegration::OnRewardedAdLoadedEvent>(this));
    listen(rewarded.LoadFailed, Bind<&AdIntegration::OnRewardedAdLoadFailedEvent>(this));
    listen(rewarded.DisplayFailed, Bind<&AdIntegration::OnRewardedAdFailedToDisplayEvent>(this));
    listen(rewarded.Hidden, Bind<&AdIntegration::OnRewardedAdHiddenEvent>(this));
    listen(rewarded.RewardReceived, Bind<&AdIntegration::OnRewardedAdReceivedRewardEvent>(this));
    listen(rewarded.RevenuePaid, Bind<&AdIntegration::OnRewardedAdRevenuePaidEvent>(this));

    Channel& interstitial = *Sdk().Interstitial;
    Follow(interstitial, _interstitial);
    listen(interstitial.Loaded, Bind<&AdIntegration::OnInterstitialLoadedEvent>(this));
    listen(interstitial.LoadFailed, Bind<&AdIntegration::OnInterstitialLoadFailedEvent>(this));
    listen(interstitial.DisplayFailed, Bind<&AdIntegration::OnInterstitialAdFailedToDisplayEvent>(this));
    listen(interstitial.Hidden, Bind<&AdIntegration::OnInterstitialHiddenEvent>(this));

    if (!_rewardedAdPlacementsToLoad.empty()) rewarded.Load(_rewardedAdPlacementsToLoad.front());
    interstitial.Load(InterstitialUnit());
}

void AdIntegration::Stop() {
    _session = nullptr;
    _networkLayer->UnRegisterAllHandlers(this);
    Director::Instance().GlobalScheduler().UnscheduleAllByTarget(this);
    HideWaitingWindow();
    FailRequest();
    EndInterstitial();
}

void AdIntegration::ShowDebugger() { Sdk().ShowDebugger(); }

// ---------------------------------------------------------------- either kind

void AdIntegration::Follow(Channel& channel, Request& request) {
    const Callback<const AdInfo&> onDisplayed =
        Bind(this, [this, &request](const AdInfo&) { TrackStart(request, "start"); });
    const Callback<const AdInfo&> onClicked = Bind(this, [this, &request](const AdInfo&) {
        LogWarning("ads", "On", request.Kind, "ClickedEvent");
        TrackWatchResult(request, "clicked");
    });
    channel.Displayed.Attach(onDisplayed.During(*_session));
    channel.Clicked.Attach(onClicked.During(*_session));
}

bool AdIntegration::Ask(Channel& channel, Request& request, const std::string& unit) {
    request.IsOpen = true;
    request.IsTracked = false;
    request.IsDelayed = !channel.IsReady(unit);
    ShowWaitingWindow();
    const bool isReady = !request.IsDelayed;
    isReady ? Show(channel, request, unit) : channel.Load(unit);
    return isReady;
}

void AdIntegration::Show(Channel& channel, const Request& request, const std::string& unit) {
    _analytic->TrackEvent("video_ads_available", {{"placement", request.Placement}});
    const bool isDeveloper = ProjectConfiguration::Instance().StaticData->DebugMode == DebugMode::developer;
    channel.Show(unit, request.Placement, isDeveloper ? "debug" : "release");
}

void AdIntegration::HandleLoaded(Channel& channel, Request& request, const AdInfo& ad) {
    LogWarning("ads", "On", request.Kind, "LoadedEvent: ", ad.Unit, " ", ad.Network);
    request.FailedLoads = 0;
    if (std::exchange(request.IsDelayed, false)) Show(channel, request, ad.Unit);
    HideWaitingWindow();
}

bool AdIntegration::LoadAgain(Channel& channel, Request& request, const AdInfo& ad) {
    const float delay = RetryDelay(++request.FailedLoads);
    LogWarning("ads", "On", request.Kind, "LoadFailedEvent: ", ad.Unit, " retryDelay: ", delay);
    if (request.FailedLoads >= Attempts) return false;
    const Ref<Channel> kept = &channel;
    Director::Instance().GlobalScheduler().Schedule(Bind(this, [kept, unit = ad.Unit] { kept->Load(unit); }), delay);
    return true;
}

void AdIntegration::TrackStart(const Request& request, const char* result) {
    _analytic->TrackEvent("video_ads_started", {{"placement", request.Placement}, {"result", result}});
}

void AdIntegration::TrackWatchResult(Request& request, const char* result) {
    if (std::exchange(request.IsTracked, true)) return;
    _analytic->TrackEvent("video_ads_watch", {{"placement", request.Placement}, {"result", result}});
}

// ---------------------------------------------------------------- rewarded: asking and showing

bool AdIntegration::IsRewardAvalible(PlacementId placement) const {
    return _session && Sdk().Rewarded->IsReady(UnitOf(placement));
}

bool AdIntegration::TryShowRewardedVideo(PlacementId placement) {
    _currentShowedPlacement = placement;
    _rewarded.Placement = EnumName(placement);
    if (_session) return Ask(*Sdk().Rewarded, _rewarded, UnitOf(placement));
    _rewarded.IsOpen = true;    // but without a connection nobody could pay for it
    FailRequest();
    return false;
}

/// Tells whoever waits; nothing starts later by itself.
void AdIntegration::FailRequest() {
    _rewarded.IsDelayed = false;
    if (std::exchange(_rewarded.IsOpen, false)) AdRewardForPlacementFailed.Raise(_currentShowedPlacement);
}

// ---------------------------------------------------------------- rewarded: loading

void AdIntegration::OnRewardedAdLoadedEvent(const AdInfo& ad) {
    for (const PlacementId placement : PlacementsOf(ad.Unit, true)) AdForPlacementLoaded.Raise(placement);
    HandleLoaded(*Sdk().Rewarded, _rewarded, ad);
    const auto waiting = std::ranges::find(_rewardedAdPlacementsToLoad, ad.Unit);
    if (waiting == _rewardedAdPlacementsToLoad.end()) return;
    _rewardedAdPlacementsToLoad.erase(waiting);
    LoadNextOrWait();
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
    if (LoadAgain(*Sdk().Rewarded, _rewarded, ad)) return;
    const bool wasAskedFor = _rewarded.IsDelayed;    // one that is being watched does not mind
    if (wasAskedFor) FailRequest();
    for (const PlacementId placement : PlacementsOf(ad.Unit, false))
        if (!wasAskedFor || placement != _currentShowedPlacement) AdRewardForPlacementFailed.Raise(placement);
    HideWaitingWindow();
}

// ---------------------------------------------------------------- rewarded: what comes of it

void AdIntegration::OnRewardedAdFailedToDisplayEvent(const AdInfo& ad) {
    LogWarning("ads", "OnRewardedAdFailedToDisplayEvent: ", ad.Unit, " ", ad.Network);
    TrackStart(_rewarded, "fail");
    Sdk().Rewarded->Load(ad.Unit);
    FailRequest();
    HideWaitingWindow();
}

void AdIntegration::OnRewardedAdReceivedRewardEvent(const AdInfo& ad) {
    LogWarning("ads", "Rewarded user: ", ad.RewardAmount, " ", ad.RewardLabel);
    AdRewardForPlacementReceivedClientAnswer.Raise(ad.Unit);
    TrackWatchResult(_rewarded, "watched");
    HideWaitingWindowLater();
}

void AdIntegration::OnRewardedAdHiddenEvent(const AdInfo& ad) {
    LogWarning("ads", "OnRewardedAdHiddenEvent");
    _rewarded.IsOpen = false;
    for (const PlacementId placement : PlacementsOf(ad.Unit, false)) AdRewardForPlacementHidden.Raise(placement);
    Sdk().Rewarded->Load(ad.Unit);
    TrackWatchResult(_rewarded, "canceled");
    HideWaitingWindowLater();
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
    const std::int32_t count = WatchedAds(*_playerData) + 1;
    _analytic->TrackAdjustEvent("rew");
    for (const int milestone : {1, 5, 25, 50})
        if (count == milestone) _analytic->TrackAdjustEvent("rw" + std::to_string(milestone));

    _networkLayer->Send(SetAttribute<NumericAttribute>(DefaultPlayerAttributes::AD_WATCH_COUNT, count));
}

// ---------------------------------------------------------------- without a reward

bool AdIntegration::IsInterstitialAvailable() const {
    return _session && Sdk().Interstitial->IsReady(InterstitialUnit());
}

bool AdIntegration::TryShowInterstitial() {
    return _session && Ask(*Sdk().Interstitial, _interstitial, InterstitialUnit());
}

void AdIntegration::OnInterstitialLoadedEvent(const AdInfo& ad) {
    InterstitialLoaded.Raise();
    HandleLoaded(*Sdk().Interstitial, _interstitial, ad);
}

void AdIntegration::OnInterstitialLoadFailedEvent(const AdInfo& ad) {
    if (LoadAgain(*Sdk().Interstitial, _interstitial, ad)) return;
    _interstitial.IsDelayed = _interstitial.IsOpen = false;
    InterstitialLoadFailed.Raise();
    HideWaitingWindow();
}

void AdIntegration::OnInterstitialAdFailedToDisplayEvent(const AdInfo& ad) {
    LogWarning("ads", "OnInterstitialAdFailedToDisplayEvent: ", ad.Unit, " ", ad.Network);
    TrackStart(_interstitial, "fail");
    Sdk().Interstitial->Load(ad.Unit);
    EndInterstitial();
}

/// The match's end waits for it: one that could not be shown counts as closed.
void AdIntegration::EndInterstitial() {
    _interstitial.IsDelayed = false;
    if (std::exchange(_interstitial.IsOpen, false)) InterstitialHidden.Raise();
}

void AdIntegration::OnInterstitialHiddenEvent(const AdInfo& ad) {
    LogWarning("ads", "OnInterstitialHiddenEvent");
    _analytic->TrackAdjustEvent("int");
    EndInterstitial();
    Sdk().Interstitial->Load(ad.Unit);
    TrackWatchResult(_interstitial, "watched");
    HideWaitingWindowLater();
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
