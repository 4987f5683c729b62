#pragma once

#include "common/services.h"
#include "engine/core/event.h"
#include "engine/ui/label.h"
#include "foundation/console/command_list.h"
#include "foundation/sound/sound_behaviour.h"
#include "model/economy/placement_templates.h"
#include "pve_tutorial/match/pve_match_module.h"
#include "pve_tutorial/tower/pve_tower.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"

namespace Shared::Messages::Entities {
struct BaseEntity;
}

namespace UISystem {

class PVEIngameTowerView : public BaseView {
public:
    ELEMENTS((Tower, PVETower), (ObjPrizeBack, SceneObject), (ObjCompleted, SceneObject), (ObjFailed, SceneObject),
             (ObjSilverHolder, SceneObject), (LblSilver, Engine::Label), (ObjMatchPointHolder, SceneObject),
             (LblMatchPoint, Engine::Label), (BtnCollect, UIButton), (BtnAdReward, UIButton), (BtnContinue, UIButton),
             (BtnLoseAdReward, UIButton), (LblAdLoseSilver, Engine::Label), (LblAdLoseMatchPoint, Engine::Label),
             (Sound, SoundBehaviour))
    void LayOut(SceneObject& root);

    void HideResult();

private:
    void LayOutPrizes(SceneObject& sheet);
    void LayOutButtons(SceneObject& sheet);
};

/// The tower of the match between its frames: where the player stands, what is won, what has been lost.
class PVEIngameTowerController : public BaseController {
public:
    PVEIngameTowerController(const Ref<Client::Services>& services, const Ref<PVE::PVEMatchModule>& rules);

    Event<> OnAnimationEnded;    // of what was called last; at the end of a tower once the player goes on

    void SetupTower();
    void ResetTower();
    void StartTower();
    void CompleteFrame(int frameNumber);    // frames won so far
    void FailFrame(int frameNumber, bool isLeaved);
    void CompleteTower();
    void RewindTower(int completedFrameNumber);
    void ShowAdOnLose();    // something for an advertisement, after the player has given up

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    using PlacementId = Shared::Messages::Placements::Configs::PlacementId;

    PVEIngameTowerView& Shown() const { return LocalView<PVEIngameTowerView>(); }
    void AddCommands();
    void TrackFrame(int order, const char* result, const char* reason) const;
    void TrackLevel(const char* event) const;
    void End() { OnAnimationEnded.Raise(); }

    void ShowFailed();
    void PlayFailed();
    void ShowRewards();
    void PlayWinStamp();
    void PlayButtons();
    void AllowToCollect();
    void AllowToContinue();
    bool IsAdReady(PlacementId placement) const;
    void UpdateAdButton();

    void HandleCollect(UIButton&);
    void HandleAd(UIButton&);
    void HandleContinue(UIButton&);
    void HandleLoseAd(UIButton&);
    void HandleAdReward(PlacementId placement, const Ref<Shared::Messages::Entities::BaseEntity>&);
    void HandleAdClosed(PlacementId placement);
    void HandleAdLoaded(PlacementId placement);

    const Ref<Client::Services> _services;
    const Ref<PVE::PVEMatchModule> _pveMatchModule;
    Console::CommandList _commands;
    bool _isSetUp = false;
};

}    // namespace UISystem
