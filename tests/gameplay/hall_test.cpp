#include <gtest/gtest.h>

#include "gameplay/hall/hall_plan.h"

namespace {

// Whoever moves a wall must let the program draw_content follow the light anew.
TEST(Hall, ItsBakedLightFitsItsWalls) {
    for (const auto& style : Gameplay::Hall::Styles()) {
        const Engine::LightPlan plan = Gameplay::Hall::MakePlan(style);
        const Ref<Picture> light = Engine::ReadPicture(ContentPath(std::string("hall/") + style.Name + "/light.png"));
        ASSERT_TRUE(light) << style.Name;
        EXPECT_EQ(light->Width, plan.PictureWidth()) << style.Name;
        EXPECT_EQ(light->Height, plan.PictureHeight()) << style.Name;
    }
}

}    // namespace
