/*
 * Runs the choice of a ball for both sides of a match. Init wires the controls once, Setup fills
 * the buttons for a turn, and SwitchBallSelect opens or closes the rack with a routine that waits
 * for the slide. A choice goes out as an index and as a replay command, and commands that come in
 * pass through the same methods as the player's touches. Whether the rack is open, whose turn it
 * is, the slingshot's mode and touches on its controls together decide if the shortcut is seen.
 */
#include "gameplay/ball/ball_select_menu.h"

#include <algorithm>
#include <numeric>

#include "common/constants.h"
#include "common/vocabulary.h"
#include "engine/animation/tween.h"
#include "engine/core/log.h"
#include "engine/math/whole.h"
#include "foundation/resources/resource_system.h"
#include "foundation/scheduling/director.h"
#include "foundation/util/ui_utils.h"
#include "gameplay/ball/ball.h"
#include "gameplay/slingshot/slingshot_module.h"
#include "model/entities/item_templates.h"
#include "network/data/entity_templates_holder.h"

using namespace Engine;

namespace {

using Shared::Messages::ReplayCommandSource;
using Shared::Messages::ReplayCommandState;
using Shared::Messages::ReplayCommandType;
using Shared::Messages::Entities::BallCategory;
using Shared::Messages::Entities::Templates::BallLevelParam;
using Shared::Messages::Entities::Templates::BallTemplate;

constexpr const char* BASE_ANIMATOR_MULTIPLIER_NAME = "Multiplier";
constexpr const char* BASE_ANIMATOR_PLAYER_NAME = "Player";
constexpr const char* BASE_ANIMATOR_OPPONENT_NAME = "Opponent";
constexpr float SlideSeconds = 0.35f;
constexpr Kit::Relief BallRelief{48, 6, 14, 6, 34, 34};

const Kit::Tone& ToneOf(BallCategory category) {
    switch (category) {
        case BallCategory::Power:
            return Kit::Orange;
        case BallCategory::Trajectory:
            return Kit::Violet;
        case BallCategory::Spin:
            return Kit::Blue;
        default:
            return Kit::Teal;
    }
}

/// The rack slides in for the one or the other, and back out the same way.
Ref<AnimatorTable> MakeSlides() {
    const auto slide = [](SceneObject& rack, float seconds) {
        const float share = Eased(Ease::OutCubic, seconds / SlideSeconds);
        Rectangle::On(rack)->SetAnchoredPosition({0, Mix(-BallSelectMenu::RackHeight, 0, share)});
    };
    const auto clip = Make<AnimationClip>("rack", SlideSeconds, slide);
    // Share 0 puts the rack a full height below the edge, so it is out of sight until the first
    // trigger.
    const auto away = Make<AnimationClip>("no rack", 0.0f, [slide](SceneObject& rack, float) { slide(rack, 0); });
    std::vector<AnimatorState> states{{.Name = "Closed", .Clip = away}};
    // Both states play the same clip and take their speed from one parameter; CloseRack sets it to
    // -1 to run the slide backwards.
    for (const char* name : {BASE_ANIMATOR_PLAYER_NAME, BASE_ANIMATOR_OPPONENT_NAME})
        states.push_back(
            {.Name = name, .Seconds = SlideSeconds, .Clip = clip, .SpeedParameter = BASE_ANIMATOR_MULTIPLIER_NAME});
    const auto table = Make<AnimatorTable>(std::move(states));
    table->OnTrigger(BASE_ANIMATOR_PLAYER_NAME, BASE_ANIMATOR_PLAYER_NAME);
    table->OnTrigger(BASE_ANIMATOR_OPPONENT_NAME, BASE_ANIMATOR_OPPONENT_NAME);
    return table;
}

/// What a ball is best at.
const char* StrengthOf(const BallLevelParam& ball) {
    const auto weight = ball.Weight, line = static_cast<float>(ball.Trajectory), spin = static_cast<float>(ball.Spin);
    // A strength has to beat both others outright. Weight 15 against 12 and 10 hits hard, but 14,
    // 14 and 10 is all-round, as the two highest are equal.
    if (weight > std::max(line, spin)) return "HITS HARD";
    if (line > std::max(weight, spin)) return "LONG LINE";
    if (spin > std::max(weight, line)) return "MUCH SPIN";
    return "ALL-ROUND";
}

}    // namespace

void BallSelectMenu::Init(const Ref<Game::Ball>& ball, const Ref<Client::EntityTemplatesHolder>& templateHolder,
                          const Ref<Game::SlingshotModule>& slingshot) {
    _templateHolder = templateHolder;
    _slingshot = slingshot;
    PresetMonitorAnimator->SetTable(MakeSlides());
    _helpTimer = Make<GameTimer>(Director::Instance().StateScheduler());
    _helpTimer->OnTimerEnded.Attach(Bind<&BallSelectMenu::ShowHelpHand>(this));
    BtnBallSelect->Command().OnClick().Attach(Bind<&BallSelectMenu::ToggleRack>(this));
    // Keeps the places as built, from left to right. They must be read before the first Setup,
    // since PlaceButtons moves the buttons among them.
    for (const auto& button : BallButtons) _places.push_back(Rectangle::On(button->Host())->AnchoredPosition());
    ball->HideBall();
    PlayerDescriptionPanel->Ball = &ball->Host();
    PlayerDescriptionPanel->SetActive(false);
    OpponentDescriptionPanel->SetActive(false);
    BtnBallSelect->SetEnable(false);
    slingshot->Mode().Bind(Bind<&BallSelectMenu::OnSlingshotMode>(this));
    slingshot->OnAnyControlTouchStarted.Attach(Bind<&BallSelectMenu::OnTouchStarted>(this));
    slingshot->OnAllControlTouchEnded.Attach(Bind<&BallSelectMenu::OnTouchEnded>(this));
}

void BallSelectMenu::OnDeactivated() {
    // The object may be deactivated before Init has made the timer.
    if (_helpTimer) _helpTimer->Stop();
}

void BallSelectMenu::Setup(const std::vector<Ref<MatchBallState>>& balls, bool isPlayerTurn) {
    _isPlayerTurn = isPlayerTurn;
    _isAnyControlInTouch = false;
    // -1 means nothing chosen yet, which keeps the description panel hidden in
    // SetIngamePanelEnable.
    _selectedBallIndex = -1;
    // Comes after the turn and touch flags, which it reads.
    RefreshSelectButton();
    Title->Host().SetActive(isPlayerTurn);
    _activeBallDescriptionPanel = isPlayerTurn ? PlayerDescriptionPanel : OpponentDescriptionPanel;
    (isPlayerTurn ? OpponentDescriptionPanel : PlayerDescriptionPanel)->SetActive(false);
    // Buttons and balls are matched by index, so with unequal counts the buttons keep what they
    // showed before.
    if (balls.size() != BallButtons.size()) {
        LogWarning("match", "BallSelectMenu: balls count ", balls.size(), " != balls buttons ", BallButtons.size());
        return;
    }

    for (std::size_t i = 0; i < balls.size(); ++i) {
        const Text& id = balls[i]->BallTemplateId;
        const auto ball = _templateHolder->GetCastedTemplateById<BallTemplate>(id);
        const auto level = ball->GetLevelParam(balls[i]->Level).As<BallLevelParam>();
        BallButton& button = *BallButtons[i];
        button.Dress(ToneOf(ball->Category), BallRelief);
        // The name label gets the category in capitals and not the ball's own name. The power is
        // the weight as a whole number, here always in the colour for enough power.
        button.Setup(IconOf(id), UIUtils::GetUpperString(Game::Vocabulary::GetBallTypeName(ball->Category)),
                     balls[i]->Level, ToWhole<std::int32_t>(level->Weight), true);
        button.StrengthLbl->SetText(StrengthOf(*level));
        button.Host().GetOrAdd<SoundBehaviour>()->DefaultSoundType = SoundTypes::SelectBallOnLane;
        button.Command().OnClick().Attach(Bind<&BallSelectMenu::OnBallClicked>(this));
    }
    PlaceButtons(balls);
}

/// After each throw the balls are offered in another order; to the eye they keep it.
void BallSelectMenu::PlaceButtons(const std::vector<Ref<MatchBallState>>& balls) {
    std::vector<std::size_t> order(balls.size());
    std::iota(order.begin(), order.end(), 0);
    // Sorted by template id, so a ball finds its old place again. With the ids c, a, b the order
    // is 1, 2, 0: button 1 goes to the first place, 2 to the second, 0 to the third. Only
    // positions change; the index of a button still is that of its ball in the list.
    std::ranges::sort(order, {}, [&](std::size_t i) { return *balls[i]->BallTemplateId; });
    for (std::size_t place = 0; place < order.size(); ++place)
        Rectangle::On(BallButtons[order[place]]->Host())->SetAnchoredPosition(_places[place]);
}

Ref<Sprite> BallSelectMenu::IconOf(const Text& ballId) const {
    const auto look = _templateHolder->GetVisualBallData(ballId);
    return Client::ResourceSystem::Instance()->LoadAsset<Sprite>(
        Client::EntityTemplatesHolder::GetPathToBallIcon(look ? look->icon : ""));
}

// ---- The rack

void BallSelectMenu::SwitchState(bool isEnabled) {
    _isModuleEnabled = isEnabled;
    // With the rack open the shortcut and the panel stay as they are; CloseRack brings them back.
    if (isEnabled && !_isPresetShowed) SetIngamePanelEnable(true);
    Host().SetActive(isEnabled);
}

void BallSelectMenu::SwitchBallSelect(bool shouldShow) {
    // A repeated request changes nothing, so neither the sound nor the command is sent twice.
    if (!_isModuleEnabled || shouldShow == _isPresetShowed) return;
    // Set before the refresh, which hides the shortcut while the rack is shown.
    _isPresetShowed = shouldShow;
    RefreshSelectButton();
    // Stops a slide that is still under way, so its closing steps do not run late. The new routine
    // goes on from where the rack stands.
    _rackRoutine.Stop();
    _rackRoutine = StartRoutine(shouldShow ? OpenRack() : CloseRack());
    // Raised as the rack begins to move; OnBallSelectMenuSwitched follows when the slide is over.
    OnBallSelectChanged.Raise(shouldShow);
}

Routine BallSelectMenu::OpenRack() {
    if (_isPlayerTurn) {
        _helpTimer->Reset();
        _helpTimer->Start(Game::Constants::DELAY_IN_SECONDS_FOR_BALL_SELECT);
    }
    SetIngamePanelEnable(false);
    Sound->Play(SoundTypes::BallMenuOpen, false);

    Animator& rack = *PresetMonitorAnimator;
    // Read before the trigger, which may change the state and with it the share.
    const float share = Clamp01(rack.Current().Share);
    rack.SetTrigger(_isPlayerTurn ? BASE_ANIMATOR_PLAYER_NAME : BASE_ANIMATOR_OPPONENT_NAME);
    rack.SetFloat(BASE_ANIMATOR_MULTIPLIER_NAME, 1);
    // Lets the trigger take effect without any time passing, so that the next line replays the new
    // state and not the old one.
    rack.Advance(0);
    rack.PlayCurrentAgain(0, share);
    Send(ReplayCommandType::OpenWindow, List<float>::Empty());

    // Waits for what is left of the slide: from a share of 0.4 that is 0.6 of 0.35 seconds, or
    // 0.21.
    co_await Seconds((1 - share) * rack.Current().Seconds);
    OnBallSelectMenuSwitched.Raise(true);
}

Routine BallSelectMenu::CloseRack() {
    Sound->Play(SoundTypes::BallMenuClose, false);
    // The hand may be still due or already there, so both the timer and the hand are dealt with.
    _helpTimer->Stop();
    OjbHelpHand->SetActive(false);

    Animator& rack = *PresetMonitorAnimator;
    const float share = Clamp01(rack.Current().Share);
    // The same state runs backwards from its present share, so a rack that is half open closes
    // from there.
    rack.SetFloat(BASE_ANIMATOR_MULTIPLIER_NAME, -1);
    rack.PlayCurrentAgain(0, share);

    // The way back is as long as the way already made: a share of 0.4 takes 0.14 seconds.
    co_await Seconds(share * rack.Current().Seconds);
    // Only now, with the rack gone, do the shortcut and the chosen ball return.
    SetIngamePanelEnable(true);
    OnBallSelectMenuSwitched.Raise(false);
}

void BallSelectMenu::OnBallClicked(UIButton& button) {
    for (std::size_t i = 0; i < BallButtons.size(); ++i)
        if (BallButtons[i].Get() == &button) Select(static_cast<int>(i));
}

void BallSelectMenu::SelectBall(int index) {
    // An index from outside is checked here; clicks go straight to Select, as theirs comes from
    // the list of buttons itself.
    if (index < 0 || index >= static_cast<int>(BallButtons.size()))
        LogError("match", "BallSelectMenu: can't switch to index ", index);
    else
        Select(index);
}

void BallSelectMenu::Select(int index) {
    for (std::size_t i = 0; i < BallButtons.size(); ++i) BallButtons[i]->SetSelected(static_cast<int>(i) == index);
    // Stored before the event and the closing of the rack, so that handlers find the new choice
    // and the panel may show at the end of CloseRack.
    _selectedBallIndex = index;
    BallChanged.Raise(index);
    // Does nothing if the rack is already closed, while the event and the command still go out.
    SwitchBallSelect(false);
    Send(ReplayCommandType::ChangePreset, {static_cast<float>(index)});
}

void BallSelectMenu::ShowCriticalEffect(int index) {
    if (index < 0 || index >= static_cast<int>(BallButtons.size()))
        LogError("match", "BallSelectMenu: can't show critical for index ", index);
    else
        BallButtons[index]->ShowCriticalEffect();
}

void BallSelectMenu::ExplainExtraEffect(Game::ExtraEffectHelper::ExtraEffectType effect) {
    using Effect = Game::ExtraEffectHelper::ExtraEffectType;
    using namespace Game::Vocabulary;
    // Empty on the opponent's turn or without an effect. What is neither critical nor focus gets
    // the text for stamina.
    LblExtraEffect->SetText(!_isPlayerTurn || effect == Effect::None ? Text("")
                            : effect == Effect::Critical ? Text(GetBallStatTooltipMessage(BallStatTypes::Critical))
                            : effect == Effect::Focus
                                ? Text(GetPlayerStatTooltipMessage(PlayerStatTypes::Concentration))
                                : Text(GetPlayerStatTooltipMessage(PlayerStatTypes::Stamina)));
}

// ---- What stays while the rack is closed

void BallSelectMenu::SetupGameplayPanel(const Text& id, std::int32_t level) {
    const auto ball = _templateHolder->GetCastedTemplateById<BallTemplate>(id);
    const auto look = _templateHolder->GetVisualBallData(id);
    // Needs Setup first, which picks the panel for the turn. Without visual data the id stands in
    // for the name.
    _activeBallDescriptionPanel->Setup(IconOf(id), look ? look->name : id,
                                       Game::Vocabulary::GetBallTypeName(ball->Category), level);
}

void BallSelectMenu::SetIngamePanelEnable(bool isEnabled) {
    // Decides whether the shortcut can be used; whether it is seen is up to RefreshSelectButton.
    BtnBallSelect->SetEnable(isEnabled && _isPlayerTurn);
    if (_activeBallDescriptionPanel) _activeBallDescriptionPanel->SetActive(isEnabled && _selectedBallIndex != -1);
}

void BallSelectMenu::RefreshSelectButton() {
    // Before Init there is no slingshot, which counts as not idle and hides the shortcut.
    const bool isIdle = _slingshot && _slingshot->Mode().Get() == Core::SlingshotMode::None;
    BtnBallSelect->Host().SetActive(_isPlayerTurn && isIdle && !_isAnyControlInTouch && !_isPresetShowed);
}

void BallSelectMenu::OnSlingshotMode(Core::SlingshotMode) {
    RefreshSelectButton();
    if (_activeBallDescriptionPanel) _activeBallDescriptionPanel->SetBallActiveState(false);
}

void BallSelectMenu::OnTouchStarted() {
    _isAnyControlInTouch = true;
    RefreshSelectButton();
}

void BallSelectMenu::OnTouchEnded() {
    _isAnyControlInTouch = false;
    RefreshSelectButton();
}

// ---- Commands

void BallSelectMenu::Send(ReplayCommandType type, List<float> parameters) {
    // Commands are marked with the source that ApplyCommand looks for, so what is sent here can be
    // played back there.
    const auto command = Make<Replayer::ReplayCommand>(ReplayCommandSource::PresetMonitor);
    command->Type = type;
    command->State = ReplayCommandState::Execute;
    command->Parameters = std::move(parameters);
    OnCommandSended.Raise(command);
}

void BallSelectMenu::ApplyCommand(const Ref<Replayer::ReplayCommand>& command) {
    if (command->Source != ReplayCommandSource::PresetMonitor || command->State != ReplayCommandState::Execute) return;
    const std::vector<float>& parameters = command->Parameters.OrEmpty();
    if (command->Type == ReplayCommandType::OpenWindow) SwitchBallSelect(true);
    // The index travels as a float, so 2 is sent as 2.0 and made whole again. Without parameters
    // the first ball is taken, and an index out of range is logged by SelectBall.
    if (command->Type == ReplayCommandType::ChangePreset)
        SelectBall(parameters.empty() ? 0 : ToWhole<std::int32_t>(parameters[0]));
}
