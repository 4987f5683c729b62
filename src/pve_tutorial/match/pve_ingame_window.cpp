/*
 * Builds the screen over a tower match and leads it through the match. LayOut fills the view with
 * handles to its parts, and the controller reaches them through Shown(). Showing the window
 * creates the way-out dialog and hiding it closes the dialog again; between the two, StartGame and
 * EndGame switch the monitors in opposite directions. A confirmed leave only raises OnMatchLeave,
 * so the listener decides what follows.
 */
#include "pve_tutorial/match/pve_ingame_window.h"

#include "gameplay/ball/ball_select_content.h"
#include "gameplay/ball/ball_select_menu.h"
#include "gameplay/slingshot/slingshot_content.h"
#include "match_flow/hud/lifts.h"
#include "match_flow/hud/speed_streaks.h"
#include "match_flow/windows/way_out.h"
#include "ui/framework/windows/window_registry.h"

using namespace Kit;

namespace UISystem {

void PVEInGameView::LayOut(SceneObject& root) {
    constexpr Color dusk = Color::FromHex(0x140b2b);
    AddTint(root, {{0, dusk.WithAlpha(0.75f)}, {0.16f, dusk.WithAlpha(0)}, {1, dusk.WithAlpha(0)}});
    Streaks = AddLayer(root, "Streaks").Add<Game::SpeedStreaks>();
    // This layer is created ahead of the slingshot and the ball menu to keep its place among the
    // children of root, though ExtraEffects uses it only at the end.
    SceneObject& light = AddLayer(root, "Light");
    Slingshot = Game::SlingshotContent::BuildOnScreen(root);
    BallSelect = BuildBallSelectMenu(root);
    BallSelect->SwitchState(false);

    SceneObject& sheet = AddSheet(root, Edge::Top);
    Monitors = sheet.Add<Game::Lifts>([](Game::Lifts& lifts) {
        lifts.Height = 300;
        lifts.FadesAbove = true;
    });
    PlayerMonitor = PVE::PVEPlayerMonitorScreen::Add(sheet);
    PinMonitor = PVE::PVEPinMonitorScreen::Add(sheet, {396, 36, 524, 226});
    BtnSettings = AddSignButton(sheet, {948, 40, 96, 92}, Blue, "UI/Icons/gear");
    ExtraEffects = Game::ExtraEffectFXHolder::Add(light, root);
    GameResultFX = Game::GameResultFXHolder::Add(root);
    Sound = root.Add<SoundBehaviour>();
}

PVEInGameController::PVEInGameController(const Ref<Client::Services>& services) : _services(services) {}
PVEInGameController::~PVEInGameController() = default;

void PVEInGameController::OnWindowDidShow() {
    Shown().Monitors->PutUp();
    Listen(Shown().BtnSettings->Command().OnClick(), Bind<&PVEInGameController::ShowSettings>(this));
    _wayOut = Make<WayOut>(_services->Without(&Client::Services::Network), "Are you sure you want\nto leave a match?");
    Listen(_wayOut->OnLeave, Bind<&PVEInGameController::Leave>(this));
}

// The member is emptied before Close runs. OnWindowDidShow must have come first, because the
// pointer is used unchecked.
void PVEInGameController::OnWindowWillHide() { std::exchange(_wayOut, nullptr)->Close(); }

void PVEInGameController::StartGame() {
    Shown().Monitors->SwitchTo(false);
    Shown().Sound->Play(SoundTypes::IngameWelcome, false);
}

// _wayOut stays set after Close, since ShowSettings and OnWindowWillHide still use it.
void PVEInGameController::EndGame() {
    _wayOut->Close();    // nobody can leave any more
    Shown().Slingshot->SwitchState(false);
    Shown().BallSelect->SwitchState(false);
    Shown().Monitors->SwitchTo(true);
}

void PVEInGameController::ShowSettings(UIButton&) { _wayOut->ShowSettings(); }

namespace {
const RegisterWindow<PVEInGameController, PVEInGameView> window{Leaves::AtOnce};
}

}    // namespace UISystem
