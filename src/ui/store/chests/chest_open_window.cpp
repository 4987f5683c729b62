#include "ui/store/chests/chest_open_window.h"

namespace UISystem {

ChestOpenWindowController::ChestOpenWindowController(const Ref<Client::Services>& services,
                                                     const Ref<ChestItem>& chestItem)
    : _services(services), _chestItem(chestItem) {}

}    // namespace UISystem
