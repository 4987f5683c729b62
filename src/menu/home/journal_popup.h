#pragma once

#include <deque>

#include "common/services.h"
#include "modules/journal_module.h"
#include "ui/kit/pieces.h"

namespace UISystem {

/// One line of news that drops in, stays for two seconds and falls out.
class MMJournalPopup : public Engine::Appearance {
public:
    static Ref<MMJournalPopup> Add(SceneObject& parent, Vector2 middle);

    Event<> OnHide;    // it has been read

    void Show(const Text& message);

    void Update() override;

private:
    Handle<Engine::Label> _lblTitle;
    float _time = 0;
};

/// Shows news one after another, while it may.
class JournalMessageQueue : public Object {
public:
    using JournalNews = Client::JournalModule::JournalNews;

    explicit JournalMessageQueue(const Ref<Client::Services>& services) : _services(services) {}

    void Setup(const Ref<MMJournalPopup>& popup);
    void Start();
    void Stop(bool clearQueue);
    void Push(const Ref<JournalNews>& message);

private:
    void ShowNext();
    void HandleHide();

    const Ref<Client::Services> _services;
    Handle<MMJournalPopup> _popup;
    std::deque<Ref<JournalNews>> _messages;
    bool _isActive = false, _isOnScreen = false;
};

}    // namespace UISystem
