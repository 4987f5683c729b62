#pragma once

#include "engine/core/json.h"
#include "engine/scene/catalogue.h"
#include "engine/scene/content.h"

namespace Engine {

/// The text of the file that holds a data asset such as "Assets/Data/Throw.asset"; none when there is no such file.
std::optional<std::string> ReadDataAsset(const std::string& path);

/// Whose fault it is when a data asset cannot be read. The game cannot go on without one of its own, and whoever edits
/// them is told the file and the line. What a server sends is the loader's business.
enum class AssetOrigin { Content, Server };
[[noreturn]] void RefuseDataAsset(const std::string& path, AssetOrigin origin, const std::exception& error);

/// Lets the catalogue load one type of data asset. Put it beside the code that loads it:
///     const RegisterDataAsset<ThrowTuning> Tuning;
template <class T>
struct RegisterDataAsset {
    explicit RegisterDataAsset(AssetOrigin origin = AssetOrigin::Content) {
        Catalogue::AddLoader<T>([origin](const std::string& path) -> Ref<T> {
            const std::optional<std::string> json = ReadDataAsset(path);
            try {
                return json ? FromJson<T>(*json) : nullptr;
            } catch (const std::exception& error) {
                RefuseDataAsset(path, origin, error);
            }
        });
    }
};

}    // namespace Engine

using Engine::RegisterDataAsset;
