#pragma once

#include "core_loop/services.h"
#include "engine/core/object.h"

namespace Shared::Messages::Entities {
struct BaseEntity;
}

namespace UISystem {

/// Opens the chest that the server has given, if it is one. The source is for the statistics.
void OpenGivenChest(const Ref<Client::Services>& services, const Ref<Shared::Messages::Entities::BaseEntity>& reward,
                    const char* source);

}    // namespace UISystem
