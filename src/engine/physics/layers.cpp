/*
 * Keeps one table of layer names and, for each layer, a mask with a bit for every layer it meets.
 * Names fill the table from the front; the masks are reached by number, and numbers outside 0 to
 * 31 are refused.
 */
#include "engine/physics/layers.h"

#include <array>

#include "engine/core/error.h"

namespace Engine::Layers {
namespace {

constexpr int Count = 32;

struct Table {
    std::array<std::string, Count> Names{"Default"};
    std::array<unsigned, Count> Meeting;

    Table() { Meeting.fill(~0u); }
};

Table& Known() {
    static Table table;
    return table;
}

void Check(int number) {
    if (number < 0 || number >= Count) ThrowOutOfRange(static_cast<std::size_t>(number), Count);
}

}    // namespace

int Number(std::string_view name) {
    auto& names = Known().Names;
    for (int i = 0; i < Count; ++i) {
        // An empty place means that no earlier one had the name; once filled, it matches on the
        // next line.
        if (names[i].empty()) names[i] = name;
        if (names[i] == name) return i;
    }
    throw Error("no layer is left for " + std::string(name));
}

void SetMeeting(int a, int b, bool meet) {
    Check(a);
    Check(b);
    auto& meeting = Known().Meeting;
    // Both rows change, so the table stays symmetric.
    meeting[a] = meet ? meeting[a] | Mask(b) : meeting[a] & ~Mask(b);
    meeting[b] = meet ? meeting[b] | Mask(a) : meeting[b] & ~Mask(a);
}

unsigned MeetingMask(int number) {
    Check(number);
    return Known().Meeting[number];
}

}    // namespace Engine::Layers
