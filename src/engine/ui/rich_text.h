#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/math/color.h"
#include "engine/math/rect.h"

namespace Engine {

class FontFace;

enum class TextAlign { Left, Center, Right };
enum class TextPlace { Top, Middle, Bottom };

struct TextStyle {
    std::string Font;
    float Size = 40;
    bool IsBold = false, IsItalic = false;
    TextAlign Align = TextAlign::Left;
    bool WrapsWords = true;
    bool IsPlain = false;    // shows tags as they are written
    float LineSpacing = 1;
};

/// A letter of a laid-out text.
struct PlacedLetter {
    FontFace* Face = nullptr;
    char32_t Letter = 0;
    int Shape = 0;        // of the face
    float Advance = 0;    // of the pen, a share of the size
    float Size = 0;
    Vector2 Pen;              // on the base line; the text's upper left corner is (0, 0), y up
    Color Tint;               // white where the text names no colour
    bool HasTint = false;     // a colour tag replaces the label's colour
    bool IsJoined = false;    // stands right beside its neighbours already
    signed char Depth = 0;    // of texts of the other direction within each other

    bool RunsToLeft() const { return Depth % 2 != 0; }
};

struct TextLayout {
    Vector2 Size;
    int LineCount = 0;
    std::vector<PlacedLetter> Letters;
};

/// Lays out a text with the tags b, i, color, size, font and br, breaking lines between words at the
/// width (0 = never). Aligned within the width, or within its own longest line.
TextLayout LayOutText(std::string_view text, const TextStyle& style, float width);

std::u32string DecodeUtf8(std::string_view text);
std::string EncodeUtf8(std::u32string_view text);

/// "#RGB", "#RRGGBB", "#RRGGBBAA" or one of the plain colour names; false for anything else.
bool ParseColor(std::string_view text, Color& color);

}    // namespace Engine
