#pragma once

#include "core_loop/services.h"
#include "engine/core/event.h"
#include "engine/core/text.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

/// Which pins to practise on. Practice costs an advertisement, but for owners of the season's premium pass.
class SelectPinLayoutPopupController : public BaseController {
public:
    explicit SelectPinLayoutPopupController(const Ref<Client::Services>& services);
    ~SelectPinLayoutPopupController() override;

    Event<std::int32_t, const Text&> OnPracticePlayClick;    // room and pin layout

    void Setup(std::int32_t roomId);    // once it is shown

private:
    const Ref<Client::Services> _services;
    std::int32_t _selectedRoomId = 0;
};

}    // namespace UISystem
