#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/platform/process.h"

/// Puts the call of a command-line tool together, step by step:
///     ExternalProcessManager("oggenc").SetWorkingDirectory(sounds).AddArgument("strike.wav").Create().Run();
class ExternalProcessManager {
public:
    explicit ExternalProcessManager(std::string executableFile);

    ExternalProcessManager& AsAbsolutePath();    // also after the working directory has changed
    /// Throws Error for a folder that is not there.
    ExternalProcessManager& SetWorkingDirectory(std::string workingDirectory);
    ExternalProcessManager& AddArgument(std::string argument);
    ExternalProcessManager& AddArguments(const std::vector<std::string>& arguments);
    ExternalProcessManager& ClearArguments();
    ExternalProcessManager& RedirectOutputHandler(Engine::Command::LineHandler outputHandler);
    ExternalProcessManager& RedirectErrorHandler(Engine::Command::LineHandler errorHandler);

    const Engine::Command& Create() const { return _command; }    // ready to run

private:
    Engine::Command _command;
};

namespace ToolUtils {

/// Where a tool lies among the programs of this machine; false, and an empty path, when it is not there.
bool TryGetTool(std::string_view name, std::string& executablePath);
/// Asks a command for the path: the last line that it writes.
bool TryGetPlatformTool(std::string command, const std::vector<std::string>& arguments, std::string_view tool,
                        std::string& executablePath);

}    // namespace ToolUtils
