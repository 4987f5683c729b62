#include "engine/render/ogre/gpu_pictures.h"

#include <OgreDepthBuffer.h>
#include <OgreHardwarePixelBuffer.h>
#include <OgreRenderTexture.h>
#include <OgreResourceGroupManager.h>
#include <OgreTextureManager.h>

#include <algorithm>

namespace Engine {

Ogre::TexturePtr GpuPictures::Get(Picture* picture) {
    if (!picture) {
        if (!_white) {
            _white = Make<Picture>("white", 1, 1);
            _white->Pixels = {0xffffffff};
        }
        picture = _white.Get();
    }
    Entry& entry = _entries[picture];
    if (entry.Texture && entry.Source.IsLost()) {    // another picture lies at the same address
        Ogre::TextureManager::getSingleton().remove(entry.Texture);
        entry = {};
    }
    if (!entry.Texture || entry.Version != picture->Version) Load(entry, *picture, picture->NeedPixels());
    entry.LastFrame = _frame;
    return entry.Texture;
}

void GpuPictures::Expect(const std::vector<Ref<Picture>>& pictures) const {
    std::vector<Ref<Picture>> missing;
    for (const Ref<Picture>& picture : pictures) {
        const auto known = _entries.find(picture.Get());
        if (known == _entries.end() || known->second.Source.IsLost()) missing.push_back(picture);
    }
    Picture::ReadFiles(missing);
}

GpuPictures::Batch::Batch(std::vector<Ref<Picture>> pictures)
    : Pictures(std::move(pictures)), Maker([this](const std::stop_token& stop) {
          while (Ready < Pictures.size() && !stop.stop_requested()) {
              Pictures[Ready]->NeedPixels();
              ++Ready;
          }
      }) {}

void GpuPictures::LoadAhead(std::vector<Ref<Picture>> pictures) {
    _ahead.push_back(std::make_unique<Batch>(std::move(pictures)));
}

void GpuPictures::LoadNextAhead() {
    for (const auto& batch : _ahead) {
        if (batch->Loaded == batch->Ready) continue;
        Picture& picture = *batch->Pictures[batch->Loaded++];
        if (!_entries.contains(&picture) && !picture.Pixels.empty()) {    // else somebody was quicker
            Entry& entry = _entries[&picture];
            Load(entry, picture, picture.Pixels);
            entry.LastFrame = _frame;
        }
        break;
    }
    std::erase_if(_ahead, [](const auto& batch) {
        if (batch->Loaded < batch->Pictures.size()) return false;
        for (const Ref<Picture>& picture : batch->Pictures) picture->LetPixelsGo();    // nobody paints any more
        return true;
    });
}

/// Whoever asks for the pixels settles the size, too.
void GpuPictures::Load(Entry& entry, Picture& picture, const std::vector<std::uint32_t>& pixels) {
    static int count = 0;
    const auto* target = dynamic_cast<RenderTexture*>(&picture);
    const auto width = Ogre::uint32(std::max(picture.Width, 1)), height = Ogre::uint32(std::max(picture.Height, 1));
    if (entry.Texture && (entry.Texture->getWidth() != width || entry.Texture->getHeight() != height)) {
        Ogre::TextureManager::getSingleton().remove(entry.Texture);
        entry.Texture.reset();
    }
    if (!entry.Texture) {
        entry.Source = &picture;
        const int usage = target                     ? int(Ogre::TU_RENDERTARGET)
                          : picture.IsShrunkSmoothly ? int(Ogre::TU_DEFAULT) | int(Ogre::TU_AUTOMIPMAP)
                                                     : int(Ogre::TU_DEFAULT);
        entry.Texture = Ogre::TextureManager::getSingleton().createManual(
            picture.Name + " #" + std::to_string(++count), Ogre::RGN_INTERNAL, Ogre::TEX_TYPE_2D, width, height,
            picture.IsShrunkSmoothly ? int(Ogre::MIP_UNLIMITED) : 0, Ogre::PF_BYTE_RGBA, usage, nullptr, false,
            target && target->Smoothing > 1 ? unsigned(target->Smoothing) : 0);
        if (target && !target->HasDepth)
            entry.Texture->getBuffer()->getRenderTarget()->setDepthBufferPool(Ogre::DepthBuffer::POOL_NO_DEPTH);
    }
    entry.Version = picture.Version;
    if (target || pixels.empty()) return;

    const Ogre::PixelBox box(width, height, 1, Ogre::PF_BYTE_RGBA, const_cast<std::uint32_t*>(pixels.data()));
    entry.Texture->getBuffer()->blitFromMemory(box);
    picture.LetPixelsGo();
}

void GpuPictures::Forget() {
    std::erase_if(_entries, [](auto& pair) {
        if (!pair.second.Source.IsLost()) return false;
        Ogre::TextureManager::getSingleton().remove(pair.second.Texture);
        return true;
    });
    ForgetUnseen();
    ++_frame;
}

/// Those of files only: they are there again in a moment.
void GpuPictures::ForgetUnseen() {
    constexpr std::size_t MostPixels = 10'000'000;    // several pages of the menu
    std::vector<decltype(_entries)::iterator> unseen;
    std::size_t pixels = 0;
    for (auto entry = _entries.begin(); entry != _entries.end(); ++entry) {
        if (!entry->second.Source->IsOfFile()) continue;
        pixels += std::size_t(entry->first->Width) * entry->first->Height;
        if (entry->second.LastFrame != _frame) unseen.push_back(entry);
    }
    if (pixels <= MostPixels) return;

    std::ranges::sort(unseen, {}, [](const auto& entry) { return entry->second.LastFrame; });
    for (const auto& entry : unseen) {
        if (pixels <= MostPixels) return;
        pixels -= std::size_t(entry->first->Width) * entry->first->Height;
        Ogre::TextureManager::getSingleton().remove(entry->second.Texture);
        _entries.erase(entry);
    }
}

}    // namespace Engine
