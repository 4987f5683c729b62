#pragma once

#include <vector>

#include "engine/core/event.h"
#include "engine/core/text.h"
#include "foundation/state/bind_type.h"
#include "ui/kit/pieces.h"

namespace Game {

/// What somebody says, for two seconds beside his plate.
class EmojiBubble : public Component {
public:
    static constexpr float ShowSeconds = 2.15f;

    static Ref<EmojiBubble> Add(SceneObject& sheet, Vector2 corner);

    void Say(const Text& emojiId);    // nothing while the last word still stands
    void Update() override;

private:
    Handle<SceneObject> _paper;
    Handle<Image> _emoji;
    Handle<Label> _words;
    float _timeLeft = 0;
};

/// The button, the panel with emojis and phrases, and the bubbles of both players.
class EmojiChat : public Component {
public:
    static Ref<EmojiChat> Add(SceneObject& sheet, Vector2 button, Vector2 playerBubble, Vector2 opponentBubble);

    Event<const Text&> OnSent;    // by the player; his bubble shows it

    void SwitchInput(bool isAvailable);
    void Answer(const Text& emojiId) { _opponent->Say(emojiId); }
    bool IsAvailable() const { return _isAvailable; }

    void Update() override;

private:
    void AddPanel(SceneObject& sheet);
    void AddWord(const Ref<UISystem::UIButton>& button, const std::string& emojiId);
    void OpenPanel(UISystem::UIButton&) { _panel->SetActive(true); }
    void ClosePanel(UISystem::UIButton&) { _panel->SetActive(false); }
    void Send(UISystem::UIButton& button);

    Handle<Kit::FaceButton> _button;
    Handle<SceneObject> _panel;
    Handle<EmojiBubble> _player, _opponent;
    std::vector<std::pair<Handle<UISystem::UIButton>, Text>> _words;
    bool _isAvailable = false;
    float _pause = 0;    // after something was sent
};

}    // namespace Game
