#pragma once

#include "foundation/config/configuration_data.h"

/// The configuration that the running game works with. Loaded at first use: from the persistent
/// folder when there is a file, else from the game's own content.
class ProjectConfiguration : public Object {
public:
    static constexpr const char* FILE_NAME_WITH_EXTENSION = "config.xml";

    static ProjectConfiguration& Instance();

    ProjectConfiguration();

    Ref<ConfigurationData> StaticData;    // always there

    // These change while the game runs.
    DebugMode UserDebugMode = DebugMode::developer;
    bool UserDebugUIEnable = true;
    bool ReviewMode = false;    // the store is looking at this version

    void SaveConfig() const;
    void ResaveLocalConfigFromResources();
};
