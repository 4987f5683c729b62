/*
 * Builds a menu page with the league table and a lock over it, and decides which of the two is
 * seen. Refresh does that whenever the leagues change, the page becomes active or an unlocked page
 * gains the focus. It also sets up the LeagueBody when that is first needed, rather than when the
 * window is shown; hiding the window clears it. Losing the focus sets _isNextLookNew, which makes
 * the next look begin with the player layout.
 */
#include "progression/leagues/league_page.h"

#include "match_rules/records/player_components.h"
#include "player/player_data.h"
#include "progression/leagues/league_module.h"
#include "progression/quests/quest_module.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/kit/movement.h"
#include "ui/kit/pieces.h"
#include "ui/kit/window.h"
#include "ui/meta_shell/frame/page_body.h"

using namespace Kit;

namespace UISystem {

// ---- The view ----

void LeagueMenuView::LayOut(SceneObject& root) {
    SwipedPage = root.Add<UISwipedPage>();
    AddBackdrop(root, LeagueKind);
    LeagueBody = UISystem::LeagueBody::Add(
        AddPageBody(root), {.Head = {36, 238, 1008, 224}, .ListTop = 486, .ListBottom = NavigationHeight});
    // Added after the body, so that the lock lies over it.
    LayOutLock(root);
}

void LeagueMenuView::LayOutLock(SceneObject& root) {
    SceneObject& lock = AddLayer(root, "InitialLock");
    lock.Add<Touchable>();
    constexpr Color dusk = Forest.Outline;
    AddTint(lock, {{0, dusk.WithAlpha(0.75f)}, {0.45f, dusk.WithAlpha(0.4f)}, {1, dusk.WithAlpha(0.82f)}});
    SceneObject& sheet = AddSheet(lock, Edge::Middle);
    AddRays(sheet, {-260, -60, 1600, 1600}, Gold.Middle, 0.22f);
    AddGlow(sheet, {40, 240, 1000, 1000}, Gold.Middle, 0.6f);
    // The boxes mirror each other on the 1080 wide sheet: the outer ones keep 60 from its edges
    // (1080 - 800 - 220), the inner ones 250 (1080 - 574 - 256).
    const Box shields[] = {{60, 640, 220, 220}, {250, 400, 256, 256}, {574, 400, 256, 256}, {800, 640, 220, 220}};
    for (int i = 0; i < 4; ++i) AddPicture(sheet, shields[i], "Leagues/league_" + std::to_string(i + 1));
    // Starts at 1070, a little above the foot of the lock picture at 640 + 460 = 1100. The hops
    // belong to the picture alone, so the shadow stays on the ground.
    AddFloorShadow(sheet, {310, 1070, 460, 80});
    AddPicture(sheet, {310, 640, 460, 460}, "UI/Icons/lock")->Host().Add<Hops>();
    AddText(sheet, {0, 1180, 1080, 70}, "UNLOCKS IN", Letters::Head, Forest)->SetSize(54);
    AddText(sheet, {0, 1250, 1080, 170}, "TOUR 2", Letters::Huge, Forest)->SetSize(150);
    ObjInitialLock = &lock;
    lock.SetActive(false);
}

// ---- The controller ----

Ref<UISwipedPage> LeagueMenuController::SwipedPage() const { return Shown().SwipedPage.Lock(); }

// Leagues that are open are not enough: until the current league's info is there, the page has no
// table to show and stays locked.
bool LeagueMenuController::IsUnlocked() const {
    const auto leagues = _services->Player->Leagues.Get();
    return leagues && leagues->CurrentLeagueInfo && _services->Player->AreLeaguesOpen();
}

void LeagueMenuController::OnWindowDidShow() {
    Listen(Shown().LeagueBody->OnLeagueTimerEnded, Bind<&LeagueMenuController::HandleSeasonEnded>(this));
    Listen(_services->Player->Leagues, Bind<&LeagueMenuController::HandleLeagues>(this));
}

void LeagueMenuController::OnWindowWillHide() { Shown().LeagueBody->Clear(); }

/// The leagues may come, the page be unlocked or the player's place change at any time, also while he looks at all
/// leagues.
void LeagueMenuController::Refresh() {
    const bool isUnlocked = IsUnlocked();
    Shown().ObjInitialLock->SetActive(!isUnlocked);
    Shown().LeagueBody->Host().SetActive(isUnlocked);
    // Lock and body are switched on an inactive page too, so the right one is there when it comes
    // into sight. The work on the table waits until the page is active.
    if (!isUnlocked || !IsPageActive()) return;
    LeagueBody& body = *Shown().LeagueBody;
    if (!body.IsSetUp()) body.Setup(_services, "mm_leagues");
    // This may empty the table and ask for it anew, so it comes before the body is brought up to
    // date.
    _services->Leagues->FollowOwnProgress();
    body.ToCurrentLeague();
    // The exchange reads the flag and lowers it. The first refresh of a new look switches to the
    // player layout; later ones leave the layout the player has chosen. A locked or inactive page
    // returns before this and keeps the flag for later.
    std::exchange(_isNextLookNew, false) ? body.SwitchToPlayerLayout() : body.Refresh();
}

void LeagueMenuController::SetPageActive(bool isActive) {
    // Worked out before the base call, which may change the answer of IsPageActive. Refresh has to
    // come after that call, since it does nothing with the table of an inactive page.
    const bool becomesActive = isActive && !IsPageActive();
    MetaPageController::SetPageActive(isActive);
    if (becomesActive) Refresh();
}

void LeagueMenuController::OnPageFocus() {
    MetaPageController::OnPageFocus();
    // A look at the lock does not count as having opened the leagues.
    if (!IsUnlocked()) return;
    _services->Leagues->SetLeagueAppearance(Client::LeagueModule::LeagueAppearanceState::Opened);
    Refresh();
}

/// The answer brings all that has changed with the new season, the player's league too.
void LeagueMenuController::HandleSeasonEnded() {
    if (_services->Quests) _services->Quests->CheckSeasonPass();
}

namespace {
const RegisterWindow<LeagueMenuController, LeagueMenuView> window;
}

}    // namespace UISystem
