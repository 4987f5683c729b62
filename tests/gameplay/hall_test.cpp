#include <gtest/gtest.h>

#include "gameplay/hall/hall_plan.h"
#include "gameplay/looks/bowler_figures.h"
#include "support/temporary_folder.h"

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

// Whoever paints them otherwise must let draw_content paint the menu's files anew.
TEST(PaintedPictures, ShowInTheirFilesWhatTheProgramPaints) {
    using namespace Gameplay::Hall;
    std::vector<Ref<Picture>> pictures = BowlerFigures::PicturesOf("character_1");
    for (const Surface surface : {LaneBoards, ApproachBoards, Slats, Mural}) pictures.push_back(PaintOf(surface));
    for (const Ref<Picture>& picture : pictures) ASSERT_FALSE(picture->NeedPixels().empty()) << picture->Name;

    const TemporaryFolder empty;
    const std::string usual = Engine::ContentFolder();
    Engine::SetContentFolder(empty.Path);
    for (const Ref<Picture>& picture : pictures) {
        const std::vector<std::uint32_t> ofFile = picture->Pixels;
        picture->LetPixelsGo();
        const std::vector<std::uint32_t>& painted = picture->NeedPixels();
        std::size_t others = 0;
        for (std::size_t i = 0; i < painted.size(); ++i) {
            const Color a = Engine::UnpackColor(painted[i]), b = Engine::UnpackColor(ofFile[i]);
            others += std::abs(a.R - b.R) + std::abs(a.G - b.G) + std::abs(a.B - b.B) > 0.03f;
        }
        EXPECT_LT(others, painted.size() / 1000) << picture->Name;    // other processors round otherwise
    }
    Engine::SetContentFolder(usual);
}

}    // namespace
