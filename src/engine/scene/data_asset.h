#pragma once

#include "engine/core/json.h"
#include "engine/scene/catalogue.h"

namespace Engine {

/// The folder of pictures, sounds and tuning tables. Unless set it is the folder "content" in the working
/// directory, beside the program or above one of them.
const std::string& ContentFolder();
void SetContentFolder(std::string folder);
/// Content that came later. Its files count before those of the same name in the folders added earlier.
void AddContentFolder(std::string folder);

/// What was installed with the game, to be read only. Unless set it is the program's folder.
const std::string& PackageFolder();
void SetPackageFolder(std::string folder);

/// Where a file of the content lies: "Assets/Pictures/Pin.png" in "Pictures/Pin.png" of its folder.
std::string ContentPath(const std::string& path);

/// The text of the file that holds a data asset: "Assets/Data/Throw.asset" lies in "Data/Throw.json" of
/// the content folder. None when there is no such file.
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

using Engine::ContentPath;
using Engine::RegisterDataAsset;
