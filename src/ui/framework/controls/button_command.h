#pragma once

#include "engine/core/event.h"

namespace UISystem {

class UIButton;

/// Through this the game listens to a button. Attach never adds a handler twice.
class UIButtonCommand final : public Object {
public:
    Event<UIButton&>& OnClick() { return _onClick; }
    Event<UIButton&>& OnSelect() { return _onSelect; }        // the finger went down on it
    Event<UIButton&>& OnDeselect() { return _onDeselect; }    // and up again
    void RemoveAllClickedListeners() { _onClick.Clear(); }

    // Called by the button.
    void HandleClick(UIButton& button) { _onClick.Raise(button); }
    void HandleSelect(UIButton& button) { _onSelect.Raise(button); }
    void HandleDeselect(UIButton& button) { _onDeselect.Raise(button); }

private:
    Event<UIButton&> _onClick, _onSelect, _onDeselect;
};

/// One callback for a switch and one that takes the last switch back.
class UIToggleCommand : public Object {
public:
    Callback<bool> Toggled;
    Callback<> Undo;

    virtual void OnToggled(bool isSelected) { Toggled(isSelected); }
    virtual void Cancel() { Undo(); }
};

}    // namespace UISystem

using UISystem::UIButtonCommand;
using UISystem::UIToggleCommand;
