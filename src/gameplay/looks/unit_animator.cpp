/*
 * Shows the thrower's figure: it is chosen by item id, posed frame by frame during a throw, and
 * left to its own animator when it cheers or mourns. StartThrowAnimation schedules StepThrow,
 * which sets the pose, carries the ball along in the hand and raises OnAnimatedThrow once the arm
 * is far enough. ResetUnit returns the figure to its ready pose and hides it. Most steps do
 * without a figure, so a throw still runs its course when none was loaded.
 */
#include "gameplay/looks/unit_animator.h"

#include "common/constants.h"
#include "engine/scene/time.h"
#include "foundation/resources/resource_system.h"
#include "foundation/scheduling/director.h"
#include "foundation/sound/sound_manager.h"
#include "foundation/sound/sounds_data.h"
#include "gameplay/looks/visual_configs.h"

namespace Game {
namespace {

constexpr int BaseLayer = 0;
constexpr float InitialShare = 0.15f;    // of the animation: the figure stands ready
constexpr float ReleaseShare = 0.78f;    // the ball leaves the hand
constexpr float SecondsOfJoy = 4;

}    // namespace

void CharacterRoot::AnimatorToNormalizedTime(float normalizedProgress, int layer) {
    if (!Animator || !Animator->Host().IsActive()) return;
    Animator->SetEnabled(true);
    Animator->PlayCurrentAgain(layer, normalizedProgress);
    // Advancing by zero applies the pose at once without letting time pass. The animator is then
    // switched off so that it cannot run on between calls.
    Animator->Advance(0);
    Animator->SetEnabled(false);
}

void UnitAnimator::SetupCharacter(const List<Text>& itemIds) {
    const VisualCharacterConfig& looks = *LocalConfigHolder::Default()->VisualCharacterConfig;
    for (const Text& id : itemIds) {
        const CharacterVisualData* look = looks.GetDataForId(id);
        // The first id with a look decides, and ids without one are passed over.
        if (!look) continue;
        const auto figure = Client::ResourceSystem::Instance()->LoadAsset<Template>(look->PrefabPath);
        // Leaves before the old figure is destroyed, so a failed load keeps the one already there.
        if (!figure) return;
        if (_character) _character->Host().Destroy();
        _character = figure->Create(&Host())->Find<CharacterRoot>();
        _character->Animator->SetTable(look->InGameAnimatorController);
        return;
    }
}

void UnitAnimator::Celebrate() {
    if (Celebration) Celebration->SetActive(true);
}

void UnitAnimator::ResetUnit() {
    StopUnitAnimation();
    if (Celebration) Celebration->SetActive(false);
    if (_character) {
        // Needs an active animator, so it has to come before the unit is switched off below. It
        // also precedes MoveToSide, which puts the ball into the hand of this pose.
        _character->AnimatorToNormalizedTime(InitialShare, BaseLayer);
        // Replaces the position that StopUnitAnimation has just set; its angles stay.
        _character->ScaledRoot->SetLocalPosition({});
    }
    MoveToSide(0);
    Host().SetActive(false);
}

void UnitAnimator::StopUnitAnimation() {
    if (!_character) return;
    _character->ScaledRoot->SetAngles(ThrowUnitRotation);
    _character->ScaledRoot->SetPosition(ThrowUnitPosition);
}

void UnitAnimator::MoveToSide(float xPosition) {
    Vector3 position = Host().Position();
    position.X = xPosition;
    Host().SetPosition(position);
    ApplyBallPosition();
}

void UnitAnimator::ApplyBallPosition() {
    if (!BallTransform || !_character) return;
    const SceneObject& hand = *_character->BallHolderTransform;
    BallTransform->SetPosition(hand.Position() + hand.Forward() * Constants::BallPosition.Y);
}

void UnitAnimator::ShowBody(bool isShown) {
    if (!_character) return;
    _character->BodyVisual->SetActive(isShown);
    _character->HeadVisual->SetActive(isShown);
}

void UnitAnimator::StartThrowAnimation(ThrowVisualVariant throwVisualVariant) {
    Host().SetActive(true);
    if (_character) _character->Animator->SetTrigger("Aim");

    const bool isWhole = throwVisualVariant == ThrowVisualVariant::WithAnimation;
    ShowBody(isWhole);
    // The whole figure plays from 0.45 of the animation over one second. Without the body there is
    // less to show, so it starts at 0.6 and takes 0.3 seconds.
    _throwStart = isWhole ? 0.45f : 0.6f;
    _throwDuration = isWhole ? 1 : 0.3f;
    _throwTime = 0;
    Director::Instance().StateScheduler().ScheduleUpdate(Bind<&UnitAnimator::StepThrow>(this), 0);
}

void UnitAnimator::StepThrow() {
    if (_throwTime >= _throwDuration) {
        Director::Instance().StateScheduler().Unschedule(Bind<&UnitAnimator::StepThrow>(this));
    } else {
        const float share = Engine::Clamp01(ThrowTimeCurve.At(_throwTime / _throwDuration));
        // Spreads the share over what is left of the animation. From 0.45, half the share gives
        // 0.725, and the release at 0.78 comes at a share of 0.6; from 0.6 it comes at 0.45.
        const float progress = _throwStart + (1 - _throwStart) * share;
        if (_character) _character->AnimatorToNormalizedTime(progress, BaseLayer);
        // Follows the pose, because the hand has only now reached its new place.
        ApplyBallPosition();
        // Raised on each step that has reached the release, not just the first, so listeners must
        // cope with repeated calls.
        if (progress >= ReleaseShare) OnAnimatedThrow.Raise();
    }
    _throwTime += Time::FrameSeconds();
}

void UnitAnimator::PlayUnitAnimation(UnitAnimationTypes unitAnimationType, bool stop) {
    Host().SetActive(true);
    ShowBody(true);
    const bool isGlad = unitAnimationType == UnitAnimationTypes::Happiness;
    if (_character) {
        // AnimatorToNormalizedTime leaves the animator switched off, and these animations have to
        // run by themselves.
        _character->Animator->SetEnabled(true);
        _character->ScaledRoot->SetAngles(AnimationUnitRotation);
        // The figure hangs below this object and moves with it, so its own world position has to
        // be set afterwards.
        Host().SetPosition(AnimationUnitRootPosition);
        _character->ScaledRoot->SetPosition(AnimationUnitPosition);
        _character->Animator->SetTrigger(isGlad ? "Happy" : "Sad");
    }
    const SoundTypes music = isGlad ? SoundTypes::Win : SoundTypes::Lose;
    SoundManager::Instance().PlayMusic(SoundsData::Default()->GetAudioClipByType(music), music, 1, true);
    // Puts the figure back in its throwing place after four seconds; otherwise it stays as it is
    // until something else moves it.
    if (stop)
        Director::Instance().GlobalScheduler().Schedule(Bind<&UnitAnimator::StopUnitAnimation>(this), SecondsOfJoy);
}

}    // namespace Game
