#pragma once

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"

namespace UISystem {

class NewRoomPopupView : public BaseView {
public:
    ELEMENTS((LblMessage, Label), (ImgRoom, Image), (BtnClose, UIButton))
    void LayOut(SceneObject& root);
};

/// Announces a room that the last match has opened.
class NewRoomPopupController : public BaseController {
public:
    explicit NewRoomPopupController(std::int32_t roomId) : _roomId(roomId) {}

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    NewRoomPopupView& Shown() const { return LocalView<NewRoomPopupView>(); }
    void TurnToColour();
    void ShowCloseButton();
    void Close(UIButton&);

    const std::int32_t _roomId;
};

}    // namespace UISystem
