#pragma once

#include "core_loop/services.h"
#include "engine/core/object.h"

namespace Shared::Messages::Entities {
struct BaseEntity;
}

namespace UISystem {

class ChestOpenWindowController;

/// Opens the chest that the server has given; no window when it is none. The source is for the statistics.
Ref<ChestOpenWindowController> OpenGivenChest(const Ref<Client::Services>& services,
                                              const Ref<Shared::Messages::Entities::BaseEntity>& reward,
                                              const char* source);

}    // namespace UISystem
