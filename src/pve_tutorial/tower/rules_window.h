#pragma once

#include "ui/framework/controls/button.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"

namespace UISystem {

class PVERulesWindowView : public BaseView {
public:
    ELEMENTS((BtnClose, UIButton), (BtnFullScreen, UIButton))
    void LayOut(SceneObject& root);
};

/// How sponsors, activities and towers work. A tap beside it closes it.
class PVERulesWindowController : public BaseController {
public:
    void OnWindowDidShow() override;

private:
    void Close(UIButton&);
};

}    // namespace UISystem
