#pragma once

#include "engine/ui/rectangle.h"

/// A hand that keeps pointing at a place of an interface element.
class PressHandFollowHelper : public Component {
public:
    Vector2 TrackedPivot{0.5f, 0.5f};    // the place, in shares of the element's size

    void SetFollowerTransform(const Ref<Rectangle>& followed) { _followedTransform = followed; }

    void AfterUpdate() override;

private:
    Handle<Rectangle> _followedTransform;
};
