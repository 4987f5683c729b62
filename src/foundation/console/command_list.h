#pragma once

#include <initializer_list>
#include <vector>

#include "foundation/console/console_command.h"

namespace Console {

/// Commands that the console knows only for a while.
class CommandList {
public:
    void Add(std::initializer_list<Ref<ConsoleCommandBase>> commands);
    void Clear();

private:
    std::vector<Ref<ConsoleCommandBase>> _commands;
};

}    // namespace Console
