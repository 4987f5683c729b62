#include "integrations/ad_interstitial_helper.h"

#include "common/services.h"
#include "integrations/ad_integration.h"
#include "player/player_data.h"

namespace Client {

AdInterstitialHelper::AdInterstitialHelper(const Ref<Services>& services)
    : _playerData(services->Player), _ads(services->Ads) {}

bool AdInterstitialHelper::TryShowInterstitial() {
    if (_playerData->AdsDisabled.Value() || !_ads || !_ads->IsInterstitialAvailable()) return false;
    _ads->InterstitialHidden.Attach(Bind<&AdInterstitialHelper::OnInterstitialHidden>(this));
    _ads->TryShowInterstitial();
    return true;
}

void AdInterstitialHelper::OnInterstitialHidden() {
    _ads->InterstitialHidden.Detach(Bind<&AdInterstitialHelper::OnInterstitialHidden>(this));
    OnInterstitialFlowEnded.Raise();
}

}    // namespace Client
