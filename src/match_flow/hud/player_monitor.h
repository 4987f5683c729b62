/*
 * A screen holds two plates, one for the player and one for the opponent, and remembers whose turn
 * it is. Clicks travel upwards: a slot raises its event with the id it stores, and the screen has
 * a handler that raises the same id from its own event, so a listener needs to know only the
 * screen. Both types are made by a static Add on a sheet and hold their parts through handles.
 */
#pragma once

#include "foundation/sound/sound_behaviour.h"
#include "gameplay/turn/extra_effect_helper.h"
#include "match_rules/records/short_player_data.h"
#include "ui/kit/pieces.h"

namespace Game {

/// One player's plate: who it is, the followers won, and while it is the player's turn, the time left.
class PlayerMonitorSlot : public Component {
public:
    using ShortPlayerData = Shared::Messages::Models::ShortPlayerData;
    static constexpr float CRITICAL_TIME = 7;    // seconds

    static Ref<PlayerMonitorSlot> Add(SceneObject& sheet, bool isPlayer);

    Event<const Text&> OnProfileClick;

    void SetupPlayer(const ShortPlayerData& card);
    // Writes the number only; whether the followers are seen is up to SwitchFame, so the two can
    // be called in either order.
    void SetFame(std::int32_t fame) { _lblFame->SetText(std::to_string(fame)); }
    void SwitchFame(bool isShown) { _fame->SetActive(isShown); }
    void SwitchActiveState(bool isActive);
    void StartTimer(float seconds);
    void StopTimer();
    void ShowEffect(ExtraEffectHelper::ExtraEffectType effect);
    // Hands out the object by reference, so it must exist when this is called and for as long as
    // the caller uses it.
    SceneObject& EmojiBubbleRoot() const { return *_bubbleRoot; }

    void Update() override;

private:
    void AddFace(SceneObject& root, bool isPlayer);
    void OnClicked(UISystem::UIButton&) { OnProfileClick.Raise(_playerId); }

    Handle<Image> _avatar, _ring, _effect;
    Handle<SceneObject> _ringBack, _fame, _bubbleRoot;
    Handle<Label> _lblNick, _lblFame;
    Handle<SoundBehaviour> _sound;
    Text _playerId;
    float _time = 0, _timeToEnd = 0;
    bool _isLate = false;
};

/// The two players side by side. Whose turn it is stands out.
class PlayerMonitorScreen : public Component {
public:
    static Ref<PlayerMonitorScreen> Add(SceneObject& sheet);

    Event<const Text&> OnProfileClick;

    const Ref<PlayerMonitorSlot> Player() const { return _player.Lock(); }
    const Ref<PlayerMonitorSlot> Opponent() const { return _opponent.Lock(); }
    void SwitchTurn(bool isPlayerTurn, float seconds);
    void StopTimer();
    void SetExtraEffectHelper(const Ref<ExtraEffectHelper>& helper);
    void SwitchForPractice(bool isPractice);    // nobody to play against, nobody who watches

private:
    void OnSlotClicked(const Text& playerId) { OnProfileClick.Raise(playerId); }
    void OnExtraEffect(ExtraEffectHelper::ExtraEffectType effect);

    Handle<PlayerMonitorSlot> _player, _opponent;
    bool _isPlayerTurn = false;
};

}    // namespace Game
