#pragma once

#include "common/services.h"

namespace Client {
class LeaguePromotionModule;
}

/// The developers' commands that need no match. Modules of a match add their own while they are active.
namespace Console::ConsoleHelper {

/// Once, when the game starts. Makes a new console: with the debug switch it opens on the screen.
void SetupConsoleGlobalCommmand(const Ref<Client::Services>& services);

/// While the main menu is there.
void AddMetaMenuCommands(const Ref<Client::Services>& services, const Ref<Client::LeaguePromotionModule>& promotion);
void RemoveMetaMenuCommands();

}    // namespace Console::ConsoleHelper
