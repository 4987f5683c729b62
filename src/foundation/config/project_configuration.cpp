#include "foundation/config/project_configuration.h"

#include <filesystem>

#include "engine/platform/files.h"
#include "engine/scene/data_asset.h"
#include "engine/scene/runtime.h"

namespace {

std::string LocalPath() { return Engine::PersistentFolder() + "/" + ProjectConfiguration::FILE_NAME_WITH_EXTENSION; }

Ref<ConfigurationData> LoadFromResources() {
    const auto text = Files::Read(Engine::ContentFolder() + "/" + ProjectConfiguration::FILE_NAME_WITH_EXTENSION);
    const Ref<ConfigurationData> data = text ? ConfigurationData::LoadFromText(*text) : nullptr;
    if (text && !data)
        Runtime::Current().GiveUp("content/config.xml cannot be read; the error before this one says why");
    return data ? data : Make<ConfigurationData>();
}

}    // namespace

ProjectConfiguration& ProjectConfiguration::Instance() { return Runtime::Current().Part<ProjectConfiguration>(); }

ProjectConfiguration::ProjectConfiguration() {
    std::error_code unreachable;    // then the game starts with its own file
    if (std::filesystem::exists(LocalPath(), unreachable)) StaticData = ConfigurationData::LoadData(LocalPath());
    if (!StaticData) StaticData = LoadFromResources();    // also when the local file is damaged
}

void ProjectConfiguration::SaveConfig() const { ConfigurationData::SaveData(LocalPath(), *StaticData); }

void ProjectConfiguration::ResaveLocalConfigFromResources() {
    Logger::Global().LogWarning("ResaveLocalConfigFromResources");
    StaticData = LoadFromResources();
    SaveConfig();
}
