#include "engine/render/picture.h"

#include <filesystem>
#include <memory>
#include <mutex>
#include <utility>

#include "engine/core/log.h"
#include "engine/render/in_parallel.h"
#include "engine/scene/data_asset.h"

#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STBI_ONLY_PNG
#define STBI_ONLY_JPEG
#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-function"
#pragma GCC diagnostic ignored "-Wmissing-field-initializers"
#include <stb/stb_image.h>
#include <stb/stb_image_write.h>
#pragma GCC diagnostic pop

namespace Engine {

namespace {

/// None, and a line in the log, when the file is missing or damaged.
std::vector<std::uint32_t> ReadPixels(const std::string& path, int& width, int& height) {
    int channels = 0;
    const std::unique_ptr<stbi_uc, void (*)(void*)> bytes(stbi_load(path.c_str(), &width, &height, &channels, 4),
                                                          stbi_image_free);
    if (!bytes) {
        LogError("interface", "picture ", path, " cannot be read (", stbi_failure_reason(),
                 "); nothing is shown for it");
        return {};
    }
    const auto* first = reinterpret_cast<const std::uint32_t*>(bytes.get());
    return {first, first + std::size_t(width) * height};
}

/// One thread may need a picture that another one is reading ahead of time. Some pictures share a lock.
std::mutex& ReadingOf(const Picture& picture) {
    static std::mutex readings[64];
    return readings[reinterpret_cast<std::uintptr_t>(&picture) / 64 % std::size(readings)];
}

/// Pictures below the content folder are loaded by their paths, as a whole or as a sprite of the whole. Their pixels
/// are read when they are first shown: tables name many more than a player sees in an evening.
Ref<Picture> LoadPicture(const std::string& path) {
    const std::string file = ContentPath(path);
    if (!std::filesystem::is_regular_file(file)) return nullptr;
    int width = 0, height = 0, channels = 0;
    if (!stbi_info(file.c_str(), &width, &height, &channels)) return ReadPicture(file);    // which says what is wrong
    return Picture::OfFile(file, width, height);
}

const struct RegisterPictures {
    RegisterPictures() {
        Catalogue::AddLoader<Picture>(LoadPicture);
        Catalogue::AddLoader<Sprite>([](const std::string& path) -> Ref<Sprite> {
            const Ref<Picture> picture = Catalogue::Load<Picture>(path);
            if (picture) picture->IsShrunkSmoothly = true;
            return picture ? Make<Sprite>(picture, Rect{{0, 0}, {float(picture->Width), float(picture->Height)}})
                           : nullptr;
        });
    }
} Registered;

}    // namespace

Picture::Picture(std::string name, int width, int height) : Name(std::move(name)), Width(width), Height(height) {}

Picture::Picture(std::string name, int width, int height, std::function<void(Picture&)> paint)
    : Name(std::move(name)), Width(width), Height(height), _paint(std::move(paint)) {}

Ref<Picture> Picture::OfFile(const std::string& path, int width, int height) {
    const auto picture = Make<Picture>(path, width, height);
    picture->_file = path;
    return picture;
}

void Picture::ReadFile() {
    const std::scoped_lock lock(ReadingOf(*this));
    if (!Pixels.empty()) return;
    int width = 0, height = 0;
    Pixels = ReadPixels(_file, width, height);
    Pixels.resize(std::size_t(Width) * Height);
}

void Picture::ReadFiles(const std::vector<Ref<Picture>>& pictures) {
    std::vector<Picture*> ofFiles;
    for (const Ref<Picture>& picture : pictures)
        if (picture->IsOfFile()) ofFiles.push_back(picture.Get());
    InParallel(int(ofFiles.size()), AllHands, [&](int i) { ofFiles[i]->ReadFile(); });
}

namespace {

/// Some are painted ahead, on another thread. A painting may need others.
std::recursive_mutex& Painting() {
    static std::recursive_mutex painting;
    return painting;
}

}    // namespace

const std::vector<std::uint32_t>& Picture::NeedPixels() {
    if (IsOfFile()) ReadFile();
    if (!_paint) return Pixels;
    const std::scoped_lock lock(Painting());
    if (Pixels.empty()) {
        const std::uint32_t version = Version;
        Pixels.resize(std::size_t(Width) * Height);
        _paint(*this);
        Version = version;    // what is painted again looks as it did
    }
    return Pixels;
}

void Picture::LetPixelsGo() {
    if (IsOfFile()) {
        const std::scoped_lock lock(ReadingOf(*this));
        std::vector<std::uint32_t>().swap(Pixels);
    } else if (_paint) {
        const std::unique_lock lock(Painting(), std::try_to_lock);    // else they stay, rather than hold up a frame
        if (lock) std::vector<std::uint32_t>().swap(Pixels);
    }
}

std::uint32_t PackColor(Color color) {
    const auto toByte = [](float part) { return int(Clamp01(part) * 255 + 0.5f); };
    return Picture::Pack(toByte(color.R), toByte(color.G), toByte(color.B), toByte(color.A));
}

Color UnpackColor(std::uint32_t packed) {
    return {float(packed & 255) / 255, float(packed >> 8 & 255) / 255, float(packed >> 16 & 255) / 255,
            float(packed >> 24) / 255};
}

Sprite::Sprite(Ref<Picture> source, Rect area, float unitsPerPixel)
    : Source(std::move(source)), Area(area), UnitsPerPixel(unitsPerPixel) {}

Ref<Picture> ReadPicture(const std::string& path) {
    int width = 0, height = 0;
    std::vector<std::uint32_t> pixels = ReadPixels(path, width, height);
    if (pixels.empty()) return nullptr;
    const auto picture = Make<Picture>(path, width, height);
    picture->Pixels = std::move(pixels);
    return picture;
}

bool WritePicture(const Picture& picture, const std::string& path) {
    return stbi_write_png(path.c_str(), picture.Width, picture.Height, 4, picture.Pixels.data(), picture.Width * 4) !=
           0;
}

}    // namespace Engine
