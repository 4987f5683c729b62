#pragma once

#include "common/services.h"
#include "progression/leagues/league_body.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/framework/windows/window_animator.h"

namespace UISystem {

class LeagueInfoPopupView : public BaseView {
public:
    ELEMENTS((BtnClose, UIButton), (BtnFullScreen, UIButton), (LblClose, Engine::Label), (BtnPromotionClose, UIButton),
             (ImgPromotionBack, Engine::Image), (ObjBlocker, SceneObject), (LeagueBody, UISystem::LeagueBody),
             (LeagueBodyAnimator, UIWindowAnimator))
    void LayOut(SceneObject& root);
};

/// By which the last match has brought the player up the table: its result shows that. None when it has not.
Ref<Shared::Messages::LeagueChanges> RiseInLastMatch(const Client::PlayerData& player);

/// The league table above all else: as a greeting, after a match that has brought the player up, and at a promotion.
/// A tap beside it closes it.
class LeagueInfoPopupController : public BaseController {
public:
    explicit LeagueInfoPopupController(const Ref<Client::Services>& services) : _services(services) {}

    // All for the open window.
    void RunPlayerProgress(const Ref<Shared::Messages::LeagueChanges>& changes);    // the player's row climbs
    void ShowPreviousLeagueLayout();
    void ShowLeaguePromotion();

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    LeagueInfoPopupView& Shown() const { return LocalView<LeagueInfoPopupView>(); }
    void ShowUsualLook();
    void WhenOpen(const Callback<>& next);    // once the window has its full size
    void HandleOpen();
    void PlayProgress();
    void PlayPromotion();
    void Close(UIButton&);

    const Ref<Client::Services> _services;
    Ref<Shared::Messages::LeagueChanges> _changes;
    Callback<> _whenOpen;
};

}    // namespace UISystem
