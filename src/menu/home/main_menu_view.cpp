/*
 * Builds the widgets of the start page and stores them in the view's fields. LayOut() adds the
 * backdrop first, then three sheets tied to the top, middle and bottom edges, each filled by its
 * own method. Texts that depend on the player start empty. A static object at the end ties the
 * view to its controller.
 */
#include "menu/home/main_menu_page.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/kit/bare_button.h"

using namespace Kit;

namespace UISystem {

void MainMenuView::LayOut(SceneObject& root) {
    constexpr Color dusk = Color::FromHex(0x2a0f35);
    SwipedPage = root.Add<UISwipedPage>();
    // Each stop is a position and a colour. The tint is clear from 0.2 to 0.6 and solid at 1, so
    // the middle of the scene stays visible behind the widgets.
    AddTint(root, {{0, dusk.WithAlpha(0.88f)},
                   {0.12f, dusk.WithAlpha(0.38f)},
                   {0.2f, dusk.WithAlpha(0)},
                   {0.6f, dusk.WithAlpha(0)},
                   {0.7f, dusk.WithAlpha(0.5f)},
                   {0.86f, dusk.WithAlpha(0.94f)},
                   {1, dusk}});
    AddGlow(AddSheet(root, Edge::Middle), {190, 300, 700, 700}, Gold.Middle, 0.16f);    // on the bowler
    LayOutTop(AddSheet(root, Edge::Top));
    LayOutShortcuts(AddSheet(root, Edge::Middle));
    LayOutBottom(AddSheet(root, Edge::Bottom));
}

void MainMenuView::LayOutTop(SceneObject& sheet) {
    BarFame = AddBar(sheet, {184, 136, 812, 56}, Gold);
    BarFame->LblStatusText = AddLeftText(BarFame->Host(), {28, 0, 500, 56}, "", Letters::Label, Gold);
    BarFame->LblProgressText->SetAlign(Engine::TextAlign::Right);
    BarFame->LblProgressText->Area().Stretch(500, 0, 66, 0);
    BarFame->LblProgressText->SetOutline(4, Night.Outline);
    SceneObject& chest = AddMark(*BarFame, 1, Violet, "Items/Chests/ItmIcons/fame_chest")->Host();
    // The touch area is larger than the bar: it starts 8 higher, ends 12 lower and reaches 48
    // further right (1044 against 996). The button has no face of its own, so the chest shrinks to
    // show the press.
    SceneObject& roadmap = AddArea(sheet, {184, 128, 860, 76}, "FameRoadmap");
    roadmap.Add<Touchable>();
    BtnFameRoadmap = AddBareButton(roadmap);
    ShrinkWhenPressed(chest, BtnFameRoadmap.Lock());

    // Kept as a FaceButton here because the picture and the dot need its face; the view's field
    // holds it as a plain UIButton.
    const Ref<FaceButton> profile = AddAvatar(sheet, {32, 196, 132, 132}, Gold, "Avatars/avatar_1");
    ImgAvatar = AvatarOn(*profile);
    ObjAvatarDot = &AddDot(profile->Face->Host(), {123, 9});
    BtnProfile = profile;
    JournalPopup = MMJournalPopup::Add(sheet, {600, 278});
}

void MainMenuView::LayOutShortcuts(SceneObject& sheet) {
    SpecialOffer = SpecialOfferMMBtn::Add(sheet, {36, 380, 168, 196});
    Wheel = WheelOfFortuneMMButton::Add(sheet, {36, 640, 168, 168});
    FreeChest = ChestFreeMMCell::Add(sheet, {36, 842, 168, 168});
    SeasonPass = MMRewards::Add(sheet, {836, 380, 208, 250});
    const Ref<FaceButton> quests = AddShortcut(sheet, {876, 690, 168, 168}, Teal, "UI/Stats/accuracy", "QUESTS");
    ObjQuestCheckmark = &AddTick(quests->Face->Host(), {154, 12});
    // The dot sits at the same place as the tick, so the two would overlap if both were shown.
    ObjNewQuest = &AddDot(quests->Face->Host(), {154, 12});
    BtnQuest = quests;
}

void MainMenuView::LayOutBottom(SceneObject& sheet) {
    AddGlow(sheet, {60, 946, 960, 440}, Gold.Middle, 0.4f);
    BtnPlay = AddPlayButton(sheet, {220, 1064, 640, 196}, Green, "PLAY", "Items/Balls/Large/spin_1");
    SceneObject& chests = AddArea(sheet, {0, 1354, 1080, 332}, "Chests");
    ChestPanel = chests.Add<ChestsMM>();
    // Four cells 240 wide with gaps of 16 fill the 1080 of the area: the last one ends at 804 +
    // 240 = 1044, which leaves the same margin of 36 as on the left.
    for (const float left : {36.0f, 292.0f, 548.0f, 804.0f})
        ChestPanel->ChestList.push_back(ChestMMCell::Add(chests, {left, 0, 240, 332}));
}

namespace {
const RegisterWindow<MainMenuController, MainMenuView> window;
}

}    // namespace UISystem
