/*
 * Keeps the practice room in memory but the mark of the pressed button in PlayerStorage, so
 * clearing the room leaves the mark alone.
 */
#include "modules/practice_module.h"

#include "foundation/config/player_storage.h"
#include "foundation/config/stored_names.h"

namespace Client {

void PracticeModule::PlayPracticeInRoom(int roomId) {
    HasPracticeInfo = true;
    RoomId = roomId;
}

void PracticeModule::ClearPracticeInfo() {
    HasPracticeInfo = false;
    // HasPracticeInfo decides whether RoomId counts.
    RoomId = -1;
}

bool PracticeModule::IsAnyPracticeViewed() const {
    return PlayerStorage::GetBool(Game::Vocabulary::PRACTICE_ANY_PRESSED, false);
}
void PracticeModule::SetAnyPracticeViewed(bool isViewed) {
    PlayerStorage::SetBool(Game::Vocabulary::PRACTICE_ANY_PRESSED, isViewed, true);
}

}    // namespace Client
