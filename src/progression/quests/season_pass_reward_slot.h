#pragma once

#include "engine/ui/label.h"
#include "model/economy/season_pass.h"
#include "progression/quests/reward_looks.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/face_button.h"

namespace UISystem {

/// One reward of a level of the season pass: golden when it can be collected, dark once it has been. Those of the paid
/// track wear a lock until it is bought.
class SeasonPassRewardSlot : public BaseView {
public:
    using RewardStatus = Shared::Messages::RewardLine::RewardStatus;

    ELEMENTS((BtnPrize, UIButton), (LblTitle, Engine::Label), (LblSubtitle, Engine::Label), (ImgIcon, Engine::Image),
             (ObjShine, SceneObject), (ObjDoneSign, SceneObject), (ObjLockedBack, SceneObject),
             (ObjCollectButton, SceneObject))

    /// The picture stands at the outer edge of the pass: on the left for the free track.
    static Ref<SeasonPassRewardSlot> Add(SceneObject& row, float left, bool isPremium);

    void Setup(const Text& id, const Client::RewardLook& look, RewardStatus status, bool isPurchased);
    void ShowWaiting();    // for the server's answer

    Text Id = "";
    RewardStatus Status = RewardStatus::NotOpened;

private:
    void Dress(bool isPurchased);

    Handle<Kit::FaceButton> _button;
    Handle<Engine::Graphic> _rays;
    bool _isPremium = false;
};

}    // namespace UISystem
