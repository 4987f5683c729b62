#pragma once

#include <vector>

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/plate.h"
#include "ui/framework/controls/progress_bar_view.h"
#include "ui/kit/sheet.h"
#include "ui/kit/tones.h"

namespace UISystem {

struct ItemCardData;

/// The cards that an item has towards its next level.
void ShowCards(UIProgressBarView& bar, const ItemCardData& item);

/// The level of an owned item and its cards towards the next one.
class ItemCardLevelBlock : public Component {
public:
    static Ref<ItemCardLevelBlock> Add(SceneObject& face, Kit::Box box, float scale);
    static Ref<ItemCardLevelBlock> AddNumber(SceneObject& face, Kit::Box box);    // the level alone

    void ResetBlock();
    void Setup(const ItemCardData& item, const Kit::Tone& tone);
    void ShowUpdateFX();

private:
    Handle<Engine::Label> _beginner, _level;
    Handle<Engine::Plate> _plate;    // below the level; none for the level alone
    Handle<UIProgressBarView> _bar;
    Handle<SceneObject> _levelUp;
};

/// What an item is good at: the kind of a ball, or the best stats of gear.
class ItemCardStatBlock : public Component {
public:
    static Ref<ItemCardStatBlock> Add(SceneObject& face, Kit::Box box, float scale);

    void ResetBlock();
    void Setup(const ItemCardData& item, const Kit::Tone& tone);

private:
    void SetupStatIcons(const ItemCardData& item);

    Handle<Engine::Label> _label;
    std::vector<Handle<Engine::Image>> _icons;
    float _side = 0;    // of an icon
};

}    // namespace UISystem
