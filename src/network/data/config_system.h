#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/core/type_name.h"
#include "model/configs/base_config.h"
#include "network/handlers/network_layer.h"

namespace Shared::Messages {
struct ConfigAnnounceResponse;
struct ConfigListResponse;
}    // namespace Shared::Messages

namespace Client {

/// Keeps a copy of every config that the server has delivered, one file each, and after each login
/// fetches only those that have changed. A config is loaded from its file at first use and held until
/// somebody unloads it.
class ConfigSystem final : public Object {
public:
    using BaseConfig = Shared::Messages::Configs::BaseConfig;

    /// What is known of one stored config.
    struct ConfigInfo : Record {
        FIELDS((Name, Text), (Hash, Text))
    };
    struct ConfigData : Record {
        FIELDS((Infos, List<Ref<ConfigInfo>>))
        ConfigData() { Infos = List<Ref<ConfigInfo>>::Empty(); }

        Ref<ConfigInfo> GetInfoForConfigName(const Text& configName) const;
    };

    ConfigSystem();

    /// Asks the server what has changed; OnConfigSystemInited follows. After every login. Until then nothing is paid.
    void Init(const Ref<Network::Handler::NetworkLayer>& network);
    bool MayBeOld() const { return _mayBeOld; }    // there was another login since

    template <class T>
    Ref<T> GetOrLoadTypedConfig() {
        for (const auto& [name, config] : _configMap)
            if (Ref<T> found = config.template As<T>()) return found;
        return GetOrLoadConfig<T>(ShortTypeName<T>());
    }
    template <class T>
    Ref<T> GetOrLoadConfig(const std::string& configName) {
        return GetOrLoad(configName).template As<T>();
    }
    void UnloadConfig(const std::string& configName) { _configMap.erase(configName); }
    void UnloadConfig(const Ref<BaseConfig>& config);
    void UnloadAllConfigs() { _configMap.clear(); }

    Event<> OnConfigSystemInited;                                // every announced config is here
    Event<> OnConfigsChanged;                                    // just before that, when the server had new ones
    bool HasUnwritten() const { return !_unwritten.empty(); }    // the disk has refused some, which stay in memory

    /// Asked for what no login has brought yet or the device has not kept whole. None at first.
    std::function<Ref<BaseConfig>(const std::string& configName)> Spare;

    static std::string GetConfigDirectoryPath();
    static std::string GetConfigPath(const std::string& configName);

private:
    void HandleConfigAnnounceResponce(const Ref<Shared::Messages::ConfigAnnounceResponse>& response);
    void HandleConfigListResponce(const Ref<Shared::Messages::ConfigListResponse>& response);
    void HandleLogin() { _mayBeOld = true; }
    void Finish();
    Ref<BaseConfig> GetOrLoad(const std::string& configName);
    Ref<BaseConfig> ReadStored(const std::string& configName);
    void Forget(const std::string& configName);
    void SaveIndex() const;

    Ref<ConfigData> _configData;
    Handle<Network::Handler::NetworkLayer> _networkLayer;
    std::map<std::string, Ref<BaseConfig>> _configMap;
    bool _mayBeOld = false;
    std::map<std::string, std::string> _unwritten;    // as files would hold them
};

/// The way to the configs from everywhere in the running game. Without a system the look-ups give none and say
/// so in the log.
class ConfigLocator {
public:
    static void ProvideConfig(Ref<ConfigSystem> configSystem);

    template <class T>
    static Ref<T> GetTypedConfig() {
        const Ref<ConfigSystem> system = System();
        const Ref<T> config = system ? system->GetOrLoadTypedConfig<T>() : nullptr;
        if (!config) ReportMissing(TypeName<T>());
        return config;
    }
    template <class T>
    static Ref<T> GetConfig(const std::string& configName) {
        const Ref<ConfigSystem> system = System();
        return system ? system->GetOrLoadConfig<T>(configName) : nullptr;
    }
    static void UnloadConfig(const std::string& configName);
    static void UnloadConfig(const Ref<ConfigSystem::BaseConfig>& config);

private:
    static Ref<ConfigSystem> System();
    static void ReportMissing(const std::string& type);
};

}    // namespace Client
