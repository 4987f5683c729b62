#pragma once

#include "engine/scene/component.h"
#include "engine/ui/widgets.h"
#include "foundation/console/console.h"

namespace Console {

/// The console on the screen: a line to type in, the list of commands, values to watch, and the messages
/// one after the other. It stays folded to one small button until somebody opens it.
class ConsoleController : public Component {
public:
    void Show(Console& console);    // another console takes the place of the one before
    void Draw(Engine::Widgets& widgets);

    void OnActivated() override;
    void OnDeactivated() override;

private:
    using Command = Ref<ConsoleCommandBase>;

    void DrawLine(Engine::Widgets& widgets);
    void DrawButtons(Engine::Widgets& widgets);
    void DrawCommands(Engine::Widgets& widgets, float top);
    void DrawHelp(Engine::Widgets& widgets, float top);
    void DrawWatched(Engine::Widgets& widgets, float top);
    void DrawMessages(Engine::Widgets& widgets);
    void DrawPaging(Engine::Widgets& widgets, const Rect& area, int& page, int pageSize, std::size_t count);
    bool PinButton(Engine::Widgets& widgets, const Rect& area, const Command& command);

    void Execute();
    void Pick(const ConsoleCommandBase& command);
    void Close();
    bool IsWatched(const Command& command) const;

    Handle<Console> _console;
    bool _isConsoleOpened = false;
    bool _showMessages = false;    // while false, messages are dropped
    std::string _input;
    bool _shouldSelectCommandFormat = false;
    Command _helpInfoCommand;    // whose help page is open
    int _commandPageIndex = 0, _showedCommandPageIndex = 0;
    std::vector<Command> _showCommands;    // watched, in the order they were pinned
    double _messageShowTime = -1;          // when the first message appeared; below 0: none is showing

    // Of this pass, in pixels.
    float _width = 0, _height = 0, _line = 0, _top = 0;
};

}    // namespace Console
