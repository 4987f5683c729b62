#include "network/data/config_system.h"

#include <filesystem>
#include <optional>

#include "engine/platform/files.h"
#include "engine/render/in_parallel.h"
#include "engine/scene/runtime.h"
#include "foundation/logging/logger.h"
#include "model/configs/find.h"
#include "protocol/messages/config_delivery.h"

using namespace Shared::Messages;

namespace Client {
namespace {

const std::string IndexName = "ConfigData";

const ISerializer& Serializer() { return *Network::Handler::NetworkLayer::SerializerInstance(); }

std::span<const std::uint8_t> BytesOf(const std::string& data) {
    return {reinterpret_cast<const std::uint8_t*>(data.data()), data.size()};
}
template <class Container>
std::string_view TextOf(const Container& bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

/// Nobody is kept waiting for configs that do not come: those of the device are used.
void LogRefusal(const BaseMessage& response) {
    if (response.Error)
        LogError("configs", "the server gives no configs, the old ones stay: ", response.Error->Message);
}

/// The server's names become file names, so they must be nothing else; and the index is no config.
bool IsConfigName(const std::string& name) {
    return !name.empty() && name != "." && name != ".." && name != IndexName &&
           name.find_first_of(std::string_view("/\\\0", 3)) == std::string::npos;
}

}    // namespace

Ref<ConfigSystem::ConfigInfo> ConfigSystem::ConfigData::GetInfoForConfigName(const Text& configName) const {
    return Configs::FindRow(Infos, &ConfigInfo::Name, configName);
}

std::string ConfigSystem::GetConfigDirectoryPath() { return Engine::PersistentFolder() + "/LocalConfig"; }
std::string ConfigSystem::GetConfigPath(const std::string& configName) {
    return GetConfigDirectoryPath() + "/" + configName + ".bytes";
}

ConfigSystem::ConfigSystem() : _configData(Make<ConfigData>()) {
    try {
        const auto stored = Files::Read(GetConfigPath(IndexName));
        if (!stored) return;
        const auto index = Serializer().Decompress<ConfigData>(BytesOf(*stored));
        if (index && index->Infos.Has()) _configData = index;
    } catch (const std::exception& error) {
        LogWarning("configs", "the index of the stored configs cannot be read, all are fetched again: ", error.what());
    }
}

void ConfigSystem::Init(const Ref<Network::Handler::NetworkLayer>& network) {
    const auto onAnnounce = Bind<&ConfigSystem::HandleConfigAnnounceResponce>(this);
    const auto onList = Bind<&ConfigSystem::HandleConfigListResponce>(this);
    if (_networkLayer) {
        _networkLayer->UnRegisterHandler(onAnnounce);
        _networkLayer->UnRegisterHandler(onList);
    }
    if (_networkLayer != network) network->OnLogin.Attach(Bind<&ConfigSystem::HandleLogin>(this));
    _networkLayer = network;
    _networkLayer->RegisterHandler(onAnnounce);
    _networkLayer->RegisterHandler(onList);
    _networkLayer->HoldQuestions(true);
    _mayBeOld = false;
    _networkLayer->Send(Make<ConfigAnnounceRequest>());
}

void ConfigSystem::HandleConfigAnnounceResponce(const Ref<ConfigAnnounceResponse>& response) {
    LogRefusal(*response);
    std::error_code unreachable;
    auto request = Make<ConfigListRequest>();
    request->ConfigNames = List<Text>::Empty();
    for (const Ref<ConfigAnnounceEntity>& announced : response->Configs.OrEmpty()) {
        const Ref<ConfigInfo> known = _configData->GetInfoForConfigName(announced->ConfigName);
        const bool isCurrent = known && known->Hash == announced->Hash &&
                               std::filesystem::exists(GetConfigPath(announced->ConfigName.OrEmpty()), unreachable);
        if (!isCurrent) request->ConfigNames.Add(announced->ConfigName);
    }
    if (request->ConfigNames.IsBlank()) return Finish();
    _networkLayer->Send(request);
}

void ConfigSystem::Finish() {
    _networkLayer->HoldQuestions(false);
    OnConfigSystemInited.Raise();
}

void ConfigSystem::HandleConfigListResponce(const Ref<ConfigListResponse>& response) {
    LogRefusal(*response);
    std::vector<ConfigListEntity*> received;
    for (const Ref<ConfigListEntity>& config : response->Configs.OrEmpty()) {
        if (IsConfigName(config->ConfigName.OrEmpty()))
            received.push_back(config.Get());
        else
            LogWarning("configs", "a config whose name is no file name was left out");
    }

    std::vector<std::optional<std::string>> failures(
        received.size());    // each file waits for the disk; several wait together
    Engine::InParallel(int(received.size()), Engine::AllHands, [&](int i) {
        try {
            Files::Write(GetConfigPath(*received[i]->ConfigName), TextOf(received[i]->ConfigData.OrEmpty()));
        } catch (const std::exception& error) {
            failures[i] = error.what();
        }
    });
    for (std::size_t i = 0; i < received.size(); ++i) {
        UnloadConfig(*received[i]->ConfigName);    // the next look-up reads the new one
        _unwritten.erase(*received[i]->ConfigName);
        if (failures[i]) {    // the old hash stays, so that the next login fetches it again
            _unwritten.emplace(*received[i]->ConfigName, TextOf(received[i]->ConfigData.OrEmpty()));
            Logger::Global().LogError("Ex\u0441eption during config save: Exception:{0}", *failures[i]);
            continue;
        }
        Ref<ConfigInfo> info = _configData->GetInfoForConfigName(received[i]->ConfigName);
        if (!info) {
            info = Make<ConfigInfo>();
            info->Name = received[i]->ConfigName;
            _configData->Infos.Add(info);
        }
        info->Hash = received[i]->Hash;
    }
    SaveIndex();
    if (!received.empty()) OnConfigsChanged.Raise();
    Finish();
}

Ref<ConfigSystem::BaseConfig> ConfigSystem::GetOrLoad(const std::string& configName) {
    const auto held = _configMap.find(configName);
    if (held != _configMap.end()) return held->second;
    if (!IsConfigName(configName)) return nullptr;
    if (const Ref<BaseConfig> config = ReadStored(configName)) return _configMap[configName] = config;
    return Spare ? Spare(configName) : nullptr;
}

Ref<ConfigSystem::BaseConfig> ConfigSystem::ReadStored(const std::string& configName) {
    try {
        const auto unwritten = _unwritten.find(configName);
        const auto stored =
            unwritten == _unwritten.end() ? Files::Read(GetConfigPath(configName)) : std::optional(unwritten->second);
        if (!stored) return nullptr;
        const Ref<BaseConfig> config = Serializer().Decompress<BaseConfig>(BytesOf(*stored));
        if (!config || ShortTypeName(typeid(*config)) != configName) throw Error("it is of another kind");
        return config;
    } catch (const std::exception& error) {
        LogError("configs", configName, " cannot be read and is fetched at the next login: ", error.what());
        Forget(configName);
        return nullptr;
    }
}

void ConfigSystem::Forget(const std::string& configName) {
    std::error_code ignored;
    std::filesystem::remove(GetConfigPath(configName), ignored);
    std::erase_if(_configData->Infos.Items(), [&](const Ref<ConfigInfo>& info) { return info->Name == configName; });
    SaveIndex();
}

void ConfigSystem::SaveIndex() const {
    try {
        Files::Write(GetConfigPath(IndexName), TextOf(Serializer().Compress(_configData)));
    } catch (const std::exception& error) {
        LogWarning("configs", "the index of the stored configs was not written: ", error.what());
    }
}

void ConfigSystem::UnloadConfig(const Ref<BaseConfig>& config) {
    const auto held =
        std::find_if(_configMap.begin(), _configMap.end(), [&](const auto& entry) { return entry.second == config; });
    if (config && held != _configMap.end()) _configMap.erase(held);
}

// ---- ConfigLocator ----

namespace {

/// Of the running game, and gone with it.
struct Provided : Object {
    Ref<ConfigSystem> System;
};
Ref<ConfigSystem>& ProvidedSystem() { return Runtime::Current().Part<Provided>().System; }

}    // namespace

void ConfigLocator::ProvideConfig(Ref<ConfigSystem> configSystem) { ProvidedSystem() = std::move(configSystem); }

Ref<ConfigSystem> ConfigLocator::System() {
    const Ref<ConfigSystem> system = ProvidedSystem();
    if (!system) Logger::Global().LogError("Config system is not provided!");
    return system;
}
void ConfigLocator::ReportMissing(const std::string& type) {
    Logger::Global().LogError("Coud not find config with type {0}!", type);
}

void ConfigLocator::UnloadConfig(const std::string& configName) {
    if (const auto system = System()) system->UnloadConfig(configName);
}
void ConfigLocator::UnloadConfig(const Ref<ConfigSystem::BaseConfig>& config) {
    if (const auto system = System()) system->UnloadConfig(config);
}

}    // namespace Client

using namespace Client;
RECORDS((ConfigSystem::ConfigInfo), (ConfigSystem::ConfigData))
