#pragma once

#include "common/services.h"
#include "ui/framework/windows/base_controller.h"

namespace Shared::Messages::Entities {
struct BaseEntity;
}
namespace Shared::Messages::Placements::Configs {
enum class PlacementId : std::int32_t;
}

namespace UISystem {

class UIButton;

/// Offers a free spin for watching an advertisement, to whoever leaves the paid wheel.
class FreeSpinForAdPopupController : public BaseController {
public:
    using PlacementId = Shared::Messages::Placements::Configs::PlacementId;

    explicit FreeSpinForAdPopupController(const Ref<Client::Services>& services) : _services(services) {}

    Event<> OnCloseClicked, OnAdsWatched;

    void OnWindowDidShow() override;

private:
    void SetButtons(bool areEnabled);
    void HandleClose(UIButton&) { OnCloseClicked.Raise(); }
    void HandleWatch(UIButton&);
    void HandleReceived(PlacementId placement, const Ref<Shared::Messages::Entities::BaseEntity>&);
    void HandleFailed(PlacementId placement);
    void HandleHidden(PlacementId placement);

    const Ref<Client::Services> _services;
};

}    // namespace UISystem
