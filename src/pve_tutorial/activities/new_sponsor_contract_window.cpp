/*
 * Presents a sponsor's contract with his name and logo, the daily reward and the promise of more
 * quests. The extra quests are hidden when the window appears, shown by Setup and hidden again
 * before it closes, so a view that is used again does not start with them. Signing is passed on as
 * an event and does not close the window here.
 */
#include "pve_tutorial/activities/new_sponsor_contract_window.h"

#include "ui/framework/windows/window_registry.h"
#include "ui/kit/movement.h"
#include "ui/kit/window.h"

using namespace Kit;

namespace UISystem {

void NewSponsorContractWindowView::LayOut(SceneObject& root) {
    AddVeil(root);
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    SceneObject& panel = AddPanel(sheet, {90, 360, 900, 1000}, Wine)->Host();
    ComeIn(panel, Way::Grows);
    AddRibbon(panel, {90, -66, 720, 132}, Pink, "NEW CONTRACT");
    AddGlow(panel, {150, 30, 600, 600}, Gold.Middle, 0.6f);
    Sponsor = SponsorFrame::Add(panel, {300, 130, 300, 300}, {74, 8, 12, 8, 30, 30}, 26);
    LblSponsorName = AddText(panel, {40, 452, 820, 110}, "", Letters::Title, Wine);
    SceneObject& reward = AddWell(panel, {60, 600, 780, 330})->Host();
    AddText(reward, {30, 20, 300, 60}, "EVERY DAY", Letters::Label);
    ImgReward = AddPicture(reward, {70, 88, 220, 220}, "");
    SceneObject& quests = AddCard(reward, {370, 40, 370, 250}, Violet)->Host();
    AddPicture(quests, {115, 14, 140, 140}, "UI/Stats/accuracy");
    AddText(quests, {10, 160, 350, 70}, "MORE QUESTS", Letters::Label, Violet);
    // The card and its dot are switched together by ShowExtraQuests.
    ObjExtraQuests.push_back(&quests);
    ObjExtraQuests.push_back(&AddDot(quests, {350, 20}));
    // Hangs on the sheet and not on the panel, so it takes no part in the panel's growing. It
    // overlaps the panel's lower edge, at 1360, by 44.
    BtnSign = AddPlayButton(sheet, {270, 1316, 540, 180}, Green, "SIGN");
}

void NewSponsorContractWindowController::OnWindowDidShow() {
    Listen(Shown().BtnSign->Command().OnClick(), Bind<&NewSponsorContractWindowController::HandleSign>(this));
    ShowExtraQuests(false);
}

// Has to come after OnWindowDidShow, which would hide the extra quests again.
void NewSponsorContractWindowController::Setup(const std::string& sponsorName, const Ref<Sprite>& sponsorIcon,
                                               const Ref<Sprite>& rewardIcon) {
    Shown().LblSponsorName->SetText(sponsorName);
    Shown().Sponsor->SetupSponsor(sponsorIcon, false);
    Shown().ImgReward->SetSource(rewardIcon);
    ShowExtraQuests(true);
}

void NewSponsorContractWindowController::ShowExtraQuests(bool areShown) {
    for (const auto& mark : Shown().ObjExtraQuests) mark->SetActive(areShown);
}

namespace {
const RegisterWindow<NewSponsorContractWindowController, NewSponsorContractWindowView> window;
}

}    // namespace UISystem
