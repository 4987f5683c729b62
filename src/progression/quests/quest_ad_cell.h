#pragma once

#include "engine/render/picture.h"
#include "engine/ui/label.h"
#include "ui/framework/controls/progress_bar_view.h"
#include "ui/framework/lists/scroll_view_cell.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/face_button.h"

namespace UISystem {

/// A reward on the bar of watched advertisements. Tapped, it is collected, or tells what it holds.
class QuestAdReward : public BaseView {
public:
    ENUM_MEMBER(AdRewardState, std::int32_t, NotReadyForCollect, ReadyForCollect, Collected)

    struct AdRewardData {
        Text Id, RewardId;    // of the rung, and of what it gives
        std::int32_t AdsToUnlock = 0;
        Ref<Sprite> Icon;
        AdRewardState State = AdRewardState::NotReadyForCollect;
    };

    ELEMENTS((BtnChest, UIButton), (ImgChestIcon, Engine::Image), (ObjCollect, SceneObject), (ObjShine, SceneObject),
             (ObjPosition, SceneObject), (LblPosition, Engine::Label), (ObjTick, SceneObject))

    /// On the point of a bar.
    static Ref<QuestAdReward> Add(SceneObject& bar);
    void Setup(const AdRewardData& data);

    Event<const Text&> OnRewardCollectClicked;    // the rung's id
    Event<const Text&> OnRewardInfoClicked;       // the reward's id

private:
    void HandleClicked(UIButton&);

    AdRewardData _data;
    Handle<Kit::FaceButton> _button;
};

/// The rewards for watching advertisements, on a bar with a field for each.
class QuestAdCell : public UIScrollViewCell {
public:
    ELEMENTS((Bar, UIProgressBarView))
    void LayOut(SceneObject& root);

    void Setup(int sectionCount, float progress, const std::vector<QuestAdReward::AdRewardData>& rewards);
    const std::vector<Handle<QuestAdReward>>& Rewards() const { return _rewards; }

    Event<const Text&> OnRewardInfoClick, OnRewardCollectClick;

private:
    void SetupSeparators(int sectionCount);
    void HandleInfo(const Text& rewardId) { OnRewardInfoClick.Raise(rewardId); }
    void HandleCollect(const Text& id) { OnRewardCollectClick.Raise(id); }

    Handle<SceneObject> _separatorHolder, _rewardHolder;
    std::vector<Handle<SceneObject>> _separators;
    std::vector<Handle<QuestAdReward>> _rewards;
};

}    // namespace UISystem
