#pragma once

#include <vector>

#include "engine/core/event.h"
#include "engine/core/text.h"
#include "gameplay/slingshot/slingshot_mode.h"
#include "ui/kit/pieces.h"

namespace Client {
class ClientAnalytic;
}

namespace Game {

class ShrinksAway;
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
    void AddPanel(SceneObject& sheet, float top);
    void AddWord(const Ref<UISystem::UIButton>& button, const std::string& emojiId);
    void OpenPanel(UISystem::UIButton&);
    void ClosePanel(UISystem::UIButton&) { HidePanel(); }
    void HidePanel();
    void OnPress(SceneObject* pressed);
    void Send(UISystem::UIButton& pressed);
    void Unlock();
    void OnSlingshotMode(Core::SlingshotMode) { SetLocked(_isLocked); }
    void OnSetting(bool) { UpdateButton(); }
    void UpdateButton();
    bool IsThrowing() const;
    void Track(const char* event, const Text& emojiId = {}) const;

    Handle<Kit::FaceButton> _btnChat;
    Handle<ShrinksAway> _chatPanel;
    Handle<SlingshotModule> _slingshotModule;
    Ref<Client::ClientAnalytic> _analytic;
    std::vector<std::pair<Handle<UISystem::UIButton>, Text>> _words;    // with the emojis' ids
    bool _isLocked = true;
    bool _isLockedAfterEmojiSended = false;
    bool _isPlayerState = true;
    bool _isIngame = true;
};

}    // namespace Game
