#pragma once

#include "engine/core/event.h"
#include "engine/ui/label.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/sponsor_frame.h"

namespace UISystem {

class NewSponsorContractWindowView : public BaseView {
public:
    ELEMENTS((LblSponsorName, Engine::Label), (Sponsor, SponsorFrame), (ImgReward, Engine::Image),
             (ObjExtraQuests, std::vector<SceneObject>), (BtnSign, UIButton))
    void LayOut(SceneObject& root);
};

/// What a sponsor gives to whoever signs with him. So far only the showroom opens it.
class NewSponsorContractWindowController : public BaseController {
public:
    Event<> OnSignClicked;

    /// Once it is shown. Adds that there will be more quests, too.
    void Setup(const std::string& sponsorName, const Ref<Sprite>& sponsorIcon, const Ref<Sprite>& rewardIcon);

    void OnWindowDidShow() override;
    void OnWindowWillHide() override { ShowExtraQuests(false); }

private:
    NewSponsorContractWindowView& Shown() const { return LocalView<NewSponsorContractWindowView>(); }
    void ShowExtraQuests(bool areShown);
    void HandleSign(UIButton&) { OnSignClicked.Raise(); }
};

}    // namespace UISystem
