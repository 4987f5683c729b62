#include "ui/store/chests/chest_open_window_view.h"

#include <utility>

#include "ui/framework/windows/window_registry.h"
#include "ui/kit/movement.h"
#include "ui/kit/sparks.h"
#include "ui/kit/window.h"
#include "ui/store/chests/backlight.h"
#include "ui/store/chests/chest_open_window.h"

using namespace Kit;

namespace UISystem {

namespace {
constexpr float WordsHeight = 150, LessonTop = 1724;
}

void ChestOpenWindowView::LayOut(SceneObject& root) {
    AddVeil(root)->SetTint(Night.Foot);
    AddPrizeBackdrop(root);
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    const Ref<Backlight> light = Backlight::Add(sheet);
    AddArea(sheet, {40, 240, 1000, 1300}, "Sparks").Add<Sparks>()->SetTint(Gold.Middle);
    BoxBehaviour = ChestOpenBoxBehaviour::Add(sheet, {-120, 290, 1320, 1320});
    BoxBehaviour->Behind = light;
    FlyCardBehaviour = ChestOpenCardBehaviour::Add(sheet, {200, 140, 680, 960});
    FlyCardBehaviour->Behind = light;
    FlyCardBehaviour->Chest = BoxBehaviour;
    LayOutSummary(sheet);
    LayOutTutorial(sheet);

    SceneObject& next = AddLayer(root, "BtnNext");    // a tap anywhere
    next.Add<Engine::Touchable>();
    BtnNext = next.Add<UIButton>();
    SceneObject& words = AddSheet(next, Edge::Middle);
    ComeIn(words, Way::Fades, 0.3f);    // first the eye goes to what has come
    BtnNext->Caption = AddText(words, {40, 0, 1000, WordsHeight}, "", Letters::Huge);
    BtnNext->Caption->Host().Add<Breathes>();
    const Ref<FaceButton> close = AddCloseButton(AddSheet(root, Edge::Top), {998, 82});
    close->Dress(Plum, CloseRelief);    // nobody shall leave before he has seen what he has won
    BtnClose = close;
}

void ChestOpenWindowView::LayOutSummary(SceneObject& sheet) {
    SceneObject& summary = AddArea(sheet, {0, 0, 1080, 1920}, "Summary");
    ObjSummary = &summary;
    Cards = ChestOpenCards::Add(summary, {48, 330, 984, 0});
    SceneObject& offer = AddPanel(summary, {48, 1484, 984, 150}, Plum)->Host();
    AdCardParent = &offer;
    float left = 20;    // of whatever rarity chance has: four blue ones, two orange ones or a violet one
    for (const char* card : {"UI/Icons/card_violet", "UI/Icons/card_gold", "UI/Icons/card_blue"})
        AddPicture(offer, {std::exchange(left, left + 52), 12, 110, 124}, card);
    AddLeftText(offer, {252, 30, 296, 90}, "MORE CARDS", Letters::Head)->SetTint(WarmLetters);
    BtnAdWatch = AddButton(offer, {560, 20, 390, 104}, Violet, "WATCH", "UI/Ads/PTN_ad");
    BtnOk = AddPlayButton(summary, {270, 1690, 540, 150}, Green, "OK");
    BtnOk->Caption->SetSize(84);
    ComeIn(BtnOk->Host(), Way::PopsUp, 0.5f);
    summary.SetActive(false);
}

void ChestOpenWindowView::Prepare(bool hasChest, bool hasLesson, bool hasAdCard) {
    constexpr float OfferRoom = 180, LessonRoom = 200, SummaryTop = 330;
    AdCardParent->SetActive(hasAdCard);
    TutorialPanel->SetActive(hasLesson);
    PlaceLesson(LessonTop);
    BoxBehaviour->Floor = hasLesson ? LessonTop - 190 : 1690;
    // In the summary the cards use the room that is left.
    float low = 1640;
    if (hasAdCard) low -= OfferRoom;
    if (hasLesson) low -= LessonRoom;
    _lessonInSummary = low + 10;
    Rectangle::On(Cards->Host())->SetSizeDelta({984, low - SummaryTop});
    Cards->Source = {492, hasChest ? -130.0f : 550.0f};    // the mouth of the chest, or where the last card lay
}

void ChestOpenWindowView::PlaceLesson(float top) {
    const Ref<Rectangle> panel = Rectangle::On(*TutorialPanel);
    panel->SetAnchoredPosition({panel->AnchoredPosition().X, -top});
}

void ChestOpenWindowView::ShowSummary() {
    BoxBehaviour->StandAside();
    PlaceLesson(_lessonInSummary);
    BtnClose->Host().SetActive(false);    // its place is taken by the green button
    ObjSummary->SetActive(true);
}

void ChestOpenWindowView::ShowWords(std::string_view words) {
    const bool areLow = BoxBehaviour->Host().IsActive() && words != "TAP TO OPEN";
    BtnNext->SetText(words);
    BtnNext->Caption->SetSize(areLow ? 88 : 112);
    const float middle = areLow ? BoxBehaviour->Floor + 110 : 1590;
    BtnNext->Caption->Area().SetAnchoredPosition({40, WordsHeight / 2 - middle});
}

void ChestOpenWindowView::LayOutTutorial(SceneObject& sheet) {
    SceneObject& panel = AddPlate(sheet, {90, LessonTop, 900, 172}, Paper(40))->Host();
    AddSpeech(panel, {30, 8, 840, 152},
              "Getting <color=#9c00ff>SILVER</color>!\nUse it to play matches and\n"
              "<color=#9c00ff>UPGRADE</color> balls and gear",
              42);
    TutorialPanel = &panel;
    panel.SetActive(false);
}

namespace {
const RegisterWindow<ChestOpenWindowController, ChestOpenWindowView> window{Leaves::AtOnce};
}

}    // namespace UISystem
