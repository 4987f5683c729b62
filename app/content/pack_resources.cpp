// pack_resources CONTENT PACKAGE: makes the game's package out of its content: bundles, archives and what tells of
// them.

#include <algorithm>
#include <filesystem>
#include <iostream>

#include "engine/core/json.h"
#include "engine/platform/files.h"
#include "engine/platform/hash.h"
#include "foundation/files/zipper.h"
#include "foundation/resources/resource_index.h"

namespace fs = std::filesystem;
using namespace AssetBundles;

namespace {

struct Source {
    const char* Name;
    const char* Folder;    // of the content
};
constexpr Source Bundles[] = {
    {"data", "AssetBundles/Data"}, {"textures", "AssetBundles/Textures"}, {"exportdata", "Data/ExportData"}};
constexpr Source Archives[] = {{"Replays", "Replays"}};

std::vector<fs::path> FilesBelow(const fs::path& folder) {
    std::vector<fs::path> files;
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file()) files.push_back(entry.path());
    std::ranges::sort(files);
    return files;
}

/// As the game asks for it: tables have an ending of their own.
std::string AssetPathOf(fs::path file) {
    if (file.extension() == ".json") file.replace_extension(".asset");
    return "Assets/" + file.generic_string();
}

class Package {
public:
    Package(fs::path content, fs::path target) : _content(std::move(content)), _target(std::move(target)) {
        fs::remove_all(_target);
    }

    void AddBundles() {
        const auto sizes = Make<BundleInfoIndex>();
        const auto mappings = Make<AssetBundleIndex>();
        for (const Source& bundle : Bundles) {
            const fs::path files = _target / "files";
            fs::create_directories((files / bundle.Folder).parent_path());
            fs::copy(_content / bundle.Folder, files / bundle.Folder, fs::copy_options::recursive);
            Pack(files, bundle.Name, ResourceFileType::AssetBundle, *_manifest.Bundles);
            fs::remove_all(files);
            sizes->Add({bundle.Name, (*_manifest.Bundles)[bundle.Name].Size});
            for (const fs::path& file : FilesBelow(_content / bundle.Folder))
                mappings->Add({AssetPathOf(file.lexically_relative(_content)), bundle.Name});
        }
        Write(Paths::InBundles(*Paths::GetPlatformName()), Engine::ToJson(_manifest));
        Publish(Paths::InBundles(Paths::BUNDLES_FILE_NAME), Engine::ToJson(*sizes));

        RuntimeAssetBundlesInfo info;
        BundleBall all{BundleBallIndex::FULL_GAME_BALL_NAME};
        for (const Source& bundle : Bundles) all.AssetBundles.push_back(bundle.Name);
        for (const Source& archive : Archives) all.Archives.push_back(archive.Name);
        info.BallsIndex.Balls = {all};
        info.Index.assetToAssetBundleIndex = mappings;
        info.Version = Engine::Md5(Engine::ToJson(_manifest)).substr(0, 8);
        Publish(Paths::InBundles(Paths::RUNTIME_INFO_FILE_NAME), Engine::ToJson(info));
    }

    void AddArchives() {
        for (const Source& archive : Archives) {
            const fs::path open = _target / Paths::InArchives(archive.Name);
            fs::create_directories(open.parent_path());
            fs::copy(_content / archive.Folder, open, fs::copy_options::recursive);
            Pack(open, archive.Name, ResourceFileType::Archive, *_archives.ArchivesIndex);
            for (const fs::path& file : FilesBelow(open))
                _archives.AllFiles.push_back(file.lexically_relative(open.parent_path()).generic_string());
        }
        Publish(Paths::InArchives(Paths::ARCHIVES_FILE_NAME), Engine::ToJson(_archives));
    }

    void AddStartupList() {
        StartupResourceFilesInfo shipped;
        shipped.bundles = _manifest.Bundles;
        shipped.archives = _archives.ArchivesIndex;
        Write(Paths::STARTUP_FILE_NAME, Engine::ToJson(shipped));
    }

private:
    void Pack(const fs::path& folder, const std::string& name, ResourceFileType type, ResourceFileInfoIndex& index) {
        const fs::path file = _target / Paths::Of(name, type);
        fs::create_directories(file.parent_path());
        Shared::Utilities::Zipper::Compress(folder.string(), file.string());
        index.Add({name, Engine::Md5(*Files::Read(file.string())), fs::file_size(file)});
    }
    void Write(const std::string& path, const std::string& text) const {
        Files::Write((_target / path).string(), text);
    }
    void Publish(const std::string& path, const std::string& text) const {
        Write(path, text);
        Write(path + ".hash", Engine::Md5(text));
    }

    const fs::path _content, _target;
    AssetBundleManifest _manifest;
    ArchivesInfo _archives;
};

}    // namespace

int main(int count, char** words) {
    if (count != 3) {
        std::cerr << "pack_resources CONTENT PACKAGE\n";
        return 2;
    }
    try {
        Package package(words[1], words[2]);
        package.AddBundles();
        package.AddArchives();
        package.AddStartupList();    // last: whoever finds it has a whole package
    } catch (const std::exception& error) {
        std::cerr << "The content cannot be packed: " << error.what() << "\n";
        return 1;
    }
    return 0;
}
