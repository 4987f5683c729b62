#pragma once

#include <cstdint>

#include "engine/math/vector.h"
#include "match_rules/records/throw_result.h"

namespace Shared::Messages::Models {
struct ReplayTurnData;
}

/// How pins and balls are judged. Standing pins are lists of pin indices, in any order.
namespace Kesh::Match::MatchModuleHelper {

using Shared::Messages::ThrowResult;
using Pins = List<std::int32_t>;

/// The height above the deck and the lean count; turning on the spot does not. Angles in degrees.
bool IsPinUp(const Vector3& position, const Vector3& rotation);

/// The cell of each pin. A pattern that is absent or empty is the standard triangle.
Pins ParcePinLayout(const Text& pinLayout);
bool IsPinsAdjancent(std::int32_t cell, std::int32_t otherCell);

/// True when the pins do not form one connected group on their layout.
bool IsSplit(const Pins& pins, const Text& pinLayout);
std::int32_t PinPositionsAsByteMask(const Pins& pins);
Text GetSplitName(const Pins& pins);    // absent when these pins are no known split; some splits have an empty name

/// Of a ball at ten pins, from those it left standing; absent pins mean that it has not been thrown.
ThrowResult GetResultForFirstThrowInFrame(const Pins& endPins, const Text& pinLayout);
/// Of a second ball at the same rack. A rack that the first ball cleared has no second ball: None.
ThrowResult GetResultForSecondThrowInFrame(const Pins& startPins, const Pins& endPins, ThrowResult previousResult);

}    // namespace Kesh::Match::MatchModuleHelper

namespace Kesh::Match::ReplayValidator {

/// A recorded turn tells its result only when it has a first and a last frame.
bool Validate(const Shared::Messages::Models::ReplayTurnData& turn);

}    // namespace Kesh::Match::ReplayValidator
