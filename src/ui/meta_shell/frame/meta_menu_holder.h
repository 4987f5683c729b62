#pragma once

#include "core_loop/services.h"
#include "engine/core/event.h"
#include "engine/core/text.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/meta_shell/frame/meta_menu_object_provider.h"

namespace UISystem {

/// The menu between the matches: five pages that slide under the finger between a bar above and a bar below. One for
/// each visit.
class MetaMenuHolder : public Object {
public:
    explicit MetaMenuHolder(const Ref<Client::Services>& services);
    ~MetaMenuHolder() override;

    Event<> OnMatchStart;
    Event<int, const Text&> OnPracticeStart;                 // room, pin layout
    Event<int, const Text&, const Text&> OnPVELevelStart;    // level of fame, its step, tower
    Event<int> OnPageAnimationEnded;                         // the page that has come to rest

    void Show();
    void Hide();
    void Update(float deltaTime);

    void ShowRoomMenu();
    void ShowLastMatchReward(const Callback<>& callback);
    void SwitchToActivities(bool hideOtherWindows);
    void ShowSpecialOffer(const Callback<>& onClose);
    Ref<BaseController> ShowWheelOfFortune();
    void ShowSponsorActivitiesHand();
    void ShowMainMenuHand();
    void ToMainMenu();

    Ref<UIButton> GetPlayButton() const;
    Ref<UIButton> GetArsenalPageButton() const;
};

}    // namespace UISystem
