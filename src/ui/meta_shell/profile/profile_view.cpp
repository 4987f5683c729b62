#include "ui/framework/windows/window_registry.h"
#include "ui/kit/controls.h"
#include "ui/kit/movement.h"
#include "ui/kit/window.h"
#include "ui/meta_shell/profile/profile_window.h"

using namespace Kit;

namespace UISystem {

namespace {

constexpr float Width = 1020, Height = 1700, Left = 36, Inner = 948;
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
    ComeIn(panel, Way::Grows);
    AddSky(panel);
    SceneObject& profile = AddLayer(panel, "Profile");
    SceneObject& journal = AddLayer(panel, "Journal");
    TopProfile = ProfileMenuContentTopProfile::Add(profile);
    LayOutName(profile);
    Statistics = ProfileMenuContentStatistics::Add(profile);
    Inventory = ProfileMenuContentInventory::Add(profile);
    Collection = ProfileMenuContentCollection::Add(profile);
    ProfileTabHolder = AddTabs(
        profile, {Left, 536, Inner, 96},
        {{"STATISTICS", &Statistics->Host()}, {"INVENTORY", &Inventory->Host()}, {"COLLECTION", &Collection->Host()}});
    JournalPhrase = ProfileMenuContentTopJournal::Add(journal, {Left + 12, 44, Inner - 12, 260});
    JournalHolder = ProfileMenuJournal::Add(journal, {Left, 344, Inner, Height - 372});
    TopTabHolder = AddTabs(sheet, {36, 40, 700, 104}, {{"PROFILE", &profile}, {"JOURNAL", &journal}}, Violet);
    ObjJournalBadge = &AddDot(TopTabHolder->Host(), {680, 14});
    BtnClose = AddCloseButton(sheet, {1018, 96});
}

void ProfileMenuView::ComeInAgain() { _panel->Host().Find<ComesIn>()->OnActivated(); }

void ProfileMenuView::Dress(bool isOwn) {
    const Tone& tone = isOwn ? Plum : Forest;
    _ownBackdrop->SetActive(isOwn);
    _otherBackdrop->SetActive(!isOwn);
    _panel->SetStyle(Framed(tone, 48, 5, 12));
    const Ref<Engine::Rectangle> place = Rectangle::On(_panel->Host());
    place->SetAnchoredPosition({place->AnchoredPosition().X, -(isOwn ? OwnTop : OtherTop)});
}

void ProfileMenuView::LayOutName(SceneObject& panel) {
    LblName = AddLeftText(panel, {350, 58, 540, 96}, "", Letters::Title);
    LblName->SetSize(76);
    BtnChangeName = AddSignButton(panel, {890, 66, 80, 80}, Green, "UI/Icons/pen");
    SceneObject& views = AddPlate(panel, {352, 262, 170, 60}, Pill(60))->Host();
    AddPicture(views, {10, 4, 52, 52}, "UI/Stats/focus");
    LblProfileViewCount = AddText(views, {62, 0, 100, 58}, "", Letters::Label);
}

void ProfileMenuView::PlaceNameButton() {
    constexpr float Gap = 24;
    const float end = std::min(LblName->PreferredSize().X, Rectangle::On(LblName->Host())->Width());
    const Ref<Engine::Rectangle> button = Rectangle::On(BtnChangeName->Host());
    const float left = Rectangle::On(LblName->Host())->OffsetMin().X + end + Gap;
    button->SetAnchoredPosition({left + button->Pivot().X * button->Width(), button->AnchoredPosition().Y});
}

namespace {
const RegisterWindow<ProfileMenuController, ProfileMenuView> window;
}

}    // namespace UISystem
