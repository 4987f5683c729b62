#include "ui/framework/generated/window_registry.h"
#include "ui/kit/controls.h"
#include "ui/kit/window.h"
#include "ui/meta_shell/profile/profile_window.h"

using namespace Kit;

namespace UISystem {

namespace {

constexpr float Width = 1020, Height = 1700, Left = 36, Inner = 948;

/// A figure and what it counts, below each other.
Ref<Engine::Label> AddFigure(SceneObject& parent, Box box, std::string_view words) {
    SceneObject& card = AddPlate(parent, box, Row(Plum))->Host();
    const Ref<Engine::Label> figure = AddText(card, {10, 14, box.Width - 20, 76}, "", Letters::Title);
    figure->SetTint(WarmLetters);
    AddText(card, {10, 92, box.Width - 20, 40}, words, Letters::Tiny)->SetTint(SoftLetters);
    return figure;
}

/// The same beside a picture.
Ref<Engine::Label> AddFact(SceneObject& parent, Box box, std::string_view picture, std::string_view words) {
    SceneObject& card = AddPlate(parent, box, Well(32))->Host();
    AddPicture(card, {10, 16, 100, 100}, picture);
    AddLeftText(card, {118, 14, box.Width - 126, 40}, words, Letters::Tiny)->SetTint(SoftLetters);
    return AddLeftText(card, {118, 56, box.Width - 126, 56}, "", Letters::Head);
}

}    // namespace

void ProfileMenuView::LayOut(SceneObject& root) {
    AddVeil(root);
    AddBackdrop(root, PersonalKind);
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    SceneObject& panel = AddPanel(sheet, {30, 184, Width, Height}, Plum)->Host();
    SceneObject& profile = AddLayer(panel, "Profile");
    SceneObject& journal = AddLayer(panel, "Journal");
    LayOutHead(profile);
    SceneObject& statistics = LayOutStatistics(profile);
    SceneObject& inventory = LayOutInventory(profile);
    SceneObject& collection = LayOutCollection(profile);
    ProfileTabHolder = AddTabs(profile, {Left, 536, Inner, 96},
                               {{"STATISTICS", &statistics}, {"INVENTORY", &inventory}, {"COLLECTION", &collection}});
    JournalHolder = ProfileMenuJournal::Add(journal, {Left, 36, Inner, Height - 72});
    TopTabHolder = AddTabs(sheet, {36, 40, 700, 104}, {{"PROFILE", &profile}, {"JOURNAL", &journal}}, Violet);
    ObjJournalBadge = &AddDot(TopTabHolder->Host(), {680, 14});
    BtnClose = AddCloseButton(sheet, {1018, 96});
}

void ProfileMenuView::LayOutHead(SceneObject& panel) {
    AddGlow(panel, {-20, -20, 420, 420}, Violet.Middle, 0.7f);
    const Ref<FaceButton> avatar = AddAvatar(panel, {48, 56, 256, 256}, Gold, "Avatars/avatar_1");
    for (const auto& image : avatar->Host().FindAllBelow<Engine::Image>())
        if (image->Source()) ImgAvatar = image.Get();
    BtnChangeAvatar = AddSignButton(panel, {242, 246, 80, 80}, Green, "UI/Icons/pen");
    ObjAvatarDot = &AddDot(panel, {306, 60});
    LblName = AddLeftText(panel, {350, 62, 520, 90}, "", Letters::Title);
    BtnChangeName = AddSignButton(panel, {890, 66, 80, 80}, Green, "UI/Icons/pen");
    LblRank = AddTag(panel, {352, 172, 380, 66}, Gold, "");
    AddPicture(panel, {352, 258, 64, 64}, "UI/Stats/focus");
    LblProfileViewCount = AddLeftText(panel, {428, 262, 300, 56}, "", Letters::Label);
    LblLeagueName = AddFact(panel, {Left, 364, 374, 132}, "Leagues/league_1", "LEAGUE");
    for (const auto& image : LblLeagueName->Host().Parent()->FindAllBelow<Engine::Image>())
        if (image->Source()) ImgLeagueIcon = image.Get();
    LblRating = AddFact(panel, {422, 364, 260, 132}, "UI/Icons/trophy", "RATING");
    LblCharisma = AddFact(panel, {694, 364, 290, 132}, "UI/Icons/heart", "CHARISMA");
}

SceneObject& ProfileMenuView::LayOutStatistics(SceneObject& panel) {
    SceneObject& page = AddLayer(panel, "Statistics");
    const auto addSum = [&](float left, const Tone& tone, const char* picture, const char* words) {
        SceneObject& card = AddCard(page, {left, 668, 462, 156}, tone)->Host();
        AddPicture(card, {10, 8, 136, 136}, picture);
        AddLeftText(card, {162, 90, 290, 44}, words, Letters::Tiny, tone);
        const Ref<Engine::Label> sum = AddLeftText(card, {160, 22, 290, 66}, "", Letters::Title, tone);
        return sum;
    };
    LblLifetimeSilver = addSum(Left, Gold, "Items/Currency/ICN_coins_silver_3", "TOTAL SILVER");
    LblLifetimeFollowers = addSum(522, Pink, "Avatars/avatar_5", "TOTAL FOLLOWERS");
    const char* names[] = {"GAMES PLAYED", "WIN RATE", "LONGEST STREAK", "STRIKES", "SPARES", "PERFECT GAMES"};
    for (int i = 0; i < 6; ++i)
        LblStats.push_back(AddFigure(page, {Left + 320 * float(i % 3), 862 + 172 * float(i / 3), 308, 148}, names[i]));
    LblStats.push_back(AddFigure(page, {Left, 1206, Inner, 148}, "PINS"));
    LblFBTitle = AddText(page, {Left, 1400, Inner, 60}, "Keep your balls on every phone.", Letters::Text);
    BtnFB = AddButton(page, {250, 1484, 520, 120}, Blue, "LOG IN WITH", "UI/Icons/globe");
    return page;
}

SceneObject& ProfileMenuView::LayOutInventory(SceneObject& panel) {
    SceneObject& page = AddLayer(panel, "Inventory");
    SceneObject& rate = AddPlate(page, {Left, 668, Inner, 120}, Well(32))->Host();
    AddPicture(rate, {14, 12, 96, 96}, "UI/Stats/power");
    AddLeftText(rate, {130, 0, 500, 120}, "EQUIP RATE", Letters::Head);
    LblEquipRate = AddText(rate, {648, 0, 280, 120}, "", Letters::Title);
    LblEquipRate->SetTint(WarmLetters);
    for (const auto& [top, name] : {std::pair{812.0f, "BALLS"}, {1256.0f, "GEAR"}}) {
        AddWell(page, {20, top, 980, 424});
        AddLeftText(page, {44, top + 12, 400, 52}, name, Letters::Head);
    }
    ObjItems = &AddLayer(page, "Items");
    return page;
}

SceneObject& ProfileMenuView::LayOutCollection(SceneObject& panel) {
    SceneObject& page = AddLayer(panel, "Collection");
    SceneObject& all = AddCard(page, {Left, 676, Inner, 236}, Gold)->Host();
    AddPicture(all, {70, -14, 256, 256}, "Items/Chests/ItmIcons/shop_big_chest");
    LblCollection.push_back(AddLeftText(all, {380, 42, 540, 100}, "", Letters::Title, Gold));
    AddLeftText(all, {384, 146, 540, 56}, "COLLECTED ITEMS", Letters::Head, Gold);
    const struct {
        const char *Name, *Picture;
        const Tone& Rarity;
    } rows[] = {{"COMMON", "power_1", Blue}, {"RARE", "power_2", Orange}, {"EPIC", "trajectory_8", Violet}};
    float top = 960;
    for (const auto& row : rows) {
        SceneObject& card = AddPlate(page, {Left, top, Inner, 188}, Row(Plum))->Host();
        AddItem(card, {24, 20, 148, 140}, row.Rarity, std::string("Items/Balls/ItmIcons/") + row.Picture, "");
        AddLeftText(card, {208, 0, 360, 188}, row.Name, Letters::Head);
        LblCollection.push_back(AddText(card, {580, 0, 340, 188}, "", Letters::Title));
        LblCollection.back()->SetTint(WarmLetters);
        top += 224;
    }
    return page;
}

namespace {
const RegisterWindow<ProfileMenuController, ProfileMenuView> window{WindowLook::FullPage};
}

}    // namespace UISystem
