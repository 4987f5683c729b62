#pragma once

#include "engine/core/event.h"
#include "engine/core/text.h"
#include "gameplay/slingshot/slingshot_mode.h"
#include "match_flow/chat/emoji_chat_panel.h"
#include "ui/kit/pieces.h"

namespace Client {
class ClientAnalytic;
}

namespace Game {

class SlingshotModule;

/// The player's button, and the panel with emojis and phrases that it opens.
class InGameEmojiChatPlayerInput : public Component {
public:
    /// The panel lies on a sheet of its own, in front, so far from its top.
    static Ref<InGameEmojiChatPlayerInput> Add(SceneObject& sheet, Vector2 button, SceneObject& panelSheet,
                                               float panelTop);

    void OnActivated() override;
    void OnDeactivated() override;

    Event<const Text&> OnEmojiClicked;    // the emoji's id

    /// Beside this slingshot: during his own turn the player speaks only while nothing is going on with it.
    void UseSlingshot(const Ref<SlingshotModule>& slingshot);
    void Prepare(const Ref<Client::ClientAnalytic>& analytics);
    void Clear();
    void SetLocked(bool isLocked);
    bool IsLocked() const { return _isLocked; }
    void SwitchPlayerState(bool isPlayerTurn);
    void ToPostgameState() { _isIngame = false; }

private:
    void OpenPanel(UISystem::UIButton&);
    void HidePanel();
    void OnPress(SceneObject* pressed);
    void Send(const Text& emojiId);
    void Unlock();
    void OnSlingshotMode(Core::SlingshotMode) { SetLocked(_isLocked); }
    void OnSetting(bool) { UpdateButton(); }
    void UpdateButton();
    bool IsThrowing() const;
    void Track(const char* event, const Text& emojiId = {}) const;

    Handle<Kit::FaceButton> _btnChat;
    Handle<InGameEmojiChatPanel> _chatPanel;
    Handle<SlingshotModule> _slingshotModule;
    Ref<Client::ClientAnalytic> _analytic;
    bool _isLocked = true;
    bool _isLockedAfterEmojiSended = false;
    bool _isPlayerState = true;
    bool _isIngame = true;
};

}    // namespace Game
