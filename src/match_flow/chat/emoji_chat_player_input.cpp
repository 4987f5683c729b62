#include "match_flow/chat/emoji_chat_player_input.h"

#include "common/constants.h"
#include "foundation/config/settings.h"
#include "foundation/scheduling/director.h"
#include "gameplay/slingshot/slingshot_module.h"
#include "integrations/client_analytic.h"

using namespace Kit;

namespace Game {

Ref<InGameEmojiChatPlayerInput> InGameEmojiChatPlayerInput::Add(SceneObject& sheet, Vector2 button,
                                                                SceneObject& panelSheet, float panelTop) {
    SceneObject& layer = AddLayer(sheet, "EmojiChatInput");
    const Ref<InGameEmojiChatPlayerInput> input = layer.Add<InGameEmojiChatPlayerInput>();
    input->_btnChat = AddShortcut(layer, {button.X, button.Y, 140, 140}, Pink);
    AddPicture(input->_btnChat->Face->Host(), {16, 12, 108, 108}, "Emojis/hello");
    input->_btnChat->Command().OnClick().Attach(Bind<&InGameEmojiChatPlayerInput::OpenPanel>(input.Get()));
    input->_chatPanel = InGameEmojiChatPanel::Add(panelSheet, panelTop);
    input->_chatPanel->OnEmojiClicked.Attach(Bind<&InGameEmojiChatPlayerInput::Send>(input.Get()));
    input->UpdateButton();
    return input;
}

// ---- From match to match

void InGameEmojiChatPlayerInput::UseSlingshot(const Ref<SlingshotModule>& slingshot) { _slingshotModule = slingshot; }

void InGameEmojiChatPlayerInput::Prepare(const Ref<Client::ClientAnalytic>& analytics) {
    Clear();
    _analytic = analytics;
    Settings::IsChatEnabled().Bind(Bind<&InGameEmojiChatPlayerInput::OnSetting>(this));
    if (_slingshotModule) _slingshotModule->Mode().Bind(Bind<&InGameEmojiChatPlayerInput::OnSlingshotMode>(this));
}

void InGameEmojiChatPlayerInput::Clear() {
    Settings::IsChatEnabled().Detach(Bind<&InGameEmojiChatPlayerInput::OnSetting>(this));
    if (_slingshotModule) _slingshotModule->Mode().Detach(Bind<&InGameEmojiChatPlayerInput::OnSlingshotMode>(this));
    HidePanel();
    Director::Instance().StateScheduler().UnscheduleAllByTarget(this);
    Unlock();
}

void InGameEmojiChatPlayerInput::OnActivated() {
    Pointers::Current().OnPress().Attach(Bind<&InGameEmojiChatPlayerInput::OnPress>(this));
}
void InGameEmojiChatPlayerInput::OnDeactivated() {
    Pointers::Current().OnPress().Detach(Bind<&InGameEmojiChatPlayerInput::OnPress>(this));
}

/// Beside the panel it closes the panel, and does what else it is for.
void InGameEmojiChatPlayerInput::OnPress(SceneObject* pressed) {
    if (!_chatPanel || !_chatPanel->IsShown()) return;
    for (const SceneObject* part = pressed; part; part = part->Parent())
        if (part == &_chatPanel->Host() || part == &_btnChat->Host()) return;
    HidePanel();
}

void InGameEmojiChatPlayerInput::HidePanel() { _chatPanel->HidePanel(); }

// ---- When the button is there

void InGameEmojiChatPlayerInput::SetLocked(bool isLocked) {
    _isLocked = isLocked;
    if (_isLocked || IsThrowing()) HidePanel();
    UpdateButton();
}

void InGameEmojiChatPlayerInput::SwitchPlayerState(bool isPlayerTurn) {
    _isPlayerState = isPlayerTurn;
    UpdateButton();
}

bool InGameEmojiChatPlayerInput::IsThrowing() const {
    return _isPlayerState && _slingshotModule && _slingshotModule->Mode().Get() != Core::SlingshotMode::None;
}

void InGameEmojiChatPlayerInput::UpdateButton() {
    _btnChat->Host().SetActive(Settings::IsChatEnabled() && !_isLocked && !IsThrowing());
}

// ---- Speaking

void InGameEmojiChatPlayerInput::OpenPanel(UISystem::UIButton&) {
    if (_isLocked || _isLockedAfterEmojiSended) return;
    if (_chatPanel->IsShown()) return HidePanel();
    Track("emoji_menu");
    _chatPanel->ShowPanel();
}

void InGameEmojiChatPlayerInput::Send(const Text& emojiId) {
    Track("emoji_sent", emojiId);
    _isLockedAfterEmojiSended = true;
    _btnChat->SetEnable(false);
    Director::Instance().StateScheduler().Schedule(Bind<&InGameEmojiChatPlayerInput::Unlock>(this),
                                                   Constants::DELAY_AFTER_EMOJI_SENDED);
    OnEmojiClicked.Raise(emojiId);
}

void InGameEmojiChatPlayerInput::Unlock() {
    _isLockedAfterEmojiSended = false;
    _btnChat->SetEnable(true);
}

void InGameEmojiChatPlayerInput::Track(const char* event, const Text& emojiId) const {
    if (!_analytic) return;
    Client::AnalyticData data{{"emoji_source", _isIngame ? "ingame" : "postmatch"}};
    if (emojiId.Has()) data.Add("emoji_id", emojiId);
    _analytic->TrackEvent(event, data);
}

}    // namespace Game
