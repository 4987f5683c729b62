#pragma once

#include "engine/core/callback.h"
#include "engine/scene/component.h"
#include "engine/ui/image.h"

/// Freezes what was seen last over everything, while windows close and scenes change behind it. Sits on one object of
/// the first scene and outlasts scene changes.
class TransferUi : public Component {
public:
    Handle<Image> TransferImg;    // fills the screen; made when the scene sets none

    /// Covers the screen at once, and calls back at the end of this frame, the latest caller only.
    void Show(const Callback<>& callback = {});
    void Hide();
    bool IsShown() const;

    void OnCreated() override;

private:
    void Cover(const Ref<Sprite>& picture);
    Routine StayAfterFrame(Ref<Sprite> picture);

    Callback<> _onShowCallback;
};
