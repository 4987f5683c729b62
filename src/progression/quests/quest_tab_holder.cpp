#include "progression/quests/quest_tab_holder.h"

#include "ui/kit/bare_button.h"
#include "ui/kit/pieces.h"

using namespace Kit;

namespace Client {

Ref<QuestTabHolder> QuestTabHolder::Add(SceneObject& panel, Box box) {
    constexpr float Edge = 8;
    const Ref<QuestTabHolder> holder = AddPlate(panel, box, Well(34))->Host().Add<QuestTabHolder>();
    const float width = (box.Width - 3 * Edge) / 2, height = box.Height - 2 * Edge;
    holder->_seasonPass = holder->AddTab({Edge, Edge, width, height}, "SEASON PASS");
    holder->_quests = holder->AddTab({2 * Edge + width, Edge, width, height}, "QUESTS");
    holder->BtnSeasonPassSection = AddBareButton(holder->_seasonPass.Body->Host());
    holder->BtnQuestsSection = AddBareButton(holder->_quests.Body->Host());
    holder->AddColumnHeads(panel, box.Top + box.Height + 20);

    holder->BtnSeasonPassSection->Command().OnClick().Attach(Bind<&QuestTabHolder::HandleSeasonPassClicked>(holder));
    holder->BtnQuestsSection->Command().OnClick().Attach(Bind<&QuestTabHolder::HandleQuestsClicked>(holder));
    holder->BtnPremium->Command().OnClick().Attach(Bind<&QuestTabHolder::HandlePremiumClicked>(holder));
    holder->Show(true);
    return holder;
}

QuestTabHolder::Tab QuestTabHolder::AddTab(Box box, const char* name) {
    const Ref<Engine::Plate> body = AddPlate(Host(), box, {});
    body->SetHitTarget(true);
    const Ref<Engine::Label> label = AddText(body->Host(), {8, 0, box.Width - 16, box.Height}, name, Letters::Label);
    label->SetSize(36);
    return {body, label};
}

void QuestTabHolder::AddColumnHeads(SceneObject& panel, float top) {
    SceneObject& heads = AddArea(panel, {0, top, 1020, 100}, "ColumnHeads");
    _columnHeads = &heads;
    AddText(heads, {36, 0, 404, 100}, "FREE", Letters::Title, Wine)->SetSize(50);

    const auto addCrown = [](SceneObject& parent) {
        AddPicture(parent, {-34, -40, 118, 118}, "UI/Icons/crown")
            ->Host()
            .SetLocalRotation(Quaternion::FromEuler({0, 0, 14}));
    };
    const Ref<FaceButton> premium = AddButton(heads, {556, 0, 428, 100}, Gold, "PREMIUM");
    premium->Caption->SetSize(46);
    addCrown(premium->Face->Host());
    BtnPremium = premium;
    SceneObject& purchased = AddArea(heads, {556, 0, 428, 100}, "Purchased");
    addCrown(purchased);
    AddText(purchased, {70, 0, 290, 100}, "PREMIUM", Letters::Title, Wine)->SetSize(50);
    AddTick(purchased, {396, 50});
    ObjPremiumPurchased = &purchased;
}

void QuestTabHolder::Show(bool isSeasonPass) {
    const auto show = [](const Tab& tab, bool isChosen) {
        tab.Body->SetStyle(isChosen ? ChosenTab(Gold) : Flat(27, Color::Clear(), Color::Clear()));
        tab.Name->SetTint(isChosen ? Color::White() : SoftLetters);
        tab.Name->SetOutline(isChosen ? 4.0f : 0.0f, Gold.Outline, isChosen ? 1.0f : 0.0f);
    };
    show(_seasonPass, isSeasonPass);
    show(_quests, !isSeasonPass);
    _columnHeads->SetActive(isSeasonPass);
}

void QuestTabHolder::SwitchSeasonPassPurchaseStatus(bool isPurchased) {
    BtnPremium->Host().SetActive(!isPurchased);
    ObjPremiumPurchased->SetActive(isPurchased);
}

void QuestTabHolder::ToSeasonPassSection(bool withNotify) {
    Show(true);
    if (withNotify) OnSeasonPassSectionClicked.Raise();
}
void QuestTabHolder::ToQuestsSection(bool withNotify) {
    Show(false);
    if (withNotify) OnQuestsSectionClicked.Raise();
}

}    // namespace Client
