#include "ui/kit_windows.h"

#include "ui/framework/lists/cell_pools.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/kit/controls.h"
#include "ui/kit/item_card.h"
#include "ui/kit/list.h"
#include "ui/kit/movement.h"
#include "ui/kit/window.h"

using namespace Kit;

namespace Gallery {

void PiecesView::LayOut(SceneObject& root) {
    AddTint(root, {{0, Plum.Bottom}, {1, Plum.Foot}});
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    LayOutPanel(sheet);
    LayOutMarks(sheet);
    float top = 1380;
    for (const auto& [letters, words] : {std::pair{Letters::Huge, "Huge"},
                                         {Letters::Title, "Title"},
                                         {Letters::Head, "Head"},
                                         {Letters::Label, "Label"},
                                         {Letters::Tiny, "Tiny"},
                                         {Letters::Text, "Text for sentences"}}) {
        const float height = letters == Letters::Huge ? 130 : 62;
        AddLeftText(sheet, {60, top, 700, height}, words, letters);
        top += height;
    }
}

void PiecesView::LayOutPanel(SceneObject& sheet) {
    SceneObject& panel = AddPanel(sheet, {60, 150, 960, 800}, Lagoon)->Host();
    AddRibbon(panel, {160, -60, 640, 120}, Blue, "ARSENAL");
    BtnClose = AddCloseButton(panel, {936, 6});
    const Tone rarities[] = {Grey, Blue, Orange, Violet};
    for (int i = 0; i < 4; ++i)
        AddItem(panel, {40 + i * 224.0f, 110, 206, 250}, rarities[i], "Items/Balls/Large/power_2", "x12");
    BtnAgree = AddButton(panel, {40, 420, 420, 120}, Green, "AGREE");
    BtnBuy = AddButton(panel, {500, 420, 420, 120}, Gold, "250", "UI/Icons/gold");
    AddButton(panel, {40, 580, 420, 120}, Red, "REFUSE")->OnPress();
    BtnLater = AddButton(panel, {500, 580, 420, 120}, Blue, "LATER");
    BtnLater->SetEnable(false);
}

void PiecesView::LayOutMarks(SceneObject& sheet) {
    Bar = AddBar(sheet, {60, 1040, 900, 48}, Gold);
    Bar->SetProgress(0.55f);
    AddMark(*Bar, 0.33f, Green, "UI/Icons/check");
    AddMark(*Bar, 0.66f, Blue, "UI/Icons/silver");
    AddMark(*Bar, 1, Violet, "Items/Chests/ItmIcons/fame_chest");
    AddTimer(sheet, {200, 1180})->SetText("1:24:10");
    AddTimeTag(sheet, {420, 1180}, Green)->SetText("1h : 24m");
    AddTag(sheet, {560, 1154, 140, 52}, Pink, "-30%");
    AddBadge(sheet, {780, 1180}, "3");
    AddDot(sheet, {860, 1180});
    AddTick(sheet, {950, 1180});
    AddToast(sheet, {540, 1290}, "Avatars/avatar_2", "Max is here!");
}

void ControlsView::LayOut(SceneObject& root) {
    const Window window = AddWindow(root, {60, 200, 960, 1380}, PersonalKind, "SETTINGS");
    BtnClose = window.BtnClose;
    SceneObject& panel = window.Panel->Host();
    SceneObject& settings = AddArea(panel, {36, 220, 888, 1120});
    SceneObject& balls = AddArea(panel, {36, 220, 888, 1120});
    LayOutSettings(settings);
    LayOutBalls(balls);
    Tabs = AddTabs(panel, {36, 96, 888, 96}, {{"SOUND", &settings}, {"BALLS", &balls}, {"NOTHING"}});
}

void ControlsView::LayOutSettings(SceneObject& sheet) {
    TglSound = AddSwitchLine(sheet, {0, 0, 888, 120}, "UI/Icons/speaker", "SOUND");
    TglSound->SetOn(true);
    AddLeftText(sheet, {26, 140, 640, 80}, "News", Letters::Text);
    TglNews = AddSwitch(sheet, {712, 140});
    InpName = AddField(sheet, {0, 250, 888, 100}, "Your name");
    AddLine(sheet, {0, 390}, 888);
    const Counter counter = AddCounter(sheet, {0, 430, 400, 100});
    BtnLess = counter.Less;
    BtnMore = counter.More;
    LblCount = counter.Number;
    LblCount->SetText("5");
    AddHand(sheet, {640, 740});
    float top = 690;
    for (const auto& [kind, title] :
         {std::pair{StoreKind, "STORE"}, {ArsenalKind, "ARSENAL"}, {ActivityKind, "QUESTS"}, {LeagueKind, "LEAGUE"}}) {
        AddListRow(AddArea(sheet, {0, top, 400, 90}), {400, 90}, kind.Panel);
        AddTag(sheet, {20, top + 18, 180, 52}, kind.Ribbon, title);
        top += 110;
    }
}

void ControlsView::LayOutBalls(SceneObject& sheet) {
    SceneObject& well = AddWell(sheet, {0, 0, 888, 300})->Host();
    SceneObject* items[3];
    const Tone rarities[] = {Blue, Orange, Violet};
    for (int i = 0; i < 3; ++i) {
        items[i] = &AddArea(well, {30 + i * 280.0f, 24, 260, 250});
        AddItem(*items[i], {0, 0, 260, 250}, rarities[i], "Items/Balls/Large/power_2", "x12");
    }
    FollowEachOther({items[0], items[1], items[2]});
}

void PrizesView::LayOut(SceneObject& root) {
    AddPrizeBackdrop(root);
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    AddRays(sheet, {-200, -300, 1480, 1480}, Gold.Middle, 0.7f);
    Chest = AddChest(sheet, {40, 40, 620, 760}, "win_rare_chest");
    Ball = AddBall(sheet, {620, 200, 420, 420}, "comet", Color::FromHex(0x2fd0c8));
    const ItemCard::Content contents[] = {
        {.Picture = "Items/Balls/ItmIcons/power_2",
         .Rarity = Orange,
         .Name = "Thunderclap",
         .Kind = "POWER",
         .Level = 2,
         .Progress = 0.5f,
         .Cards = "1/2"},
        {.Picture = "Items/Balls/ItmIcons/power_1",
         .Rarity = Blue,
         .Name = "Bulldozer",
         .Kind = "POWER",
         .Level = 3,
         .Progress = 1,
         .Cards = "8/8",
         .IsNew = true,
         .CanUpgrade = true},
        {.Picture = "Items/Currency/ICN_coins_gold_1", .Rarity = Gold, .Amount = "3"}};
    float left = 48;
    for (const ItemCard::Content& content : contents) {
        ItemCard::Add(sheet, {left, 860, 312, 362})->Show(content);
        left += 336;
    }
    Prizes = &AddArea(sheet, {60, 1270, 960, 260});
    ShowPrizes(*Prizes, {{"UI/Icons/silver", "520", Grey},
                         {"UI/Icons/gold", "3", Gold},
                         {"Items/Chests/ItmIcons/league_chest", "x1", Violet}});
    AddPrice(sheet, {60, 1560, 960, 70}, "UI/Icons/gold", "250");
    BtnClose = AddCloseButton(sheet, {1000, 80});
}

namespace {

class PlayerCell : public UIScrollViewCell {
public:
    ELEMENTS((LblRank, Engine::Label), (BtnProfile, UIButton), (LblName, Engine::Label), (LblRating, Engine::Label))

    void LayOut(SceneObject& root) {
        SceneObject& row = AddListRow(root, {888, 144}, Plum)->Host();
        LblRank = AddText(row, {10, 0, 110, 140}, "", Letters::Title);
        BtnProfile = AddAvatar(row, {130, 18, 104, 104}, Blue, "Avatars/avatar_1");
        LblName = AddLeftText(row, {264, 0, 380, 140}, "", Letters::Head);
        LblRating = AddText(row, {660, 0, 190, 140}, "", Letters::Head);
        LblRating->SetTint(WarmLetters);
    }
};

}    // namespace

void TableView::LayOut(SceneObject& root) {
    AddBackdrop(root, LeagueKind);
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    SceneObject& panel = AddPanel(sheet, {60, 240, 960, 1500}, Forest)->Host();
    AddRibbon(panel, {130, -60, 700, 120}, Teal, "SILVER LEAGUE");
    BtnClose = AddCloseButton(panel, {936, 6});
    Players = AddList(panel, {36, 96, 888, 1368}, {UISystem::CellOf<PlayerCell>()});
}

void TableController::OnWindowDidShow() {
    UIDynamicScrollView& list = *LocalView<TableView>().Players;
    list.SetPool(&ResourceSystemScrollPool::InstanceForCurrentScene());
    list.Setup(nullptr, this);
}

void TableController::UpdateCellAtIndex(UIScrollViewCell& cell, int index) {
    static const char* const names[] = {"Robin", "Max", "Kim", "Alex", "Sam"};
    auto& player = dynamic_cast<PlayerCell&>(cell);
    player.LblRank->SetText(std::to_string(index + 1));
    player.LblName->SetText(names[index % 5]);
    player.LblRating->SetText(std::to_string(1284 - index * 5));
}

namespace {
const RegisterWindow<PiecesController, PiecesView> pieces;
const RegisterWindow<PrizesController, PrizesView> prizes;
const RegisterWindow<ControlsController, ControlsView> controls;
const RegisterWindow<TableController, TableView> table;
}    // namespace

}    // namespace Gallery
