#include "progression/quests/quest_popup_queue.h"

#include "ui/framework/windows/windows_pool.h"

namespace Client {

QuestPopupQueue::QuestPopupQueue() { _popup->OnWindowHide().Append(Bind<&QuestPopupQueue::OnPopupHide>(this)); }

void QuestPopupQueue::Push(UISystem::QuestInfo progress) {
    _waiting.push_back(std::move(progress));
    ShowNext();
}

void QuestPopupQueue::Start() {
    _isActive = true;
    ShowNext();
}

void QuestPopupQueue::Stop(bool clearQueue) {
    _isActive = false;
    if (clearQueue) _waiting.clear();
}

void QuestPopupQueue::ShowNext() {
    if (!_isActive || _waiting.empty() || _popup->IsActive()) return;
    _popup->Setup(std::move(_waiting.front()));
    _waiting.pop_front();
    WindowsPool::Instance().ShowWindow(_popup, WindowLayer::Blocker);
}

}    // namespace Client
