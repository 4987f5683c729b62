#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/render/picture.h"

struct IconEntry {
    std::string Path;    // as the game asks for it
    std::function<Ref<Picture>()> Paint;
};

/// Every small picture of the interface: items, coins, chests, signs.
std::vector<IconEntry> AllIcons();
