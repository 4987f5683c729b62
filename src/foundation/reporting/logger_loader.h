#pragma once

#include <string>

#include "engine/core/describe.h"
#include "engine/scene/routine.h"

/// How logs travel to the developers.
namespace LoggerLoader {

struct LogPayload {
    FIELDS((Condition, Text), (StackTrace, Text), (PlayerId, Text), (DeviceId, Text), (Timestamp, std::int64_t))
};
struct Record {
    FIELDS((Data, Text))    // a LogPayload as JSON in base64
};
struct KinesisLog {
    FIELDS((Records, List<LoggerLoader::Record>), (RequestId, Text), (Timestamp, std::int32_t))
};

/// Sends a saved log file, at the player's wish. Gives its text, or none when it cannot be read.
Text UploadLog(const std::string& path);
Routine Upload(std::string url, std::string data);

}    // namespace LoggerLoader
