#include <malloc.h>
#include <signal.h>

#include <cstdlib>
#include <cstring>
#include <iostream>

#include "app/pace.h"
#include "app/self_play.h"
#include "common/constants.h"
#include "core_loop/states/core_loop_state_machine.h"
#include "engine/audio/audio_device.h"
#include "engine/core/device_facts.h"
#include "engine/core/log.h"
#include "engine/core/main_thread.h"
#include "engine/render/ogre/phone_motor.h"
#include "engine/ui/font.h"
#include "foundation/config/player_storage.h"
#include "foundation/config/project_configuration.h"
#include "foundation/config/stored_names.h"
#include "gameplay/input/vibration.h"

namespace {

constexpr const char* Help = R"(The game itself. ./play starts it, together with the game server that it needs.
  --by-itself     plays by itself, writes pictures to pictures/ and prints the score sheets
  --port NUMBER   where its server listens on this device (7001)
  --help          shows this
)";

struct Options {
    bool IsByItself = false;
    std::string Port;    // of the game server on this computer, when it is not the usual one
};

Options ReadOptions(int count, char** words) {
    Options options;
    for (int i = 1; i < count; ++i) {
        if (!std::strcmp(words[i], "--help")) {
            std::cout << Help;
            std::exit(0);
        }
        if (!std::strcmp(words[i], "--by-itself")) {
            options.IsByItself = true;
            continue;
        }
        if (!std::strcmp(words[i], "--port") && i + 1 < count) {
            options.Port = words[++i];
            continue;
        }
        std::cerr << "What does " << words[i] << " mean here?\n\n" << Help;
        std::exit(2);
    }
    return options;
}

/// What the game feels like in the hand.
void ConnectVibration() {
    const auto motor = Make<Engine::PhoneMotor>();
    Vibration::Device device;
    device.Vibrate = [motor] { motor->Shake(1, 0.4f); };
    device.Play = [motor](Vibration::PresetType preset) {
        const bool isLight = preset == Vibration::PresetType::Selection ||
                             preset == Vibration::PresetType::LightImpact ||
                             preset == Vibration::PresetType::SoftImpact;
        motor->Shake(isLight ? 0.4f : 1, isLight ? 0.03f : 0.08f);
    };
    device.PlayConstant = [motor](float intensity, float, float seconds) { motor->Shake(intensity, seconds); };
    Vibration::SetDevice(std::move(device));
}

/// The server of this game may have had to take another port than the one that the configuration names.
void FindServerAt(const std::string& port) {
    ConfigurationData& configuration = *ProjectConfiguration::Instance().StaticData;
    constexpr std::string_view Usual = "//127.0.0.1:7001/";
    auto values = ConfigurationData::ToDictionary(configuration);
    for (auto& [name, value] : values)
        if (const auto place = value.find(Usual); place != std::string::npos)
            value.replace(place, Usual.size(), "//127.0.0.1:" + port + "/");
    ConfigurationData::ApplyDictionary(values, configuration);
}

volatile sig_atomic_t isAskedToEnd = 0;

/// Ctrl+C, and the end of the session, save what closing the window saves. Who asks twice does not want to wait.
void EndWhenAsked() {
    for (const int signalNumber : {SIGINT, SIGTERM, SIGHUP})
        signal(signalNumber, [](int number) {
            isAskedToEnd = 1;
            signal(number, SIG_DFL);
        });
}

int Play(const Options& options) {
    Engine::SetTerminalLogKind(Engine::LogKind::Error);
    Engine::ChangeDevice().BuildVersion = BUILD_VERSION;
    Engine::SetContentFolder(Engine::PackageFolder() + "/settings");    // all other content is in bundles
    Engine::Fonts::Use(Engine::FontSettings::Default());                // a machine without any is told so, once
    Engine::Runtime runtime;
    if (!options.Port.empty()) FindServerAt(options.Port);
    const Ref<Engine::Window> window = Make<Engine::Window>(Engine::Window::Options{});
    if (options.IsByItself) {
        PlayByItself(runtime, *window);
        return 0;
    }
    EndWhenAsked();
    AudioDevice::Open();
    ConnectVibration();
    Client::CoreLoop::MonoCoreLoop::CreateCoreLoop();
    Scenes::Load(Game::Constants::INIT_SCENE_NAME);
    for (Pace pace(runtime); !window->IsClosed() && !runtime.IsQuitting() && !isAskedToEnd;) pace.RunFrame();
    PlayerStorage::DeleteKey(Game::Vocabulary::MATCH_RETURNS);    // who ends the game himself may return to his match
    runtime.RequestQuit();    // also when the window was closed: what the game still has to save is saved now
    Vibration::SetDevice({});
    AudioDevice::Close();
    if (!runtime.WhyGivenUp().empty()) throw Engine::Error(runtime.WhyGivenUp());
    return 0;
}

}    // namespace

int main(int count, char** words) {
    // The room of pictures that have gone is given back, what each frame needs anew is kept.
    mallopt(M_MMAP_THRESHOLD, 256 * 1024);
    mallopt(M_TRIM_THRESHOLD, 256 * 1024 * 1024);
    Engine::MainThread::Adopt();
    const Options options = ReadOptions(count, words);
    try {
        return Play(options);
    } catch (const std::exception& error) {
        Engine::SetTerminalLogKind(Engine::LogKind::Error);
        LogError("game", "it cannot go on: ", error.what());
        return 1;
    }
}
