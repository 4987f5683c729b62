#include "engine/render/picture.h"

#include <memory>
#include <mutex>
#include <utility>

#include "engine/core/log.h"
#include "engine/render/in_parallel.h"
#include "engine/render/sprite_atlas.h"
#include "engine/scene/catalogue.h"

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

const stbi_uc* First(const FileData& data) { return reinterpret_cast<const stbi_uc*>(data.Bytes.data()); }

/// None, and a line in the log, when the file is missing or damaged.
std::vector<std::uint32_t> ReadPixels(const ContentFile& file, int& width, int& height) {
    const FileData data = file.Read();
    int channels = 0;
    const std::unique_ptr<stbi_uc, void (*)(void*)> bytes(
        stbi_load_from_memory(First(data), int(data.Bytes.size()), &width, &height, &channels, 4), stbi_image_free);
    if (!bytes) {
        LogError("interface", "picture ", file.Name(), " cannot be read (", stbi_failure_reason(),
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

/// Pictures of the content are loaded by their paths, as a whole or as a sprite of the whole. Their pixels
/// are read when they are first shown: tables name many more than a player sees in an evening.
Ref<Picture> LoadPicture(const std::string& path) {
    auto file = NeedContent(path);
    if (!file) return nullptr;
    const FileData data = file->Read();
    if (SpriteAtlas::NameIn(data.Bytes)) return CutOut(Catalogue::Load<Sprite>(path));
    int width = 0, height = 0, channels = 0;
    if (!stbi_info_from_memory(First(data), int(data.Bytes.size()), &width, &height, &channels)) {
        ReadPicture(*file);    // which says what is wrong
        const auto nothing = Make<Picture>(path, 1, 1);
        nothing->Pixels = {0};
        return nothing;
    }
    return Picture::OfFile(std::move(*file), width, height);
}

const struct RegisterPictures {
    RegisterPictures() { Catalogue::AddLoader<Picture>(LoadPicture); }
} Registered;

}    // namespace

Picture::Picture(std::string name, int width, int height) : Name(std::move(name)), Width(width), Height(height) {}

Picture::Picture(std::string name, int width, int height, std::function<void(Picture&)> paint)
    : Name(std::move(name)), Width(width), Height(height), _paint(std::move(paint)) {}

Ref<Picture> Picture::OfFile(ContentFile file, int width, int height) {
    const auto picture = Make<Picture>(file.Name(), width, height);
    picture->_file = std::move(file);
    return picture;
}

void Picture::ReadFile() {
    const std::scoped_lock lock(ReadingOf(*this));
    if (!Pixels.empty()) return;
    int width = 0, height = 0;
    Pixels = ReadPixels(*_file, width, height);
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

Ref<Picture> CutOut(const Ref<Sprite>& sprite) {
    if (!sprite) return nullptr;
    const Ref<Picture>& whole = sprite->Source;
    const int width = int(sprite->Area.Width()), height = int(sprite->Area.Height());
    if (!whole || (width == whole->Width && height == whole->Height)) return whole;
    return Make<Picture>(whole->Name + " cut", width, height, [sprite](Picture& picture) {
        const std::vector<std::uint32_t>& pixels = sprite->Source->NeedPixels();
        const int left = int(sprite->Area.Min.X), top = int(sprite->Area.Min.Y);
        for (int y = 0; y < picture.Height; ++y)
            std::copy_n(pixels.begin() + std::size_t(top + y) * sprite->Source->Width + left, picture.Width,
                        picture.Pixels.begin() + std::size_t(y) * picture.Width);
    });
}

Ref<Picture> ReadPicture(const ContentFile& file) {
    int width = 0, height = 0;
    std::vector<std::uint32_t> pixels = ReadPixels(file, width, height);
    if (pixels.empty()) return nullptr;
    const auto picture = Make<Picture>(file.Name(), width, height);
    picture->Pixels = std::move(pixels);
    return picture;
}

Ref<Picture> PaintedAhead(std::string name, int width, int height, std::function<void(Picture&)> paint) {
    return Make<Picture>(std::move(name), width, height, [paint = std::move(paint)](Picture& picture) {
        const auto file = FindContent(PathOfPainted(picture.Name));
        const Ref<Picture> painted = file ? ReadPicture(*file) : nullptr;
        if (painted && painted->Width == picture.Width && painted->Height == picture.Height)
            picture.Pixels = std::move(painted->Pixels);
        else
            paint(picture);
    });
}

bool WritePicture(const Picture& picture, const std::string& path) {
    return stbi_write_png(path.c_str(), picture.Width, picture.Height, 4, picture.Pixels.data(), picture.Width * 4) !=
           0;
}

}    // namespace Engine
