// Opens one window of each kind by mouse. With a folder, or without a display, it writes their pictures,
// for a screen of any size: gallery FOLDER WIDTH HEIGHT

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <iostream>

#include "core_loop/resources/resource_system.h"
#include "engine/render/ogre/window.h"
#include "engine/scene/runtime.h"
#include "engine/ui/interface.h"
#include "ui/framework/generated/view_builder.h"
#include "ui/framework/windows/root_panel.h"
#include "ui/gallery_windows.h"

namespace {

using namespace Gallery;

void Save(const std::filesystem::path& file) {
    PaintList list;
    Interface::Current().Paint(list);
    Engine::WritePicture(*Engine::PaintToPicture(list), file.string());
    std::cout << file.string() << ": " << list.Steps.size() << " steps, " << list.Indices.size() / 3 << " triangles\n";
}

void WritePictures(const std::filesystem::path& folder, MenuController& menu) {
    std::filesystem::create_directories(folder);
    Runtime& game = Runtime::Current();
    game.RunFor(0.6f);
    Save(folder / "Menu.png");
    Fields fields;
    menu.Shown().Describe(fields);
    for (const UISystem::Field& field : fields.All()) {
        if (field.Kind == UISystem::ElementKind::Label) continue;
        UISystem::TapElement(menu.Shown(), field.Name);
        game.RunFor(0.9f);
        Save(folder / (field.Name.substr(3) + ".png"));
        for (const Ref<BaseController>& window : std::vector(WindowsPool::Instance().ActiveWindows()))
            if (window != &menu) WindowsPool::Instance().HideWindow(window);
    }
}

}    // namespace

int main(int argc, char** argv) {
    Runtime game;
    Client::ResourceSystem::Initialize();
    Ref<Engine::Window> window;
    if (argc < 2 && std::getenv("DISPLAY")) window = Make<Engine::Window>(Engine::Window::Options{.Title = "Gallery"});
    if (argc > 3) Interface::Current().SetScreenSize({std::strtof(argv[2], nullptr), std::strtof(argv[3], nullptr)});
    UISystem::CreateRootPanel();
    const Ref<MenuController> menu = Make<MenuController>();
    WindowsPool::Instance().ShowWindow(menu, WindowLayer::Default);
    if (!window) {
        WritePictures(argc > 1 ? argv[1] : "gallery", *menu);
        return 0;
    }
    using Clock = std::chrono::steady_clock;
    for (Clock::time_point before = Clock::now(); !window->IsClosed();) {
        const Clock::time_point now = Clock::now();
        game.RunFrame(std::min(0.1f, std::chrono::duration<float>(now - before).count()));
        before = now;
    }
}
