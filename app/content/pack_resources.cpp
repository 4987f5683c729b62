// pack_resources CONTENT FOLDER: makes what lies beside the installed game out of its content: its settings, and the
// package with bundles, archives and what tells of them.

#include <algorithm>
#include <filesystem>
#include <iostream>
#include <set>

#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/platform/files.h"
#include "engine/platform/hash.h"
#include "engine/render/sprite_atlas.h"
#include "foundation/files/file_utilities.h"
#include "foundation/files/zipper.h"
#include "foundation/resources/asset_bundles_owner.h"

namespace fs = std::filesystem;
using namespace AssetBundles;

namespace {

struct Source {
    const char* Name;
    const char* Folder;    // of the content
};
constexpr Source Bundles[] = {{"data", "AssetBundles/Data"},
                              {"textures", "AssetBundles/Textures"},
                              {"exportdata", "Data/ExportData"},
                              {"hall", "hall"},
                              {"sounds", "sounds"}};
constexpr Source Archives[] = {{"Replays", "Replays"}};
constexpr const char* Atlases = "AssetBundles/Atlases";
constexpr const char* OfTheServer[] = {"configs", "server"};

std::string ReadWhole(const fs::path& file) { return Files::Read(file.string()).value(); }

/// Writes only what has changed, and in the end takes away what is no longer part of it.
class Package {
public:
    Package(fs::path content, fs::path target) : _content(std::move(content)), _target(std::move(target)) {}

    /// A new folder must not be forgotten: the game would find it until it is installed.
    void CheckFolders() const {
        std::vector<std::string> known{Atlases};
        for (const Source& source : Bundles) known.push_back(source.Folder);
        for (const Source& source : Archives) known.push_back(source.Folder);
        known.insert(known.end(), std::begin(OfTheServer), std::end(OfTheServer));
        for (const std::string& file : FileUtilities::GetAllFilesBelow(_content.string())) {
            const std::string name = fs::path(file).lexically_relative(_content).generic_string();
            const auto holds = [&](const std::string& folder) { return name.starts_with(folder + "/"); };
            if (name.find('/') != name.npos && std::ranges::none_of(known, holds))
                throw Error(name + " is in no bundle; name its folder in pack_resources.cpp");
        }
    }

    void AddSettings() {
        for (const auto& entry : fs::directory_iterator(_content))
            if (entry.is_regular_file() && entry.path().extension() != ".md")
                Write("settings" / entry.path().filename(), ReadWhole(entry));
    }

    /// The single pictures of an atlas give way to a note of where they have gone.
    void AddAtlases() {
        AssetBundle::Files files;
        for (const std::string& list : FileUtilities::GetAllFilesBelow((_content / Atlases).string())) {
            const std::string name = fs::path(list).stem().string(), path = Join("Assets/", Atlases, "/", name);
            const auto atlas = FromJson<SpriteAtlas>(ReadWhole(list));
            atlas->Picture = path + ".png";
            files.emplace_back(atlas->Picture, PngOf(*Arrange(*atlas)));
            files.emplace_back(path + ".spriteatlas", ToJson(*atlas));
            for (const Engine::AtlasPlace& place : atlas->Places) _notes[place.Path] = SpriteAtlas::Note(name);
        }
        AddBundle("atlases", files);
    }

    void AddBundles() {
        for (const Source& bundle : Bundles) {
            AssetBundle::Files files;
            for (const std::string& file : FileUtilities::GetAllFilesBelow((_content / bundle.Folder).string())) {
                const std::string path = Engine::AssetPathOf(fs::path(file).lexically_relative(_content).string());
                const auto note = _notes.find(path);
                files.emplace_back(path, note == _notes.end() ? ReadWhole(file) : note->second);
            }
            AddBundle(bundle.Name, files);
        }
        const std::string platform = *Paths::GetPlatformName(), manifest = ToJson(_manifest);
        Write(Paths::AssetBundlesOutputPath() / fs::path(platform),
              AssetBundle::Pack({{AssetBundleManifest::ASSET_NAME, manifest}}));
        Publish(Paths::AssetBundlesOutputPath() / fs::path(BundleInfo::FILE_NAME), ToJson(*_sizes));

        for (const Source& archive : Archives) _all.Archives.push_back(archive.Name);
        RuntimeAssetBundlesInfo info;
        info.BallsIndex.Balls = {_all};
        info.Index.assetToAssetBundleIndex = _mappings;
        info.Version = Engine::Md5(manifest).substr(0, 8);
        Publish(Paths::AssetBundlesOutputPath() / fs::path(RuntimeAssetBundlesInfo::FILE_NAME), ToJson(info));
    }

    /// The game reads the open files; as a whole an archive is for a server of content.
    void AddArchives() {
        ArchivesInfo info;
        for (const Source& archive : Archives) {
            const fs::path root = _content / archive.Folder,
                           folder = Paths::ArchivesOutputPath() / fs::path(archive.Name);
            for (const std::string& file : FileUtilities::GetAllFilesBelow(root.string())) {
                const fs::path name = fs::path(file).lexically_relative(root);
                Write(folder / name, ReadWhole(file));
                info.AllFiles.push_back((archive.Name / name).generic_string());
            }
            const fs::path whole = folder.string() + ".zip";
            Shared::Utilities::Zipper::Compress(root.string(), (_target / whole).string());
            _written.insert(_target / whole);
            info.ArchivesIndex->Add(
                {archive.Name, Engine::Md5(ReadWhole(_target / whole)), fs::file_size(_target / whole)});
            _shipped.archives->Add({archive.Name, (*info.ArchivesIndex)[archive.Name].Hash});
        }
        Publish(Paths::ArchivesOutputPath() / fs::path(ArchivesInfo::ARCHIVES_FILE_NAME), ToJson(info));
    }

    void Finish() {
        const fs::path list = _target / Paths::RESOURCES_BUILD_PATH / StartupResourceFilesInfo::FILE_NAME;
        _shipped.Save(list.string());
        _written.insert(list);
        for (const char* folder : {"settings", Paths::RESOURCES_BUILD_PATH})
            for (const std::string& file : FileUtilities::GetAllFilesBelow((_target / folder).string()))
                if (!_written.contains(file)) fs::remove(file);
    }

private:
    /// Rows of pictures, the highest first. The gaps keep neighbours apart where the atlas is drawn small.
    Ref<Picture> Arrange(SpriteAtlas& atlas) const {
        constexpr int Width = 1104, Gap = 16;
        std::map<std::string, Ref<Picture>> pictures;
        for (Engine::AtlasPlace& place : atlas.Places) {
            const Ref<Picture>& picture = pictures[place.Path] = Engine::ReadPicture(ContentPath(place.Path));
            if (!picture) throw Error(place.Path + " is to lie on an atlas, and is missing");
            place.Width = picture->Width;
            place.Height = picture->Height;
        }
        std::ranges::stable_sort(atlas.Places, std::greater{}, &Engine::AtlasPlace::Height);

        int x = Gap, y = Gap, bottom = Gap;
        for (Engine::AtlasPlace& place : atlas.Places) {
            if (x + place.Width + Gap > Width) x = Gap, y = bottom;
            place.X = x, place.Y = y;
            x += place.Width + Gap;
            bottom = std::max(bottom, y + place.Height + Gap);
        }
        const auto whole = Make<Picture>(atlas.Picture, Width, bottom);
        whole->Pixels.resize(std::size_t(Width) * bottom);
        for (const Engine::AtlasPlace& place : atlas.Places)
            for (int row = 0; row < place.Height; ++row)
                std::copy_n(pictures[place.Path]->Pixels.begin() + row * place.Width, place.Width,
                            whole->Pixels.begin() + (place.Y + row) * Width + place.X);
        return whole;
    }
    std::string PngOf(const Picture& picture) const {
        const std::string file = (_target / "atlas.png").string();
        if (!Engine::WritePicture(picture, file)) throw Error(file + " cannot be written");
        std::string data = ReadWhole(file);
        fs::remove(file);
        return data;
    }

    void AddBundle(const std::string& name, const AssetBundle::Files& files) {
        const std::string data = AssetBundle::Pack(files), hash = Engine::Md5(data);
        Write(Paths::AssetBundlesOutputPath() / fs::path(name), data);
        _manifest.Bundles->Add({name, hash});
        _shipped.bundles->Add({name, hash});
        _sizes->Add({name, data.size()});
        _all.AssetBundles.push_back(name);
        for (const auto& [path, content] : files) _mappings->Add({path, name});
    }

    void Write(const fs::path& path, const std::string& data) {
        const std::string file = (_target / path).string();
        if (Files::Read(file) != data) Files::Write(file, data);
        _written.insert(file);
    }
    void Publish(const fs::path& path, const std::string& text) {
        Write(path, text);
        Write(path.string() + ".hash", Engine::Md5(text));
    }

    const fs::path _content, _target;
    std::set<fs::path> _written;
    std::map<std::string, std::string> _notes;    // for pictures that lie on an atlas
    AssetBundleManifest _manifest;
    const Ref<BundleInfoIndex> _sizes = Make<BundleInfoIndex>();
    const Ref<AssetBundleIndex> _mappings = Make<AssetBundleIndex>();
    BundleBall _all{BundleBallIndex::FULL_GAME_BALL_NAME};
    StartupResourceFilesInfo _shipped;
};

}    // namespace

int main(int count, char** words) {
    if (count != 3) {
        std::cerr << "pack_resources CONTENT FOLDER\n";
        return 2;
    }
    try {
        Engine::SetContentFolder(words[1]);
        Package package(words[1], words[2]);
        package.CheckFolders();
        package.AddSettings();
        package.AddAtlases();
        package.AddBundles();
        package.AddArchives();
        package.Finish();
    } catch (const std::exception& error) {
        std::cerr << "The content cannot be packed: " << error.what() << "\n";
        return 1;
    }
    return 0;
}
