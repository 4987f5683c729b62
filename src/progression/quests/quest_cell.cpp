#include "progression/quests/quest_cell.h"

#include <algorithm>

#include "common/vocabulary.h"
#include "foundation/util/format.h"
#include "foundation/util/ui_utils.h"
#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {

namespace {

constexpr Vector2 Size{948, 200};
constexpr float Left = 31;    // in the list

}    // namespace

void QuestCell::LayOut(SceneObject& root) {
    Rectangle::On(root)->SetSizeDelta({1010, Size.Y});
    _ground = AddPlate(root, {Left, 0, Size.X, Size.Y}, {});
    SceneObject& row = _ground->Host();
    SceneObject& shine = AddRoundClip(row, {0, 0, Size.X, Size.Y}, 32);
    AddRays(shine, {500, -300, 800, 800}, Cream.Middle, 0.5f);
    ObjShine = &shine;

    LblTitle = AddLeftText(row, {30, 14, 580, 56}, "", Letters::Head);
    LblDescription = AddLeftText(row, {30, 66, 580, 46}, "", Letters::Text);
    LblDescription->SetSize(32);
    Bar = AddBar(row, {30, 130, 590, 42}, Blue);
    LblStatus = AddText(row, {30, 130, 590, 42}, "", Letters::Tiny, Blue);
    BtnCollect = AddButton(row, {32, 116, 586, 64}, Green, Game::Vocabulary::COLLECT_REWARD_LABEL);
    BtnCollect->Caption->SetSize(36);
    for (const float left : {652.0f, 796.0f}) {
        SceneObject& prize = AddPlate(row, {left, 26, 128, 148}, Well(28))->Host();
        ImgRewards.push_back(AddPicture(prize, {8, -2, 112, 112}, ""));
        LblRewards.push_back(AddText(prize, {10, 94, 106, 50}, "", Letters::Head));
        LblRewards.back()->SetAlign(Engine::TextAlign::Right);
        LblRewards.back()->SetSize(36);
    }

    constexpr Color dusk = Color::FromHex(0x1a0a33, 0.69f);
    SceneObject& collected = AddPlate(row, {0, 0, Size.X, Size.Y}, Flat(32, dusk, dusk))->Host();
    AddPicture(collected, {722, 36, 128, 128}, "UI/Icons/check");
    ObjCollected = &collected;
}

void QuestCell::OnActivated() {
    UIScrollViewCell::OnActivated();
    BtnCollect->Command().OnClick().Attach(Bind<&QuestCell::HandleCollectClicked>(this));
    OnVisibilityChanged().Attach(Bind<&QuestCell::HandleVisibilityChanged>(this));
}

void QuestCell::HandleCollectClicked(UIButton&) {
    BtnCollect->SetEnable(false);    // until the answer
    OnQuestCollect.Raise(_questId);
}

void QuestCell::CheckQuestVisibility() {
    if (IsVisible()) OnQuestViewed.Raise(_questId);
}

void QuestCell::Setup(const Content& content) {
    _questId = content.QuestId;
    LblTitle->SetText(content.Title);
    LblDescription->SetText(content.Description);
    for (std::size_t i = 0; i < content.Rewards.size(); ++i) {
        LblRewards[i]->SetText(UIUtils::KiloFormatWithoutSpace(float(content.Rewards[i].Count)));
        ImgRewards[i]->SetSource(content.Rewards[i].Icon);
    }
    const double target = double(std::max<std::int64_t>(1, content.TargetValue));
    Bar->SetProgress(float(std::min(1.0, double(content.CurrentValue) / target)));
    LblStatus->SetText(Format("{0}/{1}", content.CurrentValue, content.TargetValue));

    const bool isRunning = !content.IsComplete && !content.IsCollected;
    LblStatus->Host().SetActive(isRunning);
    Bar->Host().SetActive(!content.IsComplete);
    BtnCollect->Host().SetActive(content.IsComplete);
    BtnCollect->SetEnable(!content.IsWaiting);
    ObjShine->SetActive(content.IsComplete);
    ObjCollected->SetActive(content.IsCollected);
    const Tone& tone = content.IsComplete ? Gold : Plum;
    _ground->SetStyle(content.IsComplete ? Raised(Gold, CardRelief) : Framed(Plum, 32, 4, 8));
    LblTitle->SetOutline(4.5f, tone.Outline, 2);
    LblDescription->SetTint(content.IsComplete ? Gold.Outline : Color::White());
}

}    // namespace UISystem
