#include "devtools/upload/s3_replays_uploader.h"

#include "devtools/upload/aws_file_manager.h"
#include "foundation/files/file_utilities.h"

namespace S3REplaysUploader {

Task<> UploadReplaysToAws() {
    if (!AWSFileManager::IsSetUp()) co_return;
    const std::string folder = FileUtilities::GetFullPathToPersistentStorage("Replays");
    for (const std::string& name : FileUtilities::GetAllFileNamesFromDirectory(folder)) {
        const std::string path = FileUtilities::CombinePathes(folder, name);
        const auto upload = AWSFileManager::UploadToS3(KeyOf(name), Utilities::DataWriter::ReadTextFromFile(path));
        co_await upload;
    }
}

std::string KeyOf(const std::string& fileName) {
    std::string key = fileName;
    for (std::size_t dashes = key.find("--"); dashes != std::string::npos; dashes = key.find("--", dashes + 1))
        key.replace(dashes, 2, "/");
    return "RecordedReplays/" + key;
}

}    // namespace S3REplaysUploader
