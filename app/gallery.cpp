// Shows one window of each kind. Without a display it writes their pictures into the folder given.

#include <filesystem>
#include <iostream>

#include "core_loop/resources/resource_system.h"
#include "engine/scene/runtime.h"
#include "engine/ui/interface.h"
#include "ui/framework/lists/cell_pools.h"
#include "ui/framework/windows/root_panel.h"
#include "ui/gallery_windows.h"

namespace {

using namespace Gallery;

void Save(const std::string& folder, const std::string& name) {
    PaintList list;
    Interface::Current().Paint(list);
    Engine::WritePicture(*Engine::PaintToPicture(list, Color::FromHex(0x0c3b2e)), folder + "/" + name + ".png");
    std::cout << name << ": " << list.Steps.size() << " steps, " << list.Indices.size() / 3 << " triangles\n";
}

template <class Controller>
Ref<Controller> Open(WindowLayer layer = WindowLayer::High) {
    const Ref<Controller> window = Make<Controller>();
    WindowsPool::Instance().ShowWindow(window, layer);
    return window;
}

void WritePictures(const std::string& folder) {
    Runtime& game = Runtime::Current();
    const auto shoot = [&](const char* name, const Ref<BaseController>& window) {
        game.RunFor(1);
        Save(folder, name);
        WindowsPool::Instance().HideWindow(window);
    };
    Open<TopBarController>(WindowLayer::Normal);
    Open<NavigationController>(WindowLayer::Normal);
    const Ref<QuestsController> quests = Open<QuestsController>(WindowLayer::Default);
    const Ref<Rows> rows = Make<Rows>(10000, true);
    quests->Shown().Quests->SetPool(&ResourceSystemScrollPool::InstanceForCurrentScene());
    quests->Shown().Quests->Setup(rows.Get(), rows.Get());
    game.RunFor(0.5f);
    Save(folder, "page");

    shoot("alert", Open<AlertController>());
    shoot("reward", Open<RewardController>());
    shoot("settings", Open<SettingsController>());
    shoot("profile", Open<ProfileController>());
    const Ref<AvatarsController> avatars = Open<AvatarsController>();
    const Ref<Rows> faces = Make<Rows>(40);
    avatars->Shown().Avatars->SetPool(&ResourceSystemScrollPool::InstanceForCurrentScene());
    avatars->Shown().Avatars->Setup(faces.Get(), faces.Get());
    shoot("avatars", avatars);
    const Ref<LoadingController> loading = Open<LoadingController>();
    loading->Shown().Progress->Extension()->SetMaxValue(100);
    loading->Shown().Progress->Extension()->SetCurrentValue(64);
    shoot("loading", loading);
}

}    // namespace

int main(int argc, char** argv) {
    Runtime game;
    Client::ResourceSystem::Initialize();
    Interface::Current().SetScreenSize({540, 960});
    UISystem::CreateRootPanel();
    const std::string folder = argc > 1 ? argv[1] : "gallery";
    std::filesystem::create_directories(folder);
    WritePictures(folder);
}
