// Shows the pages of the menu, filled with examples, over the hall. `showroom profile` opens that page; with a folder
// it writes pictures of all, for a screen of any size, and tells how long they take: showroom FOLDER WIDTH HEIGHT
// One more word is the only page to show, or "all" for all windows of the game, bare: showroom FOLDER WIDTH HEIGHT all
// Without a display the pictures show the interface alone.

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <functional>
#include <iostream>

#include "common/constants.h"
#include "engine/render/ogre/window.h"
#include "engine/scene/catalogue.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene.h"
#include "engine/ui/interface.h"
#include "foundation/resources/resource_system.h"
#include "foundation/util/format.h"
#include "foundation/util/time_helper.h"
#include "gameplay/looks/unit_main_menu_animator.h"
#include "match_flow/windows/ingame_window.h"
#include "menu/meta_menu_holder.h"
#include "model/configs/config_set.h"
#include "modules/journal_module.h"
#include "modules/player_visual_manager.h"
#include "modules/practice_module.h"
#include "modules/shop_module.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"
#include "player/player_data.h"
#include "progression/leagues/league_module.h"
#include "progression/quests/quest_module.h"
#include "pve_tutorial/activities/new_sponsor_contract_window.h"
#include "pve_tutorial/activities/sponsor_window.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/root_panel.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit_windows.h"
#include "ui/meta_shell/popups/reward_popup.h"
#include "ui/meta_shell/profile/change_windows.h"
#include "ui/meta_shell/profile/profile_window.h"
#include "ui/meta_shell/profile/settings_window.h"

namespace {

using Clock = std::chrono::steady_clock;

double MillisecondsSince(Clock::time_point start) {
    return std::chrono::duration<double, std::milli>(Clock::now() - start).count();
}

/// A player in the middle of his first season, without a server.
Ref<Client::Services> ExamplePlayer() {
    using Shared::Messages::Models::WinChest;
    static const Shared::Messages::Configs::ConfigSet set{"content/configs"};
    const auto configs = Make<Client::ConfigSystem>();
    configs->Spare = [](const std::string& name) -> Ref<Shared::Messages::Configs::BaseConfig> {
        for (const auto& config : set.All())
            if (ShortTypeName(typeid(*config)) == name) return config;
        return nullptr;
    };
    Client::ConfigLocator::ProvideConfig(configs);
    const auto services = Make<Client::Services>();
    services->Configs = configs;
    services->Templates = Make<Client::EntityTemplatesHolder>();
    services->Templates->Setup();
    services->Network = Make<Client::Network::Handler::NetworkLayer>();
    services->Player = Make<Client::PlayerData>(services->Templates);
    services->Quests = Make<Client::QuestModule>(services);
    services->Leagues = Make<Client::LeagueModule>(services->Player, services->Network);
    services->Journal = Make<Client::JournalModule>(services->Player, services->Network);
    services->Shop = Make<Client::ShopModule>(services->Network);
    services->Practice = Make<Client::PracticeModule>();
    services->Visuals = Make<Client::PlayerVisualManager>(services->Player, services->Network);
    services->Player->Nick.Set("Robin");
    services->Player->AvatarID.Set("avatar_1");
    services->Player->CurrenrySilver.Set(12450);
    services->Player->CurrenryGold.Set(380);
    services->Player->Rating.Set(1284);
    services->Player->LastUnlockerRoomId.Set(2);
    const auto stats = Make<Shared::Messages::Models::PlayerSharedStat>();
    stats->ShortStat = Make<Shared::Messages::Models::ShortPlayerData::ShortPlayerDataStat>();
    stats->ShortStat->Followers = 3400;
    services->Player->Stats.Set(stats);
    const std::int32_t now = TimeHelper::UnixNow();
    std::vector<Ref<WinChest>> chests;
    for (const int started : {0, 1, 2}) {
        const auto chest = Make<WinChest>();
        chest->Order = started + 1;
        chest->RoomId = 2;
        chest->UnlockTimeInSeconds = 3600;
        chest->OpenPrice = 4;
        chest->ChestUnlockTimeInSeconds = chest->UnlockTimeInSeconds;
        if (started > 0) {
            chest->StartTimestamp = now - (started == 1 ? 900 : 7200);
            chest->State = Shared::Messages::WinChests::Template::WinChestState::UnlockStarted;
        }
        chests.push_back(chest);
    }
    services->Player->SetWinChestList(chests);
    return services;
}

const Ref<Client::Services>& Services() {
    static const Ref<Client::Services> services = ExamplePlayer();
    return services;
}

Ref<BaseController> ShowHome() {
    static Ref<UISystem::MetaMenuHolder> menu;
    if (menu) menu->Hide();
    menu = Make<UISystem::MetaMenuHolder>(Services());
    menu->Show();
    return WindowsPool::Instance().FocusedWindow().Get();
}

Ref<BaseController> ShowProfile() {
    const auto profile = Make<UISystem::ProfileMenuController>(Services());
    WindowsPool::Instance().ShowWindow(profile, WindowLayer::High);
    profile->ShowOwnProfile(UISystem::ProfileMenuController::ProfileShowSource::mm);
    return profile;
}

template <class Window, class... Rest>
Ref<BaseController> ShowOf(Rest... rest) {
    const auto window = Make<Window>(Services(), rest...);
    WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
    return window;
}

template <class Page>
Ref<BaseController> Show() {
    const auto page = Make<Page>();
    WindowsPool::Instance().ShowWindow(page, WindowLayer::Default);
    return page;
}

Ref<BaseController> ShowPrizes() {
    const Ref<BaseController> page = Show<Gallery::PrizesController>();
    page->View().As<Gallery::PrizesView>()->Chest->Begin("Open");
    return page;
}

/// As it would be over the lane.
Ref<BaseController> ShowFameLesson() {
    const auto match = Make<UISystem::InGameController>(Services());
    WindowsPool::Instance().ShowWindow(match, WindowLayer::Default);
    match->Shown().FameLesson->Prepare();
    match->Shown().FameLesson->Show();
    return match;
}

Ref<BaseController> ShowContract() {
    const auto contract = Make<UISystem::NewSponsorContractWindowController>();
    WindowsPool::Instance().ShowWindow(contract, WindowLayer::High);
    contract->Setup("Pin Pals", Kit::PictureAt("Sponsors/sponsor_1"),
                    Kit::PictureAt("Items/Chests/ItmIcons/fame_chest"));
    return contract;
}

constexpr struct {
    const char* Name;
    Ref<BaseController> (*Show)();
} Pages[] = {{"home", ShowHome},
             {"profile", ShowProfile},
             {"settings", [] { return ShowOf<UISystem::SettingsController>(true); }},
             {"avatar", [] { return ShowOf<UISystem::ChangeAvatarWindowController>(); }},
             {"name", [] { return ShowOf<UISystem::ChangeNameWindowController>(); }},
             {"sponsors", [] { return ShowOf<UISystem::SponsorWindowController>(); }},
             {"contract", ShowContract},
             {"reward", Show<UISystem::RewardPopupController>},
             {"followers", ShowFameLesson},
             {"pieces", Show<Gallery::PiecesController>},
             {"controls", Show<Gallery::ControlsController>},
             {"prizes", ShowPrizes},
             {"table", Show<Gallery::TableController>}};

double ProcessorMilliseconds(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return double(time.tv_sec) * 1000 + double(time.tv_nsec) / 1e6;
}

/// The best of several runs: other programs may take their share of the machine. What a frame costs the processors
/// does not depend on them.
std::string Speed() {
    constexpr int Runs = 4, Frames = 12;
    double seen = 1e9, all = 1e9, own = 1e9;
    for (int run = 0; run < Runs; ++run) {
        const auto start = Clock::now();
        const double allBefore = ProcessorMilliseconds(CLOCK_PROCESS_CPUTIME_ID);
        const double ownBefore = ProcessorMilliseconds(CLOCK_THREAD_CPUTIME_ID);
        for (int i = 0; i < Frames; ++i) Runtime::Current().RunFrame(0.016f);
        seen = std::min(seen, MillisecondsSince(start) / Frames);
        all = std::min(all, (ProcessorMilliseconds(CLOCK_PROCESS_CPUTIME_ID) - allBefore) / Frames);
        own = std::min(own, (ProcessorMilliseconds(CLOCK_THREAD_CPUTIME_ID) - ownBefore) / Frames);
    }
    return Format("{0:0} frames a second; a frame takes {1:0.0} ms of all processors, {2:0.0} of them the game's own",
                  1000 / seen, all, own);
}

/// With the bowler's hand up, if he is there.
void Wave() {
    if (const auto bowler = Scenes::FindFirst<Game::UnitMainMenuAnimator>()) bowler->PlayCallAnimation();
    Runtime::Current().RunFor(0.9f);
}

void WritePictures(const std::filesystem::path& folder, Engine::Window* window, std::string_view only) {
    std::filesystem::create_directories(folder);
    Runtime& game = Runtime::Current();
    if (window) std::cout << "hall alone: " << Speed() << std::endl;
    PaintList list;
    for (const auto& page : Pages) {
        if (!only.empty() && only != page.Name) continue;
        for (const char* time : {"first", "again"}) {
            const auto start = Clock::now();
            const Ref<BaseController> shown = page.Show();
            const double built = MillisecondsSince(start);
            game.RunFrame(0.016f);
            Interface::Current().Paint(list);    // a headless frame paints nothing by itself
            std::cout << page.Name << ", " << time << ": built in " << built << " ms, seen after "
                      << MillisecondsSince(start) << " ms\n";
            WindowsPool::Instance().HideWindow(shown);
        }
        const Ref<BaseController> shown = page.Show();
        game.RunFor(2.2f);
        if (window) std::cout << page.Name << ": " << Speed() << "; ";
        Wave();
        Interface::Current().Paint(list);
        std::cout << list.Steps.size() << " steps, " << list.Indices.size() / 3 << " triangles" << std::endl;
        const Ref<Picture> picture = window ? window->Capture() : Engine::PaintToPicture(list);
        Engine::WritePicture(*picture, (folder / (std::string(page.Name) + ".png")).string());
        WindowsPool::Instance().HideWindow(shown);
    }
}

/// Each window of the game as its layout makes it, before anybody has filled it.
void WriteAllViews(const std::filesystem::path& folder, SceneObject& panel, Engine::Window* window) {
    std::filesystem::create_directories(folder);
    PaintList list;
    for (const UISystem::WindowEntry& entry : UISystem::AllWindows()) {
        const Ref<SceneObject> view = Engine::Catalogue::Load<Engine::Template>(entry.Path)->Create(&panel);
        view->Find<BaseView>()->ShowView(100);
        Runtime::Current().RunFor(1.2f);
        Interface::Current().Paint(list);
        const Ref<Picture> picture = window ? window->Capture() : Engine::PaintToPicture(list);
        Engine::WritePicture(*picture, (folder / (entry.View + ".png")).string());
        view->DestroyNow();
    }
}

}    // namespace

int main(int count, char** words) {
    Runtime game;
    Client::ResourceSystem::Initialize();
    const Vector2 size =
        count > 3 ? Vector2{std::strtof(words[2], nullptr), std::strtof(words[3], nullptr)} : Vector2{540, 960};
    const bool writes = count > 2;
    Ref<Engine::Window> window;
    if (std::getenv("DISPLAY")) {
        window = Make<Engine::Window>(Engine::Window::Options{
            .Title = "Showroom", .Width = int(size.X), .Height = int(size.Y), .WaitsForDisplay = !writes});
        Scenes::LoadAdditive(Game::Constants::MAIN_MENU_VISUAL_SCENE_NAME);
        game.RunFor(1);
    } else {
        Interface::Current().SetScreenSize(size);
    }
    const Ref<SceneObject> panel = UISystem::CreateRootPanel();
    if (writes || !window) {
        const char* folder = count > 1 ? words[1] : "pictures";
        const std::string_view only = count > 4 ? words[4] : "";
        only == "all" ? WriteAllViews(folder, *panel, window.Get()) : WritePictures(folder, window.Get(), only);
        return 0;
    }
    const std::string name = count > 1 ? words[1] : Pages[0].Name;
    const auto page = std::ranges::find(Pages, name, [](const auto& known) { return std::string(known.Name); });
    const Ref<BaseController> shown = (page == std::end(Pages) ? Pages[0] : *page).Show();
    for (Clock::time_point before = Clock::now(); !window->IsClosed();) {
        const Clock::time_point now = Clock::now();
        game.RunFrame(std::min(0.1f, std::chrono::duration<float>(now - before).count()));
        before = now;
    }
}
