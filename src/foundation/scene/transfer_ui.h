#pragma once

#include "engine/core/callback.h"
#include "engine/scene/component.h"
#include "engine/ui/image.h"

/// Freezes the last picture over everything while scenes change behind it. Sits on one object of the
/// first scene and outlasts scene changes.
class TransferUi : public Component {
public:
    Handle<Image> TransferImg;    // fills the screen; made when the scene sets none

    /// Covers the screen at the end of this frame and then calls back, the latest caller only.
    void Show(const Callback<>& callback = {});
    void Hide();
    bool IsShown() const;

    void OnCreated() override;

private:
    Routine RecordFrame();

    Callback<> _onShowCallback;
};
