/*
 * Packs a config's JSON with the protocol serializer and writes it to the path that ConfigSystem
 * gives for its short type name.
 */
#pragma once

#include <fstream>
#include <sstream>
#include <string>

#include "engine/core/json.h"
#include "engine/platform/files.h"
#include "network/data/config_system.h"
#include "protocol/serializer/serializer.h"

/// Stores a config of the content folder on the device, as a login does.
template <class Config>
void StoreConfig() {
    const std::string& name = ShortTypeName<Config>();
    std::ifstream file(std::string(CONTENT_FOLDER) + "/configs/" + name + ".json");
    std::ostringstream json;
    json << file.rdbuf();
    // Typed as the base config, so Compress is called with the same static type whichever Config
    // is asked for.
    const Ref<Shared::Messages::Configs::BaseConfig> config = FromJson<Config>(json.str());
    const auto packed = Kesh::Pylk::Serializer::Serializer().Compress(config);
    Engine::Files::Write(Client::ConfigSystem::GetConfigPath(name), std::string(packed.begin(), packed.end()));
}
