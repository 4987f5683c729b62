#include "services/ad_integration.h"

#include "core_loop/services.h"

namespace Client {

AdIntegration::AdIntegration(const Ref<Services>&) {}
void AdIntegration::Start(const std::string&) {}
void AdIntegration::Stop() {}
bool AdIntegration::IsRewardAvalible(PlacementId) const { return false; }
bool AdIntegration::TryShowRewardedVideo(PlacementId) { return false; }
bool AdIntegration::IsInterstitialAvailable() const { return false; }
bool AdIntegration::TryShowInterstitial() { return false; }
void AdIntegration::ShowDebugger() {}

}    // namespace Client
