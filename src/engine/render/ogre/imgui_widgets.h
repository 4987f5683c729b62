#pragma once

#include <memory>

#include "engine/ui/paint_list.h"
#include "engine/ui/widgets.h"

namespace Engine {

/// The developers' controls, by Dear ImGui.
class ImGuiWidgets final : public Widgets {
public:
    ImGuiWidgets();
    ~ImGuiWidgets() override;

    /// Asks whoever wants controls for them, and puts them into the list; it stays empty when nobody does.
    void Paint(PaintList& list);

    // Input, in the list's pixels. What lies on a control does not reach the game.
    bool Covers(Vector2 point) const;
    void MoveFinger(Vector2 point);
    void PressFinger(bool isDown);
    bool HasKeyboard() const;
    void Type(const char* text);
    void ChangeKey(int key, bool isDown, bool hasControl);    // SDL's key code

    void Box(const Rect& area) override;
    void Label(const Rect& area, std::string_view text) override;
    void Message(const Rect& area, std::string_view text) override;
    bool Button(const Rect& area, std::string_view text, bool isEnabled) override;
    bool InputLine(const Rect& area, std::string& text, bool selectsArgument) override;

private:
    struct Impl;
    std::unique_ptr<Impl> _impl;
};

}    // namespace Engine
