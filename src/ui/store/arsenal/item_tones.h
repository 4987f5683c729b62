#pragma once

#include "gameplay/looks/visual_configs.h"
#include "ui/kit/tones.h"

namespace UISystem {

struct ItemCardData;

/// The colours of a thing's card, by its rarity.
const VisualItemsConfig::ItemRaritySetup& LooksOf(const ItemCardData& item);
const Kit::Tone& ToneOf(const ItemCardData& item);    // of the card itself
/// What the list of looks names by a path; grey when there is no such file.
const Kit::Tone& ToneAt(const std::string& path);

}    // namespace UISystem
