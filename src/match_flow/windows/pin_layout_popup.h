#pragma once

#include "common/services.h"
#include "engine/core/event.h"
#include "engine/core/text.h"
#include "match_flow/windows/pin_layout_tabs.h"
#include "model/economy/placement_templates.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/pieces.h"

namespace Shared::Messages::Entities {
struct BaseEntity;
}
namespace Shared::Messages::Models {
struct PlayerSharedPlacements;
}

namespace UISystem {

class SelectPinLayoutPopupView : public BaseView {
public:
    ELEMENTS((LblMessage, Label), (BtnPlay, UIButton), (BtnClose, UIButton), (ImgAds, SceneObject),
             (ImgPremium, SceneObject), (ImgHighlight, SceneObject), (BtnPremiumSeasonPass, UIButton),
             (BtnDebugPlay, UIButton))
    void LayOut(SceneObject& root);

    Handle<SelectPinLayoutTabHolder> TabHolder;
};

/// Which pins to practise on. Practice costs an advertisement, but for owners of the season's premium pass.
class SelectPinLayoutPopupController : public BaseController {
public:
    using PlacementId = Shared::Messages::Placements::Configs::PlacementId;

    explicit SelectPinLayoutPopupController(const Ref<Client::Services>& services);
    ~SelectPinLayoutPopupController() override;

    Event<std::int32_t, const Text&> OnPracticePlayClick;    // room and pin layout

    void Setup(std::int32_t roomId);    // once it is shown

    void OnWindowDidShow() override;

private:
    SelectPinLayoutPopupView& Shown() const { return LocalView<SelectPinLayoutPopupView>(); }
    bool HasPremium() const;
    bool HasAdvertisement() const;
    void SwitchForAds();
    void OnAdLoaded(PlacementId) { SwitchForAds(); }
    void OnAdReward(PlacementId placement, const Ref<Shared::Messages::Entities::BaseEntity>&);
    void OnPlacements(const Ref<Shared::Messages::Models::PlayerSharedPlacements>&) { SwitchForAds(); }
    void Play(UIButton&);
    void PlayForTesting(UIButton&);
    void ShowSeasonPass(UIButton&);
    void Close(UIButton&);

    const Ref<Client::Services> _services;
    std::int32_t _selectedRoomId = 0;
};

}    // namespace UISystem
