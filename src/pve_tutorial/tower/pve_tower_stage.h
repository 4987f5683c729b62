#pragma once

#include "engine/animation/tween.h"
#include "engine/ui/label.h"
#include "engine/ui/plate.h"
#include "foundation/sound/sound_behaviour.h"
#include "pve_tutorial/match/pve_pin_monitor.h"
#include "ui/kit/tones.h"

namespace UISystem {

/// One floor of a tower: a frame with its rules, or the prize on top.
class PVETowerStage : public Component {
public:
    static constexpr float Width = 960, Height = 613;

    static Ref<PVETowerStage> Add(SceneObject& tower);

    void SetupPlayerAvatar(const Text& avatarId);
    void ToRuleState(const Shared::Messages::Configs::PVEFrame& frame);
    void ToChestState(const std::string& chestIconPath, const Ref<Sprite>& sponsorIcon);
    void ToSilverState();
    void UpdateTowerType(int towerType);
    void ViewTransition(float fromSmallToBig);

    void ResetStageState();          // plain
    void RewindToCompleteState();    // passed

    // Each tells its end. A move of the whole tower is played at its moment.
    void PlayStartTowerAnimation(const Ref<Engine::Tween>& towerMove, const Callback<>& onEnd);
    void PlayCompleteFrameAnimation(const Callback<>& onEnd);
    void PlayTransferToStageAfterCompletePreviousAnimation(const Ref<Engine::Tween>& towerMove,
                                                           const Callback<>& onEnd);
    void PlayFailFrameAnimation(const Callback<>& onEnd);
    void PlayCompleteTowerAnimation(const Ref<Engine::Tween>& towerMove, const Callback<>& onEnd);

private:
    static constexpr float PlayerHeight = 16;    // above the middle of the floor

    void ShowPlayerAt(Vector2 place, float alpha);
    void HidePlayer() { _objPlayerHolder->SetActive(false); }
    void ShowPinsAt(float x);
    void PlaySound();
    void InsertSound(Engine::Sequence& steps);
    Ref<Engine::Sequence> MakeHop(const Ref<Engine::Tween>& towerMove, Vector2 to, float seconds);

    void LayOut();
    void LayOutWalls(SceneObject& root);
    void LayOutRules(SceneObject& root);
    void LayOutPlayer(SceneObject& root);
    void LayOutPrize(SceneObject& root);
    void ShowAsPrize(bool isPrize);
    void UpdateTowerColors();
    void SetCurrent(bool isCurrent);

    Kit::Tone _tone = Kit::Blue;
    bool _isPrize = false;
    bool _isCurrent = false;    // the player stands here
    float _view = 1;            // 0 small, 1 big

    Handle<Engine::Plate> _wall, _lip, _window, _notch;
    Handle<Engine::Label> _lblNotchTitle, _lblTimeRule, _lblShotRule;
    Handle<SceneObject> _objRuleBack, _objPrizeBack, _objTimeHolder, _objShotHolder;
    Handle<PVE::PVEPinMonitorScreen> _pinMonitor;
    Handle<Engine::Image> _imgChest, _imgSponsor, _imgSilver, _imgPlayerAvatar;
    Handle<SoundBehaviour> _playerSoundBehaviour;
    Handle<SceneObject> _objPlayerHolder, _imgCheckSign, _imgCrossSign;
};

/// The colours of the first, the second and the third tower of an activity.
Kit::Tone TowerTone(int towerType);

}    // namespace UISystem
