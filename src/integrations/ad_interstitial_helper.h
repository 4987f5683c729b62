#pragma once

#include "engine/core/event.h"

namespace Client {

class AdIntegration;
class PlayerData;

/// The advertisement after a won match.
class AdInterstitialHelper final : public Object {
public:
    AdInterstitialHelper(const Ref<PlayerData>& player, const Ref<AdIntegration>& ads);

    /// False: none is shown, and OnInterstitialFlowEnded does not follow.
    bool TryShowInterstitial();
    Event<> OnInterstitialFlowEnded;

private:
    void OnInterstitialHidden();

    Ref<PlayerData> _playerData;
    Ref<AdIntegration> _ads;
};

}    // namespace Client
