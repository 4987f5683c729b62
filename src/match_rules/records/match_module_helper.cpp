/*
 * Judges pins and balls by rules that keep no state. The layout text is turned into one cell per
 * pin, the cells decide whether standing pins are connected, and that in turn decides the result
 * of a first ball. The result of a second ball builds on the first one's.
 */
#include "match_rules/records/match_module_helper.h"

#include <charconv>
#include <cmath>
#include <cstdlib>
#include <string>

#include "engine/math/whole.h"
#include "match_rules/records/constants.h"
#include "match_rules/records/replay_turn_data.h"

namespace Kesh::Match::MatchModuleHelper {

using namespace Shared::Messages;

namespace {

// Angles from 180 up are folded to the negative side, so 350 degrees is a lean of 10 and not of
// 350.
bool IsUpright(float degrees) {
    const float lean = degrees < 180 ? degrees : degrees - 360;
    return std::abs(lean) < Constants::PIN_UP_MAX_ANGLE;
}

}    // namespace

// A foot below the deck counts as down, just like one lifted by 0.05 or more.
bool IsPinUp(const Vector3& position, const Vector3& rotation) {
    constexpr float HighestFoot = 0.05f;    // metres
    return position.Y >= 0 && position.Y < HighestFoot && IsUpright(rotation.X) && IsUpright(rotation.Z);
}

// The order of the numbers is kept, since a pin's index is its place in this list. Stray commas
// are skipped, so "4,,6" gives two pins, but a space or a number too large for 32 bits throws.
Pins ParcePinLayout(const Text& pinLayout) {
    const std::string_view pattern = pinLayout.IsBlank() ? Constants::PIN_LAYOUT_DEFAULT_PATTERN : *pinLayout;
    Pins cells = Pins::Empty();
    const char* next = pattern.data();
    const char* const end = next + pattern.size();
    while (next != end) {
        if (*next == ',') {
            ++next;
            continue;
        }
        std::int32_t cell = 0;
        const auto [stop, error] = std::from_chars(next, end, cell);
        if (error != std::errc() || (stop != end && *stop != ','))
            throw Error("pin layout \"" + std::string(pattern) + "\" holds something that is no cell");
        cells.Add(cell);
        next = stop;
    }
    return cells;
}

// Only the distance counts, so the order of the cells does not matter: 14 and 25 differ by 11 and
// are adjacent. The subtraction is done in 64 bits so that it cannot overflow.
bool IsPinsAdjancent(std::int32_t cell, std::int32_t otherCell) {
    switch (std::abs(std::int64_t{cell} - otherCell)) {
        case 1:
        case 2:
        case 9:
        case 10:
        case 11:
        case 20:
            return true;
        default:
            return false;
    }
}

// Grows a group from the first pin until no further standing pin touches it. With cells 1, 2 and
// 30 the group takes in 2 but never 30, and two of three pins means a split. Pins must be distinct
// and have a cell in the layout.
bool IsSplit(const Pins& pins, const Text& pinLayout) {
    if (pins.IsBlank()) return false;

    const Pins cells = ParcePinLayout(pinLayout);
    Pins group{cells[pins[0]]};
    // The group grows while it is walked, so the loop goes by index and reads the count anew each
    // time.
    for (std::size_t i = 0; i < group.Count(); ++i) {
        for (const std::int32_t pin : pins) {
            const std::int32_t cell = cells[pin];
            if (IsPinsAdjancent(cell, group[i]) && !group.Contains(cell)) group.Add(cell);
        }
    }
    return group.Count() < pins.Count();
}

// Pins 0 and 9 give 1 + 512 = 513. The powers are added, so a pin listed twice would carry into
// the next bit.
std::int32_t PinPositionsAsByteMask(const Pins& pins) {
    double mask = 0;
    for (const std::int32_t pin : pins) mask += std::ldexp(1.0, pin);
    return ToWhole<std::int32_t>(mask);
}

Text GetSplitName(const Pins& pins) {
    const auto found = Constants::SplitMap.find(PinPositionsAsByteMask(pins));
    return found == Constants::SplitMap.end() ? Text() : Text(found->second);
}

// The test for absent pins comes first, because an empty list is a strike while an absent one is a
// ball not yet thrown.
ThrowResult GetResultForFirstThrowInFrame(const Pins& endPins, const Text& pinLayout) {
    if (!endPins.Has()) return ThrowResult::None;
    if (endPins.IsBlank()) return ThrowResult::Strike;
    // A full rack is a miss before the split test is reached, so a layout with gaps is no split by
    // itself.
    if (endPins.Count() >= Constants::PIN_COUNT) return ThrowResult::Miss;
    return IsSplit(endPins, pinLayout) ? ThrowResult::Split : ThrowResult::AnyPin;
}

// Only the number of pins is compared: three left of three is OpenMiss, two left of three is Open.
ThrowResult GetResultForSecondThrowInFrame(const Pins& startPins, const Pins& endPins, ThrowResult previousResult) {
    if (!endPins.Has()) return ThrowResult::None;

    const bool isAfterSplit = previousResult == ThrowResult::Split;
    if (!isAfterSplit && previousResult != ThrowResult::Miss && previousResult != ThrowResult::AnyPin)
        return ThrowResult::None;
    if (endPins.IsBlank()) return isAfterSplit ? ThrowResult::SpareAfterSplit : ThrowResult::Spare;
    return endPins.Count() == startPins.Count() ? ThrowResult::OpenMiss : ThrowResult::Open;
}

}    // namespace Kesh::Match::MatchModuleHelper

namespace Kesh::Match::ReplayValidator {

bool Validate(const Shared::Messages::Models::ReplayTurnData& turn) { return turn.FirstFrame && turn.LastFrame; }

}    // namespace Kesh::Match::ReplayValidator
