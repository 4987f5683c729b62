#include "ui/framework/lists/scroll_view_cell.h"

namespace UISystem {

void UIScrollViewCell::SetVisible(bool isVisible) {
    if (isVisible == _isVisible) return;
    _isVisible = isVisible;
    _onVisibilityChanged.Raise(*this);
}

void UIScrollViewCell::OnDeactivated() {
    SetVisible(false);
    HideView();
}

}    // namespace UISystem
