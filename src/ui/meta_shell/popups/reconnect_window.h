#pragma once

#include "engine/ui/label.h"
#include "ui/framework/generated/fields.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/framework/windows/base_view.h"

namespace UISystem {

class ReconnectWindowView : public BaseView {
public:
    ELEMENTS((LblTitle, Engine::Label), (LblMessage, Engine::Label))
    void Arrange(Fields& fields);
};

/// Lies over everything while the connection is unstable.
class ReconnectWindowController : public BaseController {};

}    // namespace UISystem
