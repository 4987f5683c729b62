#include "app/self_play.h"

#include <filesystem>
#include <iostream>

#include "engine/core/error.h"
#include "engine/math/random.h"
#include "gameplay/physics/ball.h"
#include "match_flow/lane_shell/free_play.h"
#include "match_flow/lane_shell/lane_screen.h"
#include "match_flow/lane_shell/scripted_bowler.h"

namespace {

constexpr float LongestGame = 300;    // seconds on the lane

/// The moments of a throw that are worth a picture, in their order.
struct Moment {
    const char* Name;
    bool (*HasCome)(const Game::FreePlay& play);
    float Delay;    // seconds
};

float BallPlace(const Game::FreePlay& play) { return play.Turn()->Parts.ObjectHolder->Ball->Host().Position().Z; }

constexpr Moment Moments[] = {
    {"1_rack", [](const Game::FreePlay&) { return true; }, 0.7f},
    {"2_aim", [](const auto& play) { return play.Turn()->Parts.Slingshot->SpeedProgress().Get() > 0.7f; }, 0.2f},
    {"3_roll", [](const auto& play) { return BallPlace(play) > 7; }, 0},
    {"4_impact", [](const auto& play) { return BallPlace(play) > 18; }, 0.12f},
    {"5_score", [](const auto& play) { return play.Display().IsCheering(); }, 0.5f},
    {"6_result", [](const auto& play) { return play.Display().IsResultShown(); }, 0.5f},
};

}    // namespace

void PlayByItself(Engine::Runtime& runtime, Engine::Window& window) {
    Random::Seed(1);
    const Ref<Game::FreePlay> play = SceneObject::Create("FreePlay")->Add<Game::FreePlay>();
    const Ref<Game::ScriptedBowler> bowler = play->Host().Add<Game::ScriptedBowler>();
    play->OnThrowBegan.Attach(Bind([&] { bowler->Throw(play->Turn()); }));

    std::filesystem::create_directories("pictures");
    const auto run = [&](const auto& condition) {
        if (!runtime.RunUntil(condition, LongestGame)) throw Engine::Error("the game does not come to its end");
    };
    window.IsDrawing = false;
    run([&] { return play->Turn() != nullptr; });
    for (const Moment& moment : Moments) {
        run([&] { return moment.HasCome(*play); });
        runtime.RunFor(moment.Delay);
        window.IsDrawing = true;
        for (int frame = 0; frame < 2; ++frame) runtime.RunFrame();    // what has gone is drawn once more
        Engine::WritePicture(*window.Capture(), std::string("pictures/") + moment.Name + ".png");
        window.IsDrawing = false;
    }
    std::cout << Game::WriteScoreSheet(play->Score());
}
