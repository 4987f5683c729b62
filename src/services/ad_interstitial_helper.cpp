/*
 * Refuses each request for an interstitial and keeps nothing of the services.
 */
#include "services/ad_interstitial_helper.h"

#include "core_loop/services.h"

namespace Client {

AdInterstitialHelper::AdInterstitialHelper(const Ref<Services>&) {}
bool AdInterstitialHelper::TryShowInterstitial() { return false; }

}    // namespace Client
