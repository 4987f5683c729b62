/*
 * Shows the popup that celebrates a new league, with its shield, glow and title. SetLeagueIcon
 * must be called before the window is shown, because it only stores the pictures and the title;
 * OnWindowDidShow puts them into the view. The close button stays hidden for a while, and pressing
 * it hides the window, which lets whoever follows the window's closing go on.
 */
#include "progression/leagues/new_league_popup.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/scene/catalogue.h"
#include "engine/scene/time.h"
#include "foundation/scheduling/director.h"
#include "foundation/util/ui_utils.h"
#include "gameplay/looks/visual_configs.h"
#include "model/configs/sheets/visual_tables.h"
#include "network/data/entity_templates_holder.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/movement.h"
#include "ui/kit/pieces.h"
#include "ui/kit/sparks.h"
#include "ui/kit/window.h"

using namespace Kit;

namespace UISystem {

namespace {

/// A band of light that runs up over the shield now and then.
class ShieldGloss : public Component {
public:
    // Below zero the share stays at 0 and the band is clear, so the first run comes a second after
    // activation.
    void OnActivated() override { _seconds = -1; }    // while it shoots up
    void Update() override {
        constexpr float Every = 2.4f, Length = 0.7f, Width = 0.16f;
        _seconds += Time::FrameSeconds();
        // Subtracting keeps the remainder, so the rhythm does not drift with the frame rate. Of
        // each 2.4 s the band runs for 0.7 and is clear for the rest.
        if (_seconds > Every) _seconds -= Every;
        // The middle goes from 0.16 to 0.84, which keeps the band's edges within 0 and 1. At 0.35
        // s the share is 0.5, the middle 0.5 and the alpha at its peak of 0.7; the sine fades it
        // out at both ends.
        const float share = std::clamp(_seconds / Length, 0.0f, 1.0f), middle = Width + share * (1 - 2 * Width);
        const Color clear = Color::White().WithAlpha(0);
        Engine::Gradient band;
        band.Colors = {{middle - Width, clear},
                       {middle, clear.WithAlpha(0.7f * std::sin(share * std::numbers::pi_v<float>))},
                       {middle + Width, clear}};
        Host().Find<Engine::Image>()->SetColors(band);
    }

private:
    float _seconds = 0;
};

/// None of none.
Ref<Sprite> Whole(const Ref<Picture>& picture) {
    if (!picture) return nullptr;
    return Make<Sprite>(picture, Rect{{0, 0}, {float(picture->Width), float(picture->Height)}});
}

}    // namespace

void NewLeaguePopupView::LayOut(SceneObject& root) {
    AddVeil(root);
    AddPrizeBackdrop(root);
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    AddRays(sheet, {-320, -140, 1720, 1720}, Gold.Middle, 0.7f);
    AddGlow(sheet, {-110, -10, 1300, 1300}, Orange.Middle, 0.8f);
    AddGlow(sheet, {80, 260, 920, 920}, Gold.Middle, 0.95f);
    AddBurst(sheet, {540, 640}, 900, true, 0.6f);

    // This picture, the icon and the gloss have no source yet; OnWindowDidShow fills them in.
    ImgGlow = AddPicture(sheet, {-60, 40, 1200, 1200}, "");
    ImgGlow->SetTint(Cream.Middle.WithAlpha(0.7f));
    AddFloorShadow(sheet, {270, 985, 540, 90});
    SceneObject& shield = AddArea(sheet, {190, 290, 700, 700}, "Shield");
    ImgLeagueIcon = AddPicture(shield, {0, 0, 700, 700}, "");
    // Same box as the icon, so that the gloss mask lies exactly over the shield.
    ImgGloss = AddPicture(shield, {0, 0, 700, 700}, "");
    ImgGloss->Host().Add<ShieldGloss>();
    ComeIn(shield, Way::ShootsUp, 0.3f);

    LblLeagueTitle = AddText(sheet, {40, 1046, 1000, 370}, "", Letters::Huge);
    LblLeagueTitle->SetSize(172);
    ComeIn(LblLeagueTitle->Host(), Way::PopsUp, 0.7f);
    BtnClose = AddPlayButton(sheet, {230, 1640, 620, 170}, Green, "GO ON");
    BtnClose->Caption->SetSize(92);
    ComeIn(BtnClose->Host(), Way::PopsUp);
    root.Add<TapShowsAll>();
}

void NewLeaguePopupController::SetLeagueIcon(const Sheets::LeagueVisualConfigData& look) {
    const VIsualNewLeagueConfig& pictures = *Game::LocalConfigHolder::Default()->VisualNewLeagueConfig;
    SetLeagueIcon(look.name,
                  Engine::Catalogue::Load<Sprite>(Client::EntityTemplatesHolder::GetPathToLeagueIcon(look.icon)),
                  pictures.GetLeagueTexture(look.glow), pictures.GetLeagueTexture(look.glossmask));
}

void NewLeaguePopupController::SetLeagueIcon(const Text& leagueName, Ref<Sprite> leagueIcon, Ref<Picture> leagueGlow,
                                             Ref<Picture> leagueGlossMask) {
    constexpr std::string_view kind = " LEAGUE";
    // Upper case comes first, so the ending is found however the name is written. "Gold League"
    // becomes "GOLD" and then "GOLD" above "LEAGUE"; a plain "Gold" gives the same.
    std::string name = UIUtils::GetUpperString(leagueName.OrEmpty());
    if (name.ends_with(kind)) name.resize(name.size() - kind.size());    // which is said only once
    _title = name + "\nLEAGUE";
    _leagueIcon = std::move(leagueIcon);
    _leagueGlow = Whole(leagueGlow);
    _leagueGlossMask = Whole(leagueGlossMask);
}

void NewLeaguePopupController::OnWindowDidShow() {
    constexpr float CelebrationTime = 4.5f;
    auto& view = LocalView<NewLeaguePopupView>();
    view.ImgLeagueIcon->SetSource(_leagueIcon);
    for (const auto& [image, source] : {std::pair(view.ImgGlow, _leagueGlow), {view.ImgGloss, _leagueGlossMask}}) {
        image->SetSource(source);
        // A league may lack a glow or a gloss mask. Whole gives null then, and the image is
        // switched off instead of being drawn without a source.
        image->Host().SetActive(bool(source));
    }
    view.LblLeagueTitle->SetText(_title);
    view.BtnClose->Host().SetActive(false);
    Listen(view.BtnClose->Command().OnClick(), Bind<&NewLeaguePopupController::Close>(this));
    // The button appears after 4.5 s, when the celebration has had its time.
    Director::Instance().StateScheduler().Schedule(Bind<&NewLeaguePopupController::ShowClose>(this), CelebrationTime);
}

void NewLeaguePopupController::ShowClose() {
    // The window may have been closed before the scheduled call arrives.
    if (IsActive()) LocalView<NewLeaguePopupView>().BtnClose->Host().SetActive(true);
}
void NewLeaguePopupController::Close(UIButton&) { WindowsPool::Instance().HideWindow(this); }

namespace {
// Constructed during static initialisation, this ties the controller to the view class that
// LocalView asks for.
const RegisterWindow<NewLeaguePopupController, NewLeaguePopupView> window;
}

}    // namespace UISystem
