/*
 * Uploads the replay files one by one under keys made from their names, and does nothing where no
 * store is set up.
 */
#include "devtools/upload/s3_replays_uploader.h"

#include <filesystem>

#include "devtools/upload/aws_file_manager.h"
#include "foundation/files/file_utilities.h"
#include "gameplay/replay/replay_helper.h"

namespace S3REplaysUploader {

Task<> UploadReplaysToAws() {
    if (!AWSFileManager::IsSetUp()) co_return;
    for (const std::string& path : Game::ReplayHelper::GetAllReplayFiles()) {
        const std::string name = std::filesystem::path(path).filename();
        const auto upload = AWSFileManager::UploadToS3(KeyOf(name), Utilities::DataWriter::ReadTextFromFile(path));
        co_await upload;
    }
}

std::string KeyOf(const std::string& fileName) {
    std::string key = fileName;
    // "2024--5--17--match.json" becomes "RecordedReplays/2024/5/17/match.json". The search goes on
    // behind the new slash, so "a---b" gives "a/-b".
    for (std::size_t dashes = key.find("--"); dashes != std::string::npos; dashes = key.find("--", dashes + 1))
        key.replace(dashes, 2, 1, '/');
    return "RecordedReplays/" + key;
}

}    // namespace S3REplaysUploader
