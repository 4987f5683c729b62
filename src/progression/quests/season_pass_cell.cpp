/*
 * Draws one row of the season pass and turns clicks on its two rewards into events. LayOut makes
 * the plates once; SetupCell then places and colours them for a level, and can be called again for
 * another. Neighbouring rows join their pieces into one unbroken way, so the rows must touch.
 */
#include "progression/quests/season_pass_cell.h"

#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {

namespace {

constexpr Vector2 Size{1010, 226};
constexpr float Beyond = 800;    // what the list may be pulled past its ends
// The way's middle is 486 + 19 = 505, half the row's width; the level mark, 96 wide from 457, has
// the same middle.
constexpr float WayLeft = 486, WayWidth = 38;

// Top and bottom count downwards from the row's upper edge, and a negative top reaches above it.
// The sign is turned because the anchor's own axis points up.
void Span(Engine::Plate& plate, float left, float width, float top, float bottom) {
    plate.Area().Place({0, 1}, {left, -top}, {width, bottom - top});
}

}    // namespace

void SeasonPassCell::LayOut(SceneObject& root) {
    constexpr Color dusk = Color::FromHex(0x3a1467, 0.69f), edge = Color::White().WithAlpha(0.25f);
    constexpr Color dark = Color::FromHex(0x1b0f3c);
    Rectangle::On(root)->SetSizeDelta(Size);
    _dusk = AddPlate(root, {}, Flat(0, dusk, dusk));
    _duskEdge = AddPlate(root, {0, 0, Size.X, 4}, Flat(0, edge, edge));
    _wayEdge = AddPlate(root, {}, Flat(0, edge, edge));
    _way = AddPlate(root, {}, Flat(0, dark, dark));
    _passedWay = AddPlate(root, {}, Flat(0, Gold.Middle, Gold.Middle));
    FreeSlot = SeasonPassRewardSlot::Add(root, 31, false);
    PremiumSlot = SeasonPassRewardSlot::Add(root, Size.X - 31 - 404, true);
    _mark = AddPlate(root, {457, 65, 96, 96}, {});
    LblLevel = AddText(_mark->Host(), {4, 0, 88, 92}, "", Letters::Title);
    LblLevel->SetSize(52);
    FreeSlot->BtnPrize->Command().OnClick().Attach(Bind<&SeasonPassCell::HandleFreeClicked>(this));
    PremiumSlot->BtnPrize->Command().OnClick().Attach(Bind<&SeasonPassCell::HandlePremiumClicked>(this));
}

void SeasonPassCell::SetupCell(std::int32_t rewardLevel, std::int32_t seasonLevel, bool isLastLevel) {
    // Kept for the click handlers, which send it with their events.
    _rewardLevel = rewardLevel;
    // The first and last rows run 800 past the list, so pulling it beyond its ends shows no bare
    // space.
    const float top = rewardLevel == 1 ? -Beyond : 0, bottom = isLastLevel ? Size.Y + Beyond : Size.Y;
    const bool isReached = seasonLevel >= rewardLevel, isCurrent = seasonLevel == rewardLevel;
    _dusk->Host().SetActive(!isReached);
    // Marks where the dusk begins: at season level 5 the edge lies on row 6.
    _duskEdge->Host().SetActive(rewardLevel == seasonLevel + 1);
    Span(*_dusk, 0, Size.X, top, bottom);
    Span(*_wayEdge, WayLeft - 4, WayWidth + 8, top, bottom);
    Span(*_way, WayLeft, WayWidth, top, bottom);
    _passedWay->Host().SetActive(isReached);
    const float round = isCurrent ? WayWidth / 2 : 0;    // at its end; the round start lies on the row above
    // On the current row the gold goes from -19 to 206 of 226, with ends rounded by 19. Rows
    // already passed are filled square to their lower edge.
    Span(*_passedWay, WayLeft, WayWidth, top - round, isCurrent ? Size.Y - 20 : bottom);
    _passedWay->SetStyle(Flat(round, Gold.Middle, Gold.Middle));

    const Tone& tone = isCurrent ? Gold : isReached ? Green : Grey;
    _mark->SetStyle(Raised(tone, {32, 5, 8, 5, 14, 16}));
    LblLevel->SetText(std::to_string(rewardLevel));
    LblLevel->SetOutline(5, tone.Outline, 2);
}

// A reward not yet opened asks for its info, one ready to be received is collected, and a click in
// another state does nothing.
void SeasonPassCell::HandleClicked(SeasonPassRewardSlot& slot, Event<std::int32_t>& collect, bool isFree) {
    if (slot.Status == SeasonPassRewardSlot::RewardStatus::NotOpened)
        return OnRewardClick.Raise(slot.Id, _rewardLevel, isFree);
    if (slot.Status != SeasonPassRewardSlot::RewardStatus::NotReceived) return;
    // Waiting is shown before the event goes out, so a handler that changes the slot at once has
    // the last word.
    if (slot.ObjCollectButton->IsActive()) slot.ShowWaiting();
    collect.Raise(_rewardLevel);
}

}    // namespace UISystem
