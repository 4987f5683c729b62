#include "engine/ui/label.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/font.h"
#include "engine/ui/layout.h"
#include "engine/ui/recolor.h"

namespace Engine {

namespace {
constexpr float Unknown = -1;
}

void Label::SetText(const Text& text) {
    if (_text == text.OrEmpty()) return;
    _text = text.OrEmpty();
    _layoutRoom.X = Unknown;
    if (HasHost() && IsLive()) Layouts::Touch(Area());
}
void Label::DrawInstead(std::string text) {
    if (_instead == text) return;
    _instead = std::move(text);
    _layoutRoom.X = Unknown;
}
void Label::SetStyle(TextStyle style) {
    _style = std::move(style);
    _layoutRoom.X = Unknown;
    if (HasHost() && IsLive()) Layouts::Touch(Area());
}
void Label::SetSize(float size) {
    TextStyle style = _style;
    style.Size = size;
    SetStyle(std::move(style));
}
void Label::SetAlign(TextAlign align) {
    _style.Align = align;
    _layoutRoom.X = Unknown;
}
void Label::SetLeastSize(float size) {
    _leastSize = size;
    _layoutRoom.X = Unknown;
}
void Label::SetCutsEnd(bool cutsEnd) {
    _cutsEnd = cutsEnd;
    _layoutRoom.X = Unknown;
}

Vector2 Label::PreferredSize(float width) const { return LayOutText(_text, _style, width).Size; }

namespace {

/// Of the longest word: a line must not be narrower, or it would break that.
float WidestWord(std::string text, const TextStyle& style) {
    bool isInTag = false;
    for (char& letter : text) {
        if (letter == '<' || letter == '>') isInTag = letter == '<';
        if (letter == ' ' && !isInTag) letter = '\n';
    }
    return LayOutText(text, style, 0).Size.X;
}

/// Without breaking a word.
bool Fits(const TextLayout& layout, const std::string& text, const TextStyle& style, Vector2 room) {
    constexpr float Tolerance = 0.5f;
    return layout.Size.X <= room.X + Tolerance && layout.Size.Y <= room.Y + Tolerance &&
           (layout.LineCount < 2 || WidestWord(text, style) <= room.X + Tolerance);
}

/// Breaks a centred text into lines of about the same length instead of leaving one word for the last.
void Balance(TextLayout& layout, const std::string& text, const TextStyle& style, float room) {
    constexpr int MostLines = 4, Rounds = 5;
    if (style.Align != TextAlign::Center || layout.LineCount < 2 || layout.LineCount > MostLines) return;

    float least = std::max(room * 0.5f, WidestWord(text, style)), most = room;
    for (int round = 0; round < Rounds; ++round) {
        const float width = (least + most) / 2;
        TextLayout narrower = LayOutText(text, style, width);
        if (narrower.LineCount > layout.LineCount || narrower.Size.X > width + 0.5f) {
            least = width;
            continue;
        }
        most = width;
        for (PlacedLetter& letter : narrower.Letters) letter.Pen.X += (room - width) / 2;
        layout = std::move(narrower);
    }
}

}    // namespace

const TextLayout& Label::LaidOut() const {
    const Vector2 room = Area().Size();
    if (_layoutRoom == room) return _layout;

    TextStyle style = _style;
    _layout = LayOutText(Drawn(), style, room.X);
    while (_leastSize > 0 && style.Size > _leastSize && !Fits(_layout, Drawn(), style, room)) {
        style.Size = std::max(_leastSize, style.Size * 0.93f);
        _layout = LayOutText(Drawn(), style, room.X);
    }
    if (_cutsEnd) CutEnd(style, room);
    Balance(_layout, Drawn(), style, room.X);
    _layoutRoom = room;
    return _layout;
}

void Label::CutEnd(const TextStyle& style, Vector2 room) const {
    constexpr unsigned char Follows = 0x80, Kind = 0xc0;    // bytes after the first one of a letter
    std::string left = Drawn(), seen = left;
    while (!left.empty() && !Fits(_layout, seen, style, room)) {
        while (left.size() > 1 && (static_cast<unsigned char>(left.back()) & Kind) == Follows) left.pop_back();
        left.pop_back();
        seen = left + "…";
        _layout = LayOutText(seen, style, room.X);
    }
}

float Label::TopOf(const TextLayout& layout) const {
    const Rect area = Area().Area();
    const float free = area.Height() - layout.Size.Y;
    return area.Max.Y - (_place == TextPlace::Top ? 0 : _place == TextPlace::Middle ? free / 2 : free);
}

Rect Label::LettersArea() const {
    const TextLayout& layout = LaidOut();
    if (layout.Letters.empty()) return {};
    const float start = Area().Area().Min.X, top = TopOf(layout);
    float left = layout.Letters.front().Pen.X, right = left;
    for (const PlacedLetter& letter : layout.Letters) {
        left = std::min(left, letter.Pen.X);
        right = std::max(right, letter.Pen.X + letter.Advance * letter.Size);
    }
    return {{start + left, top - layout.Size.Y}, {start + right, top}};
}

void Label::Paint(const Painting& painting) {
    if (_text.empty()) return;
    const Rect area = Area().Area();
    const TextLayout& layout = LaidOut();
    const float top = TopOf(layout);

    // At rest letters are drawn pixel by pixel; while something grows or turns they are stretched.
    const bool isAtRest = painting.IsAtRest();
    const float grey = GreyShare();
    const auto paint = [&](const Color* outline) {
        for (const PlacedLetter& letter : layout.Letters) {
            const float pixels = letter.Size * painting.PixelsPerUnit;
            const float grown = pixels / _style.Size;    // of a smaller letter the outline is smaller too
            const Glyph& glyph =
                outline ? letter.Face->DrawOutline(letter.Shape, pixels, _outlineWidth * grown, _outlineDrop * grown)
                        : letter.Face->Draw(letter.Shape, pixels);
            if (!glyph.Source) continue;

            Vector2 pen = Vector2{area.Min.X, top} + letter.Pen;
            float unit = letter.Size / glyph.Pixels;
            if (isAtRest) {
                const Vector2 pixel = painting.Place(pen);
                pen.Y += (std::round(pixel.Y) - pixel.Y) / painting.Place.Y.Y;
                unit = 1 / painting.PixelsPerUnit;
            }
            const Vector2 corner = pen + glyph.Offset * unit;
            const Vector2 size = glyph.Area.Size() * unit;
            Color color = outline ? *outline : letter.HasTint ? letter.Tint : Tint();
            color.A *= outline || letter.HasTint ? Tint().A : 1;
            painting.AddQuad(glyph.Source, {{corner.X, corner.Y - size.Y}, {corner.X + size.X, corner.Y}}, glyph.Area,
                             Recolored(color, {}, grey));
        }
    };
    if (_outline.A > 0) paint(&_outline);    // behind all letters, or it would lie on their neighbours
    paint(nullptr);
}

}    // namespace Engine
