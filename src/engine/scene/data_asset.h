#pragma once

#include "engine/core/json.h"
#include "engine/scene/catalogue.h"
#include "engine/scene/content.h"

namespace Engine {

/// The text of the file that holds a data asset such as "Assets/Data/Throw.asset"; none when there is no such file.
std::optional<std::string> ReadDataAsset(const std::string& path);

/// Lets the catalogue load one type of data asset. Put it beside the code that loads it:
///     const RegisterDataAsset<ThrowTuning> Tuning;
template <class T>
struct RegisterDataAsset {
    RegisterDataAsset() {
        Catalogue::AddLoader<T>([](const std::string& path) -> Ref<T> {
            const std::optional<std::string> json = ReadDataAsset(path);
            try {
                return json ? FromJson<T>(*json) : nullptr;
            } catch (const std::exception& error) {
                throw Error(path + ": " + error.what());
            }
        });
    }
};

}    // namespace Engine

using Engine::RegisterDataAsset;
