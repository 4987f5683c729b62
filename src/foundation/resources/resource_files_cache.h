#pragma once

#include <string>

#include "foundation/resources/resource_index.h"

/// Downloaded bundles and archives, unpacked, each with the hash that it was published with. What goes wrong is
/// logged and counts as not cached.
namespace AssetBundles::ResourceFilesCache {

std::string FolderOf(ResourceFileType type);                             // of all of that kind
std::string FolderOf(const std::string& name, ResourceFileType type);    // with the files of this one

bool IsResourceItemCached(const std::string& name, ResourceFileType type, const std::string& hash);
/// False when the data is not what was published, or cannot be kept.
bool AddItem(const std::string& name, ResourceFileType type, const std::string& hash, const std::string& data);
void DeleteItem(const std::string& name, ResourceFileType type);

}    // namespace AssetBundles::ResourceFilesCache
