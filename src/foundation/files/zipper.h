#pragma once

#include <string>
#include <string_view>

/// Folders as zip archives.
namespace Shared::Utilities::Zipper {

/// The archive replaces a file that is there. Both throw Error and then leave everything as it was.
void Compress(const std::string& folderToCompress, const std::string& archiveName);
/// Puts the archive's files in the place of the folder and all that it held. An archive with a name that
/// leads out of the folder is refused.
void Decompress(std::string_view archive, const std::string& folderPath);

}    // namespace Shared::Utilities::Zipper
