#include "ui/framework/windows/root_panel.h"

#include <algorithm>

#include "engine/core/type_name.h"
#include "engine/scene/catalogue.h"
#include "engine/ui/interface.h"
#include "foundation/resources/resource_system.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/constants.h"
#include "ui/framework/windows/windows_pool.h"

namespace UISystem {

namespace {
constexpr Vector2 ReferenceScreen{1080, 1920};
}

Ref<UIDataCollector> UIDataCollector::Default() {
    const Ref<Client::ResourceSystem> resources = Client::ResourceSystem::Instance();
    return resources ? resources->LoadAsset<UIDataCollector>(DATA_PATH) : nullptr;
}

std::string UIDataCollector::GetViewPathForType(const std::type_info& controller) const {
    const auto found = Pathes.find(controller);
    if (found != Pathes.end()) return found->second;
    for (const std::type_info* base : Engine::BasesOf(controller)) {
        if (std::string path = GetViewPathForType(*base); !path.empty()) return path;
    }
    return {};
}

std::string UIDataCollector::GetViewNameForType(const std::type_info& controller) const {
    const std::string path = GetViewPathForType(controller);
    const std::size_t slash = path.rfind('/'), start = slash == path.npos ? 0 : slash + 1;
    return path.substr(start, path.rfind('.') - start);
}

void UIRootPanel::OnCreated() {
    for (const Ref<SceneObject>& child : Host().Children()) {
        const Ref<BaseView> view = child->Find<BaseView>();
        if (!view) continue;
        _views.push_back(view);
        child->SetActive(false);
    }
    WindowsPool::Instance().SetRootPanel(this);
}

void UIRootPanel::OnDestroy() {
    _isEnding = true;
    for (const Handle<BaseView>& view : std::exchange(_views, {})) {
        if (view) view->DestroyView();
    }
}

const Ref<InterfaceCamera>& UIRootPanel::UICamera() const { return Interface::Current().Camera(); }

Ref<BaseView> UIRootPanel::GetViewForController(const BaseController& controller) {
    if (controller.IsActive()) return controller.View();
    if (_isEnding) return nullptr;    // a window that closes with the panel may open another

    const Ref<UIDataCollector> table = UIDataCollector::Default();
    const std::string name = table ? table->GetViewNameForType(typeid(controller)) : std::string();
    if (name.empty()) return nullptr;

    std::erase_if(_views, [](const Handle<BaseView>& view) { return !view; });
    for (const Handle<BaseView>& view : _views) {
        if (view->Host().Name() == name && !view->IsInUse()) return view.Lock();
    }
    const Ref<BaseView> view = MakeView(table->GetViewPathForType(typeid(controller)));
    if (view) _views.push_back(view);
    return view;
}

Ref<BaseView> UIRootPanel::MakeView(const std::string& path) {
    const Ref<Client::ResourceSystem> resources = Client::ResourceSystem::Instance();
    const Ref<Template> prefab = resources ? resources->LoadAsset<Template>(path) : nullptr;
    if (!prefab) return nullptr;

    const Ref<SceneObject> object = prefab->Create(&Host());
    const Ref<BaseView> view = object->Find<BaseView>();
    if (!view) {
        object->Destroy();
        return nullptr;
    }
    object->SetName(ShortTypeName(typeid(*view)));
    if (const Ref<Canvas> canvas = view->OwnCanvas()) canvas->SetOverridesSorting(true);
    return view;
}

Ref<SceneObject> CreateRootPanel() {
    const Ref<SceneObject> root = SceneObject::Create(Constants::RootPanelName);
    Rectangle::On(*root);
    root->Add<CanvasScaler>()->SetReferenceResolution(ReferenceScreen);
    root->Add<Canvas>();
    root->Add<UIRootPanel>();
    return root;
}

float CanvasHelper::GetScaleForCurrentAspect() {
    const Vector2 screen = Interface::Current().ScreenSize();
    if (screen.X / screen.Y >= 0.5625f) return 1;
    return 1 / ((screen.X / ReferenceScreen.X + screen.Y / ReferenceScreen.Y) / 2);
}

}    // namespace UISystem
