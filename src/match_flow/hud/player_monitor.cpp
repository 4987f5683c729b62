/*
 * Shows both players with name, avatar, current effect and a ring that empties as the time for the
 * turn runs out. The screen owns the question of whose turn it is: SwitchTurn dims one slot,
 * brings the other forward and starts its timer. Each slot then runs its own countdown in Update,
 * warns when time grows short and sounds the end. Running out is only shown and heard here; the
 * slot raises no event for it.
 */
#include "match_flow/hud/player_monitor.h"

#include "common/constants.h"
#include "engine/scene/time.h"
#include "gameplay/looks/visual_configs.h"

using namespace Kit;

namespace Game {
namespace {

constexpr Color InTime = Color::FromHex(0x5ce255), Late = Color::FromHex(0xf2323f);
constexpr float Width = 460;

}    // namespace

Ref<PlayerMonitorSlot> PlayerMonitorSlot::Add(SceneObject& sheet, bool isPlayer) {
    SceneObject& root = AddArea(sheet, {isPlayer ? 24.0f : 596.0f, 20, Width, 186}, isPlayer ? "Player" : "Opponent");
    // Held by the right upper corner, 24 from the edge. On a sheet 1080 wide that is the same
    // place as 596, since 596 + 460 + 24 = 1080.
    if (!isPlayer) Rectangle::On(root)->Place({1, 1}, {-24, -20}, {Width, 186});    // steps back to its corner
    const Tone& tone = isPlayer ? Lagoon : Wine;
    const Ref<PlayerMonitorSlot> slot = root.Add<PlayerMonitorSlot>();
    // SwitchActiveState looks this component up to dim the slot as a whole.
    root.Add<Engine::GroupOpacity>();
    slot->_sound = root.Add<SoundBehaviour>();
    AddPlate(root, {isPlayer ? 88.0f : 0, 26, 372, 132}, Framed(tone, 44, 4, 8));
    const float left = isPlayer ? 196.0f : 20;
    slot->_lblNick = AddText(root, {left, 34, 246, 54}, "", Letters::Head, tone);
    ShowAsName(*slot->_lblNick);
    SceneObject& fame = AddArea(root, {left, 88, 246, 60}, "Fame");
    AddPicture(fame, {50, 4, 52, 52}, "UI/Icons/heart");
    slot->_lblFame = AddLeftText(fame, {112, 4, 130, 52}, "0", Letters::Head, tone);
    slot->_lblFame->SetTint(WarmLetters);
    slot->_fame = &fame;
    slot->AddFace(root, isPlayer);
    return slot;
}

void PlayerMonitorSlot::AddFace(SceneObject& root, bool isPlayer) {
    const float left = isPlayer ? 0 : Width - 176;
    // Three layers make the ring: a dark back of 176, the round clip of 164 and the face button of
    // 136 on top. What stays visible of the ring is a band 14 wide on each side.
    const Ref<Plate> back = AddPlate(root, {left, 4, 176, 176}, Flat(56, Night.Outline, Night.Outline));
    _ringBack = &back->Host();
    SceneObject& clip = AddRoundClip(root, {left + 6, 10, 164, 164}, 50);
    _ring = AddLayer(clip, "Ring").Add<Image>();
    _ring->SetFill(ImageFill::Round);
    const Ref<FaceButton> face = AddShortcut(root, {left + 20, 24, 136, 136}, isPlayer ? Blue : Pink);
    SceneObject& round = AddRoundClip(face->Face->Host(), {7, 7, 122, 122}, 32);
    AddLayer(round, "Ground").Add<Image>()->SetTint(Night.Middle);
    _avatar = AddPicture(round, {0, 0, 122, 122}, "Avatars/avatar_1");
    face->Command().OnClick().Attach(Bind<&PlayerMonitorSlot::OnClicked>(this));
    _effect = AddPicture(root, {left + (isPlayer ? 104.0f : -12), 108, 84, 84}, "UI/Stats/critical");
    _bubbleRoot = &AddArea(root, {isPlayer ? 150.0f : 22, 350, 214, 176}, "Bubble");
    // The picture and the ring exist from here on, and both start hidden.
    ShowEffect(ExtraEffectHelper::ExtraEffectType::None);
    StopTimer();
}

void PlayerMonitorSlot::SetupPlayer(const ShortPlayerData& card) {
    _playerId = card.PlayerId;
    _lblNick->SetText(card.Nick.IsBlank() ? Text(Constants::DEFAULT_NICK) : card.Nick);
    // An avatar that the config does not know leaves the present picture in place.
    const auto* avatar = LocalConfigHolder::Default()->VisualPlayerConfig->GetAvatarData(card.Avatar);
    if (avatar) _avatar->SetSource(avatar->AvatarTexture);
}

void PlayerMonitorSlot::SwitchActiveState(bool isActive) {
    // Cuts off a warning that Update may have started in the last turn.
    _sound->Stop();
    ShowEffect(ExtraEffectHelper::ExtraEffectType::None);
    Host().SetLocalScale(Vector3::One() * (isActive ? 1 : 0.8f));
    Host().Find<Engine::GroupOpacity>()->SetAlpha(isActive ? 1 : 0.25f);
    if (!isActive) StopTimer();
}

void PlayerMonitorSlot::ShowEffect(ExtraEffectHelper::ExtraEffectType effect) {
    const auto* look = LocalConfigHolder::Default()->VisualItemsConfig->GetSetupForExtraEffect(effect);
    // An effect without a look or an icon hides the picture instead of leaving the icon of the one
    // before.
    const bool isShown = effect != ExtraEffectHelper::ExtraEffectType::None && look && look->Icon;
    if (isShown) _effect->SetSource(look->Icon);
    _effect->Host().SetActive(isShown);
}

// ---- The time left

void PlayerMonitorSlot::StartTimer(float seconds) {
    // The full time is kept beside the time left, because the ring shows their ratio.
    _time = _timeToEnd = seconds;
    _isLate = false;
    _ring->SetTint(InTime);
    _ring->SetFillAmount(1);
    _ring->Host().SetActive(true);
    _ringBack->SetActive(true);
}

// Leaves the sound alone: Update calls this right after starting the sound for the end of the
// time, which must still be heard.
void PlayerMonitorSlot::StopTimer() {
    _timeToEnd = 0;
    _ring->Host().SetActive(false);
    _ringBack->SetActive(false);
}

void PlayerMonitorSlot::Update() {
    if (_timeToEnd <= 0) return;
    // The exchange is reached only when time is short and gives false just once for each
    // StartTimer, so the warning does not start again every frame. A timer that begins at or below
    // CRITICAL_TIME warns on its first Update.
    if (_timeToEnd <= CRITICAL_TIME && !std::exchange(_isLate, true)) {
        _ring->SetTint(Late);
        _sound->Play(SoundTypes::TurnTimeEnding, true);
    }
    _timeToEnd -= Time::FrameSeconds();
    // With 30 s given and 7.5 s left, a quarter of the ring remains. _time is above zero here, as
    // the check at the top lets only a running timer through.
    _ring->SetFillAmount(_timeToEnd / _time);
    if (_timeToEnd > 0) return;
    _sound->Play(SoundTypes::TurnTimeEnd, false);
    StopTimer();
}

// ---- Both players

Ref<PlayerMonitorScreen> PlayerMonitorScreen::Add(SceneObject& sheet) {
    const Ref<PlayerMonitorScreen> monitor = AddLayer(sheet, "PlayerMonitor").Add<PlayerMonitorScreen>();
    monitor->_player = PlayerMonitorSlot::Add(monitor->Host(), true);
    monitor->_opponent = PlayerMonitorSlot::Add(monitor->Host(), false);
    for (const auto& slot : {monitor->Player(), monitor->Opponent()})
        slot->OnProfileClick.Attach(Bind<&PlayerMonitorScreen::OnSlotClicked>(monitor.Get()));
    return monitor;
}

void PlayerMonitorScreen::SwitchTurn(bool isPlayerTurn, float seconds) {
    // Also decides whether OnExtraEffect shows anything, so it must be right before effects of the
    // new turn arrive.
    _isPlayerTurn = isPlayerTurn;
    // Both slots are switched before the timer starts: each drops its sound and effect, and the
    // one at rest loses its ring.
    _player->SwitchActiveState(isPlayerTurn);
    _opponent->SwitchActiveState(!isPlayerTurn);
    (isPlayerTurn ? _player : _opponent)->StartTimer(seconds);
}

void PlayerMonitorScreen::StopTimer() {
    for (const auto& slot : {Player(), Opponent()}) {
        slot->StopTimer();
        // The slot's own StopTimer does not silence a warning, so that is done here.
        slot->Host().Find<SoundBehaviour>()->Stop();
    }
}

void PlayerMonitorScreen::SetExtraEffectHelper(const Ref<ExtraEffectHelper>& helper) {
    helper->EffectType().Bind(Bind<&PlayerMonitorScreen::OnExtraEffect>(this));
}

/// The opponent's effects are a surprise.
void PlayerMonitorScreen::OnExtraEffect(ExtraEffectHelper::ExtraEffectType effect) {
    if (_isPlayerTurn) _player->ShowEffect(effect);
}

// The player's slot stays without its fame, and the opponent's disappears as a whole.
void PlayerMonitorScreen::SwitchForPractice(bool isPractice) {
    _player->SwitchFame(!isPractice);
    _opponent->Host().SetActive(!isPractice);
}

}    // namespace Game
