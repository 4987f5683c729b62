#include "pve_tutorial/tower/last_chance_window.h"

#include "foundation/util/ui_utils.h"
#include "integrations/track.h"
#include "model/progression/fame.h"
#include "network/data/config_system.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/movement.h"
#include "ui/kit/window.h"
#include "ui/store/store/buy_gold_popup.h"
#include "ui/store/store/prices.h"

using namespace Kit;

namespace UISystem {

void PVEPostgameLastChanceView::LayOut(SceneObject& root) {
    AddVeil(root)->SetTint(Night.Foot);
    AddHall(root, -408, 1540);
    AddTint(root, {{0, Plum.Foot.WithAlpha(0.9f)}, {0.35f, Plum.Middle.WithAlpha(0.6f)}, {1, Plum.Foot}});
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    AddGlow(sheet, {-60, 60, 1200, 1200}, Violet.Middle, 0.75f);
    ComeIn(AddPicture(sheet, {270, 236, 540, 1091}, "UI/Fame/bowler_sad")->Host(), Way::Follows, 0.1f);
    LblPlayerGold = AddPurse(sheet, {774, 40, 270, 76}, "UI/Icons/gold");
    BtnPlayerGold = AddPlus(sheet, {1010, 78});

    SceneObject& panel = AddPanel(sheet, {60, 1010, 960, 800}, Plum)->Host();
    ComeIn(panel, Way::Grows);
    LblTitle = AddText(panel, {40, 50, 880, 130}, "", Letters::Huge);
    LblTitle->SetSize(104);
    LblReason = AddText(panel, {40, 180, 880, 100}, "", Letters::Huge);
    LblReason->SetSize(84);
    LblReason->SetTint(WarmLetters);
    AddGlow(panel, {60, 260, 840, 380}, Gold.Middle, 0.5f);
    const Ref<FaceButton> restart = AddPlayButton(panel, {130, 348, 700, 196}, Gold, "");
    restart->SetPaying();
    BtnRestart = restart;
    AddText(restart->Face->Host(), {30, 30, 400, 130}, "RESTART", Letters::Huge, Gold)->SetSize(88);
    LblPrice = AddPrice(restart->Face->Host(), {430, 44, 250, 100}, "UI/Icons/gold", "", Gold);
    BtnGiveup = AddButton(panel, {300, 620, 360, 108}, Red, "GIVE UP");
}

PVEPostgameLastChanceController::PVEPostgameLastChanceController(const Ref<Client::Services>& services,
                                                                 std::string title,
                                                                 const Ref<PVE::PVEMatchModule>& rules)
    : _services(services), _titleMsg(std::move(title)), _pveMatchModule(rules) {}

void PVEPostgameLastChanceController::OnWindowDidShow() {
    PVEPostgameLastChanceView& view = Shown();
    Listen(view.BtnGiveup->Command().OnClick(), Bind<&PVEPostgameLastChanceController::HandleGiveUp>(this));
    Listen(view.BtnRestart->Command().OnClick(), Bind<&PVEPostgameLastChanceController::HandleRestart>(this));
    Listen(view.BtnPlayerGold->Command().OnClick(), Bind<&PVEPostgameLastChanceController::HandleGoldTapped>(this));
    const auto settings = Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::PVESettingsConfig>();
    _price = settings ? settings->SaveProgressCost : 0;
    view.LblPrice->SetText(std::to_string(_price));
    const std::size_t line = std::min(_titleMsg.find('\n'), _titleMsg.size());
    view.LblTitle->SetText(_titleMsg.substr(0, line));
    view.LblReason->SetText(line < _titleMsg.size() ? _titleMsg.substr(line + 1) : "");
    Listen(_services->Player->CurrenryGold, Bind<&PVEPostgameLastChanceController::HandleGold>(this));
}

/// A second tap would pay again, and who gives up now would pay for nothing.
void PVEPostgameLastChanceController::OnAwaitingChanged() {
    for (const auto& button : {Shown().BtnRestart, Shown().BtnGiveup}) button->SetEnable(!IsAwaiting());
}

void PVEPostgameLastChanceController::Track(const char* event) const {
    Client::Track(*_services, event,
                  {{"pve_level_id", _pveMatchModule->PVELevel->PVELevelId},
                   {"pve_frame_order", _pveMatchModule->CompletedFrames + 1}});
}

void PVEPostgameLastChanceController::HandleGold(std::uint64_t gold) {
    Shown().LblPlayerGold->SetText(UIUtils::CurrencyFormat(gold));
}

void PVEPostgameLastChanceController::HandleRestart(UIButton&) {
    Track("pve_lose_restart_tap");
    if (PlayerRules::Missing(PurseOf(*_services->Player), {.Gold = _price}).Gold > 0) return ShowGoldBuyPopup(_price);
    if (!_services->Network) return;
    Ask(*_services->Network, Make<Shared::Messages::Fame::PurchaseSaveProgressRequest>(),
        Bind<&PVEPostgameLastChanceController::HandleAnswer>(this));
}

void PVEPostgameLastChanceController::HandleAnswer(
    const Ref<Shared::Messages::Fame::PurchaseSaveProgressResponse>& answer) {
    if (answer->Error || !IsActive()) return;
    if (!answer->Saved) return ShowGoldBuyPopup(_price);
    Track("pve_lose_restart_success");
    if (OnRestart) OnRestart();
    WindowsPool::Instance().HideWindow(this);
}

void PVEPostgameLastChanceController::HandleGiveUp(UIButton&) {
    Track("pve_lose_giveup_tap");
    const Ref<PVEPostgameLastChanceController> kept = this;
    if (OnGiveUP) OnGiveUP();
    if (IsActive()) WindowsPool::Instance().HideWindow(this);
}

/// For the gold that is missing, or for all of it when none is.
void PVEPostgameLastChanceController::ShowGoldBuyPopup(std::uint64_t price) {
    const auto missing = PlayerRules::Missing(PurseOf(*_services->Player), {.Gold = price});
    const auto popup = Make<BuyGoldPopupController>(_services);
    popup->Setup(missing.Gold > 0 ? missing.Gold : price);
    WindowsPool::Instance().ShowWindow(popup, WindowLayer::Blocker);
}

namespace {
const RegisterWindow<PVEPostgameLastChanceController, PVEPostgameLastChanceView> window;
}

}    // namespace UISystem
