#pragma once

#include "engine/core/callback.h"
#include "engine/core/text.h"
#include "engine/platform/system.h"
#include "ui/framework/controls/button.h"

namespace UISystem {

/// For a button that leads to a page of the game elsewhere.
inline auto OpensPage(Object* window, const Text& address) {
    return Bind(window, [address = address.OrEmpty()](UIButton&) { Engine::OpenAddress(address); });
}

/// Shows the address itself: nothing on the device has opened it.
void ShowUnopenedAddress(const std::string& address);

}    // namespace UISystem
