#include "engine/bundles/asset_bundle.h"

#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/platform/hash.h"

namespace Engine {

struct BundledFile {
    FIELDS((Path, std::string), (Size, std::uint64_t), (Hash, std::string))
};
struct BundleContent : Record {
    FIELDS((Files, std::vector<BundledFile>))
};

AssetBundle::AssetBundle(std::string name, std::string data, const std::string& hash)
    : _name(std::move(name)), _data(std::make_shared<const std::string>(std::move(data))) {
    std::string_view rest = *_data;
    const std::size_t lineEnd = std::min(rest.find('\n'), rest.size());
    const auto content = FromJson<BundleContent>(rest.substr(0, lineEnd));
    rest.remove_prefix(std::min(lineEnd + 1, rest.size()));
    for (const BundledFile& file : content->Files) {
        _files[file.Path] = {rest.substr(0, file.Size), file.Hash};
        rest.remove_prefix(std::min<std::size_t>(file.Size, rest.size()));
    }
    _isWhole = hash.empty() || Md5(*_data) == hash;
    if (!_isWhole || hash.empty()) CheckFiles();
    AddContent(*this);
    _isLoaded = true;
}

/// One picture or sound may be wrong; numbers that the game goes by may not.
void AssetBundle::CheckFiles() {
    std::vector<std::string> damaged;
    for (const auto& [path, file] : _files)
        if (Md5(file.Bytes) != file.Hash) damaged.push_back(path);
    if (_isWhole && damaged.empty()) return;
    _isWhole = false;
    if (damaged.empty()) throw Error("it is damaged");
    if (damaged.size() > 1) throw Error(Join(damaged.size(), " of its files are damaged, ", damaged[0], " first"));
    if (!damaged[0].ends_with(".png") && !damaged[0].ends_with(".ogg")) throw Error(damaged[0] + " is damaged");
    LogError("resources", "the bundle ", _name, " is damaged: ", damaged[0], " is not as it should be");
}

void AssetBundle::Unload() {
    if (!std::exchange(_isLoaded, false)) return;
    RemoveContent(*this);
    for (const auto& [path, file] : _files) Catalogue::Forget(path);
}

std::vector<std::string> AssetBundle::GetAllAssetNames() const {
    std::vector<std::string> names;
    for (const auto& [path, file] : _files) names.push_back(path);
    return names;
}

std::optional<FileData> AssetBundle::Find(std::string_view path) const {
    const auto file = _files.find(path);
    return file == _files.end() ? std::nullopt : std::optional(FileData{_data, file->second.Bytes});
}

std::string AssetBundle::Pack(const Files& files) {
    BundleContent content;
    for (const auto& [path, data] : files) content.Files.push_back({path, data.size(), Md5(data)});
    std::string packed = ToJson(content) + "\n";
    for (const auto& [path, data] : files) packed += data;
    return packed;
}

}    // namespace Engine

using namespace Engine;
RECORDS((BundledFile), (BundleContent))
