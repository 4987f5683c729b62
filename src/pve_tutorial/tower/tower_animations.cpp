// What moves on a tower between the frames of a match.

#include "common/constants.h"
#include "engine/animation/tween.h"
#include "engine/ui/graphic.h"
#include "pve_tutorial/tower/pve_tower.h"

using Engine::Sequence;
using Engine::Tween;

namespace UISystem {

namespace {

// Seconds.
constexpr float StartDuration = 0.5f, CompleteDuration = 0.4f, FailDuration = 1;
constexpr float InitialDelay = 0.5f, PostDelay = 1, MoveDuration = 0.2f, SoundLead = 0.15f;

// From the middle of a floor. The pins make room for the player.
constexpr float Outside = -372, PlayerPlace = -182, PinPlace = 120;

Ref<Tween> MoveX(SceneObject& object, float x, float seconds, Engine::Easing easing = {}) {
    Rectangle* const place = Rectangle::On(object).Get();
    return Engine::TweenValue<float>(
        place, [place] { return place->AnchoredPosition().X; },
        [place](float now) {
            place->SetAnchoredPosition({now, place->AnchoredPosition().Y});
        },
        x, seconds, std::move(easing));
}

Ref<Tween> Move(SceneObject& object, Vector2 to, float seconds, Engine::Easing easing = {}) {
    Rectangle* const place = Rectangle::On(object).Get();
    return Engine::TweenValue<Vector2>(
        place, [place] { return place->AnchoredPosition(); },
        [place](const Vector2& now) { place->SetAnchoredPosition(now); }, to, seconds, std::move(easing));
}

Ref<Tween> Fade(SceneObject& object, float alpha, float seconds) {
    GroupOpacity* const group = object.GetOrAdd<GroupOpacity>().Get();
    return Engine::TweenValue<float>(
        group, [group] { return group->Alpha(); }, [group](float now) { group->SetAlpha(now); }, alpha, seconds);
}

}    // namespace

// ---- On a floor ----

void PVETowerStage::ShowPlayerAt(Vector2 place, float alpha) {
    _objPlayerHolder->SetActive(true);
    SetCurrent(true);
    _objPlayerHolder->GetOrAdd<GroupOpacity>()->SetAlpha(alpha);
    _objPlayerHolder->SetLocalScale(1);
    Rectangle::On(*_objPlayerHolder)->SetAnchoredPosition(place);
}

void PVETowerStage::ShowPinsAt(float x) {
    Rectangle& place = *Rectangle::On(_pinMonitor->Host());
    place.SetAnchoredPosition({x, place.AnchoredPosition().Y});
}

void PVETowerStage::PlaySound() { _playerSoundBehaviour->Play(SoundTypes::PVEAvatarTransition, false); }

/// The sound begins just before the movement that follows.
void PVETowerStage::InsertSound(Sequence& steps) {
    steps.InsertCall(std::max(0.0, steps.Length() - SoundLead), Bind<&PVETowerStage::PlaySound>(this));
}

void PVETowerStage::PlayStartTowerAnimation(const Ref<Tween>& towerMove, const Callback<>& onEnd) {
    ShowPlayerAt({Outside, PlayerHeight}, 0);
    ShowPinsAt(0);
    const auto steps = Make<Sequence>();
    if (towerMove) steps->Append(towerMove);
    steps->AppendPause(towerMove ? InitialDelay / 2 : InitialDelay);
    InsertSound(*steps);
    steps->Append(MoveX(*_objPlayerHolder, PlayerPlace, StartDuration, Ease::OutBack));
    steps->Join(Fade(*_objPlayerHolder, 1, 0.3f * StartDuration));
    steps->Join(MoveX(_pinMonitor->Host(), PinPlace, StartDuration));
    steps->AppendPause(PostDelay);
    steps->AppendCall(onEnd);
    steps->Play();
}

void PVETowerStage::PlayCompleteFrameAnimation(const Callback<>& onEnd) {
    _objPlayerHolder->SetActive(false);
    SetCurrent(false);
    ShowPinsAt(PinPlace);
    _imgCheckSign->SetActive(true);
    _imgCheckSign->SetLocalScale(3);
    _imgCheckSign->GetOrAdd<GroupOpacity>()->SetAlpha(0);
    const auto steps = Make<Sequence>();
    steps->AppendPause(InitialDelay);
    steps->Append(Engine::TweenScale(*_imgCheckSign, {1, 1, 1}, CompleteDuration, Ease::OutBack));
    steps->Join(Fade(*_imgCheckSign, 1, CompleteDuration));
    steps->AppendPause(CompleteDuration);
    steps->Append(MoveX(_pinMonitor->Host(), 0, CompleteDuration, Ease::OutBack));
    steps->AppendCall(onEnd);
    steps->Play();
}

/// The player hops up from the floor below.
Ref<Sequence> PVETowerStage::MakeHop(const Ref<Tween>& towerMove, Vector2 to, float seconds) {
    ShowPlayerAt({PlayerPlace, PlayerHeight - Height}, 1);
    const auto steps = Make<Sequence>();
    steps->AppendPause(InitialDelay + CompleteDuration);
    steps->Append(towerMove);
    InsertSound(*steps);
    steps->Append(Move(*_objPlayerHolder, to, seconds, Ease::OutExpo));
    steps->Join(Engine::TweenScale(*_objPlayerHolder, {1.5f, 1.5f, 1}, seconds / 2, Ease::ThereAndBack));
    steps->Join(Engine::TweenRoll(*_objPlayerHolder, 15, seconds / 2, Ease::ThereAndBack));
    return steps;
}

void PVETowerStage::PlayTransferToStageAfterCompletePreviousAnimation(const Ref<Tween>& towerMove,
                                                                      const Callback<>& onEnd) {
    ShowPinsAt(0);
    const auto steps = MakeHop(towerMove, {Outside, PlayerHeight}, StartDuration);
    steps->Append(MoveX(*_objPlayerHolder, PlayerPlace, StartDuration, Ease::OutBack));
    steps->Join(MoveX(_pinMonitor->Host(), PinPlace, StartDuration));
    steps->AppendPause(PostDelay);
    steps->AppendCall(onEnd);
    steps->Play();
}

void PVETowerStage::PlayCompleteTowerAnimation(const Ref<Tween>& towerMove, const Callback<>& onEnd) {
    constexpr float OnTheRoof = Height / 2 + 105;
    const auto steps = MakeHop(towerMove, {0, OnTheRoof}, 2 * StartDuration);
    steps->AppendPause(PostDelay);
    steps->AppendCall(onEnd);
    steps->Play();
}

void PVETowerStage::PlayFailFrameAnimation(const Callback<>& onEnd) {
    ShowPlayerAt({PlayerPlace, PlayerHeight}, 1);
    ShowPinsAt(PinPlace);
    _imgCrossSign->SetActive(true);
    _imgCrossSign->SetLocalScale(0);
    const auto steps = Make<Sequence>();
    steps->AppendPause(InitialDelay);
    steps->Append(Engine::TweenScale(*_imgCrossSign, {0.5f, 0.5f, 1}, 0.2f * FailDuration, Ease::InQuad));
    steps->AppendPause(0.2f);
    InsertSound(*steps);
    steps->Append(MoveX(*_objPlayerHolder, Outside, 0.6f * FailDuration, Ease::InCubic));
    steps->Join(Fade(*_objPlayerHolder, 0, 0.6f * FailDuration));
    steps->Join(MoveX(_pinMonitor->Host(), 0, 0.6f * FailDuration));
    steps->AppendPause(0.1f);
    steps->Append(Engine::TweenScale(*_imgCrossSign, {1.1f, 1.1f, 1}, 0.2f * FailDuration, Ease::OutBack));
    steps->AppendPause(PostDelay);
    steps->AppendCall(Bind<&PVETowerStage::HidePlayer>(this));
    steps->AppendCall(onEnd);
    steps->Play();
}

// ---- The whole tower ----

namespace {
constexpr float ScreenMiddle = 960;    // of the sheet
constexpr float SmallFoot = 900;       // where it stands when it is small

float FootFor(int stage) {    // with that floor in the middle of the screen
    using namespace Game::Constants;
    return ScreenMiddle + PVE_TOWER_STAIRS_HEIGHT + PVE_TOWER_STAGE_HEIGHT * (static_cast<float>(stage) + 0.5f);
}
}    // namespace

void PVETower::StandAt(float foot) {
    Rectangle& place = *Rectangle::On(Host());
    place.SetAnchoredPosition({place.AnchoredPosition().X, -foot});
}

Ref<Tween> PVETower::MoveFoot(float foot, float viewFrom, float viewTo) {
    const float from = -Rectangle::On(Host())->AnchoredPosition().Y;
    return Engine::TweenValue<float>(
        this, [] { return 0.0f; },
        [this, from, foot, viewFrom, viewTo](float share) {
            StandAt(Engine::Mix(from, foot, share));
            if (viewFrom != viewTo) ViewTransition(Engine::Mix(viewFrom, viewTo, share));
        },
        1, MoveDuration, viewFrom == viewTo ? Ease::OutExpo : Ease::InOutCubic);
}

void PVETower::PlayStartTowerAnimation(const Callback<>& onEnd) {
    StandAt(FootFor(0));
    _stages[0]->PlayStartTowerAnimation(nullptr, onEnd);
}

int PVETower::FloorAfter(int completedFrames) const {
    return std::clamp(completedFrames, 0, static_cast<int>(_stageCount) - 1);
}

/// The end of the slower of the two floors counts.
void PVETower::PlayCompleteFrameAnimation(int completedFrames, const Callback<>& onEnd) {
    const int next = FloorAfter(completedFrames);
    _stages[std::max(next - 1, 0)]->PlayCompleteFrameAnimation({});
    _stages[next]->PlayTransferToStageAfterCompletePreviousAnimation(MoveFoot(FootFor(next), 1, 1), onEnd);
}

void PVETower::PlayFailFrameAnimation(int completedFrames, const Callback<>& onEnd) {
    _onSmall = onEnd;
    _stages[FloorAfter(completedFrames)]->PlayFailFrameAnimation(Bind<&PVETower::Shrink>(this));
}

void PVETower::PlayCompleteTowerAnimation(const Callback<>& onEnd) {
    _onSmall = onEnd;
    const int top = static_cast<int>(_stageCount) - 1;
    _stages[std::max(top - 1, 0)]->PlayCompleteFrameAnimation({});
    _stages[top]->PlayCompleteTowerAnimation(MoveFoot(FootFor(top), 1, 1), Bind<&PVETower::Shrink>(this));
}

void PVETower::PlayRewindTowerAnimation(int completedFrames, const Callback<>& onEnd) {
    const int lost = FloorAfter(completedFrames);
    for (int i = 0; i < lost; ++i) _stages[i]->RewindToCompleteState();
    _stages[lost]->ResetStageState();
    _stages[lost]->PlayStartTowerAnimation(MoveFoot(FootFor(lost), 0, 1), onEnd);
}

void PVETower::Shrink() {
    const Ref<Tween> way = MoveFoot(SmallFoot, 1, 0);
    way->Completed.Attach(Bind<&PVETower::HandleSmall>(this));
    way->Play();
}

void PVETower::HandleSmall() {
    if (_onSmall) std::exchange(_onSmall, {})();
}

}    // namespace UISystem
