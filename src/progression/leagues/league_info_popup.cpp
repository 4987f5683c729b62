/*
 * Builds and runs a window over the league table with three looks: the usual one, a row that
 * climbs after a match, and a golden one for a season's end and a promotion. OnWindowDidShow wires
 * the buttons and sets up the LeagueBody, and the Run and Show methods then change the open
 * window. What needs the panel at full size goes through WhenOpen, which holds one callback until
 * the opening tween has completed. OnWindowWillHide drops that callback and brings the usual look
 * back.
 */
#include "progression/leagues/league_info_popup.h"

#include "match_rules/records/player_components.h"
#include "player/player_data.h"
#include "progression/leagues/league_module.h"
#include "protocol/messages/match_completed.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/bare_button.h"
#include "ui/kit/pieces.h"
#include "ui/kit/window.h"

using namespace Kit;
using Shared::Messages::LeagueChanges;

namespace UISystem {

// Places count from 1 at the top, so a rise is a smaller number: from 7 to 4 gives the changes,
// while 4 to 4 or 4 to 7 gives null. Null also comes back without a won match, or when it carries
// no changes.
Ref<LeagueChanges> RiseInLastMatch(const Client::PlayerData& player) {
    const auto won = player.WonMatch();
    const auto changes = won ? won->LeagueChanges : nullptr;
    return changes && changes->CurrentChartPosition < changes->LastChartPosition ? changes : nullptr;
}

void LeagueInfoPopupView::LayOut(SceneObject& root) {
    BtnFullScreen = AddBareButton(AddVeil(root)->Host());
    // Behind the words below the panel: a match's result has its own there.
    AddDusk(AddSheet(root, Edge::Middle), 1600, 80, Night.Foot.WithAlpha(0.92f));

    const Ref<Engine::Image> golden = AddLayer(root, "PromotionBack").Add<Engine::Image>();
    Engine::Gradient evening;
    evening.Colors = {{0, Color::FromHex(0x1a0a42)}, {0.4f, Color::FromHex(0x5a2b12)}, {1, Color::FromHex(0x35136e)}};
    golden->SetColors(evening);
    // As a hit target this layer catches the taps meant for the full-screen button on the veil
    // below it.
    golden->SetHitTarget(true);
    ImgPromotionBack = golden;
    golden->Host().SetActive(false);
    AddRays(AddSheet(golden->Host(), Edge::Middle), {-260, 160, 1600, 1600}, Gold.Middle, 0.35f);

    SceneObject& sheet = AddSheet(root, Edge::Middle);
    AddGlow(sheet, {-160, 160, 1400, 1400}, Teal.Middle, 0.35f);
    const Ref<Engine::Plate> panel = AddPanel(sheet, {60, 216, 960, 1440}, Forest);
    LeagueBody = UISystem::LeagueBody::Add(
        panel->Host(), {.Head = {0, 0, 960, 236}, .ListTop = 241, .ListBottom = 5, .ListSides = 5, .IsInPanel = true});
    // The animator sits on the panel, so the panel alone grows from 0.8 to its full size, and the
    // closing buttons on the sheet stay as they are.
    LeagueBodyAnimator = panel->Host().Add<UIWindowAnimator>([](UIWindowAnimator& animator) {
        animator.Speed = UIWindowAnimator::AnimationSpeed::Fast;
        animator.OpenAnimationCurve = Engine::Ease::OutBack;
        animator.InitialScale = {0.8f, 0.8f, 0.8f};
    });
    // The panel ends at 216 + 1440 = 1656, so this area starts 34 below it.
    SceneObject& close = AddArea(sheet, {240, 1690, 600, 120}, "Close");
    close.Add<Touchable>();
    BtnClose = AddBareButton(close);
    LblClose = AddText(close, {0, 20, 600, 80}, "TAP TO CLOSE", Letters::Head);
    LblClose->SetSize(48);
    BtnPromotionClose = AddPlayButton(sheet, {290, 1690, 500, 150}, Green, "GO ON");
    BtnPromotionClose->Caption->SetSize(80);
    // Hidden at first; ShowPreviousLeagueLayout shows it where the tap-to-close text was.
    BtnPromotionClose->Host().SetActive(false);

    ObjBlocker = &AddLayer(root, "Blocker");
    ObjBlocker->Add<Touchable>();
    ObjBlocker->SetActive(false);
}

void LeagueInfoPopupController::OnWindowDidShow() {
    // The same reset as on hiding, so the look does not depend on how the window was left.
    ShowUsualLook();
    Listen(Shown().BtnClose->Command().OnClick(), Bind<&LeagueInfoPopupController::Close>(this));
    Listen(Shown().BtnFullScreen->Command().OnClick(), Bind<&LeagueInfoPopupController::Close>(this));
    Listen(Shown().BtnPromotionClose->Command().OnClick(), Bind<&LeagueInfoPopupController::Close>(this));
    Listen(Shown().LeagueBodyAnimator->OnOpenTweenerCompleted, Bind<&LeagueInfoPopupController::HandleOpen>(this));
    Shown().LeagueBody->Setup(_services, "face");
    Shown().LeagueBody->SwitchToPlayerLayout();
}

void LeagueInfoPopupController::OnWindowWillHide() {
    // A window closed while it still opens must not play the waiting animation later.
    _whenOpen = {};
    ShowUsualLook();
    Shown().LeagueBody->Clear();
}

void LeagueInfoPopupController::ShowUsualLook() {
    LeagueInfoPopupView& view = Shown();
    view.ImgPromotionBack->Host().SetActive(false);
    // PlayPromotion turns this off, so it has to be set back for the next time.
    view.ImgPromotionBack->SetHitTarget(true);
    view.ObjBlocker->SetActive(false);
    view.BtnPromotionClose->Host().SetActive(false);
    view.BtnClose->Host().SetActive(true);
}

void LeagueInfoPopupController::Close(UIButton&) { WindowsPool::Instance().HideWindow(this); }

// Runs the callback at once if the panel has its full size. Otherwise it is kept, and there is
// room for one: a second call during the opening replaces the first.
void LeagueInfoPopupController::WhenOpen(const Callback<>& next) {
    if (Shown().LeagueBodyAnimator->IsTweenerCompleted()) return next();
    _whenOpen = next;
}
// The callback is taken out before it is called, so it runs once and may itself set a new one.
void LeagueInfoPopupController::HandleOpen() { std::exchange(_whenOpen, {})(); }

// ---- After a match ----

void LeagueInfoPopupController::RunPlayerProgress(const Ref<Shared::Messages::LeagueChanges>& changes) {
    // Kept in a field because PlayProgress takes no arguments and may run only after the opening.
    _changes = changes;
    const bool isOpen = Shown().LeagueBodyAnimator->IsTweenerCompleted();
    // While the panel still grows, the row already goes to its old place, so that it is not first
    // seen at the new one. Rows count from 0: a rise from 7 to 4 calls MovePlayerCell(3, 6). This
    // is done only when no answer is awaited, as the table has no rows until then.
    if (!isOpen && _services->Leagues->CurrentLeagueRatingUpdated().Get())
        Shown().LeagueBody->MovePlayerCell(changes->CurrentChartPosition - 1, changes->LastChartPosition - 1);
    WhenOpen(Bind<&LeagueInfoPopupController::PlayProgress>(this));
}

void LeagueInfoPopupController::PlayProgress() {
    if (_services->Leagues->CurrentLeagueRatingUpdated().Get()) Shown().LeagueBody->ResetMovedCell();
    // The exchange empties _changes, so one rise is played once.
    Shown().LeagueBody->RunPlayerProgress(std::exchange(_changes, nullptr), Shown().ObjBlocker.Get());
}

// ---- At the end of a season ----

void LeagueInfoPopupController::ShowPreviousLeagueLayout() {
    const auto leagues = _services->Player->Leagues.Get();
    // Without a previous league the window simply keeps the look it has.
    if (!leagues || !leagues->PreviousLeagueInfo) return;
    LeagueInfoPopupView& view = Shown();
    view.BtnClose->Host().SetActive(false);
    view.ImgPromotionBack->Host().SetActive(true);
    view.BtnPromotionClose->Host().SetActive(true);
    view.LeagueBody->ToPreviousLeague();
    view.LeagueBody->SwitchToPlayerLayout();
}

void LeagueInfoPopupController::ShowLeaguePromotion() {
    LeagueInfoPopupView& view = Shown();
    view.ImgPromotionBack->Host().SetActive(true);
    // With this button hidden and the golden layer catching taps, neither tap-to-close way works
    // until PlayPromotion brings both back.
    view.BtnClose->Host().SetActive(false);
    view.LeagueBody->ToCurrentLeague();
    view.LeagueBody->SwitchToLeagueLayout();
    // The preparation is done at once, while the panel may still be growing; the run itself waits
    // for the full size.
    view.LeagueBody->PrepareForLeaguePromotion(view.ObjBlocker.Get());
    WhenOpen(Bind<&LeagueInfoPopupController::PlayPromotion>(this));
}

void LeagueInfoPopupController::PlayPromotion() {
    Shown().LeagueBody->RunLeaguePromotion();
    Shown().BtnClose->Host().SetActive(true);
    Shown().ImgPromotionBack->SetHitTarget(false);    // a tap beside the list closes again
}

namespace {
const RegisterWindow<LeagueInfoPopupController, LeagueInfoPopupView> window;
}

}    // namespace UISystem
