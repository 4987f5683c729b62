/*
 * Completes each event with common values and hands it to two receivers, the integrations and the
 * product statistics. TrackEvent lets the helper add what is known of the player, then adds
 * install and device, then sends. The steps share one data object and each group runs in a Try of
 * its own, so after an error the next group goes on with whatever has been added by then. The
 * integrations come with Init, while the log and the helper are there from construction.
 */
#include "integrations/client_analytic.h"

#include "engine/core/device_facts.h"
#include "foundation/config/project_configuration.h"
#include "foundation/quality/quality_manager.h"
#include "foundation/util/ui_utils.h"
#include "integrations/client_analytic_helper.h"
#include "integrations/fb_integration.h"
#include "integrations/game_integration_manager.h"
#include "integrations/providers/attempt.h"
#include "integrations/providers/providers.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"

namespace Client {

using Providers::Try;

namespace {

constexpr int DefaultUploadSeconds = 30;
constexpr int IncreasedUploadSeconds = 5;

// Looked up on every call and not kept, so events go to whichever set of providers is current.
Providers::IProductAnalytics& Service() { return *Providers::Set::Current().Analytics; }

std::string Describe(const std::string& eventName, const AnalyticData& data) {
    std::string text = "Send event: " + eventName + "\n";
    for (const auto& [key, value] : data) text += " • [" + key + " : " + value.ToString() + "]\n";
    return text;
}

}    // namespace

ClientAnalytic::ClientAnalytic(const Ref<PlayerData>& player, const Ref<Network::Handler::NetworkLayer>& network,
                               const Ref<FBIntegration>& social, const Ref<Tutorial::TutorialModule>& tutorial)
    : _helper(Make<ClientAnalyticHelper>(player, tutorial)),
      _playerData(player),
      _social(social),
      _networkLayer(network),
      _logger(Logger::CreateLocalLogger(this)) {
    // Sets the log levels for the mode the game starts in; later changes have to be passed to
    // OnUserModeChanged from outside.
    OnUserModeChanged(ProjectConfiguration::Instance().UserDebugMode);
}

// The service is started before the player ID is bound, so that SetUserID comes after Initialize.
void ClientAnalytic::Init(const Ref<GameIntegrationManager>& integrations) {
    _integrations = integrations;
    Try("the statistics did not start",
        [] { Service().Initialize(ProjectConfiguration::Instance().StaticData->AnalyticsKey.OrEmpty()); });
    if (_playerData) _playerData->PlayerId.Bind(Bind<&ClientAnalytic::SetUserID>(this));
}

void ClientAnalytic::TrackEvent(const std::string& eventName, AnalyticData data) {
    Try("Analytic helper cant fill data for event: " + eventName, [&] { _helper->FillBaseAnalyticParams(data); });
    // Filling and sending share this Try: if a value cannot be read, the integrations do not get
    // the event, but the statistics below still do, with the values added so far.
    Try("_druskIntegration can not log event " + eventName, [&] {
        AddInstallAndDevice(data);
        // Replaced in the shared data, so the statistics further down also receive "non" where a
        // value was none.
        for (auto& [key, value] : data.Edit())
            if (value.IsNone()) value = "non";
        _integrations->TrackEvent(eventName, data);
    });
    Try("the statistics did not take the event " + eventName, [&] { Service().LogEvent(eventName, data); });
    // The text is put together only when it will be logged, since that means walking through all
    // the values.
    if (_logger->CanLog(Logger::LoggingLevel::Info)) _logger->Log(Describe(eventName, data));
}

// A single number travels under the key "data": a value of 2.5 is sent as data = 2.5 next to the
// common values.
void ClientAnalytic::TrackEvent(const std::string& eventName, float eventValue) {
    TrackEvent(eventName, {{"data", eventValue}});
}

// Reads the integrations first. If that throws, none of the device values below are added either.
void ClientAnalytic::AddInstallAndDevice(AnalyticData& data) const {
    const Quality::QualityManager& quality = Quality::QualityManagerSource::Instance();
    data.Add("source", _integrations->InstallSource());
    data.Add("adset", _integrations->AdSet());
    data.Add("cur_quality", UIUtils::GetLowerString(EnumName(quality.Quality())));
    data.Add("graphic", Device().GraphicsName);
    data.Add("avg_fps", quality.GetAvgFPS());
    data.Add("fb_linked", _social->IsLoggedIn());
    data.Add("avg_responce_time", _networkLayer->AverageResponseTime());
}

void ClientAnalytic::TrackAdjustEvent(const std::string& name) {
    Try("the attribution service did not take the event " + name, [&] { _integrations->TrackAdjustEvent(name); });
}

void ClientAnalytic::TrackAdRevenue(double revenue, const std::string& currency) {
    Try("TrackAdRevenue log event error", [&] { _integrations->TrackAdRevenue(revenue, currency); });
}

// Uploads are set to every 5 seconds instead of 30. Nothing here switches back by itself; that
// takes a call of SetDefaultAmplitudeEventUploadPeriod.
void ClientAnalytic::SetIncreasedAmplitudeEventUploadPeriod() {
    Try("the statistics did not take the increased upload period",
        [] { Service().SetUploadPeriod(IncreasedUploadSeconds); });
}

void ClientAnalytic::SetDefaultAmplitudeEventUploadPeriod() {
    Try("the statistics did not take the default upload period",
        [] { Service().SetUploadPeriod(DefaultUploadSeconds); });
}

void ClientAnalytic::SetUserID(const Text& playerId) {
    Try("the statistics did not take the player", [&] { Service().SetUserId(playerId); });
}

// Only DebugMode::user is quiet and keeps to errors; every other mode logs everything, stack
// traces included.
void ClientAnalytic::OnUserModeChanged(DebugMode mode) {
    const bool isQuiet = mode == DebugMode::user;
    _logger->UpdateLoggingLevel(isQuiet ? Logger::LoggingLevel::Error : Logger::LoggingLevel::All);
    _logger->UpdateStackTraceLevel(isQuiet ? Logger::StackTraceLevel::Error : Logger::StackTraceLevel::All);
}

void ClientAnalytic::OnApplicationPause(bool isPaused) {
    _logger->Log(isPaused ? "ClientAnalytic: OnApplicationPause" : "ClientAnalytic: OnApplicationResume");
}

}    // namespace Client
