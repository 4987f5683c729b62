#include "app/faults_seen.h"

#include <algorithm>

#include "engine/core/type_name.h"
#include "engine/ui/interface.h"
#include "engine/ui/label.h"
#include "tests/support/out_of_reach.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/windows_pool.h"

namespace {

constexpr Vector2 DrawnFor{1080, 1920};    // the screen that sizes are meant for
constexpr float SmallestLetters = 22;

struct SeenText {
    std::string Words;
    Rect Area;    // pixels
};

bool IsTransparent(const SceneObject& object) {
    for (const SceneObject* above = &object; above; above = above->Parent())
        if (const auto group = above->Find<Engine::GroupOpacity>(); group && group->Alpha() < 0.1f) return true;
    return false;
}

class Inspection {
public:
    std::vector<std::string> Faults;

    void LookAt(const BaseView& view) {
        _view = ShortTypeName(typeid(view));
        _texts.clear();
        for (const Ref<Label>& label : view.Host().FindAllBelow<Label>()) LookAt(*label);
    }

private:
    void Tell(std::string_view what, std::string_view words, std::string_view problem) {
        Faults.push_back(Engine::Join(_view, ": ", what, " \"", words, "\" ", problem));
    }

    void LookAt(const Label& label) {
        SceneObject& object = label.Host();
        if (!object.IsActive() || label.Tint().A < 0.1f || IsTransparent(object)) return;
        const auto& drawn = label.LaidOut().Letters;
        if (drawn.empty()) return;
        const Rectangle& place = label.Area();
        const float pixels = object.Scale().Y;
        const Rect letters = label.LettersArea();
        const Vector2 shift = place.WorldArea().Min - place.Area().Min * pixels;
        const Rect seen{letters.Min * pixels + shift, letters.Max * pixels + shift};
        const Sight sight(object);
        if (!seen.Overlaps(sight.Area)) return;
        if (!IsInside(seen, sight.Area, 2 * _unit)) {
            if (!sight.Scrolls) Tell("the text", label.Written(), "is cut off");
            return;
        }
        if (!IsInside(letters, place.Area(), 6)) Tell("the text", label.Written(), "does not fit its place");
        const float size = std::ranges::max(drawn, {}, &Engine::PlacedLetter::Size).Size * pixels / _unit;
        if (size < SmallestLetters) Tell("the text", label.Written(), Engine::Join("has letters of ", int(size)));
        for (const SeenText& other : _texts) {
            const Vector2 shared = seen.Intersection(other.Area).Size() / _unit;
            const bool isItsEdge = other.Words == label.Written();    // a wide one, drawn as a letter of its own
            if (shared.X > 6 && shared.Y > 14 && !isItsEdge)
                Tell("the text", label.Written(), "lies on \"" + other.Words + "\"");
        }
        _texts.push_back({label.Written(), seen});
    }

    const Vector2 _screen = Interface::Current().ScreenSize();
    const float _unit = std::min(_screen.X / DrawnFor.X, _screen.Y / DrawnFor.Y);
    std::string _view;
    std::vector<SeenText> _texts;
};

}    // namespace

std::vector<std::string> FaultsSeen() {
    Inspection inspection;
    Ref<BaseView> newest;
    for (const auto& window : WindowsPool::Instance().ActiveWindows()) {
        const Ref<BaseView> view = window->View();
        if (!view || !view->Host().IsActive()) continue;
        inspection.LookAt(*view);
        newest = view;
    }
    if (newest) std::ranges::move(AllOutOfReach(newest->Host()), std::back_inserter(inspection.Faults));
    return inspection.Faults;
}
