#pragma once

#include <string>

#include "engine/ui/rectangle.h"

namespace Kit {

/// A place as the drawings have it: from the upper left corner of the parent, y downwards. Units.
struct Box {
    float Left = 0, Top = 0, Width = 0, Height = 0;

    constexpr Box Shrunk(float by) const { return {Left + by, Top + by, Width - 2 * by, Height - 2 * by}; }
};

/// An object at a place of its parent.
SceneObject& AddArea(SceneObject& parent, Box box, std::string name = "Area");
/// One that fills its parent.
SceneObject& AddLayer(SceneObject& parent, std::string name = "Layer");

/// A widget at its place, laid out, so that its elements can be used at once.
template <class Widget>
Ref<Widget> AddWidget(SceneObject& parent, Box box) {
    SceneObject& object = AddArea(parent, box, "Widget");
    const Ref<Widget> widget = object.Add<Widget>();
    if constexpr (requires { widget->LayOut(object); }) widget->LayOut(object);
    return widget;
}

enum class Edge { Top, Middle, Bottom };

/// A sheet of 1080 × 1920 units that keeps to an edge of the screen. It is drawn smaller where the screen is narrower.
SceneObject& AddSheet(SceneObject& root, Edge edge);

}    // namespace Kit
