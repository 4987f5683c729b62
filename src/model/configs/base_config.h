#pragma once

#include <string>

#include "engine/core/describe.h"

namespace Shared::Messages::Configs {

ENUM(ConfigTarget, int32_t, Shared, ServerOnly, ClientOnly)

/// A game setting that the server delivers. The cache and every look-up name it by its type.
struct BaseConfig : Record {
    FIELDS((Hash, Text), (ConfigTarget, Configs::ConfigTarget))
    BaseConfig() { Hash = "test"; }

    std::string ToString() const;
    virtual bool Validate() const { return true; }
};

/// A config or template that can check itself against the other configs.
struct IValidableConfig {
    /// Owns one config of each kind and lends them out.
    struct IConfigProvider {
        template <class Config>
        Config& GetConfig() const {
            return static_cast<Config&>(FindConfig(typeid(Config)));
        }

    protected:
        virtual BaseConfig& FindConfig(const std::type_info& kind) const = 0;    // throws when it has none
        ~IConfigProvider() = default;
    };

    /// False with a text that says what is wrong; the text is empty otherwise.
    virtual bool IsValid(const IConfigProvider* configProvider, std::string& errorMessage) const = 0;

protected:
    ~IValidableConfig() = default;
};

/// A value with its place in a list.
template <class T>
struct OrderredValue : Record {
    FIELDS((Order, int32_t), (Value, T))
};

}    // namespace Shared::Messages::Configs
