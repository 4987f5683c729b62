#pragma once

#include <string>
#include <vector>

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/plate.h"
#include "ui/kit/sheet.h"
#include "ui/store/arsenal/item_card_data.h"

namespace UISystem {

class TooltipButton;

/// A stat of one item: now, at the next level and at the top.
struct ItemStat {
    std::string Name, Explanation;
    Ref<Sprite> Icon;
    std::int32_t Current = 0, Next = 0, Top = 0;
    std::int32_t FullBar = 100;
};
/// In the order in which they are shown. Gear leaves out what it never gives.
std::vector<ItemStat> StatsOf(const ItemCardData& item);

/// A stat as a row: its bar, the value, and in green what the next level adds.
class ArsenalItemInfoStat : public Component {
public:
    static Ref<ArsenalItemInfoStat> Add(SceneObject& parent, Kit::Box box);

    void Setup(const ItemStat& stat, bool canUpgrade);
    void FitInto(float height);    // its sign is smaller in a low row
    void ToCurrentState();
    void ToMaxState();
    void TryShowFXOnUpgrade();
    void HideFX();

    Handle<Engine::Label> LblValue, LblDelta;

private:
    bool ShowsUpgrade() const { return _canUpgrade && _stat.Next > _stat.Current; }
    void Fill(const Handle<Engine::Plate>& bar, std::int32_t value) const;

    ItemStat _stat;
    bool _canUpgrade = false;
    Handle<Engine::Label> _name;
    Handle<Engine::Image> _icon;
    Handle<Engine::Plate> _current, _next;    // the second lies behind the first
    Handle<SceneObject> _arrow, _flash;
    Handle<Engine::Label> _gain;    // of the last upgrade, for a moment
    Handle<TooltipButton> _tooltip;
};

/// The stats of an item below each other.
class ArsenalItemStatHolder : public Component {
public:
    static Ref<ArsenalItemStatHolder> Add(SceneObject& parent, Kit::Box box);

    void SetupStats(const ItemCardData& item);
    void ToCurrentState();
    void ToMaxState();
    void TryShowFXOnUpgrade();
    void HideFX();
    const std::vector<Handle<ArsenalItemInfoStat>>& Rows() const { return _rows; }

private:
    std::vector<Handle<ArsenalItemInfoStat>> _rows;
};

}    // namespace UISystem
