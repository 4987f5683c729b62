#include "ui/meta_shell/popups/reconnect_window.h"

#include "ui/framework/generated/view_builder.h"

namespace UISystem {

void ReconnectWindowView::Arrange(Fields& fields) {
    fields["LblTitle"].Says("Reconnecting");
    fields["LblMessage"].Says("The server does not answer. One moment, we keep trying.");
}

namespace {
const RegisterWindow<ReconnectWindowController, ReconnectWindowView> window{WindowLook::Popup};
}

}    // namespace UISystem
