#pragma once

#include <deque>
#include <string>
#include <vector>

#include "foundation/console/console_command.h"

namespace Engine {
class SceneObject;
}

namespace Console {

/// The developers' command line inside the running game. Commands and messages are kept in any case;
/// to open it on screen takes the debug switch.
class Console : public Object {
public:
    /// With the debug switch it can be opened on the screen, by a component of the root object.
    Console(bool isDebug, Engine::SceneObject* rootObject);

    void AddCommand(const Ref<ConsoleCommandBase>& command);       // takes the place of one with the same word
    void RemoveCommand(const Ref<ConsoleCommandBase>& command);    // whichever bears the word now
    void ShowMessage(std::string message);

    /// "AddGold 5": runs the command; what follows the argument does not count.
    void HandleCommandExecution(const std::string& line);

    const std::vector<Ref<ConsoleCommandBase>>& Commands() const { return _commands; }    // sorted by word
    std::deque<std::string> Messages;                                                     // waiting to be shown

private:
    std::vector<Ref<ConsoleCommandBase>> _commands;
};

}    // namespace Console
