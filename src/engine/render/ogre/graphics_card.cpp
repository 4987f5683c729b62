#include "engine/render/ogre/graphics_card.h"

#include <GL/glx.h>
#include <OgreRenderSystemCapabilities.h>

#include "engine/core/device_facts.h"

namespace Engine {
namespace {

/// "Card 620 (driver 22.3, 256 bits)" without what stands in brackets behind it.
std::string WithoutDriver(const std::string& name) {
    return name.ends_with(')') ? name.substr(0, name.rfind(" (")) : name;
}

template <class Function>
Function Find(const char* name) {
    return reinterpret_cast<Function>(glXGetProcAddress(reinterpret_cast<const GLubyte*>(name)));
}

/// 0 where the driver does not tell.
int AskDriver(int what) {
    const auto ask = Find<Bool (*)(int, unsigned*)>("glXQueryCurrentRendererIntegerMESA");
    unsigned answer[3]{};
    return ask && glXGetCurrentContext() && ask(what, answer) ? int(answer[0]) : 0;
}

int MemoryMegabytes() {
    if (const int megabytes = AskDriver(GLX_RENDERER_VIDEO_MEMORY_MESA)) return megabytes;
    GLint kilobytes = 0;
    if (const auto get = Find<void (*)(GLenum, GLint*)>("glGetIntegerv")) {
        get(GL_GPU_MEMORY_INFO_DEDICATED_VIDMEM_NVX, &kilobytes);
        if (const auto forget = Find<GLenum (*)()>("glGetError")) forget();    // others do not know the question
    }
    return kilobytes / 1024;
}

}    // namespace

void ReadGraphicsCard(const Ogre::RenderSystemCapabilities& capabilities) {
    DeviceFacts& device = ChangeDevice();
    device.GraphicsName = WithoutDriver(capabilities.getDeviceName());
    device.GraphicsIdentifier = AskDriver(GLX_RENDERER_DEVICE_ID_MESA);
    device.GraphicsInterface = "OpenGLCore";
    device.GraphicsVersion = "OpenGL " + capabilities.getDriverVersion().toString();
    device.GraphicsMemoryMegabytes = MemoryMegabytes();
}

bool IsDrawnInSoftware() {
    const std::string& name = Device().GraphicsName;
    return name == "llvmpipe" || name == "softpipe" || name == "Software Rasterizer";
}

}    // namespace Engine
