#pragma once

#include "common/services.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/framework/windows/fields.h"
#include "ui/framework/windows/tooltips.h"
#include "ui/meta_shell/frame/meta_menu_object_provider.h"

namespace UISystem {

class SettingsController;

class TopMenuView : public BaseView {
public:
    ELEMENTS((BtnSettings, UIButton), (LblSilver, Engine::Label), (BtnSilver, UIButton), (ObjSilverIcon, SceneObject),
             (LblGold, Engine::Label), (BtnGold, UIButton), (ObjGoldIcon, SceneObject), (LblRating, Engine::Label),
             (TooltipRating, TooltipButton))
    void LayOut(SceneObject& root);
};

/// What the player owns, above all pages. After a win it shows what he had before: the rewards are still to fly there.
class TopMenuController : public BaseController, public IMetaCoreController {
public:
    TopMenuController(const Ref<Client::Services>& services, const Ref<MetaMenuObjectProvider>& objectProvider);
    ~TopMenuController() override;

    Event<> OnSilverButtonClicked, OnGoldButtonClicked, OnSettingsButtonClicked, OnRatingTooltipClicked;

    void OnWindowDidShow() override;
    void OnWindowDidHide() override;

private:
    TopMenuView& Shown() const { return LocalView<TopMenuView>(); }
    void HandleRating(std::int32_t rating);
    void HandleSilver(std::uint64_t silver);
    void HandleGold(std::uint64_t gold);
    void ShowSilverWithout(std::uint64_t gain);
    void ShowRatingWithout(std::uint64_t gain);
    void HandleSettings(UIButton&);
    void HandleSilverButton(UIButton&) { OnSilverButtonClicked.Raise(); }
    void HandleGoldButton(UIButton&) { OnGoldButtonClicked.Raise(); }
    void HandleRatingTooltip() { OnRatingTooltipClicked.Raise(); }
    void CheckLastGameResult();

    const Ref<Client::Services> _services;
    const Ref<MetaMenuObjectProvider> _objectProvider;
    const Ref<SettingsController> _settings;
};

}    // namespace UISystem
