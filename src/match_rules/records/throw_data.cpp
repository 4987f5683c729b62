#include "match_rules/records/throw_data.h"

namespace Shared::Messages::Models {

namespace {

bool IsPinsEqual(const List<int32_t>& first, const List<int32_t>& second) { return first.Has() && first == second; }

}    // namespace

Ref<ThrowData> ThrowData::Create(const Ref<ThrowData>& previous) {
    auto created = Make<ThrowData>();
    created->LinkThrow(previous);
    return created;
}

void ThrowData::LinkThrow(const Ref<ThrowData>& previous) {
    Previous = previous;
    if (previous) previous->Next = this;
    ThrowIndex = previous ? previous->ThrowIndex + 1 : 0;
}

void ThrowData::BreakLinks() {
    Next = nullptr;
    Previous = nullptr;
}

int32_t ThrowData::GetScore() const {
    return EndPinsUp.Has() ? static_cast<int32_t>(StartPinsUp.Count()) - static_cast<int32_t>(EndPinsUp.Count()) : -1;
}

void ThrowData::SetEndPinsUp(const List<int32_t>& pins) {
    EndPinsUp = pins;
    IsThrowClosed = true;
}

bool ThrowData::IsEqual(const ThrowData& other) const {
    return IsThrowClosed == other.IsThrowClosed && ThrowIndex == other.ThrowIndex &&
           IsPinsEqual(StartPinsUp, other.StartPinsUp) && IsPinsEqual(EndPinsUp, other.EndPinsUp) &&
           FamePoints == other.FamePoints && PinLayout == other.PinLayout;
}

void ThrowData::Sync(const ThrowData& from) {
    ThrowIndex = from.ThrowIndex;
    FamePoints = from.FamePoints;
    IsPerfect = from.IsPerfect;
    IsThrowClosed = from.IsThrowClosed;
    SelectedBall = from.SelectedBall;
    PinLayout = from.PinLayout;
    StartPinsUp = from.StartPinsUp;
    EndPinsUp = from.EndPinsUp;
}

}    // namespace Shared::Messages::Models

using namespace Shared::Messages::Models;

RECORDS((ThrowData))
