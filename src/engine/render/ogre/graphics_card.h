#pragma once

namespace Ogre {
class RenderSystemCapabilities;
}

namespace Engine {

/// Tells the device facts what draws here. Once there is a window.
void ReadGraphicsCard(const Ogre::RenderSystemCapabilities& capabilities);

/// Whether the processor draws, because there is no graphics card.
bool IsDrawnInSoftware();

}    // namespace Engine
