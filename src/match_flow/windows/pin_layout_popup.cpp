#include "match_flow/windows/pin_layout_popup.h"

#include <algorithm>

#include "core_loop/player/player_data.h"
#include "foundation/config/project_configuration.h"
#include "gameplay/pins/pin_layout_helper.h"
#include "integrations/ad_integration.h"
#include "integrations/track.h"
#include "match_rules/records/constants.h"
#include "match_rules/records/player_components.h"
#include "model/configs/match/rooms_config.h"
#include "model/economy/placements.h"
#include "model/economy/season_pass.h"
#include "network/data/config_system.h"
#include "progression/quests/quest_module.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/window.h"
#include "ui/store/store/season_pass_popup.h"

using namespace Kit;

namespace UISystem {

void SelectPinLayoutPopupView::LayOut(SceneObject& root) {
    AddVeil(root);
    const Window window = AddWindow(root, {60, 480, 960, 960}, PersonalKind, "CHOOSE PINS LAYOUT");
    SceneObject& panel = window.Panel->Host();
    BtnClose = window.BtnClose;
    _tabRoot = &AddArea(panel, {36, 110, 888, 320}, "Tabs");
    LblMessage = AddText(panel, {36, 450, 888, 130}, "", Letters::Text, Plum);
    constexpr Box mark{690, 560, 110, 110};
    ImgHighlight = &AddGlow(panel, {130, 500, 700, 350}, Gold.Middle, 0.9f)->Host();
    BtnPlay = AddButton(panel, {230, 610, 500, 130}, Green, "PLAY");
    ImgAds = &AddPicture(panel, mark, "UI/Ads/PTN_ad")->Host();
    ImgPremium = &AddPicture(panel, mark, "UI/Icons/crown")->Host();
    BtnPremiumSeasonPass = AddButton(panel, {230, 790, 500, 120}, Gold, "GO PREMIUM");
    BtnDebugPlay = AddButton(panel, {780, 850, 140, 64}, Grey, "TEST");
}

void SelectPinLayoutPopupView::SetupPatterns(const Shared::Messages::Configs::RoomGame& room) {
    constexpr float Gap = 24, Dot = 26;
    const auto old = _tabRoot->Children();
    for (const auto& tab : old) tab->DestroyNow();
    _tabs.clear();
    SelectedPinLayoutId = "";
    const auto& layouts = room.PinLayouts.OrEmpty();
    if (layouts.empty()) return;

    const auto config = Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::PinLayoutConfig>();
    const auto count = static_cast<float>(layouts.size());
    const float width = std::min((888 - Gap * (count - 1)) / count, 300.0f);
    float left = (888 - width * count - Gap * (count - 1)) / 2;
    for (const auto& layout : layouts) {
        const Ref<FaceButton> tab = AddShortcut(*_tabRoot, {left, 10, width, 280}, Blue);
        const Vector2 spread{width * 0.68f, width};    // the head pin lies in its middle
        SceneObject& area = AddArea(tab->Face->Host(), {width * 0.16f, 136 - width / 4, spread.X, spread.Y}, "Pins");
        std::vector<Ref<SceneObject>> dots;
        for (int i = 0; i < Shared::Messages::Constants::PIN_COUNT; ++i) {
            SceneObject& dot = AddPlate(area, {0, 0, Dot, Dot}, Flat(Dot / 2, Color::White(), Color::White()))->Host();
            Rectangle::On(dot)->SetAnchors({0.5f, 0.5f});
            Rectangle::On(dot)->SetSize({Dot, Dot});
            dots.push_back(&dot);
        }
        Client::PinLayoutHelper::SetupPinPositionsForPinLayout(spread, dots, layout->LayoutID, config);
        tab->Command().OnClick().Attach(Bind<&SelectPinLayoutPopupView::Choose>(this));
        _tabs.emplace_back(tab, layout->LayoutID);
        left += width + Gap;
    }
    Choose(*_tabs.front().first);
}

void SelectPinLayoutPopupView::Choose(UIButton& chosen) {
    for (const auto& [tab, layoutId] : _tabs) {
        const bool isChosen = tab.Get() == &chosen;
        tab->Dress(isChosen ? Gold : Blue, ShortcutRelief);
        if (isChosen) SelectedPinLayoutId = layoutId;
    }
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
    Shown().SetupPatterns(
        *Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::RoomsConfig>()->GetRoomDataOfFirst(roomId));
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
    const Text layout = Shown().SelectedPinLayoutId;
    Track(*_services, "practice_practice", {{"room_id", _selectedRoomId}, {"match_pins_layouts", layout}});
    if (HasPremium()) return OnPracticePlayClick.Raise(_selectedRoomId, layout);
    if (_services->Ads) _services->Ads->TryShowRewardedVideo(PlacementId::Practice);
}

void SelectPinLayoutPopupController::PlayForTesting(UIButton&) {
    OnPracticePlayClick.Raise(_selectedRoomId, Text(Shown().SelectedPinLayoutId));
}

void SelectPinLayoutPopupController::OnAdReward(PlacementId placement,
                                                const Ref<Shared::Messages::Entities::BaseEntity>&) {
    if (placement == PlacementId::Practice)
        OnPracticePlayClick.Raise(_selectedRoomId, Text(Shown().SelectedPinLayoutId));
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
