/*
 * Shows one interstitial at a time and passes on its end: the handler is attached just before the
 * advertisement is asked for and detached on the first InterstitialHidden, so later ones started
 * elsewhere raise nothing here.
 */
#include "integrations/ad_interstitial_helper.h"

#include "integrations/ad_integration.h"
#include "player/player_data.h"

namespace Client {

AdInterstitialHelper::AdInterstitialHelper(const Ref<PlayerData>& player, const Ref<AdIntegration>& ads)
    : _playerData(player), _ads(ads) {}

bool AdInterstitialHelper::TryShowInterstitial() {
    if (_playerData->AdsDisabled.Value() || !_ads || !_ads->IsInterstitialAvailable()) return false;
    _ads->InterstitialHidden.Attach(Bind<&AdInterstitialHelper::OnInterstitialHidden>(this));
    _ads->TryShowInterstitial();
    return true;
}

// Detaching comes before the raise, so a listener that starts the next advertisement from here
// keeps its new attachment.
void AdInterstitialHelper::OnInterstitialHidden() {
    _ads->InterstitialHidden.Detach(Bind<&AdInterstitialHelper::OnInterstitialHidden>(this));
    OnInterstitialFlowEnded.Raise();
}

}    // namespace Client
