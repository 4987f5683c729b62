#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/rect.h"
#include "engine/render/picture.h"

namespace Engine {

/// Where letters come from. Files are looked for by name below the folders; the first one that exists
/// counts, so a machine without the preferred font still shows every text.
struct FontSettings {
    std::vector<std::string> Folders;
    std::vector<std::string> Regular, Bold, Italic, BoldItalic;
    std::vector<std::string> Substitutes;    // for letters that the chosen face lacks

    static FontSettings Default();
};

/// One drawn letter in the shared letter picture.
struct Glyph {
    Ref<Picture> Source;    // none for a blank
    Rect Area;              // pixels of the picture, y downwards
    Vector2 Offset;         // from the pen to the upper left corner, pixels, y up
    int Pixels = 0;         // letter size that it was drawn at
};

/// What stands for one letter of a word or for several: see FontFace::ShapesOf.
struct WordShape {
    int Shape = 0;
    std::size_t Letter = 0;    // the first one it stands for
    float Advance = 0;
    Vector2 Offset;    // from the pen
};

/// One font file. Its shapes are known by their numbers. Measures are shares of the letter size, without rounding to
/// pixels, so a text is as wide in a headless run as on any screen.
class FontFace {
public:
    ~FontFace();

    float Ascent() const { return _ascent; }      // above the base line
    float Descent() const { return _descent; }    // below it, positive
    int ShapeOf(char32_t letter) const;           // 0: it has none
    /// How letters that join or change places are written, in the order in which they are read.
    std::vector<WordShape> ShapesOf(std::u32string_view word, bool isRightToLeft) const;
    float Advance(int shape) const;
    float Kerning(int left, int right) const;
    /// The shape drawn at so many whole pixels a letter size.
    const Glyph& Draw(int shape, float pixels);
    /// What lies behind that shape to set it off: the same, grown to all sides and also drawn so far down.
    const Glyph& DrawOutline(int shape, float pixels, float growth, float drop);

    static std::unique_ptr<FontFace> Read(const std::string& path);

private:
    struct Impl;
    FontFace();

    std::unique_ptr<Impl> _impl;
    float _ascent = 0, _descent = 0;
};

/// The faces of the game.
class Fonts {
public:
    static void Use(const FontSettings& settings);    // before the first text; else the default holds

    /// A name such as "Title-BoldItalic" chooses by its ending; bold and italic add to it.
    static FontFace& Find(std::string_view name, bool isBold, bool isItalic);
    /// The given face, or the first one that has the letter.
    static FontFace& ForLetter(FontFace& face, char32_t letter);
};

}    // namespace Engine
