/*
 * Ends the policy check at once: `StartInitProcess` raises its event within the call, so a handler
 * has to be attached before it. Of the settings only the CCPA answer is kept.
 */
#include "services/game_integration_manager.h"

namespace Client {

GameIntegrationManager::GameIntegrationManager() {}
void GameIntegrationManager::StartInitProcess() { OnEndCheckingPolicy.Raise(); }
void GameIntegrationManager::Start() {}
void GameIntegrationManager::SetCCPAAllowed(bool isAllowed) { _isCCPAAllowed = isAllowed; }
bool GameIntegrationManager::IsPersonalAdAllowed() { return false; }
void GameIntegrationManager::SetPersonalAdAllowed(bool) {}
void GameIntegrationManager::TrackAdjustEvent(const std::string&) {}
void GameIntegrationManager::TrackAdRevenue(double, const std::string&) {}

}    // namespace Client
