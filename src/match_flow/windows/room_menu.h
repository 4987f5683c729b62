#pragma once

#include "core_loop/services.h"
#include "engine/core/event.h"
#include "engine/core/text.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

class PrepareMatchController;
class SelectPinLayoutPopupController;
class UIButton;

/// The rooms side by side, each with its prize and its rules: here a match or a practice begins.
class RoomMenuController : public BaseController {
public:
    explicit RoomMenuController(const Ref<Client::Services>& services);
    ~RoomMenuController() override;

    Event<> OnPlay;                                     // an opponent was found
    Event<std::int32_t, const Text&> OnPlayPractice;    // room and pin layout
    Event<std::uint64_t> OnNotEnoughSilverToPlayRoom;   // so much is missing

    Ref<UIButton> GetCurrentRoomPlayButton() const;     // of the room in the middle, or none

private:
    const Ref<Client::Services> _services;
};

/// Announces a room that the last match has opened.
class NewRoomPopupController : public BaseController {
public:
    explicit NewRoomPopupController(std::int32_t roomId) : _roomId(roomId) {}

private:
    const std::int32_t _roomId;
};

}    // namespace UISystem
