#include "ui/framework/lists/scroll_view_cell.h"

namespace UISystem {

void UIScrollViewCell::SetVisible(bool isVisible) {
    if (isVisible == _isVisible) return;
    _isVisible = isVisible;
    _onVisibilityChanged.Raise(*this);
}

Vector2 UIScrollViewCell::OwnSize() const { return _ownSize.value_or(Rectangle::On(Host())->SizeDelta()); }

void UIScrollViewCell::Resize(Vector2 size) {
    _ownSize = OwnSize();
    Rectangle::On(Host())->SetSizeDelta(size);
}

void UIScrollViewCell::OnDeactivated() {
    SetVisible(false);
    HideView();
}

}    // namespace UISystem
