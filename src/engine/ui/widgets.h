#pragma once

#include <string>
#include <string_view>

#include "engine/core/event.h"
#include "engine/math/rect.h"

namespace Engine {

/// Plain controls for developers, over everything that players see. They exist only while they are asked
/// for, anew in each frame. Areas are pixels from the upper left corner, y downwards.
class Widgets {
public:
    virtual ~Widgets() = default;

    virtual void Box(const Rect& area) = 0;
    virtual void Label(const Rect& area, std::string_view text) = 0;      // wrapped
    virtual void Message(const Rect& area, std::string_view text) = 0;    // wrapped, in the middle
    virtual bool Button(const Rect& area, std::string_view text, bool isEnabled = true) = 0;    // true: pressed
    /// Has the keyboard as long as it is there. With `selectsArgument` all behind the first blank is
    /// selected, or the whole line when it has none. True: Enter was pressed.
    virtual bool InputLine(const Rect& area, std::string& text, bool selectsArgument) = 0;

    /// Raised once a frame while there is a window.
    static Event<Widgets&>& OnDraw();
};

}    // namespace Engine

using Engine::Widgets;
