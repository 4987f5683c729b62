#pragma once

#include <string>

#include "engine/core/event.h"
#include "model/economy/placement_templates.h"

namespace Shared::Messages::Entities {
struct BaseEntity;
}

namespace Client {

struct Services;

/// Advertisements. A rewarded one is offered where its placement is ready; what it gives comes from the server
/// alone. Whoever has asked hears of exactly one end: the reward, that it was closed, or that it failed.
class AdIntegration final : public Object {
public:
    using PlacementId = Shared::Messages::Placements::Configs::PlacementId;

    explicit AdIntegration(const Ref<Services>& services);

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
    Event<PlacementId> AdRewardForPlacementFailed;                         // could not be loaded or shown
    Event<PlacementId> AdRewardForPlacementHidden;                         // closed, watched to its end or not
    Event<const std::string&> AdRewardForPlacementReceivedClientAnswer;    // the unit that was watched to its end
    Event<> InterstitialLoaded, InterstitialLoadFailed, InterstitialHidden;
};

}    // namespace Client
