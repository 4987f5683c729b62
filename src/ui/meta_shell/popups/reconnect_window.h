#pragma once

#include "ui/framework/windows/base_controller.h"

namespace UISystem {

/// Lies over everything while the connection is unstable.
class ReconnectWindowController : public BaseController {};

}    // namespace UISystem
