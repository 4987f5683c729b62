#include "foundation/console/console_controller.h"

#include <algorithm>
#include <cmath>

#include "engine/render/screen.h"
#include "engine/scene/time.h"

namespace Console {

namespace {

constexpr double MESSAGE_SHOW_DURATION = 2;    // seconds of real time
constexpr int WatchedOnPage = 5;

Rect At(float x, float y, float width, float height) { return Rect::FromSize({x, y}, {width, height}); }

}    // namespace

void ConsoleController::OnActivated() { Engine::Widgets::OnDraw().Attach(Bind<&ConsoleController::Draw>(this)); }
void ConsoleController::OnDeactivated() { Engine::Widgets::OnDraw().Detach(Bind<&ConsoleController::Draw>(this)); }

void ConsoleController::Show(Console& console) {
    _console = &console;
    _showCommands.clear();
}

void ConsoleController::Draw(Engine::Widgets& widgets) {
    if (!_console) return;

    _width = float(Screen::Width());
    _height = float(Screen::Height());
    _line = 0.04f * _height;
    _top = 0.25f * _height;
    DrawMessages(widgets);
    if (!_isConsoleOpened) {
        _isConsoleOpened = widgets.Button(At(0, _top, _line, _line), "►");
        return;
    }
    DrawLine(widgets);
    DrawButtons(widgets);

    const float list = _top + 2 * _line;
    if (_helpInfoCommand) {
        DrawHelp(widgets, list);
        DrawWatched(widgets, list);
    } else {
        DrawCommands(widgets, list);
        DrawWatched(widgets, list + std::floor((0.5f * _height - 3 * _line) / _line) * _line);
    }
}

void ConsoleController::DrawLine(Engine::Widgets& widgets) {
    widgets.Box(At(_line, _top, _width - 1.3f * _line, _line));
    const Rect line = At(1.25f * _line, _top, _width - 2 * _line, _line);
    const bool isEntered = widgets.InputLine(line, _input, std::exchange(_shouldSelectCommandFormat, false));
    if (isEntered) Execute();
    if (widgets.Button(At(0, _top, _line, _line), "◄")) Close();
}

void ConsoleController::Close() {
    _isConsoleOpened = false;
    _input.clear();
    _commandPageIndex = _showedCommandPageIndex = 0;
}

void ConsoleController::DrawButtons(Engine::Widgets& widgets) {
    const float wide = 4 * _line, top = _top + _line;
    if (widgets.Button(At((_width - wide) / 2, top, wide, _line), "Run")) Execute();
    if (!widgets.Button(At(_width - wide, top, wide, _line), _showMessages ? "Show message" : "No message")) return;

    _showMessages = !_showMessages;
    if (_showMessages) return;
    _console->Messages.clear();
    _messageShowTime = -1;
}

void ConsoleController::Execute() {
    const std::string line = std::exchange(_input, {});
    if (!line.empty()) _console->HandleCommandExecution(line);
}

void ConsoleController::Pick(const ConsoleCommandBase& command) {
    _input = command.Format();
    _shouldSelectCommandFormat = true;
}

bool ConsoleController::IsWatched(const Command& command) const {
    return std::ranges::find(_showCommands, command) != _showCommands.end();
}

/// True when it was pressed; the command is then watched or no longer.
bool ConsoleController::PinButton(Engine::Widgets& widgets, const Rect& area, const Command& command) {
    const bool isWatched = IsWatched(command);
    if (!widgets.Button(area, isWatched ? "〇" : "◡", command->HasLiveValue())) return false;

    if (isWatched)
        std::erase(_showCommands, Command(command));
    else
        _showCommands.push_back(command);
    return true;
}

void ConsoleController::DrawPaging(Engine::Widgets& widgets, const Rect& area, int& page, int pageSize,
                                   std::size_t count) {
    const float half = area.Height() / 2;
    const bool hasMore = std::size_t(page + 1) * pageSize < count;
    if (widgets.Button(At(area.Min.X, area.Min.Y, area.Width(), half), "▲", page > 0)) --page;
    if (widgets.Button(At(area.Min.X, area.Min.Y + half, area.Width(), half), "▼", hasMore)) ++page;
}

void ConsoleController::DrawCommands(Engine::Widgets& widgets, float top) {
    const int onPage = int((0.5f * _height - 3 * _line) / _line);
    const std::vector<Command> commands = _console->Commands();    // a command may change the list
    widgets.Box(At(0, top, _width, onPage * _line));

    const std::size_t first = std::size_t(_commandPageIndex) * onPage;
    for (std::size_t i = first; i < std::min(first + onPage, commands.size()); ++i) {
        const Command& command = commands[i];
        const float y = top + (i - first) * _line;
        if (command->CanBeExecuted() && widgets.Button(At(0, y, _line, _line), "⇒")) Pick(*command);
        widgets.Label(At(1.2f * _line, y, _width - 20 - 4.2f * _line, _line), command->Format());
        if (command->HasLiveValue()) PinButton(widgets, At(_width - 20 - 3 * _line, y, _line, _line), command);
        if (widgets.Button(At(_width - 20 - 2 * _line, y, _line, _line), "ⓘ")) _helpInfoCommand = command;
    }
    DrawPaging(widgets, At(_width - 20 - _line, top, _line, onPage * _line), _commandPageIndex, onPage,
               commands.size());
}

void ConsoleController::DrawHelp(Engine::Widgets& widgets, float top) {
    const int lines = int((0.5f * _height - 3 * _line) / _line);
    const Command command = _helpInfoCommand;
    widgets.Box(At(0, top, _width, lines * _line));
    widgets.Label(At(0, top, _width, (lines - 2) * _line), command->Format() + " - " + command->Description);

    const float low = top + (lines - 2) * _line, half = _width / 2;
    if (widgets.Button(At(0, low, half, _line), "⇒", command->CanBeExecuted())) Pick(*command);
    PinButton(widgets, At(half, low, half, _line), command);
    if (widgets.Button(At(0, low + _line, half, _line), "◄")) _helpInfoCommand = nullptr;
}

void ConsoleController::DrawWatched(Engine::Widgets& widgets, float top) {
    if (_showCommands.empty()) return;

    const std::vector<Command> watched = _showCommands;
    widgets.Box(At(0, top, _width, WatchedOnPage * _line));
    const std::size_t first = std::size_t(_showedCommandPageIndex) * WatchedOnPage;
    for (std::size_t i = first; i < std::min(first + WatchedOnPage, watched.size()); ++i) {
        const float y = top + (i - first) * _line;
        widgets.Label(At(0, y, _width - 10 - 2 * _line, _line), watched[i]->Id + ": " + watched[i]->LiveValue());
        PinButton(widgets, At(_width - 10 - 2 * _line, y, _line, _line), watched[i]);
    }
    DrawPaging(widgets, At(_width - 10 - _line, top, _line, WatchedOnPage * _line), _showedCommandPageIndex,
               WatchedOnPage, watched.size());
}

void ConsoleController::DrawMessages(Engine::Widgets& widgets) {
    auto& messages = _console->Messages;
    if (!_showMessages) messages.clear();
    if (messages.empty()) return;

    const double now = Time::RealNow();
    if (_messageShowTime >= 0 && now - _messageShowTime >= MESSAGE_SHOW_DURATION) {
        messages.pop_front();
        _messageShowTime = -1;
        if (messages.empty()) return;
    }
    if (_messageShowTime < 0) _messageShowTime = now;
    const Rect area = At(_line, _top - 3 * _line, _width - 2 * _line, 3 * _line);
    widgets.Box(area);
    widgets.Message(At(area.Min.X + 5, area.Min.Y, area.Width() - 10, area.Height()), messages.front());
}

}    // namespace Console
