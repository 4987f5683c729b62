#include "engine/ui/rich_text.h"

#include <algorithm>
#include <cctype>
#include <cstdlib>

#include "engine/ui/font.h"
#include "engine/ui/joined_letters.h"

namespace Engine {

std::u32string DecodeUtf8(std::string_view text) {
    std::u32string letters;
    letters.reserve(text.size());
    for (std::size_t i = 0; i < text.size();) {
        const auto first = static_cast<unsigned char>(text[i++]);
        if (first < 0x80) {
            letters += char32_t(first);
            continue;
        }
        const int rest = first >= 0xf0 && first < 0xf8 ? 3 : first >= 0xe0 && first < 0xf0 ? 2 : first >= 0xc2 ? 1 : 0;
        char32_t letter = first & (0x3f >> rest);
        int read = 0;
        while (read < rest && i < text.size() && (text[i] & 0xc0) == 0x80) {
            letter = letter << 6 | (text[i++] & 0x3f);
            ++read;
        }
        letters += rest && read == rest ? letter : U'\uFFFD';
    }
    return letters;
}

std::string EncodeUtf8(std::u32string_view text) {
    std::string bytes;
    for (const char32_t letter : text) {
        if (letter < 0x80) {
            bytes += char(letter);
        } else if (letter < 0x800) {
            bytes += char(0xc0 | letter >> 6);
            bytes += char(0x80 | (letter & 0x3f));
        } else if (letter < 0x10000) {
            bytes += char(0xe0 | letter >> 12);
            bytes += char(0x80 | (letter >> 6 & 0x3f));
            bytes += char(0x80 | (letter & 0x3f));
        } else {
            bytes += char(0xf0 | letter >> 18);
            bytes += char(0x80 | (letter >> 12 & 0x3f));
            bytes += char(0x80 | (letter >> 6 & 0x3f));
            bytes += char(0x80 | (letter & 0x3f));
        }
    }
    return bytes;
}

bool ParseColor(std::string_view text, Color& color) {
    static constexpr struct {
        std::string_view Name;
        unsigned Rgb;
    } names[] = {{"red", 0xff0000},    {"green", 0x008000}, {"blue", 0x0000ff},    {"white", 0xffffff},
                 {"black", 0x000000},  {"grey", 0x808080},  {"gray", 0x808080},    {"yellow", 0xffeb04},
                 {"orange", 0xffa500}, {"cyan", 0x00ffff},  {"magenta", 0xff00ff}, {"purple", 0x800080}};
    for (const auto& known : names) {
        if (known.Name == text) {
            color = Color::FromHex(known.Rgb);
            return true;
        }
    }

    if (text.empty() || text[0] != '#') return false;
    text.remove_prefix(1);
    const auto isHex = [](unsigned char c) { return std::isxdigit(c) != 0; };
    if (!std::all_of(text.begin(), text.end(), isHex)) return false;

    std::string digits;
    if (text.size() == 3 || text.size() == 4) {
        for (const char digit : text) digits.append(2, digit);
    } else {
        digits = text;
    }
    if (digits.size() == 6) digits += "ff";
    if (digits.size() != 8) return false;
    const auto value = std::strtoul(digits.c_str(), nullptr, 16);
    color = Color::FromHex(unsigned(value >> 8), (value & 255) / 255.0f);
    return true;
}

namespace {

/// How the letters from here on look. Tags nest, so the reader keeps a pile of these.
struct Look {
    std::string Tag;
    std::string Font;
    float Size = 0;
    bool IsBold = false, IsItalic = false, HasTint = false;
    Color Tint;
    FontFace* Face = nullptr;

    void ChooseFace() { Face = &Fonts::Find(Font, IsBold, IsItalic); }
};

/// Text without its tags, each letter with its face and size.
class TagReader {
public:
    TagReader(const TextStyle& style) : _baseSize(style.Size), _isPlain(style.IsPlain) {
        _looks.push_back({.Font = style.Font, .Size = style.Size, .IsBold = style.IsBold, .IsItalic = style.IsItalic});
        _looks.back().ChooseFace();
    }

    std::vector<PlacedLetter> Read(std::string_view text) {
        std::vector<PlacedLetter> letters;
        const std::u32string all = DecodeUtf8(text);
        for (std::size_t i = 0; i < all.size(); ++i) {
            if (all[i] == U'\r') continue;
            if (all[i] == U'<' && !_isPlain) {
                const std::size_t end = all.find(U'>', i);
                if (end != all.npos) {
                    const std::string tag = EncodeUtf8(std::u32string_view(all).substr(i + 1, end - i - 1));
                    if (tag == "br") {
                        Add(letters, U'\n');
                        i = end;
                        continue;
                    }
                    if (Apply(tag)) {
                        i = end;
                        continue;
                    }
                }
            }
            Add(letters, all[i]);
        }
        return letters;
    }

private:
    void Add(std::vector<PlacedLetter>& letters, char32_t letter) const {
        const Look& look = _looks.back();
        FontFace* face = letter > U' ' ? &Fonts::ForLetter(*look.Face, letter) : look.Face;
        const int shape = face->ShapeOf(letter);
        letters.push_back({.Face = face,
                           .Letter = letter,
                           .Shape = shape,
                           .Advance = face->Advance(shape),
                           .Size = look.Size,
                           .Tint = look.Tint,
                           .HasTint = look.HasTint});
    }

    /// False when it is no tag of ours: it is then shown as it is written.
    bool Apply(std::string_view tag) {
        if (!tag.empty() && tag[0] == '/') return Close(tag.substr(1));

        const std::size_t equals = tag.find('=');
        const std::string_view name = tag.substr(0, equals);
        std::string_view value = equals == tag.npos ? std::string_view() : tag.substr(equals + 1);
        if (value.size() >= 2 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);

        Look look = _looks.back();
        look.Tag = name;
        if (name == "b") {
            look.IsBold = true;
        } else if (name == "i") {
            look.IsItalic = true;
        } else if (name == "color") {
            look.HasTint = ParseColor(value, look.Tint);
            if (!look.HasTint) return false;
        } else if (name == "font") {
            look.Font = value;
        } else if (name == "size") {
            if (!ReadSize(value, look.Size)) return false;
        } else {
            return false;
        }
        look.ChooseFace();
        _looks.push_back(look);
        return true;
    }

    bool ReadSize(std::string_view value, float& size) const {
        const std::string text(value);
        char* end = nullptr;
        const float number = std::strtof(text.c_str(), &end);
        if (end == text.c_str() || !(number > 0) || number > 1000) return false;
        size = *end == '%' ? _baseSize * number / 100 : number;
        return true;
    }

    bool Close(std::string_view name) {
        for (std::size_t i = _looks.size() - 1; i > 0; --i) {
            if (_looks[i].Tag != name) continue;
            _looks.resize(i);
            return true;
        }
        return name == "b" || name == "i" || name == "color" || name == "font" || name == "size";
    }

    std::vector<Look> _looks;
    float _baseSize;
    bool _isPlain;
};

/// Letters from First up to, not including, End, without the blanks that a line break swallows.
struct Line {
    std::size_t First = 0, End = 0;
    float Width = 0;
};

float StepTo(const std::vector<PlacedLetter>& letters, std::size_t i, std::size_t lineStart) {
    const PlacedLetter& letter = letters[i];
    float step = letter.Advance * letter.Size;
    if (i > lineStart && letters[i - 1].Face == letter.Face && !letter.IsJoined)
        step += letter.Face->Kerning(letters[i - 1].Shape, letter.Shape) * letter.Size;
    return step;
}

std::vector<Line> BreakLines(const std::vector<PlacedLetter>& letters, float width) {
    constexpr float Tolerance = 0.01f;    // a text must fit the width that it was measured to need
    std::vector<Line> lines;
    Line line;
    float pen = 0;
    std::size_t blank = 0;      // the last blank of this line, where it may break
    float widthAtBlank = -1;    // negative: no blank yet

    const auto startAt = [&](std::size_t next) {
        lines.push_back(line);
        line = {next, next, 0};
        pen = 0;
        widthAtBlank = -1;
    };
    for (std::size_t i = 0; i < letters.size(); ++i) {
        if (letters[i].Letter == U'\n') {
            startAt(i + 1);
            continue;
        }
        const float after = pen + StepTo(letters, i, line.First);
        if (letters[i].Letter == U' ') {
            if (line.End > line.First) {
                blank = i;
                widthAtBlank = line.Width;
            }
            pen = after;
            continue;
        }
        if (width > 0 && after > width + Tolerance && i > line.First) {
            const std::size_t next = widthAtBlank >= 0 ? blank + 1 : i;
            if (widthAtBlank >= 0) {
                line.End = blank;
                line.Width = widthAtBlank;
            }
            startAt(next);
            i = next - 1;
            continue;
        }
        pen = after;
        line.End = i + 1;
        line.Width = pen;
    }
    lines.push_back(line);
    return lines;
}

}    // namespace

TextLayout LayOutText(std::string_view text, const TextStyle& style, float width) {
    TextLayout layout;
    std::vector<PlacedLetter> letters = TagReader(style).Read(text);
    if (letters.empty()) return layout;

    JoinLetters(letters);
    const std::vector<Line> lines = BreakLines(letters, style.WrapsWords ? width : 0);
    for (const Line& line : lines) layout.Size.X = std::max(layout.Size.X, line.Width);
    const float room = width > 0 ? width : layout.Size.X;

    FontFace& baseFace = Fonts::Find(style.Font, style.IsBold, style.IsItalic);
    float top = 0;
    for (const Line& line : lines) {
        float ascent = 0, descent = 0;
        for (std::size_t i = line.First; i < line.End; ++i) {
            ascent = std::max(ascent, baseFace.Ascent() * letters[i].Size);
            descent = std::max(descent, baseFace.Descent() * letters[i].Size);
        }
        if (ascent == 0) {
            ascent = baseFace.Ascent() * style.Size;
            descent = baseFace.Descent() * style.Size;
        }

        const float free = room - line.Width;
        PutInDrawnOrder(std::span(letters).subspan(line.First, line.End - line.First));
        float pen = style.Align == TextAlign::Left ? 0 : style.Align == TextAlign::Center ? free / 2 : free;
        for (std::size_t i = line.First; i < line.End; ++i) {
            const float step = StepTo(letters, i, line.First);
            const float kerning = step - letters[i].Advance * letters[i].Size;
            letters[i].Pen += {pen + kerning, top - ascent};    // a joined letter may lie beside the pen
            if (letters[i].Letter > U' ') layout.Letters.push_back(letters[i]);
            pen += step;
        }
        top -= (ascent + descent) * style.LineSpacing;
    }
    layout.Size.Y = -top;
    layout.LineCount = int(lines.size());
    return layout;
}

}    // namespace Engine
