#include "match_flow/match_result_flow.h"
#include "match_flow/windows/match_loading_window.h"
#include "match_flow/windows/pin_layout_popup.h"
#include "match_flow/windows/prepare_match_window.h"
#include "match_flow/windows/room_menu.h"
#include "ui/framework/controls/button.h"

namespace UISystem {

void MatchLoadingController::UpdateLoadingProgress(float) {}

PrepareMatchController::PrepareMatchController(const Ref<Client::Services>& services) : _services(services) {}
PrepareMatchController::~PrepareMatchController() = default;

SelectPinLayoutPopupController::SelectPinLayoutPopupController(const Ref<Client::Services>& services)
    : _services(services) {}
SelectPinLayoutPopupController::~SelectPinLayoutPopupController() = default;
void SelectPinLayoutPopupController::Setup(std::int32_t roomId) { _selectedRoomId = roomId; }

RoomMenuController::RoomMenuController(const Ref<Client::Services>& services) : _services(services) {}
RoomMenuController::~RoomMenuController() = default;
Ref<UIButton> RoomMenuController::GetCurrentRoomPlayButton() const { return nullptr; }

}    // namespace UISystem
