#include "foundation/scene/view_tools.h"

#include <gtest/gtest.h>

#include "engine/render/drawn.h"
#include "engine/render/screen.h"
#include "engine/scene/runtime.h"
#include "foundation/files/xml_manager.h"
#include "foundation/scene/screen_grabber.h"
#include "support/temporary_folder.h"

namespace {

TEST(ViewTools, FitContentAndLetItDrift) {
    Runtime runtime;
    Screen::SetSize(1080, 1920);
    const auto camera = SceneObject::Create("eye")->Add<Camera>();
    Toolbox::CameraTools::ViewResizer::Resize(*camera, 1080, 100);
    EXPECT_FLOAT_EQ(camera->OrthographicSize, 9.6f);
    Screen::SetSize(540, 960);

    const auto shared = Make<Material>("Unlit");
    const Ref<SceneObject> sign = SceneObject::Create("sign");
    const auto model = sign->Add<Engine::Model>([&](Engine::Model& made) { made.Materials = {shared}; });
    sign->Add<Toolbox::Rendering::Panner>([](auto& panner) { panner.Speed = {0.5f, 0}; });
    runtime.RunFor(1);
    EXPECT_NEAR(model->SharedMaterial()->MainTextureOffset().X, 0.5f, 0.03f);
    EXPECT_EQ(shared->MainTextureOffset().X, 0);    // other signs stand still
}

TEST(ScreenGrabber, GivesPicturesOfTheAskedSize) {
    Runtime runtime;
    SceneObject::Create("eye")->Add<Camera>([](Camera& made) { made.Background = Color::FromHex(0xff0000); });
    for (const auto& picture : {Toolbox::CameraTools::ScreenGrabber::Grab(30, 20),
                                Toolbox::CameraTools::ScreenGrabber::GrabWithBlur(30, 20, 1.5f, 2)}) {
        ASSERT_EQ(picture->Pixels.size(), 600u);
        EXPECT_EQ(picture->Pixels[299], Picture::Pack(255, 0, 0, 255));
    }
}

TEST(XMLManager, KeepsTheRootOfAFileAndNothingElse) {
    const TemporaryFolder folder;
    const std::string path = folder.Path + "/notes.xml";
    Files::Write(path, "<Notes><Old>gone</Old></Notes>");
    ASSERT_TRUE(XMLManager::SaveDataToXML(path, std::map<std::string, std::string>{{"Lane", "7 & 10"}, {"Empty", ""}}));
    EXPECT_EQ(XMLManager::LoadXMLData(path), (std::map<std::string, std::string>{{"Lane", "7 & 10"}}));
    EXPECT_NE(Files::Read(path)->find("<Notes>"), std::string::npos);
    EXPECT_EQ(XMLManager::LoadXMLData(""), std::nullopt);
}

}    // namespace
