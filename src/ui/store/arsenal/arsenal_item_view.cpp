#include "ui/store/arsenal/arsenal_item_view.h"

#include "engine/scene/catalogue.h"
#include "foundation/util/format.h"
#include "foundation/util/ui_utils.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/kit/movement.h"
#include "ui/kit/sparks.h"
#include "ui/kit/stage.h"
#include "ui/kit/window.h"
#include "ui/store/arsenal/arsenal_item_window.h"
#include "ui/store/arsenal/ball_look.h"
#include "ui/store/arsenal/item_card.h"
#include "ui/store/arsenal/item_card_blocks.h"

using namespace Kit;

namespace UISystem {

void ArsenalItemView::LayOut(SceneObject& root) {
    AddVeil(root)->SetTint(Night.Foot);
    AddBackdrop(root, ArsenalKind);
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    AddRays(sheet, {-260, -330, 1600, 1600}, Orange.Middle, 0.34f);
    AddGlow(sheet, {-60, -130, 1200, 1200}, Orange.Middle, 0.7f);
    AddFloorShadow(sheet, {300, 640, 480, 80});
    _burst = &AddBurst(sheet, {540, 390}, 760, false);
    _burst->SetActive(false);
    ImgItem = AddPicture(sheet, {270, 110, 540, 560}, "UI/Icons/ball");
    ComeIn(ImgItem->Host(), Way::PopsUp, 0.1f);
    _ball = AddBall(sheet, {250, 100, 580, 580}, "", Color::White());
    ComeIn(_ball->Host(), Way::PopsUp, 0.1f);
    LblRarity = AddTag(sheet, {420, 44, 240, 68}, Orange, "RARE");
    _rarity = LblRarity->Host().Parent()->Find<Engine::Plate>();
    LblName = AddText(sheet, {30, 690, 1020, 130}, "", Letters::Huge, Night);
    LblName->SetSize(104);
    LayOutPanel(sheet);
    LayOutButtons(sheet);
    LayOutDebug(sheet);
    BtnClose = AddCloseButton(sheet, {998, 82});
}

void ArsenalItemView::LayOutPanel(SceneObject& sheet) {
    SceneObject& panel = AddPanel(sheet, {36, 890, 1008, 724}, Lagoon)->Host();
    CardBar = AddBar(panel, {190, -38, 630, 76}, Gold);
    CardBar->LblProgressText->SetSize(52);
    _levelPlate = AddCard(panel, {132, -62, 118, 118}, Orange);
    LblLevel = AddText(_levelPlate->Host(), {0, 0, 118, 112}, "", Letters::Title);
    SceneObject& top = AddCard(panel, {758, -56, 118, 106}, Night)->Host();
    AddPicture(top, {33, 2, 52, 52}, "UI/Icons/crown");
    LblMaxLevel = AddText(top, {0, 48, 118, 52}, "", Letters::Head);
    ObjStatHolder = ArsenalItemStatHolder::Add(panel, {36, 84, 936, 440});

    SceneObject& rate = AddWell(panel, {36, 560, 300, 104})->Host();
    AddLine(rate, {0, -26}, 936);    // above all that may stand here
    AddPicture(rate, {14, 14, 74, 74}, "UI/Icons/bolt");
    ER = AddText(rate, {90, 16, 106, 72}, "", Letters::Head);
    ERUpgradeValue = AddText(rate, {196, 16, 96, 72}, "", Letters::Label);
    ERUpgradeValue->SetTint(Green.Top);
    ERPanel = &rate;
    SceneObject& charm = AddWell(panel, {354, 560, 300, 104})->Host();
    AddPicture(charm, {14, 14, 74, 74}, "UI/Stats/charisma");
    Charisma = AddText(charm, {92, 16, 196, 72}, "", Letters::Label);
    Charisma->SetTint(Green.Top);
    CharismaPanel = &charm;
    SceneObject& held = AddCard(panel, {672, 562, 300, 100}, Lagoon)->Host();
    AddPicture(held, {14, 12, 74, 74}, "UI/Icons/crown");
    AddText(held, {92, 0, 200, 92}, "MAX STATS", Letters::Label);
    held.Add<Engine::Touchable>();
    TopStatsPanel = held.Add<UIDragAreaView>();
}

void ArsenalItemView::LayOutButtons(SceneObject& sheet) {
    BtnEquip = AddButton(sheet, {60, 1706, 330, 130}, Blue, "EQUIP");
    const Ref<FaceButton> upgrade = AddPlayButton(sheet, {430, 1696, 590, 150}, Gold, "");
    SceneObject& words = AddRow(upgrade->Face->Host(), {16, 0, 558, 138}, 14);
    AddText(words, {0, 0, 296, 138}, "UPGRADE", Letters::Title, Gold);
    AddRowPicture(words, "UI/Icons/silver", 82);
    LblUpgradeCost = AddText(words, {0, 0, 156, 138}, "", Letters::Title, Gold);
    LblUpgradeCost->SetLeastSize(30);
    upgrade->SetPaying();
    BtnUpgrade = upgrade;
    SceneObject& purchase = AddArea(sheet, {240, 1630, 600, 240}, "Purchase");
    LblRemaingCount = AddText(purchase, {150, 0, 300, 56}, "", Letters::Label);
    BtnBuy = AddPlayButton(purchase, {0, 66, 600, 150}, Gold, "", "UI/Icons/gold");
    BtnBuy->Caption->SetSize(84);
    ObjPurchaceBlock = &purchase;
    purchase.SetActive(false);
}

void ArsenalItemView::LayOutDebug(SceneObject& sheet) {
    SceneObject& debug = AddArea(sheet, {60, 1866, 960, 50}, "Debug");
    BtnDebugBuyItem = AddButton(debug, {0, 0, 300, 50}, Grey, "GET IT");
    BtnDebugBuyItemCard = AddButton(debug, {330, 0, 300, 50}, Grey, "GET CARDS");
    Btn_DebugBuyItemAllCard = AddButton(debug, {660, 0, 300, 50}, Grey, "GET ALL CARDS");
    DebugPanel = &debug;
    debug.SetActive(false);
}

void ArsenalItemView::ShowItem(const Ref<Client::EntityTemplatesHolder>& templates, const ItemCardData& item) {
    const Tone& tone = ToneOf(item);
    LblRarity->SetText(item.IsBeginnerItem() ? "BEGINNER" : UIUtils::GetUpperString(EnumName(item.Template->Rarity)));
    const Tone& rarity = ToneAt(LooksOf(item).ItemCardTitlePath);
    _rarity->SetStyle(Raised(rarity, TagRelief));
    LblRarity->SetOutlineColor(rarity.Outline);
    _levelPlate->SetStyle(Raised(tone, CardRelief));
    ImgItem->SetSource(Engine::Catalogue::Load<Sprite>(item.IconPath));
    ImgItem->Host().SetActive(!ShowBall(templates, item.Id(), *_ball));
    LblName->SetText(UIUtils::GetUpperString(item.Name.OrEmpty()));
    LblLevel->SetText(item.IsItemOwned ? std::to_string(item.CurrentLevel) : "-");
    LblMaxLevel->SetText(item.IsMaxLevel() ? "-" : std::to_string(item.MaxLevel));
    ShowCards(*CardBar, item);
    ER->SetText(std::to_string(item.EquipRate));
    ER->SetTint(Color::White());
    ERUpgradeValue->SetText(Format("+{0}", item.UpdateEquipRate));
    Charisma->SetText(Format("+{0:0.00}%", item.Charisma));
    ObjStatHolder->SetupStats(item);
}

/// Its first card will bring it; the others will count towards the next level.
void ArsenalItemView::ShowAsNew() {
    LblLevel->SetText("-");
    CardBar->SetProgressTitle("NEW");
    CardBar->SetProgress(0);
}

void ArsenalItemView::StopCelebrating() {
    ObjStatHolder->HideFX();
    _burst->SetActive(false);
}

void ArsenalItemView::Celebrate() {
    ObjStatHolder->TryShowFXOnUpgrade();
    LightUp();
}

void ArsenalItemView::ShowBought() {
    FlyTo(BtnBuy->Host(), CardBar->Host(), "Items/Chests/ItmIcons/card_pack_common", 1, 220);
    LightUp();
}

void ArsenalItemView::LightUp() {
    _burst->SetActive(false);
    _burst->SetActive(true);
    for (SceneObject* shown : {&ImgItem->Host(), &_ball->Host()}) Pop(*shown, 0.25f);
}

namespace {
const RegisterWindow<ArsenalItemController, ArsenalItemView> window;
}

}    // namespace UISystem
