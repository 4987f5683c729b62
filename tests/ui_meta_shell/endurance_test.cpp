// What players do to the menu for minutes on end.

#include <malloc.h>

#include <ctime>
#include <random>

#include "engine/scene/scene.h"
#include "engine/ui/pointers.h"
#include "menu/meta_menu_holder.h"
#include "ui/meta_shell/profile/change_windows.h"
#include "ui/meta_shell/profile/profile_window.h"
#include "ui/meta_shell/profile/settings_window.h"
#include "ui_meta_shell/menu_test.h"

namespace {

using Endurance = MenuTest;

std::size_t BytesInUse() { return mallinfo2().uordblks; }

TEST_F(Endurance, WindowsOpenedAThousandTimesLeaveMemoryLevel) {
    const Ref<BaseController> windows[] = {
        Make<UISystem::ProfileMenuController>(Services), Make<UISystem::SettingsController>(Services, true),
        Make<UISystem::ChangeNameWindowController>(Services), Make<UISystem::ChangeAvatarWindowController>(Services)};
    const auto openAll = [&](int times) {
        for (int i = 0; i < times; ++i) {
            for (const auto& window : windows) {
                WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
                if (const auto profile = window.As<UISystem::ProfileMenuController>())
                    profile->ShowOwnProfile(UISystem::ProfileMenuController::ProfileShowSource::mm);
                WindowsPool::Instance().HideWindow(window);
            }
            Game.RunFrame(0.1f);
        }
    };
    openAll(100);
    const std::size_t before = BytesInUse();
    openAll(900);
    EXPECT_LT(double(BytesInUse()) - double(before), 200e3);
}

TEST_F(Endurance, PagesComeToRestWhateverTheFingerDoes) {
    const auto menu = Make<UISystem::MetaMenuHolder>(Services);
    menu->Show();
    std::minstd_rand chance{7};
    const auto anywhere = [&](float size) { return std::uniform_real_distribution<float>(0, size)(chance); };
    const auto run = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            menu->Update(1.0f / 60);
            Game.RunFrame(1.0f / 60);
        }
    };
    for (int round = 0; round < 300; ++round) {
        Vector2 place{anywhere(1080), anywhere(1920)};
        const Vector2 step{anywhere(160) - 80, anywhere(40) - 20};
        Pointers::Current().Down(0, place);
        for (int i = 0, length = int(anywhere(12)); i < length; ++i) {
            Pointers::Current().Move(0, place = place + step);
            run(1);
        }
        Pointers::Current().Up(0, place);
        run(int(anywhere(30)));
        WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
    }
    run(120);
    int atRest = 0;
    for (const auto& page : Scenes::FindRoot(UISystem::Constants::RootPanelName)->FindAllBelow<UISwipedPage>())
        atRest += std::abs(Rectangle::On(page->Host())->WorldCorners()[0].X) < 1;
    EXPECT_EQ(atRest, 1) << "one page fills the screen";
    menu->Hide();
}

TEST_F(Endurance, AMenuAtRestCostsLittle) {
    const auto menu = Make<UISystem::MetaMenuHolder>(Services);
    menu->Show();
    constexpr int Frames = 300;
    Game.RunFor(1);
    PaintList list;
    const std::clock_t start = std::clock();
    for (int i = 0; i < Frames; ++i) {
        menu->Update(1.0f / 60);
        Game.RunFrame(1.0f / 60);
        list = {};
        Interface::Current().Paint(list);
    }
    const double share = double(std::clock() - start) / CLOCKS_PER_SEC / (Frames / 60.0);
    EXPECT_LT(share, 0.2) << "of one core, without drawing";
    RecordProperty("share", std::to_string(share));
    menu->Hide();
}

}    // namespace
