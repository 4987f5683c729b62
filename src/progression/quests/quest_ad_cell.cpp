#include "progression/quests/quest_ad_cell.h"

#include <algorithm>

#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {

namespace {

constexpr float Side = 124;

/// On the bar's middle line, at a share of its length.
void PlaceOn(SceneObject& object, float share) {
    const Ref<Rectangle> place = Rectangle::On(object);
    place->SetAnchors({share, 0.5f});
    place->SetPivot({0.5f, 0.5f});
    place->SetAnchoredPosition({});
}

}    // namespace

// ---- One reward ----

Ref<QuestAdReward> QuestAdReward::Add(SceneObject& bar) {
    SceneObject& object = AddArea(bar, {0, 0, Side, Side}, "AdReward");
    const Ref<QuestAdReward> reward = object.Add<QuestAdReward>();
    const Ref<FaceButton> button = AddShortcut(object, {0, 0, Side, Side}, Violet);
    reward->BtnChest = reward->_button = button;
    SceneObject& face = button->Face->Host();
    SceneObject& shine = AddRoundClip(face, {5, 5, Side - 10, Side - 10}, 38);
    AddRays(shine, {-68, -68, 250, 250}, Cream.Middle, 0.8f);
    reward->ObjShine = &shine;
    reward->ImgChestIcon = AddPicture(face, {8, 2, 108, 108}, "");
    SceneObject& collect = AddArea(face, {-13, 84, 150, 48}, "Collect");
    AddTag(collect, {0, 0, 150, 48}, Green, "COLLECT");
    reward->ObjCollect = &collect;
    SceneObject& position = AddPlate(face, {82, 84, 56, 56}, Spot(56, Blue))->Host();
    reward->ObjPosition = &position;
    reward->LblPosition = AddText(position, {0, 0, 56, 56}, "", Letters::Label, Blue);
    reward->LblPosition->SetOutline(0, Color::Clear());
    reward->ObjTick = &AddTick(face, {62, 62});
    button->Command().OnClick().Attach(Bind<&QuestAdReward::HandleClicked>(reward));
    return reward;
}

void QuestAdReward::Setup(const AdRewardData& data) {
    _data = data;
    const bool isReady = data.State == AdRewardState::ReadyForCollect;
    const bool isCollected = data.State == AdRewardState::Collected;
    _button->Dress(isReady ? Gold : isCollected ? Night : Violet, CardRelief);
    ImgChestIcon->SetSource(data.Icon);
    ImgChestIcon->SetAlpha(isCollected ? 0.45f : 1.0f);
    LblPosition->SetText(std::to_string(data.AdsToUnlock));
    ObjCollect->SetActive(isReady);
    ObjShine->SetActive(isReady);
    ObjTick->SetActive(isCollected);
    ObjPosition->SetActive(!isReady && !isCollected);
}

void QuestAdReward::HandleClicked(UIButton&) {
    if (_data.State == AdRewardState::ReadyForCollect)
        OnRewardCollectClicked.Raise(_data.Id);
    else
        OnRewardInfoClicked.Raise(_data.RewardId);
}

// ---- The bar ----

void QuestAdCell::LayOut(SceneObject& root) {
    Rectangle::On(root)->SetSizeDelta({1010, 176});
    AddWell(root, {31, 0, 948, 172});
    Bar = AddBar(root, {71, 54, 830, 48}, Gold);
    _separatorHolder = &AddLayer(Bar->Host(), "Separators");
    _rewardHolder = &AddLayer(Bar->Host(), "Rewards");
}

void QuestAdCell::Setup(int sectionCount, float progress, const std::vector<QuestAdReward::AdRewardData>& rewards) {
    sectionCount = std::max(1, sectionCount);
    Bar->SetProgress(std::clamp(progress, 0.0f, 1.0f));
    while (_rewards.size() < rewards.size()) {
        const Ref<QuestAdReward> reward = QuestAdReward::Add(*_rewardHolder);
        reward->OnRewardInfoClicked.Attach(Bind<&QuestAdCell::HandleInfo>(this));
        reward->OnRewardCollectClicked.Attach(Bind<&QuestAdCell::HandleCollect>(this));
        _rewards.push_back(reward);
    }
    for (std::size_t i = 0; i < _rewards.size(); ++i) {
        _rewards[i]->Host().SetActive(i < rewards.size());
        if (i >= rewards.size()) continue;
        PlaceOn(_rewards[i]->Host(), float(rewards[i].AdsToUnlock) / float(sectionCount));
        _rewards[i]->Setup(rewards[i]);
    }
    SetupSeparators(sectionCount);
}

void QuestAdCell::SetupSeparators(int sectionCount) {
    constexpr Color faint = Color::White().WithAlpha(0.25f);
    while (std::ssize(_separators) < sectionCount - 1)
        _separators.push_back(&AddPlate(*_separatorHolder, {0, 0, 4, 32}, Flat(2, faint, faint))->Host());
    for (int i = 0; i < std::ssize(_separators); ++i) {
        _separators[i]->SetActive(i < sectionCount - 1);
        PlaceOn(*_separators[i], float(i + 1) / float(sectionCount));
    }
}

}    // namespace UISystem
