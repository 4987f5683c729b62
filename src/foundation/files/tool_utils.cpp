/*
 * Gathers program, arguments, folder and line handlers in one command, and uses such a command to
 * ask where a tool lies. Each setter changes the same _command and returns the object, so calls
 * can be chained. Create hands out a reference into the object, which therefore has to outlive the
 * use of it.
 */
#include "foundation/files/tool_utils.h"

#include <filesystem>

#include "engine/core/error.h"

ExternalProcessManager::ExternalProcessManager(std::string executableFile) {
    _command.Program = std::move(executableFile);
}
ExternalProcessManager& ExternalProcessManager::AsAbsolutePath() {
    // Resolved against the current directory of this process at the time of the call, not against
    // the folder given to SetWorkingDirectory. From /work, "oggenc" becomes "/work/oggenc".
    _command.Program = std::filesystem::absolute(_command.Program).string();
    return *this;
}
ExternalProcessManager& ExternalProcessManager::SetWorkingDirectory(std::string workingDirectory) {
    if (!std::filesystem::is_directory(workingDirectory)) throw Error("there is no folder " + workingDirectory);
    _command.Folder = std::move(workingDirectory);
    return *this;
}
ExternalProcessManager& ExternalProcessManager::AddArgument(std::string argument) {
    _command.Arguments.push_back(std::move(argument));
    return *this;
}
ExternalProcessManager& ExternalProcessManager::AddArguments(const std::vector<std::string>& arguments) {
    _command.Arguments.insert(_command.Arguments.end(), arguments.begin(), arguments.end());
    return *this;
}
ExternalProcessManager& ExternalProcessManager::ClearArguments() {
    _command.Arguments.clear();
    return *this;
}
ExternalProcessManager& ExternalProcessManager::RedirectOutputHandler(Engine::Command::LineHandler outputHandler) {
    _command.OnOutput = std::move(outputHandler);
    return *this;
}
ExternalProcessManager& ExternalProcessManager::RedirectErrorHandler(Engine::Command::LineHandler errorHandler) {
    _command.OnError = std::move(errorHandler);
    return *this;
}

bool ToolUtils::TryGetTool(std::string_view name, std::string& executablePath) {
    return TryGetPlatformTool("which", {}, name, executablePath);
}

bool ToolUtils::TryGetPlatformTool(std::string command, const std::vector<std::string>& arguments,
                                   std::string_view tool, std::string& executablePath) {
    // Cleared first, so that a path from an earlier call can't pass for a hit.
    executablePath.clear();
    ExternalProcessManager(std::move(command))
        .AddArguments(arguments)
        .AddArgument(std::string(tool))
        .RedirectOutputHandler([&](const std::string& line) {
            const std::size_t first = line.find_first_not_of(" \t\r"), last = line.find_last_not_of(" \t\r");
            // Blank lines leave the path alone, and each later line with text replaces it.
            // "/usr/bin/oggenc\r" has first 0 and last 14, which keeps 15 characters and drops the
            // '\r'.
            if (first != std::string::npos) executablePath = line.substr(first, last - first + 1);
        })
        .Create()
        .Run();
    return !executablePath.empty();
}
