#pragma once

#include <string_view>

namespace UIUtils {

/// Opens a mail to the support desk that says who writes and from what device.
void CallSupport(std::string_view playerID);

}    // namespace UIUtils
