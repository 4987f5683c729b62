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

    Handle<SceneObject> NewRoomFX;    // a burst of stars
};

/// Announces a room that the last match has opened.
class NewRoomPopupController : public BaseController {
public:
    explicit NewRoomPopupController(std::int32_t roomId) : _roomId(roomId) {}

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    NewRoomPopupView& Shown() const { return LocalView<NewRoomPopupView>(); }
    void PlaySound();
    void Burst() { Shown().NewRoomFX->SetActive(true); }
    void TurnToColour() { Shown().ImgRoom->SetGrey(0); }
    void ShowCloseButton();
    void Close(UIButton&);

    const std::int32_t _roomId;
};

}    // namespace UISystem
