#pragma once

#include "common/services.h"
#include "progression/leagues/league_body.h"
#include "ui/meta_shell/frame/meta_controller.h"

namespace Shared::Messages::Models {
struct PlayerSharedLeagues;
}

namespace UISystem {

class LeagueMenuView : public BaseView {
public:
    ELEMENTS((SwipedPage, UISwipedPage), (LeagueBody, UISystem::LeagueBody), (ObjInitialLock, SceneObject))
    void LayOut(SceneObject& root);

private:
    void LayOutLock(SceneObject& root);
};

/// The menu's first page: the player's league, behind a lock until the second tour is open.
class LeagueMenuController : public MetaPageController {
public:
    explicit LeagueMenuController(const Ref<Client::Services>& services) : _services(services) {}

    Ref<UISwipedPage> SwipedPage() const override;
    void SetPageActive(bool isActive) override;
    void OnPageFocus() override;
    void OnPageFocusLost() override { _isNextLookNew = true; }

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    LeagueMenuView& Shown() const { return LocalView<LeagueMenuView>(); }
    bool IsUnlocked() const;
    void HandleLeagues(const Ref<Shared::Messages::Models::PlayerSharedLeagues>&) { Refresh(); }
    void HandleSeasonEnded();
    void Refresh();

    const Ref<Client::Services> _services;
    bool _isNextLookNew = true;    // and begins with the player's own league
};

}    // namespace UISystem
