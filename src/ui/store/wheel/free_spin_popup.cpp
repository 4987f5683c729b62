#include "ui/store/wheel/free_spin_popup.h"

#include "integrations/ad_integration.h"
#include "integrations/track.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/kit/window.h"
#include "ui/store/wheel/wheel_controller.h"

using namespace Kit;

namespace UISystem {

class FreeSpinForAdPopupView : public BaseView {
public:
    ELEMENTS((BtnClose, UIButton), (BtnWatchAd, UIButton))

    void LayOut(SceneObject& root) {
        const Kit::Window window = AddWindow(root, {110, 560, 860, 760}, ActivityKind, "FREE SPIN");
        BtnClose = window.BtnClose;
        SceneObject& panel = window.Panel->Host();
        SceneObject& clip = AddRoundClip(panel, Kit::Box{0, 0, 860, 760}.Shrunk(5), 44);
        AddRays(clip, {-270, -440, 1400, 1400}, Gold.Middle, 0.3f);
        clip.SetSiblingIndex(0);    // below the ribbon
        constexpr float Size = 0.42f;
        WheelController::Add(panel, {220, 104, 1000, 1000})->Host().SetLocalScale({Size, Size, 1});
        BtnWatchAd = AddPlayButton(panel, {180, 550, 500, 150}, Violet, "WATCH", "UI/Ads/PTN_ad");
        BtnWatchAd->Caption->SetSize(72);
    }
};

namespace {
const RegisterWindow<FreeSpinForAdPopupController, FreeSpinForAdPopupView> window;
}

void FreeSpinForAdPopupController::OnWindowDidShow() {
    using Self = FreeSpinForAdPopupController;
    auto& view = LocalView<FreeSpinForAdPopupView>();
    SetButtons(true);
    Listen(view.BtnClose->Command().OnClick(), Bind<&Self::HandleClose>(this));
    Listen(view.BtnWatchAd->Command().OnClick(), Bind<&Self::HandleWatch>(this));
    if (!_services->Ads) return;
    Listen(_services->Ads->AdRewardForPlacementReceived, Bind<&Self::HandleReceived>(this));
    Listen(_services->Ads->AdRewardForPlacementFailed, Bind<&Self::HandleFailed>(this));
    Listen(_services->Ads->AdRewardForPlacementHidden, Bind<&Self::HandleHidden>(this));
}

void FreeSpinForAdPopupController::SetButtons(bool areEnabled) {
    auto& view = LocalView<FreeSpinForAdPopupView>();
    view.BtnClose->SetEnable(areEnabled);
    view.BtnWatchAd->SetEnable(areEnabled);
}

void FreeSpinForAdPopupController::HandleWatch(UIButton&) {
    SetButtons(false);
    Track(*_services, "ad_spin_popup_watch");
    if (_services->Ads) _services->Ads->TryShowRewardedVideo(PlacementId::AdFreeSpin);
}
void FreeSpinForAdPopupController::HandleReceived(PlacementId placement,
                                                  const Ref<Shared::Messages::Entities::BaseEntity>&) {
    if (placement != PlacementId::AdFreeSpin) return;
    Track(*_services, "ad_spin_popup_watch_rewardreceived");
    OnAdsWatched.Raise();
}
void FreeSpinForAdPopupController::HandleFailed(PlacementId placement) {
    if (placement == PlacementId::AdFreeSpin) OnCloseClicked.Raise();
}
void FreeSpinForAdPopupController::HandleHidden(PlacementId placement) {    // closed too early: it may be tried again
    if (placement == PlacementId::AdFreeSpin) SetButtons(true);
}

}    // namespace UISystem
