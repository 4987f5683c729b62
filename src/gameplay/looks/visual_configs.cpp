#include "gameplay/looks/visual_configs.h"

#include <algorithm>

namespace {

/// The first entry whose member has the value.
template <class Entry, class Member, class Value>
const Entry* First(const std::vector<Entry>& entries, Member Entry::*member, const Value& value) {
    const auto found = std::ranges::find_if(entries, [&](const Entry& entry) { return value == entry.*member; });
    return found == entries.end() ? nullptr : &*found;
}

}    // namespace

const VisualRoomData* VisualRoomsConfig::GetRoomData(int id) const {
    return First(VisualRoomDatas, &VisualRoomData::ID, id);
}

Ref<Sprite> VisualItemsConfig::GetStatSetup(PlayerStatTypes type) const {
    const auto last = std::find_if(ItemStatSetups.rbegin(), ItemStatSetups.rend(),
                                   [&](const ItemStatSetup& setup) { return setup.Type == type; });
    return last == ItemStatSetups.rend() ? nullptr : last->Icon;
}
Ref<Sprite> VisualItemsConfig::GetBallStatIcon(BallStatTypes type) const {
    const BallStatSetup* setup = First(BallStatSetups, &BallStatSetup::Type, type);
    return setup ? setup->Icon : nullptr;
}
const VisualItemsConfig::ItemRaritySetup* VisualItemsConfig::GetSetupForRarity(EntityRarity rarity) const {
    const ItemClassSetup* found = First(ItemClassSetups, &ItemClassSetup::ClassType, int(rarity));
    return found ? &found->Setup : nullptr;
}
const VisualItemsConfig::ItemRaritySetup* VisualItemsConfig::GetSetupForBeginnerRarity() const {
    const ItemClassSetup* found = First(ItemClassSetups, &ItemClassSetup::ClassType, -1);
    return found ? &found->Setup : nullptr;
}
const VisualItemsConfig::ItemTypeSetup* VisualItemsConfig::GetSetupForType(EntityType type) const {
    return First(ItemTypeSetups, &ItemTypeSetup::Type, type);
}
const VisualItemsConfig::ExtraEffectSetup* VisualItemsConfig::GetSetupForExtraEffect(ExtraEffectType type) const {
    return First(ExtraEffectSetups, &ExtraEffectSetup::EffectType, type);
}

const VisualArsenalSectionConfig::ArsenalSectionData* VisualArsenalSectionConfig::GetDataForSection(
    ArsenalSectionType type) const {
    return First(Sections, &ArsenalSectionData::Type, type);
}

const VisualItemFlowConfig::FlowTypeData* VisualItemFlowConfig::Find(FlowType type) const {
    return First(FlowData, &FlowTypeData::Type, type);
}
Ref<Material> VisualItemFlowConfig::GetMaterialForType(FlowType type) const {
    const FlowTypeData* data = Find(type);
    return data ? data->Material : nullptr;
}
bool VisualItemFlowConfig::UseTextureSheetForType(FlowType type) const {
    const FlowTypeData* data = Find(type);
    return !data || data->UseTextureSheet;
}
int VisualItemFlowConfig::TextureSheetCyclesForType(FlowType type) const {
    const FlowTypeData* data = Find(type);
    return data ? data->TextureSheetCycles : 1;
}

const AvatarData* VisualPlayerConfig::GetAvatarData(const Text& id) const {
    if (const auto* avatar = First(AvatarData, &::AvatarData::ID, id)) return avatar;
    if (const auto* avatar = First(TutorialAvatarData, &::AvatarData::ID, id)) return avatar;
    return AvatarData.empty() ? nullptr : &AvatarData.front();
}

const CharacterVisualData* VisualCharacterConfig::GetDataForId(const Text& id) const {
    return First(CharacterVisuals, &CharacterVisualData::Id, id);
}

Ref<Picture> VIsualNewLeagueConfig::GetLeagueTexture(const Text& name) const {
    for (const auto* pictures : {&LeagueGlows, &LeagueGlossMasks})
        for (const Ref<Picture>& picture : *pictures) {
            const std::size_t folder = picture->Name.rfind('/') + 1;    // 0 without one
            if (name == picture->Name.substr(folder, picture->Name.rfind('.') - folder)) return picture;
        }
    return nullptr;
}

HSVSettings VisualHSVConfig::GetHSVSettingForButton(HSVButtonType type) const {
    const HSVButtonData* data = First(ButtonData, &HSVButtonData::Type, type);
    return data ? data->Settings : HSVSettings{};
}
HSVSettings VisualHSVConfig::GetHSVSettingForTower(HSVTowerType type) const {
    const HSVTowerData* data = First(TowerData, &HSVTowerData::Type, type);
    return data ? data->Settings : HSVSettings{};
}

const SponsorVisualData* VisualSponsorConfig::GetSponsorData(const Text& id) const {
    return First(SponsorVisualDatas, &SponsorVisualData::ID, id);
}

const FameStepVisualData* FameLevelVisualData::GetStepData(const Text& id) const {
    return First(FameStepVisualDatas, &FameStepVisualData::ID, id);
}
const FameLevelVisualData* VisualFameLevelConfig::GetFameLvlData(int id) const {
    return First(FameLevelVisualDatas, &FameLevelVisualData::ID, id);
}

std::vector<FameDecorVisualData*> VisualFameLevelConfig::AllDecors() {
    std::vector<FameDecorVisualData*> all;
    const auto add = [&](std::vector<FameDecorVisualData>& decors) {
        for (FameDecorVisualData& decor : decors) all.push_back(&decor);
    };
    add(StartFillerDecors);
    for (FameLevelVisualData& level : FameLevelVisualDatas) {
        add(level.FamelevelDecors);
        for (FameStepVisualData& step : level.FameStepVisualDatas) add(step.Decors);
    }
    add(FinishFillerDecors);
    return all;
}
void VisualFameLevelConfig::ReplaceImageWithGO() {
    if (!ExchangedImage || !ExchangedObject) return;
    for (FameDecorVisualData* decor : AllDecors())
        if (decor->Decor == ExchangedImage) *decor = {nullptr, ExchangedObject, decor->PositionOffset};
}
void VisualFameLevelConfig::ReplaceGOWithImage() {
    if (!ExchangedImage || !ExchangedObject) return;
    for (FameDecorVisualData* decor : AllDecors())
        if (decor->Prefab && decor->Prefab->Name() == ExchangedObject->Name())
            *decor = {ExchangedImage, nullptr, decor->PositionOffset};
}

const Ref<Game::LocalConfigHolder>& Game::LocalConfigHolder::Default() {
    static Ref<LocalConfigHolder> holder;
    if (!holder) holder = Engine::Catalogue::Load<LocalConfigHolder>(DATA_PATH);
    return holder;
}
