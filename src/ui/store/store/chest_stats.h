#pragma once

#include "engine/ui/label.h"
#include "ui/kit/sheet.h"

namespace UISystem {

/// How many cards a chest or a pack holds, and how good they are. What it has none of is left out.
class ChestStats : public Component {
public:
    static Ref<ChestStats> Add(SceneObject& parent, Kit::Box box);

    void Setup(std::uint32_t totalCount, float newChance, std::uint32_t rareCount, std::uint32_t epicCount,
               bool needShowNew);

private:
    struct Group {
        Handle<SceneObject> Root;
        Handle<Engine::Label> Words;
    };
    static constexpr int Groups = 4;    // all, new, rare, epic

    Group _groups[Groups];
};

}    // namespace UISystem
