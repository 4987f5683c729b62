#pragma once

#include <string>
#include <vector>

#include "model/configs/base_config.h"

namespace Shared::Messages::Configs {

/// One config of every kind, as a game server delivers them.
class ConfigSet : public IValidableConfig::IConfigProvider {
public:
    /// Reads a folder of JSON files, each named after the kind that it fills: "RoomsConfig.json". Kinds
    /// without a file are as new. Throws Error, naming the file, when one is wrong.
    explicit ConfigSet(const std::string& folder);

    const std::vector<Ref<BaseConfig>>& All() const { return _configs; }

    /// What is wrong with the set, a line each: what the configs' own checks say, and every id that one
    /// config names but none defines. Empty when all is well.
    std::vector<std::string> Faults() const;

protected:
    BaseConfig& FindConfig(const std::type_info& kind) const override;

private:
    std::vector<Ref<BaseConfig>> _configs;
};

}    // namespace Shared::Messages::Configs
