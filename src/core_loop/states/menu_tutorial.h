#pragma once

#include "common/services.h"
#include "engine/scene/routine.h"
#include "foundation/state/subscriptions.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {
class MetaMenuHolder;
class MetaTutorialWindowController;
}    // namespace UISystem

namespace Client::CoreLoop {

/// A new player's steps in the menu, between his first matches. One for each visit to the menu.
class MenuTutorial final : public Object {
public:
    MenuTutorial(const Ref<Client::Services>& services, const Ref<UISystem::MetaMenuHolder>& menu);
    ~MenuTutorial() override;

    /// What is due. True: something was opened that nothing else may cover.
    bool TryShowTutorail();
    void Stop();    // when the menu is left

private:
    void ShowWindow();    // for the present stage
    bool TryShowAdOffer();
    bool TryShowSpin();
    void LookForSpinBall();

    void HandleMetaTutorialAfterComixClosed(const Ref<BaseController>&);
    void HandleChestAfterComixClosed(const Ref<BaseController>&);
    Routine PutGiftIntoPurse();
    void HandleTutorialAdOfferClosed(const Ref<BaseController>&);
    void HandleMetaTutorialAfterChestClosed(const Ref<BaseController>&) { TryShowTutorail(); }

    const Ref<Client::Services> _services;
    const Ref<UISystem::MetaMenuHolder> _menu;
    Ref<UISystem::MetaTutorialWindowController> _window;    // opened last
    Subscriptions _waiting;                                 // for a window to close
    const Ref<BaseController> _shield;                      // while the gift flies
    RoutineHandle _gift;
};

}    // namespace Client::CoreLoop
