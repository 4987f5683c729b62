/*
 * Reads a saved log file and posts it as a form to the configured address. UploadLog hands the
 * text to the Upload routine and returns without waiting for the server, so the text it gives back
 * only proves that the file was read. How the upload ended is seen in the log alone.
 */
#include "foundation/reporting/logger_loader.h"

#include "engine/platform/files.h"
#include "engine/platform/web_request.h"
#include "foundation/config/project_configuration.h"
#include "foundation/scheduling/director.h"

Text LoggerLoader::UploadLog(const std::string& path) {
    if (path.empty()) {
        Logger::Global().LogError("Screenpath is empty!!");
        return nullptr;
    }
    try {
        const std::optional<std::string> text = Files::Read(path);
        // Thrown into the handler below, so that a missing file ends like any other failure:
        // logged, with no text returned.
        if (!text) throw Error("there is no such file");
        const std::string url = ProjectConfiguration::Instance().StaticData->LogUploadAddress.OrEmpty();
        Director::Instance().StartRoutine(Upload(url, *text));
        Logger::Global().LogInfo("Upload result: " + *text);
        return *text;
    } catch (const std::exception& error) {
        Logger::Global().LogError("Error while upload file to server.");
        Logger::Global().LogException(error);
        return nullptr;
    }
}

// Takes its strings by value because the routine goes on after UploadLog has returned and its
// locals are gone.
Routine LoggerLoader::Upload(std::string url, std::string data) {
    const auto call = Engine::Send(
        WebRequest::PostForm(url, {{"Content-Type", "binary/octet-stream", ""}, {"file", data, "Log.txt"}}));
    const auto isDone = [call] { return call->IsDone(); };
    co_await Until(isDone);
    Logger::Global().LogInfo(call->IsSuccess() ? "Form upload complete!" : call->Error());
}

RECORDS((LoggerLoader::LogPayload), (LoggerLoader::Record), (LoggerLoader::KinesisLog))
