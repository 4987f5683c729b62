#pragma once

#include <string>
#include <vector>

#include "engine/core/log.h"
#include "engine/ui/graphic.h"
#include "engine/ui/interface.h"
#include "engine/ui/widgets.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/scroll/scroll_view.h"
#include "ui/framework/scroll/swiped_pages.h"
#include "ui/framework/windows/tooltips.h"

inline bool IsInside(const Rect& area, const Rect& outer, float slack) {
    return area.Min.X >= outer.Min.X - slack && area.Min.Y >= outer.Min.Y - slack &&
           area.Max.X <= outer.Max.X + slack && area.Max.Y <= outer.Max.Y + slack;
}

/// What clips and the screen leave of an object, and whether the player can move the rest into sight.
struct Sight {
    Rect Area = {{}, Interface::Current().ScreenSize()};
    bool Scrolls = false;

    explicit Sight(const SceneObject& object) {
        for (const SceneObject* above = &object; above; above = above->Parent()) {
            if (above->Find<Clip>()) Area = Area.Intersection(above->Find<Rectangle>()->WorldArea());
            Scrolls = Scrolls || above->Find<UIScrollView>() || above->Find<UISwipedPage>();
        }
    }
};

/// Why a finger cannot press a button, switch or field that is shown now: it is not whole on the screen, or lies under
/// something else. Empty when all is well. A button as large as the screen is meant to lie over and under others.
inline std::string WhyOutOfReach(const SceneObject& object) {
    constexpr float Slack = 3;    // pixels
    const Rect area = object.Find<Rectangle>()->WorldArea();
    const auto fillsScreen = [screen = Interface::Current().ScreenSize()](Vector2 size) {
        return size.X >= screen.X - Slack && size.Y >= screen.Y - Slack;
    };
    const Sight sight(object);
    if (fillsScreen(area.Size()) || (sight.Scrolls && !sight.Area.Contains(area.Center()))) return "";
    if (!sight.Scrolls && !IsInside(area, sight.Area, Slack)) return "is not whole on the screen";
    const std::vector<SceneObject*> hits = Interface::Current().HitsAt(area.Center());
    if (hits.empty()) return "takes no taps";
    if (hits.front()->IsBelow(object)) return "";
    const Ref<UIButton> above = hits.front()->FindAbove<UIButton>();
    if (above && fillsScreen(above->Host().Find<Rectangle>()->WorldArea().Size())) return "";
    return "is covered by " + hits.front()->Name();
}

/// Moved out of sight together with something above it.
inline bool IsAway(const SceneObject& object) {
    for (const SceneObject* above = &object; above; above = above->Parent())
        if (const Ref<Engine::Appearance> look = above->Find<Engine::Appearance>(); look && look->IsAway) return true;
    return false;
}

inline bool TakesTaps(const SceneObject& object) {
    if (IsAway(object)) return false;
    if (const Ref<UIButton> button = object.Find<UIButton>()) return object.IsActive() && button->Enable();
    return object.IsActive() && (object.Find<Engine::Toggle>() || object.Find<Engine::TextInput>() ||
                                 object.Find<UISystem::TooltipButton>());
}

/// All that is out of reach below an object, a line each.
inline std::vector<std::string> AllOutOfReach(const SceneObject& window) {
    std::vector<std::string> found;
    window.Walk([&](const SceneObject& object) {
        if (!TakesTaps(object)) return;
        if (const std::string why = WhyOutOfReach(object); !why.empty())
            found.push_back(Engine::Join(window.Name(), ": ", object.Name(), " ", why));
    });
    return found;
}
