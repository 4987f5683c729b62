/*
 * Builds the rows of an arsenal tab and feeds them to the scroll list. Init asks the subclass for
 * its sections and cuts them into rows: the equipped things first, then for each section a title
 * and its lines of cards. The list then asks for a row's cell key and has the cell filled by
 * UpdateCellAtIndex, both reading the rows and sections that Init left, so Init must run before
 * the list is set up or reloaded. Clicks travel back from the cells as an id or a row index and
 * leave as events carrying card data or a section type.
 */
#include "ui/store/arsenal/arsenal_list.h"

#include <algorithm>

#include "common/vocabulary.h"
#include "foundation/util/ui_utils.h"
#include "match_rules/records/player_shared_fame_info.h"
#include "model/entities/item_templates.h"
#include "model/progression/fame.h"
#include "network/data/entity_templates_holder.h"
#include "player/player_data.h"
#include "ui/store/arsenal/arsenal_cells.h"
#include "ui/store/chests/won_things.h"

using namespace Shared::Messages::Entities;
using Shared::Messages::Entities::Templates::BallTemplate;

namespace UISystem {

// ---------------------------------------------------------------- what both tabs share

Ref<ItemCardData> ArsenalDataProvider::MakeItem(const Ref<ItemCardData::BaseEntityTemplate>& itemTemplate,
                                                bool isEquipped) const {
    // Being equipped is passed in, as each tab has its own source for it; newness and ownership
    // come from the inventory.
    const Client::PlayerInventory& inventory = _services->Player->PlayerInventory;
    const Ref<ItemCardData> item = MakeCard(*_services, itemTemplate, inventory.GetEntity(itemTemplate->Id));
    item->IsEquipped = isEquipped;
    item->IsNew = inventory.IsItemNew(itemTemplate->Id);
    const auto fame = _services->Player->FameInfo.Get();
    const auto level = fame ? fame->GetCurrent() : nullptr;
    // Stays false while no fame info or current level is there, so such an item counts as not yet
    // reached.
    item->HasFame = level && level->FameLevel >= item->UnlockedFameLvl;
    // Left unset when no card template belongs to the item.
    if (const auto card = _services->Templates->GetCardTemplateForId(itemTemplate->Id))
        item->CardIdForUpgrade = card->Id;
    return item;
}

// Rebuilds everything from scratch, with fresh card data, so refs handed out earlier no longer
// belong to the list. With 10 items in the first section and 4 in a line, row 0 is the equipped
// things, row 1 the title, and rows 2, 3 and 4 are lines starting at items 0, 4 and 8; the next
// title is row 5.
void ArsenalDataProvider::Init() {
    Clear();
    _sections = MakeSections();
    // The default row has Section -1, which marks the equipped things.
    _rows.push_back({});
    for (int section = 0; section < int(_sections.size()); ++section) {
        // A section without items still gets its title row, as the loop below then adds no line.
        _rows.push_back({.Section = section});
        const int count = int(_sections[std::size_t(section)].Content.size());
        for (int start = 0; start < count; start += CardsInLine) _rows.push_back({section, start});
    }
}
void ArsenalDataProvider::Clear() {
    _sections.clear();
    _rows.clear();
}

// Null for an id that is not listed, which includes the blank id of an empty place.
Ref<ItemCardData> ArsenalDataProvider::Find(const Text& id) const {
    for (const Section& section : _sections)
        for (const auto& item : section.Content)
            if (item->Id() == id) return item;
    return nullptr;
}

// Gives the row of the line, not the place in it: with the rows of the example at Init, item 5 of
// the first section lies in the line starting at 4, so the answer is 3.
int ArsenalDataProvider::GetCellIndexForId(const Text& itemId) const {
    for (int index = 0; index < int(_rows.size()); ++index) {
        const Row& row = _rows[std::size_t(index)];
        // Skips titles and the equipped row, so an equipped item is found at its own line further
        // down.
        if (row.Start < 0) continue;
        const Items& items = _sections[std::size_t(row.Section)].Content;
        // The last line of a section may be short, so its end is cut to the number of items.
        const int end = std::min(int(items.size()), row.Start + CardsInLine);
        for (int i = row.Start; i < end; ++i)
            if (items[std::size_t(i)]->Id() == itemId) return index;
    }
    return -1;
}

// Section is tested first because the equipped row has a Start of -1 as well and would otherwise
// pass for a title.
Text ArsenalDataProvider::GetCellTypeKeyForIndex(int index) {
    const Row& row = _rows[std::size_t(index)];
    return row.Section < 0 ? PresetKey() : row.Start < 0 ? Text("Title") : Text("Line");
}

// The casts to a reference throw if the cell is of another kind, so the kind registered under each
// key must fit the row that GetCellTypeKeyForIndex gives that key to.
void ArsenalDataProvider::UpdateCellAtIndex(UIScrollViewCell& cell, int index) {
    const Row& row = _rows[std::size_t(index)];
    if (row.Section < 0) {
        Items equipped;
        // A blank id adds a null here, so the things after an empty place keep their positions.
        for (const Text& id : EquippedIds()) equipped.push_back(Find(id));
        return dynamic_cast<ArsenalCardsCell&>(cell).Setup(equipped);
    }
    const Section& section = _sections[std::size_t(row.Section)];
    // The title cell is given its row index and hands it back to HandleInfo when tapped.
    if (row.Start < 0) return dynamic_cast<ArsenalSectionTitleCell&>(cell).Setup(index, section.Title);
    const int end = std::min(int(section.Content.size()), row.Start + CardsInLine);
    dynamic_cast<ArsenalCardsCell&>(cell).Setup(
        Items(section.Content.begin() + row.Start, section.Content.begin() + end));
}

// Equipped row and lines are both ArsenalCardsCell, so a tap on either ends in HandleItem.
void ArsenalDataProvider::CellWillDraw(UIScrollViewCell& cell) {
    if (auto* cards = dynamic_cast<ArsenalCardsCell*>(&cell))
        cards->OnItemClicked.Attach(Bind<&ArsenalDataProvider::HandleItem>(this));
    if (auto* title = dynamic_cast<ArsenalSectionTitleCell*>(&cell))
        title->OnInfoClicked.Attach(Bind<&ArsenalDataProvider::HandleInfo>(this));
}
// Mirrors CellWillDraw; without it a cell drawn again would have the handler attached twice and
// raise the event twice.
void ArsenalDataProvider::CellWillHide(UIScrollViewCell& cell) {
    if (auto* cards = dynamic_cast<ArsenalCardsCell*>(&cell))
        cards->OnItemClicked.Detach(Bind<&ArsenalDataProvider::HandleItem>(this));
    if (auto* title = dynamic_cast<ArsenalSectionTitleCell*>(&cell))
        title->OnInfoClicked.Detach(Bind<&ArsenalDataProvider::HandleInfo>(this));
}

// The id is looked up anew at each click, so nothing is raised once the sections are cleared.
void ArsenalDataProvider::HandleItem(const Text& id) {
    if (const auto item = Find(id)) OnItemClick.Raise(item);
}
void ArsenalDataProvider::HandleInfo(int cellIndex) {
    // Rows may have been cleared or rebuilt since the cell got its index, hence the range check.
    if (cellIndex < 0 || cellIndex >= int(_rows.size())) return;
    const int section = _rows[std::size_t(cellIndex)].Section;
    if (section >= 0) OnSectionInfoClick.Raise(_sections[std::size_t(section)].Info);
}

// ---------------------------------------------------------------- balls

std::vector<Text> ArsenalBallsDataProvider::EquippedIds() const {
    const auto rack = _services->Player->PlayerInventory.Rackspot();
    return rack ? rack->Entities.OrEmpty() : std::vector<Text>();
}

std::vector<ArsenalDataProvider::Section> ArsenalBallsDataProvider::MakeSections() const {
    using enum VisualArsenalSectionConfig::ArsenalSectionType;
    // Sets the order of the sections on screen; balls of a category not named here are not listed.
    constexpr std::pair<BallCategory, ArsenalSectionType> Order[] = {{BallCategory::Power, BallPower},
                                                                     {BallCategory::Trajectory, BallAccuracy},
                                                                     {BallCategory::Spin, BallSpinning},
                                                                     {BallCategory::Newbie, BallNewbiew}};
    const std::vector<Text> equipped = EquippedIds();
    std::vector<Section> sections;
    for (const auto& [category, info] : Order) {
        Section section{UIUtils::GetUpperString(Game::Vocabulary::GetBallTypeName(category)), info, {}};
        // Goes through the ball templates once per category, so within a section they keep the
        // order of the holder.
        for (const auto& ball : _services->Templates->GetCastedTemplatesOfType<BallTemplate>(EntityType::Ball))
            if (ball && ball->Category == category)
                section.Content.push_back(MakeItem(ball, std::ranges::find(equipped, ball->Id) != equipped.end()));
        sections.push_back(std::move(section));
    }
    return sections;
}

// ---------------------------------------------------------------- gear

std::vector<Text> ArsenalEquipDataProvider::EquippedIds() const {
    const auto preset = _services->Player->PlayerInventory.ActivePreset();
    const std::vector<Text> worn = preset ? preset->Entities.OrEmpty() : std::vector<Text>();
    std::vector<Text> ids;
    // One entry for each type in Order, worn or not: with only shoes worn, the second entry is
    // their id and the others are blank.
    for (const auto& [type, info] : Order) {
        const auto found = std::ranges::find_if(worn, [&, type = type](const Text& id) {
            const auto item = _services->Templates->GetTemplateById(id);
            // A worn id without a template matches no type and is passed over.
            return item && item->Type == type;
        });
        ids.push_back(found == worn.end() ? Text("") : *found);
    }
    return ids;
}

std::vector<ArsenalDataProvider::Section> ArsenalEquipDataProvider::MakeSections() const {
    const std::vector<Text> equipped = EquippedIds();
    std::vector<Section> sections;
    for (const auto& [type, info] : Order) {
        Section section{UIUtils::GetUpperString(Game::Vocabulary::GetTitleForEntityType(type)), info, {}};
        // Takes in all gear of the type, not just what the player owns.
        for (const auto& gear : _services->Templates->GetTemplatesOfType(type))
            section.Content.push_back(MakeItem(gear, std::ranges::find(equipped, gear->Id) != equipped.end()));
        sections.push_back(std::move(section));
    }
    return sections;
}

}    // namespace UISystem
