#pragma once

#include "foundation/config/configuration_data.h"
#include "player/analytic_data.h"

namespace Tutorial {
class TutorialModule;
}

namespace Client {

class ClientAnalyticHelper;
class FBIntegration;
class GameIntegrationManager;
class PlayerData;
namespace Network::Handler {
class NetworkLayer;
}

/// Sends what happens in the game to the product statistics, each event with what is known of the player, the
/// install and the device. No failure reaches the caller.
///     services->Analytics->TrackEvent("mm_chest_tap", {{"chest_template_id", chest->TemplateId}, {"slot", 2}});
class ClientAnalytic final : public Object {
public:
    ClientAnalytic(const Ref<PlayerData>& player, const Ref<Network::Handler::NetworkLayer>& network,
                   const Ref<FBIntegration>& social, const Ref<Tutorial::TutorialModule>& tutorial);

    /// Once the player has agreed to it. Events from before carry no install source.
    void Init(const Ref<GameIntegrationManager>& integrations);

    /// Callers keep off the keys that are added here.
    void TrackEvent(const std::string& eventName, AnalyticData data = {});
    void TrackEvent(const std::string& eventName, float eventValue);
    void TrackAdjustEvent(const std::string& name);    // for the services that count installs
    void TrackAdRevenue(double revenue, const std::string& currency);

    void SetIncreasedAmplitudeEventUploadPeriod();    // while a new player's first match runs
    void SetDefaultAmplitudeEventUploadPeriod();
    void SetUserID(const Text& playerId);
    void OnUserModeChanged(DebugMode mode);
    void OnApplicationPause(bool isPaused);

private:
    void AddInstallAndDevice(AnalyticData& data) const;

    const Ref<ClientAnalyticHelper> _helper;    // knows the player
    Ref<PlayerData> _playerData;
    Ref<FBIntegration> _social;
    Ref<Network::Handler::NetworkLayer> _networkLayer;
    Ref<GameIntegrationManager> _integrations;
    Ref<Logger> _logger;
};

}    // namespace Client
