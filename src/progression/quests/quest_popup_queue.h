#pragma once

#include <deque>

#include "progression/quests/quest_popup.h"

namespace Client {

/// Shows the progress of quests one after the other while it is on, and keeps it for later while it is off.
class QuestPopupQueue : public Object {
public:
    QuestPopupQueue();

    void Push(UISystem::QuestInfo progress);
    void Start();
    void Stop(bool clearQueue);    // a popup on the screen plays to its end

private:
    void ShowNext();
    void OnPopupHide(const Ref<UISystem::BaseController>&) { ShowNext(); }

    std::deque<UISystem::QuestInfo> _waiting;
    const Ref<UISystem::QuestPopupController> _popup = Make<UISystem::QuestPopupController>();
    bool _isActive = false;
};

}    // namespace Client
