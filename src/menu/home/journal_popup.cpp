/*
 * Shows journal news one at a time in a toast that comes in, rests and leaves. The queue hands a
 * message to the popup and marks the screen as taken; at the end of its movement the popup raises
 * OnHide, which frees the screen and brings the next message. Nothing is shown until the queue has
 * both a popup and a Start.
 */
#include "menu/home/journal_popup.h"

#include <algorithm>

#include "engine/scene/time.h"
#include "integrations/track.h"
#include "match_rules/records/short_player_data.h"

namespace UISystem {

namespace {
constexpr float InSeconds = 0.31f, StaySeconds = 2, OutSeconds = 0.3f, RestSeconds = 0.1f;
constexpr float From = 200, To = -228, Larger = 0.15f;
}    // namespace

Ref<MMJournalPopup> MMJournalPopup::Add(SceneObject& parent, Vector2 middle) {
    const Ref<Engine::Label> label = Kit::AddToast(parent, middle, "UI/Icons/letter", "");
    SceneObject& toast = *label->Host().Parent();
    const Ref<MMJournalPopup> popup = toast.Add<MMJournalPopup>();
    popup->_lblTitle = label;
    toast.SetActive(false);
    return popup;
}

void MMJournalPopup::Show(const Text& message) {
    _lblTitle->SetText(message);
    _time = 0;
    Alpha = 0;
    Host().SetActive(true);
}

// Cubing the share makes each movement start slowly and end fast. Halfway in, in is 0.125, which
// gives a shift of 175, a size of about 1.13 and an alpha of 0.125.
void MMJournalPopup::Update() {
    _time += Time::FrameSeconds();
    const auto cubed = [](float share) { return share * share * share; };
    const float in = cubed(std::clamp(_time / InSeconds, 0.0f, 1.0f));
    const float out = cubed(std::clamp((_time - InSeconds - StaySeconds) / OutSeconds, 0.0f, 1.0f));
    Shift = {0, From * (1 - in) + To * out};
    Size = 1 + Larger * (1 - in + out);
    Alpha = in - out;
    // RestSeconds adds an invisible pause between two messages, so one takes 2.71 seconds in all.
    if (_time < InSeconds + StaySeconds + OutSeconds + RestSeconds) return;
    // Hidden before the event, because OnHide can lead straight to Show for the next message, and
    // hiding afterwards would take that one away.
    Host().SetActive(false);
    OnHide.Raise();
}

void JournalMessageQueue::Setup(const Ref<MMJournalPopup>& popup) {
    _popup = popup;
    _isOnScreen = false;
    popup->OnHide.Attach(Bind<&JournalMessageQueue::HandleHide>(this));
}

void JournalMessageQueue::Start() {
    _isActive = true;
    ShowNext();
}

// A toast on the screen runs to its end; HandleHide then finds the queue inactive and shows no
// other.
void JournalMessageQueue::Stop(bool clearQueue) {
    _isActive = false;
    if (clearQueue) _messages.clear();
}

void JournalMessageQueue::Push(const Ref<JournalNews>& message) {
    _messages.push_back(message);
    ShowNext();
}

void JournalMessageQueue::HandleHide() {
    _isOnScreen = false;
    ShowNext();
}

void JournalMessageQueue::ShowNext() {
    if (!_isActive || _isOnScreen || _messages.empty() || !_popup) return;
    const Ref<JournalNews> news = _messages.front();
    _messages.pop_front();
    _isOnScreen = true;
    _popup->Show(news->Message);
    Track(*_services, "mm_gotNews",
          {{"journal_news_id", news->NewsId},
           {"journal_user_id", news->PlayerData ? news->PlayerData->PlayerId : Text("-")}});
}

}    // namespace UISystem
