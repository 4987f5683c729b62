#pragma once

#include "engine/core/object.h"

namespace Tutorial {
class TutorialModule;
}

namespace Client {

/// Brings what an older version of the game has left on the device to the present form, once.
class Migration {
public:
    static constexpr int DATA_VERSION = 5;

    Migration(bool isNewPlayer, const Ref<Tutorial::TutorialModule>& tutorial)
        : _isNewPlayer(isNewPlayer), _tutorial(tutorial) {}

    static bool IsMigrationDone();
    void TryMakeMigration();

private:
    void EndOldTutorial();
    void CompleteContextTutorials();

    const bool _isNewPlayer;
    const Ref<Tutorial::TutorialModule> _tutorial;
};

}    // namespace Client
