#pragma once

#include <string>

#include "engine/core/task.h"

/// Copies the recorded matches of this device to where the developers can look at them.
namespace S3REplaysUploader {

/// One after another; the game goes on meanwhile. A file that cannot be read ends it.
Task<> UploadReplaysToAws();

std::string KeyOf(const std::string& fileName);    // "2024--5--17--match.json" lies in a folder for its day

}    // namespace S3REplaysUploader
