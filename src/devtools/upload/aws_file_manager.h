#pragma once

#include <string>

#include "engine/core/task.h"

/// Puts files into the developers' object store. Bucket, region and domain stand in the project's configuration, the
/// credentials in the environment: REPLAY_STORAGE_ACCESS_KEY and REPLAY_STORAGE_SECRET_KEY.
namespace AWSFileManager {

bool IsSetUp();    // false without them; the first time the log says so

/// Done when the store has answered, whatever it says.
Task<> UploadToS3(std::string remoteFilePath, std::string data);

std::string EndpointOf(const std::string& bucket, const std::string& region, const std::string& domain);

}    // namespace AWSFileManager
