#pragma once

#include "engine/core/object.h"

namespace Client {

/// Remembers where the player practised, so that the menu opens there again when he comes back.
class PracticeModule : public Object {
public:
    bool HasPracticeInfo = false;
    int RoomId = 0;

    void PlayPracticeInRoom(int roomId);
    void ClearPracticeInfo();

    /// He knows the button by now. Kept between runs.
    bool IsAnyPracticeViewed() const;
    void SetAnyPracticeViewed(bool isViewed);
};

}    // namespace Client
