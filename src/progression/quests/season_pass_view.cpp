/*
 * Lays out the two season pass windows, the one that presents the pass and the one that explains
 * it, and registers each with its controller. The first is built in layers: print, clock, the two
 * pass cards, then the buttons, and what is added later lies in front. Its number labels start
 * empty and are filled from outside through the view's fields. SetColors repaints the panel and
 * clock tiles that LayOut stored, so it has to run after LayOut.
 */
#include "progression/quests/season_pass_view.h"

#include "progression/quests/season_pass_popup.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/kit/window.h"

using namespace Kit;

namespace UISystem {

void SeasonPassBuyPopupView::LayOut(SceneObject& root) {
    const Kit::Window window = AddWindow(root, {44, 236, 992, 1480}, StoreKind, "");
    _panel = window.Panel;
    BtnClose = window.BtnClose;
    SceneObject& panel = _panel->Host();
    // The plate is 6 larger than the print on each side (34 against 40, 924 against 912), which
    // leaves a golden rim.
    PlateStyle frame = Flat(40, Gold.Middle, Gold.Middle);
    frame.Behind = {{Sunset.Foot, 12, 0, 6}};
    AddPlate(panel, {34, 34, 924, 614}, frame);
    SceneObject& print = AddRoundClip(panel, {40, 40, 912, 602}, 36);
    ImgPrint = AddPicture(print, {0, 0, 912, 602}, "SeasonPass/Prints/season_1");
    ImgPrint->SetKeepsShape(false);
    // Comes after the print, because the tiles begin at 580 and overlap its foot, which ends at
    // 642.
    LayOutClock(panel);
    LayOutPasses(panel);
    AddText(panel, {40, 1298, 540, 120}, "NOT ON SALE YET", Letters::Title)->SetTint(WarmLetters);
    BtnInfo = AddButton(panel, {612, 1298, 340, 120}, Blue, "INFO", "UI/Icons/question");
    BtnClose->Host().MoveToFront();    // the print reaches below it
}

// The units decide what each label shows: SeasonTimerHours stands beside "d", SeasonTimerMinutes
// beside "h" and SeasonTimerSeconds beside "m".
void SeasonPassBuyPopupView::LayOutClock(SceneObject& panel) {
    // The tiles start at 221, 421 and 621 and the last ends at 771, so the clock is centred in the
    // panel's 992.
    constexpr float Width = 150, Height = 124, Step = 200, Left = 221;
    constexpr const char* Units[] = {"d", "h", "m"};
    Handle<Engine::Label>* digits[] = {&SeasonTimerHours, &SeasonTimerMinutes, &SeasonTimerSeconds};
    for (int i = 0; i < 3; ++i) {
        const float left = Left + Step * float(i);
        const Ref<Engine::Plate> tile = AddPlate(panel, {left, 580, Width, Height}, Framed(Plum, 34, 5, 8));
        *digits[i] = AddText(tile->Host(), {4, 0, Width - 50, Height - 6}, "", Letters::Title);
        (*digits[i])->SetSize(78);
        (*digits[i])->SetTint(WarmLetters);
        AddLeftText(tile->Host(), {Width - 48, 12, 44, Height - 6}, Units[i], Letters::Head);
        // The colon fills the gap of 50 between two tiles, so the first tile has none.
        if (i > 0) AddText(panel, {left - 50, 580, 50, Height - 12}, ":", Letters::Title);
        _tiles.push_back(tile);
    }
}

void SeasonPassBuyPopupView::LayOutPasses(SceneObject& panel) {
    // Draws what both cards share. They span 40 to 480 and 512 to 952, in line with the sides of
    // the print.
    const auto addPass = [&panel](float left, const Tone& tone) -> SceneObject& {
        SceneObject& card = AddCard(panel, {left, 764, 440, 480}, tone)->Host();
        AddRays(AddRoundClip(card, {5, 5, 430, 470}, 28), {-280, -330, 1000, 1000}, Cream.Middle, 0.35f);
        AddPicture(card, {92, 14, 256, 256}, "UI/Icons/ticket");
        return card;
    };
    SceneObject& pass = addPass(40, Violet);
    AddPicture(pass, {50, 286, 170, 170}, "Items/Chests/ItmIcons/season_pass_epic_chest");
    LblPremiumRewardCount = AddText(pass, {220, 290, 190, 160}, "", Letters::Huge, Violet);
    LblPremiumRewardCount->SetTint(WarmLetters);
    SceneObject& extra = addPass(512, Pink);
    AddPicture(extra, {290, 20, 120, 120}, "UI/Icons/crown");
    AddPicture(extra, {40, 268, 100, 100}, "UI/Icons/star");
    LblPremiumExtraBoost = AddText(extra, {140, 260, 280, 110}, "", Letters::Huge, Pink);
    LblPremiumExtraTier = AddText(extra, {20, 376, 400, 84}, "", Letters::Title, Pink);
}

// The middle colour is the average of the two ends: red 0.2 and 0.6 give 0.4. Only the fills
// change; frame and corners come from the Framed values.
void SeasonPassBuyPopupView::SetColors(Color top, Color bottom, Color timer) {
    PlateStyle style = Framed(Sunset, 48, 5, 12);
    style.Top = top;
    style.Middle = Color{(top.R + bottom.R) / 2, (top.G + bottom.G) / 2, (top.B + bottom.B) / 2, 1};
    style.Bottom = bottom;
    _panel->SetStyle(style);
    for (const auto& tile : _tiles) {
        // Keep these numbers equal to those in LayOutClock, or the tiles change shape once
        // coloured.
        PlateStyle tileStyle = Framed(Plum, 34, 5, 8);
        tileStyle.Top = tileStyle.Middle = tileStyle.Bottom = timer;
        tile->SetStyle(tileStyle);
    }
}

void SeasonPassInfoView::LayOut(SceneObject& root) {
    constexpr std::pair<const char*, const char*> Lines[] = {
        {"UI/Icons/star", "Play matches and fulfil quests:\neach gives points for the season."},
        {"UI/Icons/chest", "Every level has a reward.\nCollect it when you get there."},
        {"UI/Icons/ticket", "With the pass a second, better reward\nwaits on each level."}};
    const Kit::Window window = AddWindow(root, {60, 480, 960, 900}, StoreKind, "SEASON PASS");
    BtnClose = window.BtnClose;
    float top = 110;
    for (const auto& [picture, words] : Lines) {
        SceneObject& card = AddPlate(window.Panel->Host(), {40, top, 880, 220}, Paper(36))->Host();
        AddPicture(card, {26, 30, 160, 160}, picture);
        const Ref<Engine::Label> text = AddLeftText(card, {214, 20, 640, 180}, words, Letters::Text, Cream);
        text->SetTint(BrownLetters);
        // The cards start at 110, 356 and 602, and the last ends at 822 of 900. A fourth would
        // need a taller window.
        top += 246;
    }
}

namespace {
// Nothing calls these two objects: their constructors run during static initialisation and tie
// each controller to its view.
const RegisterWindow<SeasonPassBuyPopupController, SeasonPassBuyPopupView> popup;
const RegisterWindow<SeasonPassInfoController, SeasonPassInfoView> info;
}    // namespace

}    // namespace UISystem
