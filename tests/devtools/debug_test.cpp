#include <gtest/gtest.h>

#include "devtools/debug/debug_ui.h"
#include "devtools/debug/log_viewer.h"
#include "engine/core/log.h"
#include "engine/render/screen.h"
#include "engine/scene/runtime.h"

namespace {

TEST(DebugUI, MeasuresOnlyWhenItIsOn) {
    const struct {
        bool IsOn;
        int FramesPerSecond;
    } cases[] = {{true, 25}, {false, 0}};
    for (const auto& c : cases) {
        Runtime game;
        DebugUI::Enable = c.IsOn;
        const Ref<DebugUI> counter = DebugUI::Build();
        game.RunFor(1, 0.04f);
        EXPECT_EQ(counter->Sheet->IsEnabled(), c.IsOn);
        EXPECT_EQ(counter->FramesPerSec(), c.FramesPerSecond);
        EXPECT_EQ(counter->FpsCounter->Written().starts_with("25 fps "), c.IsOn);
    }
    DebugUI::Enable = true;
    EXPECT_EQ(RoundFrameRate(30.5), 30);
    EXPECT_EQ(RoundFrameRate(31.5), 32);
}

TEST(LogViewer, FollowsItsSwitchAndTheScreen) {
    Runtime game;
    const Vector2 before = Screen::Size();
    for (const auto& [width, button] : {std::pair(999, 32.0f), std::pair(1000, 48.0f)}) {
        Screen::SetSize(width, 1920);
        const Ref<SceneObject> object = SceneObject::Create("Reporter");
        const Ref<LogViewer> viewer = object->Add<LogViewer>();
        object->Add<ReporterExtension>();
        EXPECT_EQ(viewer->ButtonSize, (Vector2{button, button}));

        for (const bool isOn : {false, true, false}) {
            ReporterExtension::Enable = isOn;
            game.RunFrame();
            EXPECT_EQ(viewer->IsEnabled(), isOn);
            LogInfo("test", "on: ", isOn);    // is collected all the same
        }
        EXPECT_EQ(viewer->Text(), "test: on: 0\ntest: on: 1\ntest: on: 0\n");
    }
    Screen::SetSize(int(before.X), int(before.Y));
}

}    // namespace
