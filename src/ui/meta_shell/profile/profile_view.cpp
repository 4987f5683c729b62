#include "engine/ui/layout.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/kit/bare_button.h"
#include "ui/kit/controls.h"
#include "ui/kit/movement.h"
#include "ui/kit/window.h"
#include "ui/meta_shell/profile/profile_window.h"

using namespace Kit;

namespace UISystem {

namespace {

constexpr float Width = 1020, Height = 1700, Left = 36, Inner = 948;
constexpr float FigureHeight = 148;
constexpr float OwnTop = 184, OtherTop = 100;    // there are no tabs above another player's

/// The evening sky behind the upper part of a panel, which it fades into.
void AddSky(SceneObject& panel) {
    constexpr float SkyHeight = 360;
    SceneObject& clip = AddRoundClip(panel, {5, 5, Width - 10, SkyHeight}, 43);
    const Ref<Image> sky = AddPicture(clip, {0, -40, Width, 425}, "SeasonPass/Banners/season_1");
    Engine::Gradient colors;
    colors.Colors = {{0.08f, Color::White().WithAlpha(0)}, {0.6f, Color::White()}, {1, Color::White()}};
    sky->SetColors(colors);
}

}    // namespace

void ProfileMenuView::LayOut(SceneObject& root) {
    AddVeil(root);
    _ownBackdrop = &AddLayer(root, "OwnBackdrop");
    AddBackdrop(*_ownBackdrop, PersonalKind);
    _otherBackdrop = &AddLayer(root, "OtherBackdrop");
    AddBackdrop(*_otherBackdrop, LeagueKind);
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    _panel = AddPanel(sheet, {30, OwnTop, Width, Height}, Plum);
    SceneObject& panel = _panel->Host();
    AddSky(panel);
    SceneObject& profile = AddLayer(panel, "Profile");
    SceneObject& journal = AddLayer(panel, "Journal");
    LayOutHead(profile);
    SceneObject& statistics = LayOutStatistics(profile);
    SceneObject& inventory = LayOutInventory(profile);
    SceneObject& collection = LayOutCollection(profile);
    ProfileTabHolder = AddTabs(profile, {Left, 536, Inner, 96},
                               {{"STATISTICS", &statistics}, {"INVENTORY", &inventory}, {"COLLECTION", &collection}});
    JournalPhrase = ProfileMenuContentTopJournal::Add(journal, {Left + 12, 44, Inner - 12, 260});
    JournalHolder = ProfileMenuJournal::Add(journal, {Left, 344, Inner, Height - 372});
    TopTabHolder = AddTabs(sheet, {36, 40, 700, 104}, {{"PROFILE", &profile}, {"JOURNAL", &journal}}, Violet);
    ObjJournalBadge = &AddDot(TopTabHolder->Host(), {680, 14});
    BtnClose = AddCloseButton(sheet, {1018, 96});
}

void ProfileMenuView::Dress(bool isOwn) {
    const Tone& tone = isOwn ? Plum : Forest;
    _ownBackdrop->SetActive(isOwn);
    _otherBackdrop->SetActive(!isOwn);
    _panel->SetStyle(Framed(tone, 48, 5, 12));
    const Ref<Engine::Rectangle> place = Rectangle::On(_panel->Host());
    place->SetAnchoredPosition({place->AnchoredPosition().X, -(isOwn ? OwnTop : OtherTop)});
    for (const Handle<Engine::Plate>& row : _rows) row->SetStyle(Row(tone));

    const float height = isOwn ? FigureHeight : FigureHeight + 64;    // nothing to log in with below
    for (std::size_t i = 0; i < LblStats.size(); ++i) {
        const Ref<Engine::Rectangle> card = Rectangle::On(*LblStats[i]->Host().Parent()->Parent());
        card->SetSizeDelta({card->Width(), height});
        card->SetAnchoredPosition({card->AnchoredPosition().X, -862 - (height + 24) * float(i / 3)});
    }
}

Ref<Engine::Plate> ProfileMenuView::AddTonedRow(SceneObject& parent, Box box) {
    const Ref<Engine::Plate> row = AddPlate(parent, box, Row(Plum));
    _rows.push_back(row);
    return row;
}

/// What stands on it keeps to its middle, however high it is.
SceneObject& ProfileMenuView::AddFigureCard(SceneObject& parent, int index, float width) {
    const Box box{Left + 320 * float(index % 3), 862 + (FigureHeight + 24) * float(index / 3), width, FigureHeight};
    SceneObject& middle = AddArea(AddTonedRow(parent, box)->Host(), {0, 0, width, FigureHeight}, "Middle");
    Rectangle::On(middle)->Place({0.5f, 0.5f}, {}, {width, FigureHeight});
    middle.Add<Touchable>();
    BtnStats.push_back(AddBareButton(middle));
    return middle;
}

namespace {

/// A figure and what it is, beside a picture. A tap tells more.
Ref<Engine::Label> AddFact(SceneObject& parent, Box box, std::string_view picture, std::string_view words,
                           std::string_view explanation) {
    SceneObject& card = AddPlate(parent, box, Well(32))->Host();
    card.Add<Touchable>();
    card.Add<TooltipButton>()->Description = explanation;
    AddPicture(card, {6, 14, 104, 104}, picture);
    AddLeftText(card, {118, 16, box.Width - 126, 40}, words, Letters::Tiny)->SetTint(SoftLetters);
    return AddLeftText(card, {118, 58, box.Width - 126, 56}, "", Letters::Head);
}

}    // namespace

void ProfileMenuView::LayOutHead(SceneObject& panel) {
    AddGlow(panel, {-20, -20, 420, 420}, Violet.Middle, 0.7f);
    const Ref<FaceButton> avatar = AddAvatar(panel, {48, 56, 256, 256}, Gold, "Avatars/avatar_1");
    ImgAvatar = AvatarOn(*avatar);
    BtnChangeAvatar = AddSignButton(panel, {242, 246, 80, 80}, Green, "UI/Icons/pen");
    ObjAvatarDot = &AddDot(panel, {306, 60});
    LblName = AddLeftText(panel, {350, 58, 540, 96}, "", Letters::Title);
    LblName->SetSize(76);
    BtnChangeName = AddSignButton(panel, {890, 66, 80, 80}, Green, "UI/Icons/pen");
    LblRank = AddTag(panel, {352, 172, 380, 66}, Gold, "");
    SceneObject& views = AddPlate(panel, {352, 262, 170, 60}, Pill(60))->Host();
    AddPicture(views, {10, 4, 52, 52}, "UI/Stats/focus");
    LblProfileViewCount = AddText(views, {62, 0, 100, 58}, "", Letters::Label);
    LblLeagueName = AddFact(panel, {Left, 364, 374, 132}, "Leagues/league_1", "LEAGUE",
                            "Silver from matches counts here. The best of a season rise to the next league.");
    ImgLeagueIcon = LblLeagueName->Host().Parent()->FindAllBelow<Engine::Image>().back();
    LblRating =
        AddFact(panel, {422, 364, 260, 132}, "UI/Icons/trophy", "RATING", "Won matches raise it. It opens new tours.");
    LblCharisma = AddFact(panel, {694, 364, 290, 132}, "UI/Stats/charisma", "CHARISMA",
                          "Every ball and every piece of gear adds to it, more with each level.");
    for (const Handle<Engine::Label>& fact : {LblLeagueName, LblRating, LblCharisma})
        TooltipFacts.push_back(fact->Host().FindAbove<TooltipButton>());
}

void ProfileMenuView::PlaceNameButton() {
    constexpr float Gap = 24;
    const float end = std::min(LblName->PreferredSize().X, Rectangle::On(LblName->Host())->Width());
    const Ref<Engine::Rectangle> button = Rectangle::On(BtnChangeName->Host());
    const float left = Rectangle::On(LblName->Host())->OffsetMin().X + end + Gap;
    button->SetAnchoredPosition({left + button->Pivot().X * button->Width(), button->AnchoredPosition().Y});
}

SceneObject& ProfileMenuView::LayOutStatistics(SceneObject& panel) {
    SceneObject& page = AddLayer(panel, "Statistics");
    const auto addSum = [&](float left, const Tone& tone, const char* words) {
        SceneObject& card = AddCard(page, {left, 668, 462, 156}, tone)->Host();
        AddLeftText(card, {162, 90, 290, 44}, words, Letters::Tiny, tone);
        return AddLeftText(card, {160, 22, 290, 66}, "", Letters::Title, tone);
    };
    LblLifetimeSilver = addSum(Left, Gold, "TOTAL SILVER");
    AddPicture(*LblLifetimeSilver->Host().Parent(), {10, 8, 136, 136}, "Items/Currency/ICN_coins_silver_3");
    LblLifetimeFollowers = addSum(522, Pink, "TOTAL FOLLOWERS");
    AddPicture(*LblLifetimeFollowers->Host().Parent(), {18, 14, 124, 124}, "UI/Icons/heart");
    const char* names[] = {"GAMES PLAYED", "WIN RATE", "LONGEST STREAK", "STRIKES", "SPARES", "PERFECT GAMES"};
    for (int i = 0; i < 6; ++i) {
        SceneObject& card = AddFigureCard(page, i, 308);
        LblStats.push_back(AddText(card, {10, 14, 288, 76}, "", Letters::Title));
        LblStats.back()->SetTint(WarmLetters);
        AddText(card, {10, 92, 288, 40}, names[i], Letters::Tiny)->SetTint(SoftLetters);
    }
    SceneObject& pins = AddFigureCard(page, 6, Inner);
    AddPicture(pins, {270, 14, 120, 120}, "UI/Icons/pin");
    LblStats.push_back(AddLeftText(pins, {400, 14, 500, 76}, "", Letters::Title));
    LblStats.back()->SetTint(WarmLetters);
    AddLeftText(pins, {402, 92, 500, 40}, "PINS", Letters::Tiny)->SetTint(SoftLetters);

    LblFBTitle = AddText(page, {Left, 1400, Inner, 60}, "Take your game to every phone.", Letters::Text);
    const Ref<FaceButton> login = AddButton(page, {250, 1484, 520, 120}, Blue, "LOG IN WITH");
    SceneObject& sign = AddPicture(*login->Caption->Host().Parent(), {0, 0, 76, 76}, "UI/Icons/globe")->Host();
    sign.Add<Engine::LayoutElement>()->Wanted = {76, 76};
    BtnFB = login;
    return page;
}

SceneObject& ProfileMenuView::LayOutInventory(SceneObject& panel) {
    SceneObject& page = AddLayer(panel, "Inventory");
    SceneObject& rate = AddPlate(page, {Left, 668, Inner, 120}, Well(32))->Host();
    AddPicture(rate, {14, 12, 96, 96}, "UI/Stats/power");
    AddLeftText(rate, {130, 0, 500, 120}, "EQUIP RATE", Letters::Head);
    LblEquipRate = AddText(rate, {620, 0, 292, 120}, "", Letters::Title);
    LblEquipRate->SetAlign(Engine::TextAlign::Right);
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
    AddRays(AddRoundClip(all, {0, 0, Inner, 236}, 32), {-180, -300, 800, 800}, Cream.Middle, 0.6f);
    AddPicture(all, {70, -14, 256, 256}, "Items/Chests/ItmIcons/shop_big_chest");
    LblCollection.push_back(AddLeftText(all, {380, 42, 540, 100}, "", Letters::Title, Gold));
    LblCollection.back()->SetSize(76);
    AddLeftText(all, {384, 146, 540, 56}, "COLLECTED ITEMS", Letters::Head, Gold);
    const struct {
        const char *Name, *Picture;
        const Tone& Rarity;
    } rows[] = {{"COMMON", "power_1", Blue}, {"RARE", "power_2", Orange}, {"EPIC", "trajectory_8", Violet}};
    float top = 960;
    for (const auto& row : rows) {
        SceneObject& card = AddTonedRow(page, {Left, top, Inner, 188})->Host();
        AddItem(card, {24, 20, 148, 140}, row.Rarity, std::string("Items/Balls/ItmIcons/") + row.Picture, "");
        AddLeftText(card, {208, 24, 360, 64}, row.Name, Letters::Head);
        LblCollection.push_back(AddText(card, {620, 22, 292, 68}, "", Letters::Title));
        LblCollection.back()->SetAlign(Engine::TextAlign::Right);
        LblCollection.back()->SetTint(WarmLetters);
        BarCollection.push_back(AddBar(card, {208, 104, 704, 48}, row.Rarity));
        top += 224;
    }
    return page;
}

namespace {
const RegisterWindow<ProfileMenuController, ProfileMenuView> window;
}

}    // namespace UISystem
