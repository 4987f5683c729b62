/*
 * Covers the choice of the drawing quality from start to finish: the first guess from device facts
 * and rules, the levels of single environments, the lowering after slow frames, and the scene
 * objects that follow. The tests share engine-wide device facts, which the fixture saves and
 * restores, and talk to the manager of the current runtime. Simulated frames and scripted button
 * presses replace a real screen. The manager keeps a level once it is chosen, so tests that need a
 * new guess reset it.
 */
#include <gtest/gtest.h>

#include "engine/core/device_facts.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene.h"
#include "foundation/quality/debug_quality_selector.h"
#include "foundation/quality/quality_controls.h"
#include "foundation/quality/quality_manager.h"
#include "support/temporary_folder.h"

using namespace Client::Quality;

namespace {

class QualityTest : public testing::Test {
protected:
    // Tests overwrite the device facts in place, so the saved copy goes back even after a failed
    // check.
    ~QualityTest() override { Engine::ChangeDevice() = _deviceBefore; }

    QualitySettings SettingsWith(List<DeviceQualityRule> rules = nullptr) const {
        QualitySettings settings;
        // Short limits, so that the evaluator test needs just a few simulated seconds.
        settings.EvaluatorSettings = {2, 30, 3, 1};
        settings.PredictorSettings.Rules = std::move(rules);
        return settings;
    }

    TemporaryFolder _folder;
    // Copied before the runtime is created, so it holds the facts as they were before the test.
    const DeviceFacts _deviceBefore = Engine::Device();
    Runtime _runtime;
    QualityManager& _manager = QualityManagerSource::Instance();
};

TEST_F(QualityTest, TheFirstLevelFollowsFromTheDevice) {
    using enum LevelOfQuality;
    // The model number decides within a family: Adreno 619 is Low, 620 Medium and 650 High. A
    // strong Mali falls from High to Medium on a 1440 by 3200 screen. The graphics interface can
    // overrule the model, as Direct3D makes even a Mali-G78 Low.
    const struct {
        const char *Graphics, *Interface;
        int Width, Height;
        LevelOfQuality Level;
        const char* Reason;
    } cases[] = {
        {"Mali-G52", "OpenGLES3", 1080, 1920, Medium, "mali-g"},
        {"Mali-G77 MC9", "OpenGLES3", 1080, 1920, High, "mali high g 77"},
        {"Mali-G78", "OpenGLES3", 1440, 3200, Medium, "mali high g 77 hd screen"},
        {"Mali-T860", "OpenGLES3", 1080, 1920, Low, "mali other"},
        {"Adreno (TM) 619", "OpenGLES3", 1080, 1920, Low, "adreno low"},
        {"Adreno (TM) 620", "OpenGLES3", 1080, 1920, Medium, "adreno mid"},
        {"Adreno (TM) 650", "OpenGLES3", 1080, 1920, High, "adreno high"},
        {"Adreno", "OpenGLES3", 1080, 1920, Medium, "adreno unknown"},
        {"PowerVR Rogue GE8320", "OpenGLES3", 1080, 1920, Low, "powervr low"},
        {"PowerVR Rogue GM9446", "OpenGLES3", 1080, 1920, Medium, "powervr unknown"},
        {"Something new", "Metal", 1080, 1920, Medium, "Supports OpenGL ES 3, vendor unknown"},
        {"PowerVR SGX 544", "OpenGLES2", 1080, 1920, Medium, "exception rule for SGX devices"},
        {"Mali-G78", "Direct3D", 1080, 1920, Low, "no support for ES3"},
    };
    for (const auto& c : cases) {
        DeviceFacts& device = Engine::ChangeDevice();
        device.GraphicsName = c.Graphics;
        device.GraphicsInterface = c.Interface;
        device.ScreenWidth = c.Width;
        device.ScreenHeight = c.Height;
        // Made without rules, so the answer comes from the graphics facts alone. The reason is
        // compared too, because different paths can end in the same level.
        const auto result = QualityPredictor({}).ComputePrediction();
        EXPECT_EQ(result.Quality, c.Level) << c.Graphics;
        EXPECT_EQ(result.AdditionalData, c.Reason) << c.Graphics;
    }

    Engine::ChangeDevice().Model = "Phone 9";
    // Rules are tried in order and the first match wins. The first one asks for another fact than
    // the model and doesn't apply, the second gives Ultra, and the third, with the same condition,
    // is not reached.
    const QualitySettings settings = SettingsWith({{DeviceQualityRuleType::iOSDeviceGeneration, "Phone 9", Low},
                                                   {DeviceQualityRuleType::DeviceModel, "Phone 9", Ultra},
                                                   {DeviceQualityRuleType::DeviceModel, "Phone 9", Low}});
    EXPECT_EQ(QualityPredictor(settings.PredictorSettings).GeneratePredictionDescription(),
              "Quality: Ultra rule: DeviceModel = Phone 9 quality = Ultra");
    _manager.ApplySettings(settings);
    EXPECT_EQ(_manager.Quality(), Ultra);
    // The new model matches no rule, so a fresh prediction could not say Ultra because of them.
    Engine::ChangeDevice().Model = "Phone 10";
    _manager.ApplySettings(settings);    // a level that was once chosen stays
    EXPECT_EQ(_manager.Quality(), Ultra);
}

TEST_F(QualityTest, APcDrawsAllItsCardCan) {
    // Neither the number in an unknown card's name nor the large screen may lower a computer's
    // level. The last case keeps the screen but runs Android, and there the card decides again.
    const struct {
        const char *Graphics, *System;
        LevelOfQuality Level;
    } cases[] = {
        {"Some Graphics 620", "Linux 6.1.0-13-amd64", LevelOfQuality::High},
        {"llvmpipe", "Linux 6.1.0-13-amd64", LevelOfQuality::High},
        {"Adreno (TM) 619", "Android OS 13 / API-33", LevelOfQuality::Low},
    };
    DeviceFacts& device = Engine::ChangeDevice();
    device.ScreenWidth = 3840;
    device.ScreenHeight = 2160;
    for (const auto& c : cases) {
        device.GraphicsName = c.Graphics;
        device.OperatingSystem = c.System;
        // Without the reset the level from the previous case would remain.
        _manager.Reset(true);
        EXPECT_EQ(_manager.Quality(), c.Level) << c.Graphics;
    }
}

TEST_F(QualityTest, TheLowestEnvironmentCounts) {
    using enum LevelOfQuality;
    std::vector<LevelOfQuality> told;
    const auto listen = Bind([&](LevelOfQuality level) { told.push_back(level); });
    _manager.OnShouldChangeQuality.Attach(listen);

    _manager.SetQuality(Ultra);
    _manager.SetQuality(Ultra);
    _manager.CalculateOverallQuality();
    _manager.SetEnvironmentLevelOfQuality("main_menu", Medium);
    _manager.DecreaseLevelOfQuality("game");
    // Five calls give four messages, since setting Ultra again changes nothing. Recalculating
    // drops the direct choice and yields High, main_menu then pulls the whole down to Medium, and
    // lowering game brings it to Low.
    EXPECT_EQ(told, (std::vector{Ultra, High, Medium, Low}));
    // The reset also forgets the levels of the environments, not just the overall one.
    _manager.Reset(true);
    EXPECT_FALSE(_manager.HasEnvironmentLevelOfQuality("game"));
}

TEST_F(QualityTest, ProblemsAreToldAfterLastingBadFrames) {
    _manager.ShouldAdaptQuality = true;
    _manager.SetQuality(LevelOfQuality::High);
    _manager.EnablePerformanceEvaluation("game", "");
    const Ref<SceneObject> object = Scenes::FindRoot("PerformanceEvaluator_game");
    // The evaluator sits on a root object named after its environment, which is how the test gets
    // at it to shorten its limits.
    object->Find<PerformanceEvaluator>()->SetSettings(SettingsWith().EvaluatorSettings);

    constexpr float Bad = 1 / 20.0f, Good = 1 / 60.0f;
    _runtime.RunFor(1.9f, Bad);    // still starting
    // About 0.1 of this still belongs to the start, so some 2.7 seconds of bad frames count, fewer
    // than the three that are needed.
    _runtime.RunFor(2.8f, Bad);
    _runtime.RunFrame(Good);    // one good frame, and the patience begins anew
    // Just under three seconds since the good frame, so still no problem; the further half second
    // passes the limit. Had the good frame not reset the count, 2.7 + 2.9 would have been enough
    // already.
    _runtime.RunFor(2.9f, Bad);
    EXPECT_FALSE(_manager.HasDetectedPerformanceProblems());
    _runtime.RunFor(0.5f, Bad);
    EXPECT_TRUE(_manager.HasDetectedPerformanceProblems());
    // The level at which the trouble arose is remembered, while the active level goes one step
    // down.
    EXPECT_EQ(_manager.PerformanceProblemsQuality(), LevelOfQuality::High);
    EXPECT_EQ(_manager.Quality(), LevelOfQuality::Medium);

    object->DestroyNow();    // with its scene
    // The manager must cope with an evaluator destroyed behind its back: it reports 0, and another
    // environment can be evaluated.
    EXPECT_EQ(_manager.GetAvgFPS(), 0);
    _manager.EnablePerformanceEvaluation("main_menu", "");
    EXPECT_TRUE(Scenes::FindRoot("PerformanceEvaluator_main_menu"));
}

TEST_F(QualityTest, ScenesFollowTheLevel) {
    using enum LevelOfQuality;
    const auto plain = SceneObject::Create("Plain"), fine = SceneObject::Create("Fine");
    const auto add = [&](std::vector<QualityControlGameObjectData> data) {
        // The data is filled in by the callback passed to Add, and the check right after the call
        // expects it to be applied without a frame having run.
        SceneObject::Create("Control")->Add<QualityControlGameObject>([&](auto& control) { control.Data = data; });
    };
    add({{Default, {{true, plain}, {false, fine}}}, {High, {{false, plain}, {true, fine}}}});
    EXPECT_TRUE(fine->IsActive() && !plain->IsActive());
    // Low has no entry of its own, so the Default entry applies; before this the High entry was in
    // force.
    _manager.SetQuality(Low);
    EXPECT_TRUE(plain->IsActive() && !fine->IsActive());

    const auto model = SceneObject::Create("Model")->Add<Engine::Model>();
    const auto usual = Make<Material>("Baked"), cheap = Make<Material>("Unlit");
    model->Materials = {usual, usual};
    SceneObject::Create("Control")->Add<QualityControlMaterial>([&](auto& control) {
        // The 1 is the index of the material slot, so slot 0 keeps the usual material at every
        // level. The level is still Low from above, which puts the cheap one into slot 1 at once.
        control.Data = {{{{1, model}}, {{Low, cheap}, {Default, usual}}}};
    });
    EXPECT_EQ(model->Materials, (std::vector{usual, cheap}));
    _manager.SetQuality(High);
    EXPECT_EQ(model->Materials, (std::vector{usual, usual}));
}

/// Presses every button with these words.
struct Presser : Engine::Widgets {
    std::string Words;
    void Box(const Rect&) override {}
    void Label(const Rect&, std::string_view) override {}
    void Message(const Rect&, std::string_view) override {}
    // Matches by text alone, disabled or not, and presses again in every pass until the words are
    // changed.
    bool Button(const Rect&, std::string_view text, bool) override { return text == Words; }
    bool InputLine(const Rect&, std::string&, bool) override { return false; }
};

TEST_F(QualityTest, DevelopersChooseTheLevelOverTheScene) {
    _manager.SetQuality(LevelOfQuality::High);
    const auto selector = SceneObject::Create("Selector")->Add<DebugQualitySelector>();
    Presser presser;
    presser.Words = "Low";
    Engine::Widgets::OnDraw().Raise(presser);
    EXPECT_EQ(_manager.Quality(), LevelOfQuality::Low);
    // An inactive selector must stop reacting to the draw event, so pressing High afterwards
    // leaves the level at Low.
    selector->Host().SetActive(false);
    presser.Words = "High";
    Engine::Widgets::OnDraw().Raise(presser);
    EXPECT_EQ(_manager.Quality(), LevelOfQuality::Low);
}

}    // namespace
