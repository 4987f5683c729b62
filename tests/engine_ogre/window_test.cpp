#include "engine/render/ogre/window.h"

#include <SDL_events.h>
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <cstring>

#include "engine/render/bloom.h"
#include "engine/render/drawn.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/pointers.h"
#include "engine/ui/widgets.h"

namespace {

/// A display that nobody sees, for the whole program.
class HiddenDisplay : public testing::Environment {
public:
    void SetUp() override {
        int ends[2];
        ASSERT_EQ(pipe(ends), 0);
        _server = fork();
        if (_server == 0) {
            close(ends[0]);
            const std::string end = std::to_string(ends[1]);
            execlp("Xvfb", "Xvfb", "-displayfd", end.c_str(), "-screen", "0", "640x640x24", "-nolisten", "tcp",
                   "-noreset", nullptr);
            _exit(1);
        }
        close(ends[1]);
        std::string number = ":";    // comes in pieces, and is whole with the end of its line
        for (char next = 0; next != '\n'; number += next)
            ASSERT_EQ(read(ends[0], &next, 1), 1) << "Xvfb does not start";
        close(ends[0]);
        number.pop_back();
        setenv("DISPLAY", number.c_str(), 1);
    }
    void TearDown() override {
        kill(_server, SIGTERM);
        waitpid(_server, nullptr, 0);
    }

private:
    pid_t _server = 0;
};
const auto* const Display = testing::AddGlobalTestEnvironment(new HiddenDisplay);

constexpr int Width = 200, Height = 300;

class WindowTest : public testing::Test {
protected:
    /// A red, a green and a blue part more than the others, or black.
    char ColorAt(const Picture& picture, int x, int fromBottom) {
        const Color color = Engine::UnpackColor(picture.Pixels.at(std::size_t(Height - 1 - fromBottom) * Width + x));
        if (color.R + color.G + color.B < 0.3f) return '.';
        return color.R > color.G && color.R > color.B ? 'r' : color.G > color.B ? 'g' : 'b';
    }
    Ref<Engine::Model> AddBox(Vector3 place, Color color) {
        const auto shape = Make<Mesh>("box");
        AddBox(*shape, {}, {1, 1, 1});
        const Ref<SceneObject> object = SceneObject::Create("box");
        object->SetPosition(place);
        return object->Add<Engine::Model>([&](Engine::Model& model) {
            model.Shape = shape;
            model.Materials = {Make<Material>("Unlit")};
            model.Materials[0]->SetColor(color);
        });
    }
    static void AddBox(Mesh& mesh, Vector3 center, Vector3 size) { Engine::AddBox(mesh, center, size); }

    Engine::Runtime Game;
    Ref<Engine::Window> Shown =
        Make<Engine::Window>(Engine::Window::Options{.Width = Width, .Height = Height, .WaitsForDisplay = false});
    Ref<Camera> Eye = SceneObject::Create("eye")->Add<Camera>();
};

TEST_F(WindowTest, ShowsTheWorldTheRightWayRound) {
    Eye->Host().SetPosition({0, 0, -6});
    const auto right = AddBox({1, 0, 0}, Color::FromHex(0xff0000));
    AddBox({-1, 1.5f, 0}, Color::FromHex(0x00ff00));
    const auto behind = AddBox({1, 0, 3}, Color::FromHex(0x0000ff));
    Game.RunFrame();

    const Vector3 atRed = Eye->WorldToScreenPoint({1, 0, 0}), atGreen = Eye->WorldToScreenPoint({-1, 1.5f, 0});
    Ref<Picture> seen = Shown->Capture();
    EXPECT_EQ(ColorAt(*seen, int(atRed.X), int(atRed.Y)), 'r');
    EXPECT_EQ(ColorAt(*seen, int(atGreen.X), int(atGreen.Y)), 'g');
    EXPECT_EQ(ColorAt(*seen, Width / 2, 5), '.');

    right->Host().DestroyNow();    // what was behind it comes to light …
    Shown->IsDrawing = false;
    Game.RunFrame();
    EXPECT_EQ(ColorAt(*Shown->Capture(), int(atRed.X), int(atRed.Y)), 'r');    // … in the next picture
    Shown->IsDrawing = true;
    Game.RunFrame();
    seen = Shown->Capture();
    EXPECT_EQ(ColorAt(*seen, int(atRed.X), int(atRed.Y)), 'b');

    behind->Host().SetActive(false);
    Eye->Host().Add<Engine::Bloom>();    // an image effect stands between the camera and the screen
    Game.RunFrame();
    seen = Shown->Capture();
    EXPECT_EQ(ColorAt(*seen, int(atRed.X), int(atRed.Y)), '.');
    EXPECT_EQ(ColorAt(*seen, int(atGreen.X), int(atGreen.Y)), 'g');
}

TEST_F(WindowTest, EffectsGoOnTopOfEachOther) {
    Eye->Host().SetPosition({0, 0, -6});
    AddBox({0, 0, 0}, Color::FromHex(0xff0000));
    for (int effects = 0; effects <= 3; ++effects) {
        Game.RunFrame();
        EXPECT_EQ(ColorAt(*Shown->Capture(), Width / 2, Height / 2), 'r') << effects;
        Eye->Host().Add<Engine::Bloom>();
    }
}

TEST_F(WindowTest, DrawsIntoPictures) {
    Eye->Host().SetPosition({0, 0, -6});
    AddBox({0, 2, 0}, Color::FromHex(0xff0000));
    const auto drawn = Make<RenderTexture>("drawn", Width, Height), copy = Make<RenderTexture>("copy", Width, Height);
    Graphics::Current().Render(*Eye, *drawn);
    Graphics::Current().Copy(*drawn, copy.Get());

    Eye->Target = drawn;
    const Vector3 at = Eye->WorldToScreenPoint({0, 2, 0});
    for (const auto& texture : {drawn, copy}) {
        Picture pixels("pixels", Width, Height);
        Graphics::Current().Read(*texture, pixels);
        EXPECT_EQ(ColorAt(pixels, int(at.X), int(at.Y)), 'r') << texture->Name;
        EXPECT_EQ(ColorAt(pixels, int(at.X), Height - int(at.Y)), '.') << texture->Name;
    }
}

TEST_F(WindowTest, WhatIsLoadedAheadIsPaintedOnce) {
    Eye->Host().SetPosition({0, 0, -6});
    std::atomic<int> paintings = 0;
    const auto green = Make<Picture>("green", 1, 1, [&](Picture& picture) {
        ++paintings;
        picture.Pixels = {Picture::Pack(0, 255, 0, 255)};
    });
    Engine::Graphics::Current().LoadAhead({green});
    while (paintings == 0) Game.RunFrame();
    Game.RunFrame();
    AddBox({0, 0, 0}, Color::White())->Materials[0]->SetMainTexture(green);
    Game.RunFrame();
    EXPECT_EQ(ColorAt(*Shown->Capture(), Width / 2, Height / 2), 'g');
    EXPECT_EQ(paintings, 1);
}

class TwoButtons : public Component {
public:
    int Presses = 0;
    void OnActivated() override { Engine::Widgets::OnDraw().Attach(Bind<&TwoButtons::Draw>(this)); }
    void Draw(Engine::Widgets& widgets) {
        Presses += widgets.Button({{0, 0}, {60, 40}}, "One");
        widgets.Button({{100, 0}, {160, 40}}, "Two");
    }
};

TEST_F(WindowTest, DevelopersButtonsKeepTheirFingers) {
    const auto buttons = SceneObject::Create("buttons")->Add<TwoButtons>();
    const auto click = [&](int x, int y) {
        int fingers = 0;
        for (const auto type : {SDL_MOUSEMOTION, SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP}) {
            SDL_Event event{};
            event.type = type;
            if (type == SDL_MOUSEMOTION) {
                event.motion.x = x;
                event.motion.y = y;
            } else {
                event.button.button = SDL_BUTTON_LEFT;
                event.button.x = x;
                event.button.y = y;
            }
            SDL_PushEvent(&event);
            Game.RunFrame();
            fingers += Engine::Pointers::Current().TouchCount();
        }
        return fingers;
    };
    Game.RunFrame();
    Game.RunFrame();
    EXPECT_EQ(click(30, 20), 0);
    EXPECT_EQ(buttons->Presses, 1);
    EXPECT_GT(click(30, 200), 0);    // the game's
    EXPECT_EQ(buttons->Presses, 1);
}

class InputLine : public Component {
public:
    std::string Entered;
    void OnActivated() override { Engine::Widgets::OnDraw().Attach(Bind<&InputLine::Draw>(this)); }
    void Draw(Engine::Widgets& widgets) {
        if (widgets.InputLine({{0, 0}, {160, 40}}, _text, false)) Entered = std::exchange(_text, {});
    }

private:
    std::string _text;
};

TEST_F(WindowTest, DevelopersLineHearsTheShortestPressOfAKey) {
    const auto line = SceneObject::Create("line")->Add<InputLine>();
    const auto press = [&](SDL_Keycode key) {
        for (const auto type : {SDL_KEYDOWN, SDL_KEYUP}) {    // within one frame
            SDL_Event event{};
            event.type = type;
            event.key.keysym.sym = key;
            SDL_PushEvent(&event);
        }
        Game.RunFrame();
        Game.RunFrame();
    };
    for (int frame = 0; frame < 5; ++frame) Game.RunFrame();    // until it has the keyboard
    SDL_Event event{};
    event.type = SDL_TEXTINPUT;
    std::strcpy(event.text.text, "abc");
    SDL_PushEvent(&event);
    Game.RunFrame();
    press(SDLK_BACKSPACE);
    EXPECT_EQ(line->Entered, "");
    press(SDLK_RETURN);
    EXPECT_EQ(line->Entered, "ab");
}

struct PauseEar : Component {
    std::string Heard;
    void OnApplicationPause(bool isPaused) override { Heard += isPaused ? "gone " : "back "; }
};

TEST_F(WindowTest, TheGameHearsThatItLeavesTheScreen) {
    const auto ear = SceneObject::Create("ear")->Add<PauseEar>();
    for (const int change : {SDL_WINDOWEVENT_RESTORED, SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_RESTORED}) {
        SDL_Event event{};
        event.type = SDL_WINDOWEVENT;
        event.window.event = Uint8(change);
        SDL_PushEvent(&event);
        Game.RunFrame();
    }
    EXPECT_EQ(ear->Heard, "gone back ");
}

}    // namespace
