/*
 * Declares the data behind the arsenal's two tabs. The base class keeps the sections and the flat
 * rows made from them, answers the scroll list as both its data source and its delegate, and turns
 * cell clicks into events. Each subclass supplies just the sections, the equipped ids and the key
 * of the top cell. Init has to be called before the rows can be read, and again whenever the
 * inventory has changed.
 */
#pragma once

#include <vector>

#include "common/services.h"
#include "gameplay/looks/visual_configs.h"
#include "ui/framework/lists/scroll_interfaces.h"
#include "ui/store/arsenal/item_card_data.h"

namespace UISystem {

/// What a tab of the arsenal lists: the equipped things on top, then each kind with its title and lines of cards.
class ArsenalDataProvider : public Object, public IScrollViewDataSource, public IScrollViewDelegate {
public:
    using ArsenalSectionType = VisualArsenalSectionConfig::ArsenalSectionType;
    // Used both to cut sections into rows and to fill a row, so the two agree on where a line
    // ends.
    static constexpr int CardsInLine = 4;

    explicit ArsenalDataProvider(const Ref<Client::Services>& services) : _services(services) {}

    // Raised for cards in the equipped row too.
    Event<const Ref<ItemCardData>&> OnItemClick;
    Event<ArsenalSectionType> OnSectionInfoClick;

    void Init();    // from the inventory as it is now
    void Clear();
    int GetCellIndexForId(const Text& itemId) const;    // of its line, or -1

    int GetCellsCount() override { return int(_rows.size()); }
    void UpdateCellAtIndex(UIScrollViewCell& cell, int index) override;
    Text GetCellTypeKeyForIndex(int index) override;
    // No row asks for a size of its own.
    std::optional<Vector2> GetCellSizeForIndex(UIScrollViewCell&, int, Vector2) override { return std::nullopt; }
    void CellWillDraw(UIScrollViewCell& cell) override;
    void CellWillHide(UIScrollViewCell& cell) override;

protected:
    using Items = std::vector<Ref<ItemCardData>>;
    // Title is shown as it stands; Info is what a tap on the title sends out.
    struct Section {
        std::string Title;
        ArsenalSectionType Info;
        Items Content;
    };
    virtual std::vector<Section> MakeSections() const = 0;
    virtual std::vector<Text> EquippedIds() const = 0;    // a blank one for an empty place
    // Must be a key the view's list has a cell registered for.
    virtual Text PresetKey() const = 0;

    Ref<ItemCardData> MakeItem(const Ref<ItemCardData::BaseEntityTemplate>& itemTemplate, bool isEquipped) const;

    const Ref<Client::Services> _services;

private:
    // Holds positions instead of items, so a row means something only together with the sections
    // it was made from.
    struct Row {
        int Section = -1;    // -1: the equipped things
        int Start = -1;      // of a line; -1: the title
    };
    Ref<ItemCardData> Find(const Text& id) const;
    void HandleItem(const Text& id);
    void HandleInfo(int cellIndex);

    // Filled and cleared together with _rows, whose Section is an index into it.
    std::vector<Section> _sections;
    std::vector<Row> _rows;
};

class ArsenalBallsDataProvider : public ArsenalDataProvider {
public:
    using ArsenalDataProvider::ArsenalDataProvider;

protected:
    // A section for each ball category, in a fixed order, empty ones included.
    std::vector<Section> MakeSections() const override;
    // The ids of the rack as they stand, or none if there is no rack.
    std::vector<Text> EquippedIds() const override;
    Text PresetKey() const override { return "BallPreset"; }
};

class ArsenalEquipDataProvider : public ArsenalDataProvider {
public:
    using ArsenalDataProvider::ArsenalDataProvider;

    // Read by both MakeSections and EquippedIds, so a new type added here gets its section and its
    // place in the equipped row at once.
    static constexpr std::pair<EntityType, ArsenalSectionType> Order[] = {
        {EntityType::Character, ArsenalSectionType::Characters},
        {EntityType::Shoes, ArsenalSectionType::Shoes},
        {EntityType::Glasses, ArsenalSectionType::Glasses},
        {EntityType::Gloves, ArsenalSectionType::Gloves},
        {EntityType::Workout, ArsenalSectionType::Workout},
        {EntityType::Accessory, ArsenalSectionType::Accessory}};

protected:
    std::vector<Section> MakeSections() const override;
    std::vector<Text> EquippedIds() const override;    // in the order of the sections
    Text PresetKey() const override { return "EquipPreset"; }
};

}    // namespace UISystem
