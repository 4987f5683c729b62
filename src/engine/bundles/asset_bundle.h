#pragma once

#include <map>
#include <utility>
#include <vector>

#include "engine/core/describe.h"
#include "engine/scene/catalogue.h"
#include "engine/scene/content.h"

namespace Engine {

/// Many files of the content in one, kept in memory. The first line tells what it holds, the files follow. As long as
/// it is loaded, whoever asks for content finds its files.
class AssetBundle final : public Object, private ContentSource {
public:
    using Files = std::vector<std::pair<std::string, std::string>>;    // by the paths that the game asks for

    /// Throws Error when the data is damaged, that is, differs from the published hash; but where no more than a
    /// picture or a sound has suffered, there is only a line in the log. Without a hash each file is looked at alone.
    AssetBundle(std::string name, std::string data, const std::string& hash);
    ~AssetBundle() override { Unload(); }

    const std::string& Name() const { return _name; }
    bool IsWhole() const { return _isWhole; }
    std::vector<std::string> GetAllAssetNames() const;
    bool Contains(std::string_view assetName) const { return _files.contains(assetName); }
    /// None when it holds no such asset.
    template <class T>
    Ref<T> LoadAsset(std::string_view assetName) const {
        return Contains(assetName) ? Catalogue::Load<T>(assetName) : nullptr;
    }
    /// Nobody finds its files any more, nor what was loaded from them. Who has a loaded asset keeps it.
    void Unload();

    static std::string Pack(const Files& files);

private:
    std::optional<FileData> Find(std::string_view path) const override;
    void CheckFiles();

    struct File {
        std::string_view Bytes;
        std::string Hash;
    };

    const std::string _name;
    const std::shared_ptr<const std::string> _data;
    std::map<std::string, File, std::less<>> _files;
    bool _isWhole = true, _isLoaded = false;
};

}    // namespace Engine

using Engine::AssetBundle;
