#include "app/guest.h"

#include <filesystem>
#include <iostream>

#include "app/faults_seen.h"
#include "devtools/debug/log_viewer.h"
#include "engine/scene/time.h"
#include "engine/ui/interface.h"
#include "engine/ui/pointers.h"
#include "engine/ui/rectangle.h"
#include "foundation/config/player_storage.h"
#include "foundation/config/project_configuration.h"
#include "foundation/config/stored_names.h"
#include "foundation/util/format.h"
#include "integrations/consent/user_consent_manager.h"
#include "ui/meta_shell/frame/navigation_menu.h"

using UISystem::UIButton;

void StartWithoutLessons(std::uint16_t serverPort) {
    ConfigurationData& settings = *ProjectConfiguration::Instance().StaticData;
    settings.ServerAdress = "ws://127.0.0.1:" + std::to_string(serverPort) + "/ws";
    settings.CloudReporterAdress = "";
    PlayerStorage::SetInt(Client::UserConsentManager::PlayerPrefsConsentKey, 1);
    PlayerStorage::SetString(Game::Vocabulary::LAST_TUTORIAL_STEP, "Eight");
    for (const int match : {1, 2})
        PlayerStorage::SetInt(Format(Game::Vocabulary::CONTEXT_TUTORIAL_CURRENT_STAGE_FORMAT, match), 3);
}

Guest::Guest(Engine::Runtime& runtime, Engine::Window& window, std::string folder)
    : _runtime(runtime), _window(window), _folder(std::move(folder)) {
    std::filesystem::create_directories(_folder);
    _window.IsDrawing = false;
}

SceneObject* Guest::SeenButton(std::string_view name) {
    const auto windows = WindowsPool::Instance().ActiveWindows();
    for (auto window = windows.rbegin(); window != windows.rend(); ++window) {
        if (!(*window)->View()) continue;
        for (const auto& button : (*window)->View()->Host().FindAllBelow<UIButton>()) {
            SceneObject& object = button->Host();
            const bool isMeant = object.Name() == name || (button->Caption && button->Caption->Written() == name);
            if (isMeant && IsSeen(object)) return &object;
        }
    }
    return nullptr;
}

bool Guest::IsSeen(SceneObject& thing) {
    if (!thing.IsActive()) return false;
    const auto hits = Interface::Current().HitsAt(Rectangle::On(thing)->WorldCenter().XY());
    return !hits.empty() && hits.front()->IsBelow(thing);
}

void Guest::Tap(std::string_view button) {
    Wait(button, [&] { return SeenButton(button) != nullptr; });
    Tap(*SeenButton(button));
}
void Guest::Tap(SceneObject& thing) {
    Pointers::Current().Tap(Rectangle::On(thing)->WorldCenter().XY());
    _runtime.RunFrame();
}

void Guest::Swipe(Vector2 from, Vector2 to) {
    constexpr int Frames = 15;
    Pointers::Current().Down(0, from);
    for (int frame = 1; frame <= Frames; ++frame) {
        Pointers::Current().Move(0, from + (to - from) * (float(frame) / Frames));
        _runtime.RunFrame();
    }
    Pointers::Current().Up(0, to);
}

SceneObject* Guest::ButtonOfPage(std::size_t page) {
    const auto bar = Find<UISystem::NavigationMenuController>();
    return bar ? &bar->View().As<UISystem::NavigationMenuView>()->Navigation->BtnPages[page]->Host() : nullptr;
}

void Guest::OpenPage(std::size_t page, float secondsAfter) {
    Tap(*ButtonOfPage(page));
    Pause(secondsAfter);
}

void Guest::Pause(float seconds) {
    const double end = Time::Now() + seconds;
    Wait("a pause's end", [&] { return Time::Now() >= end; });
}

void Guest::TakePicture(std::string_view name, float secondsBefore) {
    Pause(secondsBefore);
    for (const std::string& fault : TellsFaults ? FaultsSeen() : std::vector<std::string>())
        if (_toldFaults.insert(fault).second) std::cout << name << ": " << fault << std::endl;
    WritePicture(name);
}

void Guest::WritePicture(std::string_view name) {
    ReporterExtension::Enable = false;    // its button belongs to no player's picture
    _window.IsDrawing = true;
    for (int frame = 0; frame < 2; ++frame) _runtime.RunFrame();    // what has gone is drawn once more
    const std::string number = std::to_string(1000 + ++_pictures).substr(1);
    Engine::WritePicture(*_window.Capture(), Engine::Join(_folder, "/", number, "_", name, ".png"));
    _window.IsDrawing = false;
}

void Guest::Film(std::string_view name, float seconds, float secondsApart) {
    for (const double end = Time::Now() + seconds; Time::Now() < end;) {
        const double next = Time::Now() + secondsApart;
        WritePicture(name);
        if (Time::Now() < next) Pause(float(next - Time::Now()));
    }
}
