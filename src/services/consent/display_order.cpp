#include "services/consent/display_order.h"

#include <algorithm>
#include <sstream>

#include "engine/ui/rich_text.h"

namespace Client {
namespace {

// ---------------------------------------------------------------- joined letters

/// The Arabic letters from the first one on, each with the number of its shapes: alone; at a word's end; at its
/// beginning and in its middle, for those that also join the next one. The shapes follow each other from `FirstShape`.
struct Letters {
    char32_t First;
    std::string_view ShapeCounts;
    char32_t FirstShape;
};
constexpr Letters Arabic[] = {{U'\u0621', "12222424244444222244444444", U'\uFE80'},
                              {U'\u0641', "4444444224", U'\uFED1'}};
constexpr char32_t Lam = U'\u0644';

struct Shapes {
    int Count = 0;    // 0: not a letter that joins others
    char32_t Alone = 0;
};
Shapes ShapesOf(char32_t letter) {
    for (const Letters& letters : Arabic) {
        if (letter < letters.First || letter >= letters.First + letters.ShapeCounts.size()) continue;
        char32_t shape = letters.FirstShape;
        for (std::size_t i = 0; i < letter - letters.First; ++i) shape += letters.ShapeCounts[i] - '0';
        return {letters.ShapeCounts[letter - letters.First] - '0', shape};
    }
    return {};
}

/// Lam and the alef after it are one letter. 0: this is no alef.
char32_t LamWith(char32_t alef) {
    switch (alef) {
        case U'\u0622':
            return U'\uFEF5';
        case U'\u0623':
            return U'\uFEF7';
        case U'\u0625':
            return U'\uFEF9';
        case U'\u0627':
            return U'\uFEFB';
        default:
            return 0;
    }
}

std::u32string JoinLetters(const std::u32string& text) {
    std::u32string joined;
    bool joinsNext = false;    // the letter before
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char32_t next = i + 1 < text.size() ? text[i + 1] : 0;
        if (const char32_t both = text[i] == Lam ? LamWith(next) : 0) {
            joined += both + (joinsNext ? 1 : 0);
            joinsNext = false;
            ++i;
            continue;
        }
        const Shapes shapes = ShapesOf(text[i]);
        const bool isJoined = joinsNext && shapes.Count > 1;
        joinsNext = shapes.Count == 4 && ShapesOf(next).Count > 1;
        joined += shapes.Count == 0 ? text[i] : shapes.Alone + (joinsNext ? 2 : 0) + (isJoined ? 1 : 0);
    }
    return joined;
}

bool IsRightToLeft(char32_t letter) { return letter >= U'\u0590' && letter < U'\u0700'; }    // Hebrew and Arabic

}    // namespace

std::string InDisplayOrder(const std::string& text) {
    std::istringstream lines(text);
    std::string line, shown;
    while (std::getline(lines, line)) {
        std::u32string letters = Engine::DecodeUtf8(line);
        if (std::ranges::any_of(letters, IsRightToLeft)) {
            letters = JoinLetters(letters);
            std::ranges::reverse(letters);
        }
        shown += (shown.empty() ? "" : "\n") + Engine::EncodeUtf8(letters);
    }
    return shown;
}

}    // namespace Client
