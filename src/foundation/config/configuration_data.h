#pragma once

#include <map>
#include <string>

#include "engine/core/describe.h"
#include "foundation/logging/logger.h"
#include "match_rules/records/match_meta_data.h"

ENUM(DebugMode, std::int32_t, user = 1, developer = 2)

/// What the build settles before anything else runs: one XML element, an attribute for each value.
/// Keys and most addresses are absent unless the file names them.
struct ConfigurationData : Record {
    FIELDS((DebugMode, ::DebugMode), (DebugUIEnable, bool), (DefaultLoggingLevel, Logger::LoggingLevel),
           (DefaultStackTraceLevel, Logger::StackTraceLevel), (ServerAdress, Text),
           (UseVersiontoURLAddress, bool),    // ask the server directory first
           (VersionToURLAdress, Text),        // the server directory
           (Version, Text), (ControlType, Shared::Messages::Models::ControlType), (DruskIosAppID, Text),
           (DruskIosKey, Text), (DruskIosSecret, Text), (DruskAndroidAppID, Text), (DruskAndroidKey, Text),
           (DruskAndroidSecret, Text), (AppsFlayerIOSKey, Text), (AppsFlayerAndroidKey, Text), (AdjustDevMode, bool),
           (AdjustIOSKey, Text), (AdjustAndroidKey, Text), (IosAppID, Text), (AppmetricaKey, Text),
           (AnalyticsKey, Text), (AdsKey, Text), (ReplayBucket, Text), (ReplayRegion, Text),
           (ReplayStorageDomain, Text),                       // where recorded matches are sent
           (CloudReporterAdress, Text),                       // takes error lines
           (IsTutorialOn, bool), (LogUploadAddress, Text),    // takes whole log files
           (SupportMail, Text), (GeolocationAddress, Text), (GeolocationKey, Text),
           (CountryAddress, Text),    // tells the consent window where the player is
           (TermsPage, Text), (PrivacyPage, Text), (FacebookPage, Text), (InstagramPage, Text), (RedditPage, Text),
           (GiphyPage, Text), (StorePage, Text))    // {0}: the application's identifier
    static constexpr Engine::OtherKey OtherKey{"VersionToURLAdress", "VersiontoURLAddress"};

    ConfigurationData();

    /// None when the file or text cannot be read, which is logged.
    static Ref<ConfigurationData> LoadData(const std::string& pathWithFileName);
    static Ref<ConfigurationData> LoadFromText(const std::string& text);
    /// False when the disk refuses, which is logged; the old file stays.
    static bool SaveData(const std::string& path, const ConfigurationData& data);

    static std::map<std::string, std::string> ToDictionary(const ConfigurationData& data);
    static void ApplyDictionary(const std::map<std::string, std::string>& values, ConfigurationData& data);
};
