/*
 * Accepts each analytics call and drops it: nothing is stored or passed on, and the constructor
 * keeps nothing of the services. Calls may therefore come in any order, before `Init` or after it,
 * with the same result.
 */
#include "services/client_analytic.h"

#include "core_loop/services.h"

namespace Client {

ClientAnalytic::ClientAnalytic(const Ref<Services>&) {}
void ClientAnalytic::Init(const Ref<GameIntegrationManager>&) {}
void ClientAnalytic::TrackEvent(const std::string&, AnalyticData) {}
void ClientAnalytic::TrackEvent(const std::string&, float) {}
void ClientAnalytic::TrackAdjustEvent(const std::string&) {}
void ClientAnalytic::TrackAdRevenue(double, const std::string&) {}
void ClientAnalytic::SetIncreasedAmplitudeEventUploadPeriod() {}
void ClientAnalytic::SetDefaultAmplitudeEventUploadPeriod() {}
void ClientAnalytic::SetUserID(const Text&) {}
void ClientAnalytic::OnUserModeChanged(DebugMode) {}
void ClientAnalytic::OnApplicationPause(bool) {}

}    // namespace Client
