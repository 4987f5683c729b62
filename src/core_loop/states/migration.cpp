#include "core_loop/states/migration.h"

#include "engine/core/log.h"
#include "foundation/config/player_storage.h"
#include "foundation/config/stored_names.h"
#include "menu/tutorial/context_tutorial_helper.h"
#include "modules/tutorial_module.h"

using Tutorial::TutorialStage;
using Walks = UISystem::ContextTutorialHelper;

namespace Client {
namespace {

constexpr const char* DATA_VERSION_KEY = "DATA_VERSION";

/// Stages have been taken out of the tutorial and put into it: those after `last` have moved.
void MoveTutorialStep(TutorialStage last, int by) {
    const std::string name = PlayerStorage::GetString(Game::Vocabulary::LAST_TUTORIAL_STEP);
    if (name.empty()) return;
    const std::optional<TutorialStage> stage = ParseEnum<TutorialStage>(name);
    if (!stage) return LogError("player", "the stored tutorial stage is unknown and stays as it is: ", name);
    if (*stage < TutorialStage::First || *stage > TutorialStage::Eight) return;
    const int moved = static_cast<int>(*stage) + (*stage > last ? by : 0);
    PlayerStorage::SetString(Game::Vocabulary::LAST_TUTORIAL_STEP, EnumName(static_cast<TutorialStage>(moved)), true);
}

void EndContextAdverts() {
    for (const Walks::Stage walk : Walks::AllStages)
        if (Walks::ConditionOf(walk) == Walks::Condition::AdShow)
            Walks::SetCondition(walk, Walks::Condition::Completed);
}

}    // namespace

bool Migration::IsMigrationDone() { return PlayerStorage::GetInt(DATA_VERSION_KEY) == DATA_VERSION; }

void Migration::TryMakeMigration() {
    const int version = PlayerStorage::GetInt(DATA_VERSION_KEY);
    if (version >= DATA_VERSION) return;
    LogInfo("player", "Migration from version ", version, " to version ", DATA_VERSION);
    if (version < 1) EndOldTutorial();
    if (version < 2) MoveTutorialStep(TutorialStage::Third, -1);
    if (version < 3) CompleteContextTutorials();
    if (version < 4) MoveTutorialStep(TutorialStage::Fourth, 1);
    if (version < 5) EndContextAdverts();
    PlayerStorage::SetInt(DATA_VERSION_KEY, DATA_VERSION, true);
    LogInfo("player", "Data migration complete. Data version = ", DATA_VERSION);
}

void Migration::EndOldTutorial() {
    if (!_isNewPlayer && _tutorial && _tutorial->IsActive()) _tutorial->Skip();
}

void Migration::CompleteContextTutorials() {
    if (_isNewPlayer) return;
    for (const Walks::Stage walk : Walks::AllStages) Walks::SetCondition(walk, Walks::Condition::Completed);
}

}    // namespace Client
