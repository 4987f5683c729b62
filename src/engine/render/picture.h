#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/object.h"
#include "engine/math/color.h"
#include "engine/math/rect.h"
#include "engine/scene/content.h"

namespace Engine {

/// Pixels that quads are cut from: straight (not premultiplied) red, green, blue, opacity, a byte
/// each, top row first. A picture without pixels stands for one that the renderer itself draws, such
/// as a camera's target.
class Picture : public Object {
public:
    Picture(std::string name, int width, int height);
    /// Painted when somebody first needs the pixels; a headless run seldom does.
    Picture(std::string name, int width, int height, std::function<void(Picture&)> paint);

    std::string Name;
    int Width = 0, Height = 0;
    std::vector<std::uint32_t> Pixels;    // bytes in memory order R, G, B, A
    std::uint32_t Version = 1;            // goes up when the pixels have changed
    bool IsRepeating = false;             // beyond its edges; otherwise the edge goes on
    bool IsShrunkSmoothly = false;        // keeps smaller copies for surfaces far away

    /// Its pixels are read when somebody first needs them; all are clear when the file is damaged.
    static Ref<Picture> OfFile(ContentFile file, int width, int height);

    /// Paints or reads it if that is still to be done.
    const std::vector<std::uint32_t>& NeedPixels();
    /// Frees the pixels of a picture that can be painted or read again; who has copied them calls it.
    void LetPixelsGo();
    bool IsOfFile() const { return _file.has_value(); }
    /// Reads the files of all these, several at once.
    static void ReadFiles(const std::vector<Ref<Picture>>& pictures);

    static constexpr std::uint32_t Pack(int r, int g, int b, int a) {
        return std::uint32_t(r) | std::uint32_t(g) << 8 | std::uint32_t(b) << 16 | std::uint32_t(a) << 24;
    }

private:
    void ReadFile();

    std::function<void(Picture&)> _paint;
    std::optional<ContentFile> _file;
};

std::uint32_t PackColor(Color color);
Color UnpackColor(std::uint32_t packed);

/// Reads a PNG or JPEG file; none when it is missing or damaged, with a line in the log.
Ref<Picture> ReadPicture(const ContentFile& file);
inline Ref<Picture> ReadPicture(const std::string& path) { return ReadPicture(ContentFile(path, path)); }
/// For what takes long to paint: the program draw_content has done it, and the file is read in its stead. Without the
/// file it is painted after all.
Ref<Picture> PaintedAhead(std::string name, int width, int height, std::function<void(Picture&)> paint);
inline std::string PathOfPainted(const std::string& name) {
    return "Assets/AssetBundles/Textures/Painted/" + name + ".png";
}
/// Writes a PNG file; false when the file cannot be written.
bool WritePicture(const Picture& picture, const std::string& path);

/// The part of a picture that one image shows. With borders, the corners keep their size while the
/// middle stretches.
class Sprite : public Object {
public:
    Sprite(Ref<Picture> source, Rect area, float unitsPerPixel = 1);

    Ref<Picture> Source;
    Rect Area;                                         // in pixels, y downwards from the top row
    float UnitsPerPixel = 1;                           // of its own size and of its borders
    float Left = 0, Right = 0, Top = 0, Bottom = 0;    // borders, in pixels

    bool HasBorders() const { return Left > 0 || Right > 0 || Top > 0 || Bottom > 0; }
    Vector2 OwnSize() const { return Area.Size() * UnitsPerPixel; }
};

/// What a sprite shows, alone: its source may hold many more, and materials take whole pictures.
Ref<Picture> CutOut(const Ref<Sprite>& sprite);

}    // namespace Engine

using Engine::Picture;
using Engine::Sprite;
