#pragma once

#include <string>

#include "engine/core/event.h"

namespace Utilities {

/// Shows a player who waits one piece of advice after another.
class TipsUtil : public Object {
public:
    static constexpr float TIPS_CHANGE_TIME = 2;

    Event<const std::string&> NewTipChoosen;

    void StartTips(float time);    // seconds between tips; 0 or less: the usual time
    void StopTips();
    void UpdateTipsText();
};

}    // namespace Utilities
