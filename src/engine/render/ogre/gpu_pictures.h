#pragma once

#include <OgreTexture.h>

#include <unordered_map>

#include "engine/render/camera.h"

namespace Engine {

/// The pictures that the graphics card holds, made and renewed when they are needed.
class GpuPictures {
public:
    Ogre::TexturePtr Get(Picture* picture);    // a white one for none
    void Forget();                             // those whose pictures have gone

private:
    struct Entry {
        Handle<Picture> Source;
        Ogre::TexturePtr Texture;
        std::uint32_t Version = 0;
    };
    static void Load(Entry& entry, Picture& picture);

    std::unordered_map<const Picture*, Entry> _entries;
    Ref<Picture> _white;
};

}    // namespace Engine
