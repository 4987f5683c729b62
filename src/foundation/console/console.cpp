#include "foundation/console/console.h"

#include <algorithm>
#include <cctype>
#include <charconv>

#include "engine/core/log.h"
#include "engine/core/type_name.h"
#include "engine/scene/scene_object.h"
#include "foundation/console/console_controller.h"

namespace Console {
namespace {

/// As in a dictionary: letters first, lower case before upper case only where they are all alike.
bool ComesBefore(const std::string& a, const std::string& b) {
    const auto lower = [](unsigned char letter) { return std::tolower(letter); };
    const auto [atA, atB] =
        std::mismatch(a.begin(), a.end(), b.begin(), b.end(), [&](char x, char y) { return lower(x) == lower(y); });
    if (atA != a.end() && atB != b.end()) return lower(*atA) < lower(*atB);
    return a.size() != b.size() ? a.size() < b.size() : a > b;
}

std::vector<std::string> SplitAtBlanks(const std::string& line) {
    std::vector<std::string> pieces(1);
    for (const char letter : line) {
        if (letter == ' ')
            pieces.emplace_back();
        else
            pieces.back() += letter;
    }
    return pieces;
}

/// Digits and one point; no sign, no exponent.
bool Parse(const std::string& text, float& value) {
    const bool isPlain = text.find_first_not_of("0123456789.") == std::string::npos;
    const auto [end, failure] = std::from_chars(text.data(), text.data() + text.size(), value);
    return isPlain && failure == std::errc() && end == text.data() + text.size();
}
bool Parse(const std::string& text, std::int32_t& value) {
    const char *first = text.data(), *last = first + text.size();
    while (first != last && std::isspace(static_cast<unsigned char>(*first))) ++first;
    while (first != last && std::isspace(static_cast<unsigned char>(last[-1]))) --last;
    if (last - first > 1 && *first == '+' && first[1] != '-') ++first;
    const auto [end, failure] = std::from_chars(first, last, value);
    return failure == std::errc() && end == last;
}
bool Parse(const std::string& text, std::string& value) {
    value = text;
    return true;
}

/// False when the command takes another kind of argument.
template <class T>
bool RunWithArgument(const ConsoleCommandBase& command, const std::vector<std::string>& pieces, const char* expected,
                     const char* complaint) {
    const auto* taker = dynamic_cast<const ConsoleCommandWithArgument<T>*>(&command);
    if (!taker) return false;

    T value{};
    const bool hasArgument = pieces.size() >= 2;
    if (hasArgument && Parse(pieces[1], value)) {
        taker->Invoke(value);
        return true;
    }
    LogWarning("console", hasArgument ? complaint : "Invalid argument count!");
    LogInfo("console", command.Id, " takes ", expected);
    return true;
}

}    // namespace

Console::Console(bool isDebug, Engine::SceneObject* rootObject) {
    if (isDebug && rootObject) rootObject->GetOrAdd<ConsoleController>()->Show(*this);
}

void Console::AddCommand(const Ref<ConsoleCommandBase>& command) {
    if (!command) return;
    RemoveCommand(command);
    const auto place = std::upper_bound(_commands.begin(), _commands.end(), command,
                                        [](const auto& a, const auto& b) { return ComesBefore(a->Id, b->Id); });
    _commands.insert(place, command);
}

void Console::RemoveCommand(const Ref<ConsoleCommandBase>& command) {
    if (!command) return;
    const auto found =
        std::find_if(_commands.begin(), _commands.end(), [&](const auto& one) { return one->Id == command->Id; });
    if (found != _commands.end()) _commands.erase(found);
}

/// Without the command line on the screen nobody takes them away.
void Console::ShowMessage(std::string message) {
    constexpr std::size_t MostWaiting = 100;
    if (Messages.size() == MostWaiting) Messages.pop_front();
    Messages.push_back(std::move(message));
}

void Console::HandleCommandExecution(const std::string& line) {
    const std::vector<std::string> pieces = SplitAtBlanks(line);
    const auto found =
        std::find_if(_commands.begin(), _commands.end(), [&](const auto& one) { return one->Id == pieces[0]; });
    if (found == _commands.end()) return;

    const Ref<ConsoleCommandBase> command = *found;    // it may remove itself
    if (const auto* plain = dynamic_cast<const ConsoleCommand*>(command.Get())) return plain->Invoke();
    if (!RunWithArgument<float>(*command, pieces, "a number like 0.5, without a sign", "False float parce!") &&
        !RunWithArgument<std::int32_t>(*command, pieces, "a whole number", "False int parce!") &&
        !RunWithArgument<std::string>(*command, pieces, "a word", ""))
        LogWarning("console", "Not supported command: ", TypeName(typeid(*command)));
}

}    // namespace Console
