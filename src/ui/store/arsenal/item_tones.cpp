#include "ui/store/arsenal/item_tones.h"

#include <map>

#include "engine/scene/data_asset.h"
#include "engine/ui/rich_text.h"
#include "ui/store/arsenal/item_card_data.h"

namespace UISystem {

/// Colours as in a web page: "#1a2b3c".
struct ToneData : Record {
    FIELDS((Top, Text), (Middle, Text), (Bottom, Text), (Foot, Text), (Outline, Text))
};

namespace {
const RegisterDataAsset<ToneData> Tones;
}

const VisualItemsConfig::ItemRaritySetup& LooksOf(const ItemCardData& item) {
    static const VisualItemsConfig::ItemRaritySetup none;
    const VisualItemsConfig& looks = *Game::LocalConfigHolder::Default()->VisualItemsConfig;
    const auto* setup = item.IsBeginnerItem() || !item.Template ? looks.GetSetupForBeginnerRarity()
                                                                : looks.GetSetupForRarity(item.Template->Rarity);
    return setup ? *setup : none;
}

const Kit::Tone& ToneOf(const ItemCardData& item) { return ToneAt(LooksOf(item).CellBackPath); }

const Kit::Tone& ToneAt(const std::string& path) {
    static std::map<std::string, Kit::Tone> tones;
    const auto [known, isNew] = tones.try_emplace(path, Kit::Grey);
    const Ref<ToneData> data = isNew ? Engine::Catalogue::Load<ToneData>(path) : nullptr;
    if (!data) return known->second;
    Kit::Tone& tone = known->second;
    const std::pair<const Text&, Color&> colors[] = {{data->Top, tone.Top},
                                                     {data->Middle, tone.Middle},
                                                     {data->Bottom, tone.Bottom},
                                                     {data->Foot, tone.Foot},
                                                     {data->Outline, tone.Outline}};
    for (const auto& [text, color] : colors) Engine::ParseColor(text.OrEmpty(), color);
    return tone;
}

}    // namespace UISystem

using UISystem::ToneData;
RECORDS((ToneData))
