#include "ui/meta_shell/pages/home_page.h"

#include "ui/framework/generated/window_registry.h"

using namespace Kit;

namespace UISystem {

void HomePageView::LayOut(SceneObject& root) {
    constexpr Color dusk = Color::FromHex(0x2a0f35);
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

void HomePageView::LayOutTop(SceneObject& sheet) {
    BtnSettings = AddSignButton(sheet, {32, 28, 112, 104}, Blue, "UI/Icons/gear");
    LblSilver = AddPurse(sheet, {196, 32, 292, 76}, "UI/Icons/silver");
    BtnAddSilver = AddPlus(sheet, {452, 70});
    LblGold = AddPurse(sheet, {526, 32, 244, 76}, "UI/Icons/gold");
    BtnAddGold = AddPlus(sheet, {734, 70});
    LblRating = AddPurse(sheet, {812, 32, 224, 76}, "UI/Icons/trophy");

    BarFame = AddBar(sheet, {184, 136, 812, 56}, Gold);
    BarFame->LblStatusText = AddLeftText(BarFame->Host(), {28, 0, 500, 56}, "", Letters::Label, Gold);
    BarFame->LblProgressText->SetAlign(Engine::TextAlign::Right);
    BarFame->LblProgressText->Area().Stretch(500, 0, 66, 0);
    BarFame->LblProgressText->SetTint(WarmLetters);
    BarFame->LblProgressText->SetOutline(4, Night.Outline);
    AddMark(*BarFame, 1, Violet, "Items/Chests/ItmIcons/fame_chest");
    const Ref<FaceButton> profile = AddAvatar(sheet, {32, 196, 132, 132}, Gold, "Avatars/avatar_1");
    ObjProfileDot = &AddDot(profile->Face->Host(), {123, 9});
    BtnProfile = profile;
    LblNews = AddToast(sheet, {540, 278}, "Avatars/avatar_2", "");
}

void HomePageView::LayOutShortcuts(SceneObject& sheet) {
    const Ref<FaceButton> offer = AddShortcut(sheet, {36, 380, 168, 196}, Orange);
    AddPicture(offer->Face->Host(), {-18, -8, 204, 136}, "Items/SpecialOffers/MM/PIC_offer_MM_mega");
    LblOffer = AddText(offer->Face->Host(), {-20, 118, 208, 44}, "", Letters::Label, Orange);
    LblOffer->SetTint(WarmLetters);
    LblOfferTime = AddTimer(offer->Face->Host(), {84, 196}, false);
    BtnOffer = offer;
    BtnWheel = AddShortcut(sheet, {36, 640, 168, 168}, Pink, "UI/Icons/wheel", "WHEEL");
    const Ref<FaceButton> chest = AddShortcut(sheet, {36, 842, 168, 168}, Blue);
    AddPicture(chest->Face->Host(), {6, -8, 156, 156}, "Items/Chests/ItmIcons/shop_small_chest");
    AddTag(chest->Face->Host(), {32, 140, 104, 48}, Green, "FREE");
    BtnFreeChest = chest;

    const Ref<FaceButton> season = AddShortcut(sheet, {836, 380, 208, 250}, Violet);
    SceneObject& face = season->Face->Host();
    AddPicture(face, {36, -14, 136, 136}, "UI/Sponsors/ICN_reward_pass");
    LblSeason = AddText(face, {4, 108, 200, 66}, "", Letters::Tiny, Violet);
    BarSeason = AddBar(face, {20, 194, 148, 34}, Gold);
    AddPicture(face, {132, 174, 76, 76}, "UI/Icons/star");
    LblSeasonLevel = AddText(face, {132, 194, 76, 40}, "", Letters::Label, Gold);
    BtnSeason = season;
    const Ref<FaceButton> quests = AddShortcut(sheet, {876, 690, 168, 168}, Teal, "UI/Stats/accuracy", "QUESTS");
    ObjQuestTick = &AddTick(quests->Face->Host(), {154, 12});
    BtnQuests = quests;
}

void HomePageView::LayOutBottom(SceneObject& sheet) {
    AddGlow(sheet, {60, 946, 960, 440}, Gold.Middle, 0.4f);
    BtnPlay = AddPlayButton(sheet, {220, 1064, 640, 196}, Green, "PLAY", "Items/Balls/Large/spin_1");
    for (const float left : {36.0f, 292.0f, 548.0f, 804.0f})
        Chests.push_back(ChestSlot::Add(sheet, {left, 1354, 240, 332}));
    Navigation = NavigationBar::Add(sheet, {{"Leagues/league_3", "LEAGUES"},
                                            {"UI/Icons/bag", "STORE"},
                                            {"UI/Icons/home", "HOME"},
                                            {"UI/Icons/ball", "ARSENAL"},
                                            {"UI/Icons/star", "ACTIVITIES"}});
    Navigation->Open(2);
}

namespace {
const RegisterWindow<HomePageController, HomePageView> home{WindowLook::FullPage};
}

}    // namespace UISystem
