#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "model/economy/placement_templates.h"

namespace Shared::Messages {
struct AdPlacementRewardReceivedResponse;
namespace Configs {
struct AdPlacementsConfig;
}
namespace Entities {
struct BaseEntity;
}
}    // namespace Shared::Messages
namespace UISystem {
class WaitingWindowController;
}

namespace Client {

class ClientAnalytic;
class PlayerData;
struct Services;
namespace Network::Handler {
class NetworkLayer;
}
namespace Providers {
struct AdInfo;
class IAdChannel;
}    // namespace Providers

/// Advertisements. A rewarded one is offered where its placement is ready; what it gives comes from the server
/// alone. Whoever has asked hears that it was closed or that it failed, and on top of that of the reward.
class AdIntegration final : public Object {
public:
    using PlacementId = Shared::Messages::Placements::Configs::PlacementId;

    AdIntegration(const Ref<PlayerData>& player, const Ref<Network::Handler::NetworkLayer>& network,
                  const Ref<ClientAnalytic>& analytics);

    void Start(const std::string& userId);    // after every login, once the configs are here
    void Stop();                              // when the connection is lost

    bool IsRewardAvalible(PlacementId placement) const;
    /// False when the advertisement has to load first; it shows as soon as it has.
    bool TryShowRewardedVideo(PlacementId placement);
    bool IsInterstitialAvailable() const;
    bool TryShowInterstitial();    // the same without a reward
    void ShowDebugger();

    Event<PlacementId> AdForPlacementLoaded;
    Event<PlacementId, const Ref<Shared::Messages::Entities::BaseEntity>&> AdRewardForPlacementReceived;
    Event<PlacementId> AdRewardForPlacementFailed;    // could not be loaded or shown, or the connection is lost
    Event<PlacementId> AdRewardForPlacementHidden;    // closed, watched to its end or not
    Event<const std::string&> AdRewardForPlacementReceivedClientAnswer;    // the unit that was watched to its end
    Event<> InterstitialLoaded, InterstitialLoadFailed, InterstitialHidden;

private:
    using AdInfo = Providers::AdInfo;

    using Channel = Providers::IAdChannel;

    /// One kind of advertisement, and what was last asked of it.
    struct Request {
        const char* Kind;          // in the log
        std::string Placement;     // in the statistics
        bool IsOpen = false;       // it has not ended yet
        bool IsDelayed = false;    // it shows once something has loaded
        bool IsTracked = false;    // what came of it has been told
        int FailedLoads = 0;       // one after another
    };

    void OnSdkInitialized();
    void OnRewardReceived(const Ref<Shared::Messages::AdPlacementRewardReceivedResponse>& push);

    void Follow(Channel& channel, Request& request);
    bool Ask(Channel& channel, Request& request, const std::string& unit);    // false: it has to load first
    void Show(Channel& channel, const Request& request, const std::string& unit);
    void HandleLoaded(Channel& channel, Request& request, const AdInfo& ad);
    bool LoadAgain(Channel& channel, Request& request, const AdInfo& ad);    // false: that was tried often enough
    void TrackStart(const Request& request, const char* result);
    void TrackWatchResult(Request& request, const char* result);

    // Rewarded ones. Their units load one after another.
    void OnRewardedAdLoadedEvent(const AdInfo& ad);
    void OnRewardedAdLoadFailedEvent(const AdInfo& ad);
    void OnRewardedAdFailedToDisplayEvent(const AdInfo& ad);
    void OnRewardedAdReceivedRewardEvent(const AdInfo& ad);
    void OnRewardedAdHiddenEvent(const AdInfo& ad);
    void OnRewardedAdRevenuePaidEvent(const AdInfo& ad);
    void LoadNextOrWait();
    void CheckLoadedAds();
    void FailRequest();

    void OnInterstitialLoadedEvent(const AdInfo& ad);
    void OnInterstitialLoadFailedEvent(const AdInfo& ad);
    void OnInterstitialAdFailedToDisplayEvent(const AdInfo& ad);
    void OnInterstitialHiddenEvent(const AdInfo& ad);
    void EndInterstitial();

    std::string UnitOf(PlacementId placement) const;    // empty: none on this platform
    std::string InterstitialUnit() const;
    std::vector<PlacementId> PlacementsOf(const std::string& unit, bool onThisPlatform) const;
    void CountWatchedAd();
    void ShowWaitingWindow();
    void HideWaitingWindow();
    void HideWaitingWindowLater();

    const Ref<Network::Handler::NetworkLayer> _networkLayer;
    const Ref<ClientAnalytic> _analytic;
    const Ref<PlayerData> _playerData;
    const Ref<UISystem::WaitingWindowController> _waitingWindowController;

    Ref<Shared::Messages::Configs::AdPlacementsConfig> _adPlacementsConfig;
    Ref<Object> _session;    // from Start to Stop; what listens to the advertisements ends with it
    std::string _userId;
    std::vector<std::string> _rewardedAdsForPlatform, _rewardedAdPlacementsToLoad;    // units
    Request _rewarded{"RewardedAd"}, _interstitial{"Interstitial", "interstitial"};
    PlacementId _currentShowedPlacement = PlacementId::Undefined;    // of the rewarded one
};

/// One is ready, and the player may still watch one there.
bool CanWatchAd(const Services& services, AdIntegration::PlacementId placement);

}    // namespace Client
