#pragma once

#include <OgreTexture.h>

#include <atomic>
#include <memory>
#include <thread>
#include <unordered_map>

#include "engine/render/camera.h"

namespace Engine {

/// The pictures that the graphics card holds, made and renewed when they are needed.
class GpuPictures {
public:
    Ogre::TexturePtr Get(Picture* picture);    // a white one for none
    /// Reads the files of those that are not there yet, several at once.
    void Expect(const std::vector<Ref<Picture>>& pictures) const;
    /// Has them read or painted by another thread.
    void LoadAhead(std::vector<Ref<Picture>> pictures);
    /// Once a frame: takes over one that is ready.
    void LoadNextAhead();
    /// At the end of a frame: those whose pictures have gone, and when there are many, those not seen for longest.
    void Forget();

private:
    struct Entry {
        Handle<Picture> Source;
        Ogre::TexturePtr Texture;
        std::uint32_t Version = 0;
        std::uint32_t LastFrame = 0;    // in which it was drawn
    };
    struct Batch {
        explicit Batch(std::vector<Ref<Picture>> pictures);

        const std::vector<Ref<Picture>> Pictures;
        std::atomic<std::size_t> Ready = 0;    // so many from the front
        std::size_t Loaded = 0;
        std::jthread Maker;
    };
    static void Load(Entry& entry, Picture& picture, const std::vector<std::uint32_t>& pixels);
    void ForgetUnseen();

    std::unordered_map<const Picture*, Entry> _entries;
    Ref<Picture> _white;
    std::uint32_t _frame = 1;
    std::vector<std::unique_ptr<Batch>> _ahead;
};

}    // namespace Engine
