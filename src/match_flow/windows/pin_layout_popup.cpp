#include "match_flow/windows/pin_layout_popup.h"

#include "foundation/config/project_configuration.h"
#include "integrations/ad_integration.h"
#include "integrations/track.h"
#include "match_rules/records/player_components.h"
#include "model/configs/match/pin_layouts.h"
#include "model/configs/match/rooms_config.h"
#include "model/economy/placements.h"
#include "model/economy/season_pass.h"
#include "network/data/config_system.h"
#include "player/player_data.h"
#include "progression/quests/quest_module.h"
#include "progression/quests/season_pass_popup.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/window.h"

using namespace Kit;

namespace UISystem {

void SelectPinLayoutPopupView::LayOut(SceneObject& root) {
    AddVeil(root);
    const Window window = AddWindow(root, {60, 480, 960, 960}, PersonalKind, "CHOOSE PINS LAYOUT");
    SceneObject& panel = window.Panel->Host();
    BtnClose = window.BtnClose;
    TabHolder = SelectPinLayoutTabHolder::Add(panel, {36, 110, 888, 320});
    LblMessage = AddText(panel, {36, 450, 888, 130}, "", Letters::Text, Plum);
    constexpr Box mark{690, 560, 110, 110};
    ImgHighlight = &AddGlow(panel, {130, 500, 700, 350}, Gold.Middle, 0.9f)->Host();
    BtnPlay = AddButton(panel, {230, 610, 500, 130}, Green, "PLAY");
    ImgAds = &AddPicture(panel, mark, "UI/Ads/PTN_ad")->Host();
    ImgPremium = &AddPicture(panel, mark, "UI/Icons/crown")->Host();
    BtnPremiumSeasonPass = AddButton(panel, {230, 790, 500, 120}, Gold, "GO PREMIUM");
    BtnDebugPlay = AddButton(panel, {780, 850, 140, 64}, Grey, "TEST");
}

// ---- The decision

SelectPinLayoutPopupController::SelectPinLayoutPopupController(const Ref<Client::Services>& services)
    : _services(services) {}
SelectPinLayoutPopupController::~SelectPinLayoutPopupController() = default;

void SelectPinLayoutPopupController::OnWindowDidShow() {
    SelectPinLayoutPopupView& view = Shown();
    Listen(view.BtnPlay->Command().OnClick(), Bind<&SelectPinLayoutPopupController::Play>(this));
    Listen(view.BtnClose->Command().OnClick(), Bind<&SelectPinLayoutPopupController::Close>(this));
    Listen(view.BtnDebugPlay->Command().OnClick(), Bind<&SelectPinLayoutPopupController::PlayForTesting>(this));
    view.BtnDebugPlay->Host().SetActive(ProjectConfiguration::Instance().UserDebugUIEnable);
    Listen(view.BtnPremiumSeasonPass->Command().OnClick(), Bind<&SelectPinLayoutPopupController::ShowSeasonPass>(this));
    Listen(_services->Player->AdPlacements, Bind<&SelectPinLayoutPopupController::OnPlacements>(this));
    if (_services->Quests)
        Listen(_services->Quests->OnSeasonPassUpdated, Bind<&SelectPinLayoutPopupController::SwitchForAds>(this));
    if (!_services->Ads) return;
    Listen(_services->Ads->AdForPlacementLoaded, Bind<&SelectPinLayoutPopupController::OnAdLoaded>(this));
    Listen(_services->Ads->AdRewardForPlacementReceived, Bind<&SelectPinLayoutPopupController::OnAdReward>(this));
}

void SelectPinLayoutPopupController::Setup(std::int32_t roomId) {
    _selectedRoomId = roomId;
    using namespace Shared::Messages::Configs;
    const auto room = Client::ConfigLocator::GetTypedConfig<RoomsConfig>()->GetRoomDataOfFirst(roomId);
    Shown().TabHolder->SetupPatterns(room->PinLayouts, Client::ConfigLocator::GetTypedConfig<PinLayoutConfig>());
    SwitchForAds();
}

bool SelectPinLayoutPopupController::HasPremium() const {
    const auto season = _services->Quests ? _services->Quests->CurrentSeason() : nullptr;
    return season && season->PaidRewardLineUnlocked;
}

bool SelectPinLayoutPopupController::HasAdvertisement() const { return CanWatchAd(*_services, PlacementId::Practice); }

void SelectPinLayoutPopupController::SwitchForAds() {
    const bool hasPremium = HasPremium(), isOffered = !hasPremium && HasAdvertisement();
    SelectPinLayoutPopupView& view = Shown();
    view.LblMessage->SetText(hasPremium  ? "Enjoy Practice with your\nactive Premium Pass"
                             : isOffered ? "Watch an ad\nto use Practice"
                                         : "Oops, you don’t have any ads\nto watch. Practice is unavailable.");
    view.ImgAds->SetActive(isOffered);
    view.ImgPremium->SetActive(hasPremium);
    view.ImgHighlight->SetActive(hasPremium);
    view.BtnPlay->SetEnable(hasPremium || isOffered);
    view.BtnPremiumSeasonPass->Host().SetActive(!hasPremium);
}

void SelectPinLayoutPopupController::Play(UIButton&) {
    const Text layout = Shown().TabHolder->SelectedPinLayoutId;
    Track(*_services, "practice_practice", {{"room_id", _selectedRoomId}, {"match_pins_layouts", layout}});
    if (HasPremium()) return OnPracticePlayClick.Raise(_selectedRoomId, layout);
    if (_services->Ads) _services->Ads->TryShowRewardedVideo(PlacementId::Practice);
}

void SelectPinLayoutPopupController::PlayForTesting(UIButton&) {
    OnPracticePlayClick.Raise(_selectedRoomId, Text(Shown().TabHolder->SelectedPinLayoutId));
}

void SelectPinLayoutPopupController::OnAdReward(PlacementId placement,
                                                const Ref<Shared::Messages::Entities::BaseEntity>&) {
    if (placement == PlacementId::Practice)
        OnPracticePlayClick.Raise(_selectedRoomId, Text(Shown().TabHolder->SelectedPinLayoutId));
}

void SelectPinLayoutPopupController::ShowSeasonPass(UIButton&) {
    Track(*_services, "practice_gopremium", {{"room_id", _selectedRoomId}});
    WindowsPool::Instance().ShowWindow(Make<SeasonPassBuyPopupController>(_services), WindowLayer::High);
}

void SelectPinLayoutPopupController::Close(UIButton&) { WindowsPool::Instance().HideWindow(this); }

namespace {
const RegisterWindow<SelectPinLayoutPopupController, SelectPinLayoutPopupView> window{Leaves::AtOnce};
}

}    // namespace UISystem
