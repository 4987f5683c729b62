#pragma once

#include <OgreTexture.h>

#include <unordered_map>

#include "engine/render/camera.h"

namespace Engine {

/// The pictures that the graphics card holds, made and renewed when they are needed.
class GpuPictures {
public:
    Ogre::TexturePtr Get(Picture* picture);    // a white one for none
    /// Reads the files of those that are not there yet, several at once.
    void Expect(const std::vector<Ref<Picture>>& pictures) const;
    /// At the end of a frame: those whose pictures have gone, and when there are many, those not seen for longest.
    void Forget();

private:
    struct Entry {
        Handle<Picture> Source;
        Ogre::TexturePtr Texture;
        std::uint32_t Version = 0;
        std::uint32_t LastFrame = 0;    // in which it was drawn
    };
    static void Load(Entry& entry, Picture& picture);
    void ForgetUnseen();

    std::unordered_map<const Picture*, Entry> _entries;
    Ref<Picture> _white;
    std::uint32_t _frame = 1;
};

}    // namespace Engine
