#include "engine/render/picture.h"

#include <cstring>
#include <filesystem>
#include <utility>

#include "engine/core/log.h"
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

/// Pictures below the content folder are loaded by their paths, as a whole or as a sprite of the whole. Their pixels
/// are read when they are first shown: tables name many more than a player sees in an evening.
Ref<Picture> LoadPicture(const std::string& path) {
    const std::string file = ContentPath(path);
    if (!std::filesystem::is_regular_file(file)) return nullptr;
    int width = 0, height = 0, channels = 0;
    if (!stbi_info(file.c_str(), &width, &height, &channels)) return ReadPicture(file);    // which says what is wrong
    return Make<Picture>(file, width, height, [file](Picture& picture) {
        if (const Ref<Picture> read = ReadPicture(file)) picture.Pixels = std::move(read->Pixels);
    });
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

const std::vector<std::uint32_t>& Picture::NeedPixels() {
    if (_paint) {
        const auto paint = std::exchange(_paint, nullptr);
        Pixels.resize(std::size_t(Width) * Height);
        paint(*this);
    }
    return Pixels;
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
    int width = 0, height = 0, channels = 0;
    stbi_uc* bytes = stbi_load(path.c_str(), &width, &height, &channels, 4);
    if (!bytes) {
        LogError("interface", "picture ", path, " cannot be read (", stbi_failure_reason(),
                 "); nothing is shown for it");
        return nullptr;
    }
    auto picture = Make<Picture>(path, width, height);
    picture->Pixels.resize(std::size_t(width) * height);
    std::memcpy(picture->Pixels.data(), bytes, picture->Pixels.size() * 4);
    stbi_image_free(bytes);
    return picture;
}

bool WritePicture(const Picture& picture, const std::string& path) {
    return stbi_write_png(path.c_str(), picture.Width, picture.Height, 4, picture.Pixels.data(), picture.Width * 4) !=
           0;
}

}    // namespace Engine
