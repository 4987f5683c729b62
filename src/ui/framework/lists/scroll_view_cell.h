#pragma once

#include <optional>

#include "engine/core/event.h"
#include "ui/framework/windows/base_view.h"

namespace UISystem {

/// Base of every list cell. A cell is used for many rows: draw the row when the list fills the cell,
/// attach and clean up in ShowView and HideView. Both orders occur.
class UIScrollViewCell : public BaseView {
public:
    bool IsVisible() const { return _isVisible; }    // does it touch the list's window?
    void SetVisible(bool isVisible);
    Event<UIScrollViewCell&>& OnVisibilityChanged() { return _onVisibilityChanged; }

    /// In a paged list: how many pages it is away from the middle, 0 in the middle.
    virtual void UpdatePageProgress(float) {}

    /// The size that its template gave it, whatever lists have made of it since.
    Vector2 OwnSize() const;
    void Resize(Vector2 size);

    void OnActivated() override { ShowView(Host().SiblingIndex()); }
    void OnDeactivated() override;

private:
    bool _isVisible = false;
    std::optional<Vector2> _ownSize;    // once it has another one
    Event<UIScrollViewCell&> _onVisibilityChanged;
};

}    // namespace UISystem

using UISystem::UIScrollViewCell;
