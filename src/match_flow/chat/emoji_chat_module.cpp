/*
 * Connects the parts of the chat in a match: the player's input, the output that shows emojis, the
 * trigger helper and the bot. What the player sends is counted, shown and passed to the trigger
 * helper; a trigger goes on to the bot, and its emoji comes back to be counted and shown.
 * SetOpponent makes the helper and the bot, and has to precede Prepare if the helper is to be set
 * up there. The module also works out when the player's input is locked.
 */
#include "match_flow/chat/emoji_chat_module.h"

#include "engine/math/random.h"
#include "modules/tutorial_module.h"
#include "network/data/config_system.h"

namespace Game {

void InGameEmojiChatModule::ChooseBotProfileId() {
    const auto config = Client::ConfigLocator::GetTypedConfig<Shared::Messages::EmojiChat::EmojiConfig>();
    // Without profiles the former SelectedBotProfileId stays as it was.
    if (!config || config->BotProfiles.IsBlank()) return;
    SelectedBotProfileId = config->BotProfiles[Random::Below(static_cast<int>(config->BotProfiles.Count()))]->Id;
}

void InGameEmojiChatModule::SetOpponent(const TurnParts& lane) {
    const std::string& wanted = Tutorial::TutorialModule::PredefinedEmojiChatBotProfileId;
    _triggerHelper = Make<InGameEmojiChatTriggerHelper>(lane);
    // An id set by the tutorial goes before the one chosen by chance.
    _opponentInput =
        Make<InGameEmojiChatBotOpponentInput>(wanted.empty() ? SelectedBotProfileId : Text(wanted), _analytics);
    _triggerHelper->OnEventTriggered.Attach(Bind<&InGameEmojiChatModule::OnEventTriggered>(this));
    _opponentInput->OnEmojiClicked.Attach(Bind<&InGameEmojiChatModule::OnOpponentEmoji>(this));
}

void InGameEmojiChatModule::Prepare(const Ref<InGameEmojiChatPlayerInput>& input,
                                    const Ref<InGameEmojiChatOutput>& output) {
    // Detaches the former input first, so it can no longer send through this module. It also
    // clears the trigger helper, which is why Setup comes at the end.
    Clear();
    _playerInput = input;
    _output = output;
    input->OnEmojiClicked.Attach(Bind<&InGameEmojiChatModule::OnPlayerEmoji>(this));
    input->Prepare(_analytics);
    if (_triggerHelper) _triggerHelper->Setup();
}

void InGameEmojiChatModule::Clear() {
    if (_playerInput) {
        _playerInput->OnEmojiClicked.Detach(Bind<&InGameEmojiChatModule::OnPlayerEmoji>(this));
        _playerInput->Clear();
    }
    _playerInput = nullptr;
    _output = nullptr;
    // Helper and bot are cleared but kept, so Prepare can follow without another SetOpponent.
    if (_triggerHelper) _triggerHelper->Clear();
    if (_opponentInput) _opponentInput->Clear();
}

void InGameEmojiChatModule::ToPostgameState() {
    _isIngame = _isTouchNotifierShowed = _isBallSelectMenuShowed = false;
    if (_playerInput) _playerInput->ToPostgameState();
    if (_triggerHelper) _triggerHelper->ToPostgameState();
    if (_opponentInput) _opponentInput->ToPostgameState();
}

// ---- When the player may speak

void InGameEmojiChatModule::UpdateInputLockedState(bool isAvailable) {
    if (!_playerInput) return;
    // One reason is enough to lock: chat disabled, input not available, the turn label showing or
    // the player's ball menu open.
    _playerInput->SetLocked(!_isEnabled || !isAvailable || _isTouchNotifierShowed || _isBallSelectMenuShowed);
}

/// What is locked stays so until the next SwitchInput.
void InGameEmojiChatModule::SwitchEnabled(bool isEnabled) {
    _isEnabled = isEnabled;
    // Passes on the present state: after a switch off the input is locked, so switching on again
    // reads "not available" and leaves it locked.
    UpdateInputLockedState(_playerInput && !_playerInput->IsLocked());
}

void InGameEmojiChatModule::SwitchInput(bool isAvailable) { UpdateInputLockedState(isAvailable); }

void InGameEmojiChatModule::OnTurnNotifierLabelChanged(bool isShowed) {
    _isTouchNotifierShowed = isShowed;
    UpdateInputLockedState(true);
}

/// The opponent's rack is in nobody's way.
void InGameEmojiChatModule::OnBallSelectMenuSwitched(bool isOpened) {
    // The turn is read at this moment, so SwitchPlayerState has to be called before the menu
    // opens.
    _isBallSelectMenuShowed = isOpened && _isPlayerTurn;
    UpdateInputLockedState(true);
}

void InGameEmojiChatModule::SwitchPlayerState(bool isPlayerTurn) {
    _isPlayerTurn = isPlayerTurn;
    if (_playerInput) _playerInput->SwitchPlayerState(isPlayerTurn);
    if (_triggerHelper) _triggerHelper->PlayerStartTurn(isPlayerTurn);
}

// ---- What is said

void InGameEmojiChatModule::OnPlayerEmoji(const Text& emojiId) {
    // With the chat disabled nothing is counted, shown or passed to the helper.
    if (!_isEnabled) return;
    ++(_isIngame ? EmojiIngameSended : EmojiPostgameSended);
    if (_output) _output->ShowPlayerEmoji(emojiId);
    if (_triggerHelper) _triggerHelper->OnPlayerEmoji(emojiId);
}

void InGameEmojiChatModule::OnEventTriggered(const Text& triggerId) {
    // The bot needs no null check: SetOpponent makes it before it attaches this handler.
    if (_isEnabled) _opponentInput->OnEventTriggered(triggerId);
}

void InGameEmojiChatModule::OnOpponentEmoji(const Text& emojiId) {
    // The enabled state is checked before the trigger reaches the bot, which raises its emoji
    // within that same call.
    ++(_isIngame ? EmojiIngameReceived : EmojiPostgameReceived);
    if (_output) _output->ShowOpponentEmoji(emojiId);
}

}    // namespace Game
