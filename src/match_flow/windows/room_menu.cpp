#include "match_flow/windows/room_menu.h"

#include <algorithm>
#include <utility>

#include "foundation/sound/sound_behaviour.h"
#include "foundation/util/format.h"
#include "integrations/track.h"
#include "match_flow/windows/pin_layout_popup.h"
#include "match_flow/windows/prepare_match_window.h"
#include "match_flow/windows/room_view.h"
#include "model/configs/match/rooms_config.h"
#include "modules/practice_module.h"
#include "modules/tutorial_module.h"
#include "network/data/config_system.h"
#include "player/player_data.h"
#include "ui/framework/lists/cell_template.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/window.h"
#include "ui/store/store/prices.h"

using namespace Kit;
using Shared::Messages::ErrorType;

namespace UISystem {

void RoomMenuView::LayOut(SceneObject& root) {
    AddBackdrop(root, PersonalKind);
    SceneObject& view = AddLayer(root, "Rooms");
    view.Add<Touchable>();
    RoomScroll = view.Add<UIDynamicScrollView>([&](UIDynamicScrollView& list) {
        list.DragArea = view.Add<UIDragAreaView>(
            [](UIDragAreaView& area) { area.AllowedDragDirection = UIDragAreaView::DragDirection::Horizontal; });
        list.Viewport = list.Mask = Rectangle::On(view);
        list.Content = Rectangle::On(AddLayer(view, "Content"));
        list.ScrollVerticalDirection = UIScrollView::VerticalDirection::None;
        list.CellSnapping = true;
        list.CellPrefabs = {CellOf<RoomView>()};
    });
    BtnClose = AddCloseButton(AddSheet(root, Edge::Middle), {966, 226});
}

void RoomMenuView::Update() {
    const int page = RoomScroll->CurrentPageIndex(), before = std::exchange(_heardPage, page);
    if (before >= 0 && page >= 0 && page != before)
        Host().GetOrAdd<SoundBehaviour>()->Play(SoundTypes::RoomPageScroll, false);
}

RoomMenuController::RoomMenuController(const Ref<Client::Services>& services)
    : _services(services), _prepareMatch(Make<PrepareMatchController>(services)) {
    _isFullScreen = true;
}
RoomMenuController::~RoomMenuController() = default;

void RoomMenuController::OnWindowDidShow() {
    _rooms = Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::RoomsConfig>();
    Listen(Shown().BtnClose->Command().OnClick(), Bind<&RoomMenuController::Close>(this));
    const auto& tutorial = _services->Tutorial;
    Shown().BtnClose->Host().SetActive(!tutorial || !tutorial->IsStageActive(Tutorial::TutorialStage::Fifth));
    Shown().RoomScroll->Setup(this, this);
    Shown().RoomScroll->ResetScroll();
    Shown().RoomScroll->ScrollToIndex(FirstRoomToShow(), false);
}

void RoomMenuController::OnWindowWillHide() {
    _pinLayouts = nullptr;
    Shown().RoomScroll->Clear();
}

int RoomMenuController::GetCellsCount() { return static_cast<int>(_rooms->RoomsGame.OrEmpty().size()); }

void RoomMenuController::UpdateCellAtIndex(UIScrollViewCell& cell, int index) {
    RoomView& room = dynamic_cast<RoomView&>(cell);
    room.Setup(*_rooms->RoomsGame[index], *_services->Player,
               !_services->Practice || _services->Practice->IsAnyPracticeViewed());
    room.OnPlayClick.Attach(Bind<&RoomMenuController::HandlePlayClick>(this));
    room.OnPracticePlayClick.Attach(Bind<&RoomMenuController::HandlePracticeClick>(this));
    room.OnDebugPracticePlayClick.Attach(Bind<&RoomMenuController::ShowPinLayouts>(this));
    room.OnExplained.Attach(Bind<&RoomMenuController::HandleExplained>(this));
}

/// Where the player has just practised, or the dearest room that he can enter and pay.
int RoomMenuController::FirstRoomToShow() const {
    const auto& rooms = _rooms->RoomsGame.OrEmpty();
    const auto& unlocked = _services->Player->UnlockedRooms.Value();
    int found = 0;
    std::int32_t best = 0;
    for (int i = 0; i < std::ssize(rooms); ++i) {
        const ErrorType refusal = PlayerRules::WhyNotEnter(*rooms[i], unlocked, PurseOf(*_services->Player));
        if (refusal != ErrorType::Ok || rooms[i]->BuyInSilver <= best) continue;
        found = i;
        best = rooms[i]->BuyInSilver;
    }
    const auto& practice = _services->Practice;
    if (!practice || !practice->HasPracticeInfo) return found;
    for (int i = 0; i < std::ssize(rooms); ++i)
        if (rooms[i]->RoomId == practice->RoomId) found = i;
    practice->ClearPracticeInfo();
    return found;
}

Ref<UIButton> RoomMenuController::GetCurrentRoomPlayButton() const {
    if (!IsActive()) return nullptr;
    const auto cell = Shown().RoomScroll->GetCellForIndex(Shown().RoomScroll->CurrentPageIndex()).As<RoomView>();
    return cell ? cell->BtnPlay.Lock() : nullptr;
}

// ---- A match

void RoomMenuController::HandlePlayClick(std::int32_t roomId) {
    Track(*_services, "rooms_play", {{"room_id", roomId}});
    const auto room = _rooms->GetRoomData(roomId);
    const PlayerRules::Sum price{.Silver = static_cast<std::uint64_t>(std::max(room->BuyInSilver, 0))};
    const auto missing = PlayerRules::Missing(PurseOf(*_services->Player), price);
    if (missing.Silver > 0) return OnNotEnoughSilverToPlayRoom.Raise(missing.Silver);

    _prepareMatch->SelectedRoomId = roomId;
    _prepareMatch->OnMatchFound.Attach(Bind<&RoomMenuController::HandleMatchFound>(this));
    _prepareMatch->OnCancelMatch.Attach(Bind<&RoomMenuController::HandleCancelMatch>(this));
    WindowsPool::Instance().ShowWindow(_prepareMatch, WindowLayer::High);
}

void RoomMenuController::HandleMatchFound() { OnPlay.Raise(); }
void RoomMenuController::HandleCancelMatch() { WindowsPool::Instance().HideWindow(_prepareMatch); }

// ---- Practice

void RoomMenuController::HandlePracticeClick(std::int32_t roomId) {
    Track(*_services, "rooms_practice", {{"room_id", roomId}});
    if (_services->Practice) _services->Practice->SetAnyPracticeViewed(true);
    Shown().RoomScroll->ReloadData();
    ShowPinLayouts(roomId);
}

void RoomMenuController::ShowPinLayouts(std::int32_t roomId) {
    if (!_pinLayouts) {
        _pinLayouts = Make<SelectPinLayoutPopupController>(_services);
        _pinLayouts->OnPracticePlayClick.Attach(Bind<&RoomMenuController::HandlePracticeChosen>(this));
    }
    WindowsPool::Instance().ShowWindow(_pinLayouts, WindowLayer::High);
    _pinLayouts->Setup(roomId);
}

void RoomMenuController::HandleExplained(std::int32_t roomId, const char* subject) {
    Track(*_services, Format("rooms_{0}", subject), {{"room_id", roomId}});
}

void RoomMenuController::Close(UIButton&) { WindowsPool::Instance().HideWindow(this); }

namespace {
const RegisterWindow<RoomMenuController, RoomMenuView> window;
}

}    // namespace UISystem
