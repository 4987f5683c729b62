#include "ui/meta_shell/popups/page_link.h"

#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/popups/info_popup.h"

namespace UISystem {

/// As one would type it: without the kind of address, and without a mail's text.
void ShowUnopenedAddress(const std::string& address) {
    std::string typed = address.substr(0, address.find('?'));
    for (const char* kind : {"https://", "http://", "mailto:"})
        if (typed.starts_with(kind)) typed.erase(0, std::string_view(kind).size());
    const auto popup = Make<InfoPopupController>();
    popup->Setup("Not opened", "No program here opens this address:\n" + typed);
    WindowsPool::Instance().ShowWindow(popup, WindowLayer::System);
}

}    // namespace UISystem
