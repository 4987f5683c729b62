#include "engine/ui/font.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <unordered_map>

#include <hb.h>

#include "engine/core/error.h"
#include "engine/ui/shared_pictures.h"

#define STB_TRUETYPE_IMPLEMENTATION
#define STBTT_STATIC
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-function"
#include <stb/stb_truetype.h>
#pragma GCC diagnostic pop

namespace Engine {

FontSettings FontSettings::Default() {
    return {
        .Folders = {"content/fonts", "/usr/share/fonts", "/usr/local/share/fonts", "/usr/share/fonts-droid-fallback"},
        .Regular = {"Roboto-Bold.ttf", "Inter-Bold.otf", "DejaVuSans.ttf"},
        .Bold = {"Roboto-Black.ttf", "Inter-ExtraBold.otf", "DejaVuSans-Bold.ttf"},
        .Italic = {"Roboto-BoldItalic.ttf", "Inter-BoldItalic.otf", "DejaVuSans-Oblique.ttf"},
        .BoldItalic = {"Roboto-BlackItalic.ttf", "Inter-ExtraBoldItalic.otf", "DejaVuSans-BoldOblique.ttf"},
        .Substitutes = {"NotoSansArabicUI-Bold.ttf", "NotoSansDevanagariUI-Bold.ttf", "NotoSansThaiUI-Bold.ttf",
                        "DejaVuSans-Bold.ttf", "DejaVuSans.ttf", "DroidSansFallback.ttf", "NotoSansBengaliUI-Bold.ttf",
                        "NotoSansGujaratiUI-Bold.ttf", "NotoSansGurmukhiUI-Bold.ttf", "NotoSansKannadaUI-Bold.ttf",
                        "NotoSansKhmerUI-Bold.ttf", "NotoSansLaoUI-Bold.ttf", "NotoSansMalayalamUI-Bold.ttf",
                        "NotoSansMyanmarUI-Bold.ttf", "NotoSansOriyaUI-Bold.ttf", "NotoSansSinhalaUI-Bold.ttf",
                        "NotoSansTamilUI-Bold.ttf", "NotoSansTeluguUI-Bold.ttf"}};
}

// ---------------------------------------------------------------- faces

namespace {

struct ShaperEnd {
    void operator()(hb_font_t* font) const { hb_font_destroy(font); }
    void operator()(hb_buffer_t* buffer) const { hb_buffer_destroy(buffer); }
};
using Shaper = std::unique_ptr<hb_font_t, ShaperEnd>;

/// Measures in the file's own units.
Shaper MakeShaper(const std::vector<unsigned char>& file) {
    hb_blob_t* blob = hb_blob_create(reinterpret_cast<const char*>(file.data()), unsigned(file.size()),
                                     HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    hb_face_t* face = hb_face_create(blob, 0);
    Shaper shaper(hb_font_create(face));
    hb_face_destroy(face);    // the shaper keeps both
    hb_blob_destroy(blob);
    return shaper;
}

}    // namespace

struct FontFace::Impl {
    std::vector<unsigned char> File;
    stbtt_fontinfo Info{};
    float PerUnit = 0;    // letter size 1 in font units
    Shaper WordShaper;
    std::unordered_map<char32_t, int> Shapes;
    std::unordered_map<std::uint64_t, Glyph> Drawn;    // by shape and size
    std::map<std::array<int, 4>, Glyph> Outlines;      // by shape, size, growth and drop
    std::unordered_map<std::uint64_t, float> Kerning;
};

FontFace::FontFace() : _impl(std::make_unique<Impl>()) {}
FontFace::~FontFace() = default;

std::unique_ptr<FontFace> FontFace::Read(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    std::unique_ptr<FontFace> face(new FontFace);
    Impl& impl = *face->_impl;
    impl.File.assign(std::istreambuf_iterator<char>(file), {});
    if (impl.File.size() < 12) return nullptr;
    const int start = stbtt_GetFontOffsetForIndex(impl.File.data(), 0);
    if (start < 0 || !stbtt_InitFont(&impl.Info, impl.File.data(), start)) return nullptr;

    impl.WordShaper = MakeShaper(impl.File);
    impl.PerUnit = stbtt_ScaleForMappingEmToPixels(&impl.Info, 1);
    int ascent = 0, descent = 0, gap = 0;
    stbtt_GetFontVMetrics(&impl.Info, &ascent, &descent, &gap);
    face->_ascent = ascent * impl.PerUnit;
    face->_descent = -descent * impl.PerUnit;
    return face;
}

int FontFace::ShapeOf(char32_t letter) const {
    const auto [found, isNew] = _impl->Shapes.try_emplace(letter, 0);
    if (isNew) found->second = stbtt_FindGlyphIndex(&_impl->Info, int(letter));
    return found->second;
}

std::vector<WordShape> FontFace::ShapesOf(std::u32string_view word, bool isRightToLeft) const {
    const std::unique_ptr<hb_buffer_t, ShaperEnd> buffer(hb_buffer_create());
    hb_buffer_add_codepoints(buffer.get(), reinterpret_cast<const hb_codepoint_t*>(word.data()), int(word.size()), 0,
                             int(word.size()));
    hb_buffer_set_direction(buffer.get(), isRightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_buffer_guess_segment_properties(buffer.get());    // the script
    hb_shape(_impl->WordShaper.get(), buffer.get(), nullptr, 0);
    if (isRightToLeft) hb_buffer_reverse(buffer.get());

    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer.get(), &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer.get(), nullptr);
    const float unit = _impl->PerUnit;
    std::vector<WordShape> shapes;
    for (unsigned i = 0; i < count; ++i)
        shapes.push_back({int(infos[i].codepoint),
                          infos[i].cluster,
                          places[i].x_advance * unit,
                          {places[i].x_offset * unit, places[i].y_offset * unit}});
    return shapes;
}

float FontFace::Advance(int shape) const {
    int advance = 0, bearing = 0;
    stbtt_GetGlyphHMetrics(&_impl->Info, shape, &advance, &bearing);
    return advance * _impl->PerUnit;
}

float FontFace::Kerning(int left, int right) const {
    const auto [found, isNew] = _impl->Kerning.try_emplace(std::uint64_t(left) << 32 | std::uint64_t(right), 0.0f);
    if (isNew) found->second = stbtt_GetGlyphKernAdvance(&_impl->Info, left, right) * _impl->PerUnit;
    return found->second;
}

namespace {

int DrawnSize(float pixels) { return int(std::round(Clamp(pixels, 8, 200))); }

/// Opacities become white pixels on a shared picture.
void Keep(Glyph& glyph, int width, int height, Vector2 offset, const unsigned char* covers) {
    std::vector<std::uint32_t> pixels(std::size_t(width) * height);
    std::transform(covers, covers + pixels.size(), pixels.begin(),
                   [](unsigned char cover) { return Picture::Pack(255, 255, 255, cover); });
    const SharedPictures::Place place = SharedPictures::Add(width, height, pixels);
    glyph.Source = place.Source;
    glyph.Area = place.Area;
    glyph.Offset = offset;
}

}    // namespace

const Glyph& FontFace::Draw(int shape, float pixels) {
    const int size = DrawnSize(pixels);
    const auto [found, isNew] = _impl->Drawn.try_emplace(std::uint64_t(shape) << 16 | std::uint64_t(size));
    Glyph& glyph = found->second;
    if (!isNew) return glyph;

    glyph.Pixels = size;
    const float scale = _impl->PerUnit * size;
    int width = 0, height = 0, left = 0, top = 0;
    unsigned char* covers = stbtt_GetGlyphBitmap(&_impl->Info, scale, scale, shape, &width, &height, &left, &top);
    if (!covers) return glyph;

    Keep(glyph, width, height, {float(left), float(-top)}, covers);
    stbtt_FreeBitmap(covers, nullptr);
    return glyph;
}

const Glyph& FontFace::DrawOutline(int shape, float pixels, float growth, float drop) {
    constexpr float Steps = 4;    // of a pixel that growths differ by
    const int size = DrawnSize(pixels), grown = int(std::round(growth * Steps)), down = int(std::round(drop));
    const auto [found, isNew] = _impl->Outlines.try_emplace({shape, size, grown, down});
    Glyph& glyph = found->second;
    if (!isNew) return glyph;

    glyph.Pixels = size;
    const float reach = float(grown) / Steps;
    const int margin = int(std::ceil(reach)) + 1;
    const float perPixel = std::floor(255 / (reach + 2));    // from one pixel inside to one beyond the outline
    const auto edge = static_cast<unsigned char>(255 - perPixel);
    int width = 0, height = 0, left = 0, top = 0;
    unsigned char* distances = stbtt_GetGlyphSDF(&_impl->Info, _impl->PerUnit * size, shape, margin, edge, perPixel,
                                                 &width, &height, &left, &top);
    if (!distances) return glyph;

    std::vector<unsigned char> covers(std::size_t(width) * (height + down));
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const float inside = (distances[std::size_t(y) * width + x] - edge) / perPixel + reach;
            const auto cover = static_cast<unsigned char>(Clamp01(inside + 0.5f) * 255 + 0.5f);
            for (int lower = 0; cover > 0 && lower <= down; ++lower) {
                unsigned char& there = covers[std::size_t(y + lower) * width + x];
                there = std::max(there, cover);
            }
        }
    }
    stbtt_FreeSDF(distances, nullptr);
    Keep(glyph, width, height + down, {float(left), float(-top)}, covers.data());
    return glyph;
}

// ---------------------------------------------------------------- the game's faces

namespace {

std::string FindFile(const std::vector<std::string>& folders, const std::string& name) {
    namespace fs = std::filesystem;
    std::error_code ignored;
    for (const std::string& folder : folders) {
        for (fs::recursive_directory_iterator entry(folder, fs::directory_options::skip_permission_denied, ignored),
             end;
             entry != end; entry.increment(ignored)) {
            if (entry->path().filename() == name) return entry->path().string();
        }
    }
    return {};
}

struct LoadedFonts {
    const FontSettings Settings;
    std::map<std::string, std::unique_ptr<FontFace>> Files;
    std::array<FontFace*, 4> Styles{};    // regular, bold, italic, both

    explicit LoadedFonts(const FontSettings& settings) : Settings(settings) {
        const std::vector<std::string>* wanted[] = {&settings.Regular, &settings.Bold, &settings.Italic,
                                                    &settings.BoldItalic};
        for (int style = 0; style < 4; ++style) {
            for (const std::string& name : *wanted[style]) {
                if ((Styles[style] = Load(name))) break;
            }
            if (!Styles[style]) Styles[style] = Styles[0];
        }
        if (!Styles[0])
            throw Error("no font file found; install one of those that the font settings name, such as " +
                        (settings.Regular.empty() ? "none" : settings.Regular.back()));
    }

    FontFace* Load(const std::string& name) {
        const auto [found, isNew] = Files.try_emplace(name);
        if (isNew) {
            const std::string path = FindFile(Settings.Folders, name);
            if (!path.empty()) found->second = FontFace::Read(path);
        }
        return found->second.get();
    }
};

std::unique_ptr<LoadedFonts> loaded;

LoadedFonts& Loaded() {
    if (!loaded) loaded = std::make_unique<LoadedFonts>(FontSettings::Default());
    return *loaded;
}

}    // namespace

void Fonts::Use(const FontSettings& settings) { loaded = std::make_unique<LoadedFonts>(settings); }

FontFace& Fonts::Find(std::string_view name, bool isBold, bool isItalic) {
    const bool bold = isBold || name.find("Bold") != name.npos || name.find("Black") != name.npos;
    const bool italic = isItalic || name.find("Italic") != name.npos;
    return *Loaded().Styles[(bold ? 1 : 0) + (italic ? 2 : 0)];
}

FontFace& Fonts::ForLetter(FontFace& face, char32_t letter) {
    if (face.ShapeOf(letter)) return face;
    for (const std::string& name : Loaded().Settings.Substitutes) {    // read when they are needed
        FontFace* other = Loaded().Load(name);
        if (other && other->ShapeOf(letter)) return *other;
    }
    return face;
}

}    // namespace Engine
