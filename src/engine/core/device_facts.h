#pragma once

#include <string>

namespace Engine {

enum class DevicePlatform { Android, Ios, Desktop };

/// What the game knows of the device it runs on. The window fills in the screen and what draws; tests set what they
/// like.
struct DeviceFacts {
    DevicePlatform Platform = DevicePlatform::Android;
    std::string Model;
    std::string OperatingSystem;
    std::string ApplicationIdentifier = "com.bowling.client";
    std::string BuildVersion = "0.0.0";
    std::string UniqueIdentifier;    // empty: made and kept at first use, see DeviceIdentifier()

    int ScreenWidth = 1080;    // pixels
    int ScreenHeight = 1920;

    int ProcessorCount = 1;
    int ProcessorMegahertz = 0;
    int SystemMemoryMegabytes = 0;

    std::string GraphicsName;    // without the driver's version
    int GraphicsIdentifier = 0;
    std::string GraphicsInterface = "OpenGLES3";    // OpenGLES2, OpenGLES3, OpenGLCore, Metal …
    std::string GraphicsVersion;
    int GraphicsMemoryMegabytes = 0;
    bool HasGraphicsThread = false;
    bool HasEtc2Textures = true;

    bool IsOnline = true;    // off: as in flight mode; see also HasNetwork() and CanReach()
};

/// Main thread; the build version may be read anywhere once the game has started.
const DeviceFacts& Device();
DeviceFacts& ChangeDevice();
DeviceFacts ReadDevice();    // what this machine tells of itself

}    // namespace Engine

using Engine::Device;
using Engine::DeviceFacts;
using Engine::DevicePlatform;
