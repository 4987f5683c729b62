/*
 * Draws the celebration of a new fame level: the bowler's picture under a crown, the level's name
 * on a ribbon and a button to go on. LayOut builds it in blue, and the controller's Setup then
 * recolours it by rarity and writes the name. Setup needs the view, so the window has to be shown
 * first. The button raises OnCloseClicked and leaves the hiding to the listener.
 */
#include "pve_tutorial/activities/new_fame_level_window.h"

#include "foundation/util/ui_utils.h"
#include "gameplay/looks/bowler_portrait.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/kit/movement.h"
#include "ui/kit/pieces.h"
#include "ui/kit/sparks.h"
#include "ui/kit/window.h"

using namespace Kit;
using Shared::Messages::Entities::EntityRarity;

namespace UISystem {

void NewFameLevelWindowView::LayOut(SceneObject& root) {
    AddVeil(root);
    AddPrizeBackdrop(root);
    // This first sheet holds the lights. The confetti comes between it and the second sheet, which
    // carries the picture and the ribbon.
    SceneObject& light = AddSheet(root, Edge::Middle);
    _rays = AddRays(light, {-320, -160, 1720, 1720}, Blue.Middle, 0.75f);
    _glow = AddGlow(light, {-110, 50, 1300, 1300}, Blue.Middle, 0.85f);
    AddGlow(light, {60, 220, 960, 960}, Gold.Middle, 0.6f);
    AddLayer(root, "Confetti").Add<Confetti>();    // nothing falls over his face
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    AddBurst(sheet, {540, 800}, 900, true, 0.6f);
    LayOutPicture(sheet);

    constexpr Box band{110, 1190, 860, 180};
    SceneObject& ribbon = AddArea(sheet, band, "Ribbon");
    // The ends stick out 48 on either side: the left one starts at -48, the right one at 798 and
    // ends at 908, past a band of 860. The band is added after them and covers their inner 62.
    for (const float left : {-48.0f, band.Width - 62})
        _ribbonEnds.push_back(AddPlate(ribbon, {left, 26, 110, band.Height - 16}, {}));
    _ribbon = AddPlate(ribbon, {0, 0, band.Width, band.Height}, {});
    LblFameLevel = AddText(_ribbon->Host(), {40, 0, band.Width - 80, band.Height - 6}, "", Letters::Huge);
    LblFameLevel->SetSize(104);
    ComeIn(ribbon, Way::Drops, 0.8f);
    BtnClose = AddPlayButton(sheet, {230, 1640, 620, 170}, Green, "GO ON");
    BtnClose->Caption->SetSize(92);
    ComeIn(BtnClose->Host(), Way::PopsUp, 1.2f);
    root.Add<TapShowsAll>();
    // Comes last, since it touches the rays, the glow, the ribbon, its ends and the label. Until
    // then the ribbon's plates have an empty style.
    Dress(Blue);
}

/// The bowler's picture for the wall of fame, and a crown on it.
void NewFameLevelWindowView::LayOutPicture(SceneObject& sheet) {
    SceneObject& picture = AddArea(sheet, {170, 118, 740, 1152}, "Picture");
    SceneObject& frame = AddPlate(picture, {0, 212, 740, 940}, Raised(Gold, {72, 7, 16, 8, 50, 60}))->Host();
    // The frame's border is 32 wide on each side, which leaves 740 - 64 = 676 by 940 - 64 = 876.
    SceneObject& clip = AddRoundClip(frame, {32, 32, 676, 876}, 46);
    AddLayer(clip, "Ground").Add<Engine::Image>()->SetTint(Plum.Middle);
    SceneObject& bowler = AddPicture(clip, {0, 0, 676, 876}, "UI/Fame/bowler_glad")->Host();
    bowler.Add<Game::BowlerPortrait>([](Game::BowlerPortrait& portrait) {
        portrait.Top = 1.63f;
        portrait.Bottom = 0.83f;
        portrait.IsWaving = true;
    });
    // A child of the picture and not of the clip, so the crown can rise over the frame without
    // being cut off.
    AddPicture(picture, {190, 0, 360, 360}, "UI/Icons/crown");
    ComeIn(picture, Way::ShootsUp, 0.3f);
}

// May be called again at any time after LayOut. The alphas repeat those given there.
void NewFameLevelWindowView::Dress(const Tone& tone) {
    _rays->SetTint(tone.Middle.WithAlpha(0.75f));
    _glow->SetTint(tone.Middle.WithAlpha(0.85f));
    _ribbon->SetStyle(Ribbon(tone));
    for (const Handle<Engine::Plate>& end : _ribbonEnds) end->SetStyle(RibbonEnd(tone));
    LblFameLevel->SetOutline(9, tone.Outline, 3);
}

void NewFameLevelWindowController::OnWindowDidShow() {
    Listen(LocalView<NewFameLevelWindowView>().BtnClose->Command().OnClick(),
           Bind<&NewFameLevelWindowController::HandleBtnCloseClicked>(this));
}

void NewFameLevelWindowController::Setup(EntityRarity rarity, const Text& fameLevelName) {
    auto& view = LocalView<NewFameLevelWindowView>();
    // Any rarity but epic and rare keeps the blue of LayOut.
    view.Dress(rarity == EntityRarity::Epic ? Violet : rarity == EntityRarity::Rare ? Orange : Blue);
    view.LblFameLevel->SetText(UIUtils::GetUpperString(fameLevelName.OrEmpty()));
}

namespace {
const RegisterWindow<NewFameLevelWindowController, NewFameLevelWindowView> window;
}

}    // namespace UISystem
