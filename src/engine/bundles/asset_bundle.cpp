#include "engine/bundles/asset_bundle.h"

#include <algorithm>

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
    if (!_isWhole || hash.empty()) LeaveOutDamaged();
    AddContent(*this);
    _isLoaded = true;
}

void AssetBundle::LeaveOutDamaged() {
    const std::size_t all = _files.size();
    std::string first;
    const std::size_t damaged = std::erase_if(_files, [&](const auto& file) {
        if (Md5(file.second.Bytes) == file.second.Hash) return false;
        if (first.empty()) first = file.first;
        return true;
    });
    if (_files.empty()) throw Error("nothing in it can be used");
    if (damaged > 0) _isWhole = false;
    if (!_isWhole)
        LogError("resources", "the bundle ", _name, " is damaged; of its ", all, " files ", damaged, " are left out ",
                 first);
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
