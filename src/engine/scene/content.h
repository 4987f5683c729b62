#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

/// The bytes of a file. They stay as long as somebody keeps the whole that they are part of.
struct FileData {
    std::shared_ptr<const std::string> Whole;
    std::string_view Bytes;
};

/// Holds many files of the content. Any thread may ask.
class ContentSource {
public:
    virtual ~ContentSource() = default;
    virtual std::optional<FileData> Find(std::string_view path) const = 0;
};

/// A file of the game's content: in a bundle, or open in a folder. Whoever has it may read it at any time and on any
/// thread, also when its bundle has been unloaded meanwhile.
class ContentFile {
public:
    ContentFile(std::string name, std::string openFile) : _name(std::move(name)), _openFile(std::move(openFile)) {}
    ContentFile(std::string name, FileData data) : _name(std::move(name)), _data(std::move(data)) {}

    const std::string& Name() const { return _name; }    // as the game asked for it
    FileData Read() const;                               // nothing when it is gone or cannot be read

private:
    std::string _name, _openFile;
    FileData _data;    // an open one is read when it is needed
};

/// The file for a path that the game asks for, such as "Assets/Pictures/Pin.png". The source that was added last counts
/// first, the open folder last. Any thread may ask.
std::optional<ContentFile> FindContent(std::string_view path);
/// The same for a file that somebody must have forgotten when there is none: it is told once.
std::optional<ContentFile> NeedContent(std::string_view path);
void AddContent(const ContentSource& source);    // until it is removed
void RemoveContent(const ContentSource& source);

/// The open folder of pictures, sounds and tuning tables, for those who work on them. Unless set it is the folder
/// "content" in the working directory, beside the program or above one of them.
const std::string& ContentFolder();
void SetContentFolder(std::string folder);
/// Where a file lies in the open folder: "Assets/Pictures/Pin.png" in "Pictures/Pin.png" of it,
/// "Assets/Data/Throw.asset" in "Data/Throw.json".
std::string ContentPath(std::string_view path);
/// The path that the game asks for when it means this file of the folder.
std::string AssetPathOf(const std::string& file);

/// What was installed with the game, to be read only. Unless set it is the program's folder.
const std::string& PackageFolder();
void SetPackageFolder(std::string folder);

}    // namespace Engine

using Engine::ContentPath;
