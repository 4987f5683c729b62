#pragma once

#include <functional>
#include <string>
#include <vector>

namespace Engine {

/// Another program, with its arguments as they are: no shell reads them.
struct Command {
    using LineHandler = std::function<void(const std::string& line)>;

    std::string Program;    // a path, or a name to look for where programs lie
    std::vector<std::string> Arguments;
    std::string Folder;               // to work in; empty: the game's own
    LineHandler OnOutput, OnError;    // take what it writes; without one it writes where the game writes

    /// Runs it to its end and gives its exit code, 128 and more for one that was ended by a signal. The
    /// handlers are called meanwhile. Throws Error when it cannot be started.
    int Run() const;
};

}    // namespace Engine
