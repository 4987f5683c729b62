#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"

namespace UISystem {

/// Lets the rows of a list fade out where it goes on beyond its window, instead of cutting them off.
class FadingEnds : public Component {
public:
    Handle<Rectangle> Viewport, Content;
    Color Ground;    // behind the rows

    void OnCreated() override;
    void AfterUpdate() override;

private:
    Handle<Image> AddFade(float end) const;

    Handle<Image> _upper, _lower;
};

}    // namespace UISystem
