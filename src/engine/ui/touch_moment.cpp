#include "engine/ui/touch_moment.h"

#include <algorithm>

#include "engine/scene/time.h"

namespace Engine::TouchMoment {
namespace {
float g_afterLastFrame = 0;
}

float AfterLastFrame() { return g_afterLastFrame; }
void Set(float seconds) { g_afterLastFrame = std::clamp(seconds, 0.0f, Time::FrameSeconds()); }

}    // namespace Engine::TouchMoment
