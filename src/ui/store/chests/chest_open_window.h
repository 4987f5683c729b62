#pragma once

#include "core_loop/services.h"
#include "model/entities/consumables.h"
#include "services/analytic_data.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

/// Hands over what the server has granted: a chest drops, opens and deals its cards, one a tap; a reward without a
/// chest is dealt at once. Made for one opening.
class ChestOpenWindowController : public BaseController {
public:
    using ChestItem = Shared::Messages::Entities::ChestItem;

    ChestOpenWindowController(const Ref<Client::Services>& services, const Ref<ChestItem>& chestItem);

    // Set before it is shown.
    Ref<Tutorial::TutorialModule> TutorialModule;    // only for the first chest
    Client::AnalyticData AnalyticData;               // where the chest is from; empty: nothing is told
    Text SelectedSponsorId = "";                     // printed on the chests of towers
    bool IsTutorialQuest = false;

private:
    const Ref<Client::Services> _services;
    const Ref<ChestItem> _chestItem;
};

}    // namespace UISystem
