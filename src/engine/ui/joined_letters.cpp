#include "engine/ui/joined_letters.h"

#include <fribidi.h>

#include <algorithm>
#include <string>

#include "engine/ui/font.h"
#include "engine/ui/rich_text.h"

namespace Engine {
namespace {

/// From Hebrew and Arabic over the scripts of India to those of Thailand and Cambodia.
bool MayJoin(char32_t letter) { return letter >= U'\u0590' && letter < U'\u1E00'; }

/// Invisible ones that say whether their neighbours join.
bool IsJoiner(char32_t letter) { return letter == U'\u200C' || letter == U'\u200D'; }

bool IsPartOfWord(const PlacedLetter& letter) {
    return letter.Letter > U' ' && (MayJoin(letter.Letter) || letter.RunsToLeft());
}

void FindDirections(std::vector<PlacedLetter>& text) {
    std::vector<FriBidiChar> letters;
    for (const PlacedLetter& letter : text) letters.push_back(letter.Letter == U'\n' ? U' ' : letter.Letter);
    std::vector<FriBidiLevel> depths(text.size());
    FriBidiParType direction = FRIBIDI_PAR_ON;    // that of the first letter that has one
    fribidi_log2vis(letters.data(), int(letters.size()), &direction, nullptr, nullptr, nullptr, depths.data());
    for (std::size_t i = 0; i < text.size(); ++i) text[i].Depth = depths[i];
}

std::size_t EndOfWord(const std::vector<PlacedLetter>& text, std::size_t first) {
    const auto belongs = [&start = text[first]](const PlacedLetter& letter) {
        return IsJoiner(letter.Letter) || (IsPartOfWord(letter) && letter.Face == start.Face &&
                                           letter.Size == start.Size && letter.Depth == start.Depth);
    };
    return std::find_if_not(text.begin() + std::ptrdiff_t(first), text.end(), belongs) - text.begin();
}

}    // namespace

void JoinLetters(std::vector<PlacedLetter>& text) {
    if (std::ranges::none_of(text, MayJoin, &PlacedLetter::Letter)) return;

    FindDirections(text);
    std::vector<PlacedLetter> joined;
    for (std::size_t first = 0; first < text.size();) {
        const PlacedLetter& start = text[first];
        if (!IsPartOfWord(start)) {
            joined.push_back(start);
            ++first;
            continue;
        }
        const std::size_t end = EndOfWord(text, first);
        std::u32string word;
        for (std::size_t i = first; i < end; ++i) word += text[i].Letter;
        for (const WordShape& shape : start.Face->ShapesOf(word, start.RunsToLeft())) {
            PlacedLetter& letter = joined.emplace_back(text[first + shape.Letter]);
            letter.Face = start.Face;    // a joiner's may be another
            letter.Shape = shape.Shape;
            letter.Advance = shape.Advance;
            letter.Pen = shape.Offset * letter.Size;
            letter.IsJoined = true;
        }
        first = end;
    }
    text = std::move(joined);
}

void PutInDrawnOrder(std::span<PlacedLetter> line) {
    if (line.empty()) return;
    for (int depth = std::ranges::max(line, {}, &PlacedLetter::Depth).Depth; depth > 0; --depth) {
        const auto isDeep = [depth](const PlacedLetter& letter) { return letter.Depth >= depth; };
        for (auto first = std::ranges::find_if(line, isDeep); first != line.end();) {
            const auto end = std::find_if_not(first, line.end(), isDeep);
            std::reverse(first, end);
            first = std::find_if(end, line.end(), isDeep);
        }
    }
}

}    // namespace Engine
