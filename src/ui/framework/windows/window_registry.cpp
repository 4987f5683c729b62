#include "ui/framework/windows/window_registry.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/type_name.h"
#include "engine/scene/catalogue.h"
#include "engine/ui/interface.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/root_panel.h"

namespace UISystem {

namespace {

// Filled while the program starts, so both are made at first use.
std::vector<WindowEntry>& Windows() {
    static std::vector<WindowEntry> windows;
    return windows;
}

UIDataCollector& Table() {
    static const Ref<UIDataCollector> table = [] {
        const Ref<UIDataCollector> made = Make<UIDataCollector>();
        Catalogue::Add(UIDataCollector::DATA_PATH, made);
        return made;
    }();
    return *table;
}

void BuildWindow(SceneObject& root, AddView addView, Leaves leaves) {
    BaseView& view = addView(root);
    const Ref<Rectangle> whole = Rectangle::On(root);
    whole->Stretch();
    root.GetOrAdd<Canvas>();
    if (leaves == Leaves::Softly) root.Add<Engine::LeavesSoftly>();
    view.SetViewBound(whole);
    Fields fields;
    view.Describe(fields);
    NameElements(fields.All(), root.Name());
}

}    // namespace

const std::vector<WindowEntry>& AllWindows() { return Windows(); }

void AddWindow(const std::type_info& controller, const std::type_info& view, Leaves leaves, AddView addView) {
    const std::string name = ShortTypeName(view);
    const std::string path = std::string(UIDataCollector::UI_PREFAB_FOLDER_PATH) + "/" + name + ".prefab";
    if (std::ranges::find(Windows(), path, &WindowEntry::Path) != Windows().end())
        throw std::logic_error("two windows have a view named " + name);
    if (!Table().Pathes.emplace(controller, path).second)
        throw std::logic_error(TypeName(controller) + " is registered twice");
    Windows().push_back({ShortTypeName(controller), name, path});
    Catalogue::Add(path, Make<Template>(name, [=](SceneObject& root) { BuildWindow(root, addView, leaves); }));
}

}    // namespace UISystem
