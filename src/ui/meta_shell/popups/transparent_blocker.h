#pragma once

#include "ui/framework/windows/base_controller.h"

namespace UISystem {

/// Lies unseen over everything and takes the taps while another window moves.
class TransparentBlockerWindowController : public BaseController {};

}    // namespace UISystem
