#include "model/configs/config_set.h"

#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>

#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/core/type_name.h"
#include "model/configs/id_check.h"

namespace Shared::Messages::Configs {

namespace {

std::string ReadWhole(const std::filesystem::path& path) {
    std::ifstream file(path);
    std::ostringstream text;
    text << file.rdbuf();
    if (!file) throw Error("cannot read " + path.string());
    return std::move(text).str();
}

std::vector<const Engine::RecordTable*> ConfigKinds() {
    std::vector<const Engine::RecordTable*> kinds;
    for (const Engine::UnionTable::Case& known : Engine::TableOf<BaseConfig>().Union().Cases) {
        if (known.Key != 0) kinds.push_back(&known.Table());
    }
    return kinds;
}

}    // namespace

ConfigSet::ConfigSet(const std::string& folder) {
    std::map<std::string, std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().extension() == ".json") files[entry.path().stem()] = entry.path();    // not an editor's copy
    }

    for (const Engine::RecordTable* kind : ConfigKinds()) {
        const auto config = Ref<BaseConfig>::Adopt(kind->Make());
        if (const auto file = files.extract(ShortTypeName(*kind->Type))) {
            try {
                Engine::ReadJson(ReadWhole(file.mapped()), *kind, config.Raw(), Engine::UnknownKeys::Refuse);
            } catch (const std::exception& error) {
                throw Error(Join(file.mapped().string(), ": ", error.what()));
            }
        }
        _configs.push_back(config);
    }
    if (!files.empty()) throw Error(files.begin()->second.string() + " bears the name of no config");
}

BaseConfig& ConfigSet::FindConfig(const std::type_info& kind) const {
    for (const auto& config : _configs) {
        if (typeid(*config) == kind) return *config;
    }
    throw std::logic_error(TypeName(kind) + " is no kind of config");
}

std::vector<std::string> ConfigSet::Faults() const {
    std::vector<std::string> faults = FindMissingIds(*this);
    for (const auto& config : _configs) {
        const std::string& name = ShortTypeName(typeid(*config));
        try {
            const auto* checked = dynamic_cast<const IValidableConfig*>(config.Get());
            std::string message;
            if (checked && !checked->IsValid(this, message)) faults.push_back(name + ": " + message);
            if (!config->Validate()) faults.push_back(name + " is not valid");
        } catch (const std::exception& error) {
            faults.push_back(name + ": " + error.what());
        }
    }
    return faults;
}

}    // namespace Shared::Messages::Configs
