#include <gtest/gtest.h>

#include "common/constants.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene.h"
#include "engine/ui/interface.h"
#include "foundation/resources/resource_system.h"
#include "menu/tutorial/comix_ui.h"

namespace {

TEST(Comic, CanBeLeftOnEveryScreen) {
    Runtime game;
    Client::ResourceSystem::Initialize();
    Scenes::LoadAdditive(Game::Constants::COMIX_SCENE_NAME);
    game.RunFor(1);
    const Ref<ComixUI> comic = Scenes::FindFirst<ComixUI>();
    ASSERT_TRUE(comic);
    for (const Vector2 screen : {Vector2{540, 960}, {1080, 2400}, {900, 1200}, {1366, 768}}) {
        Interface::Current().SetScreenSize(screen);
        game.RunFor(0.1f);
        for (const auto& button : {comic->BtnSkip, comic->BtnContinue})
            for (const Vector3& corner : Rectangle::On(button->Host())->WorldCorners())
                EXPECT_TRUE(corner.X >= 0 && corner.X <= screen.X && corner.Y >= 0 && corner.Y <= screen.Y)
                    << corner << " in " << screen.X << " x " << screen.Y;
    }
}

TEST(ComixIntro, GoesTwoSecondsAfterItsText) {
    Runtime runtime;
    bool hasGone = false;
    const auto intro = SceneObject::Create("comic")->Add<ComixIntro>();
    intro->OnHide = Bind([&hasGone] { hasGone = true; });
    intro->OnTypeEnded();
    runtime.RunFor(1.9f);
    EXPECT_FALSE(hasGone);
    runtime.RunFor(0.2f);
    EXPECT_TRUE(hasGone);
    EXPECT_FALSE(intro->Host().IsActive());
}

}    // namespace
