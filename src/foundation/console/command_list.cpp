#include "foundation/console/command_list.h"

#include "foundation/console/console.h"
#include "foundation/scheduling/director.h"

namespace Console {

void CommandList::Add(std::initializer_list<Ref<ConsoleCommandBase>> commands) {
    for (const auto& command : commands) {
        _commands.push_back(command);
        Director::Instance().Console().AddCommand(command);
    }
}

void CommandList::Clear() {
    for (const auto& command : _commands) Director::Instance().Console().RemoveCommand(command);
    _commands.clear();
}

}    // namespace Console
