#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/audio/audio_clip.h"
#include "engine/render/material.h"
#include "engine/render/picture.h"
#include "engine/scene/catalogue.h"
#include "foundation/scene/hsv_helper.h"
#include "gameplay/turn/extra_effect_helper.h"
#include "model/entities/kinds.h"

// The looks that go with rooms, items, leagues, sponsors and money. They ship with the game, in lists in
// which the first fitting entry counts, and are reached through Game::LocalConfigHolder. A look-up that
// finds nothing gives none.

using Shared::Messages::Entities::BallStatTypes;
using Shared::Messages::Entities::EntityRarity;
using Shared::Messages::Entities::EntityType;
using Shared::Messages::Entities::PlayerStatTypes;

struct VisualRoomData {
    int ID = 0;
    Ref<Template> HeaderAsset;
    ::Color Color;
    Ref<AudioClip> RoomMusic;
    float MusicVolume = 1;
    std::string VisualSceneName;    // loaded with the match scene
    std::string PinsVisualPath, HeaderVisualPath;
};
class VisualRoomsConfig : public Object {
public:
    std::vector<VisualRoomData> VisualRoomDatas;

    const VisualRoomData* GetRoomData(int id) const;
};

class VisualItemsConfig : public Object {
public:
    struct ItemStatSetup {
        PlayerStatTypes Type;
        Ref<Sprite> Icon;
    };
    struct BallStatSetup {
        BallStatTypes Type;
        Ref<Sprite> Icon;
    };
    struct ItemRaritySetup {    // paths
        std::string CellBackPath, ItemCardTitlePath, ProgressFillPath;
    };
    struct ItemClassSetup {
        int ClassType = -1;    // a rarity, or -1 for a beginner's things
        ItemRaritySetup Setup;
    };
    struct ItemTypeSetup {
        EntityType Type;
        std::string IconPlaceholderPath;
    };
    using ExtraEffectType = Game::ExtraEffectHelper::ExtraEffectType;
    struct ExtraEffectSetup {
        ExtraEffectType EffectType;
        Ref<Sprite> Icon;
    };

    std::vector<ItemStatSetup> ItemStatSetups;
    std::vector<BallStatSetup> BallStatSetups;
    std::vector<ItemClassSetup> ItemClassSetups;
    std::vector<ItemTypeSetup> ItemTypeSetups;
    std::vector<ExtraEffectSetup> ExtraEffectSetups;
    std::string UpgradeProgressFillPath;

    Ref<Sprite> GetStatSetup(PlayerStatTypes type) const;    // the last fitting one
    Ref<Sprite> GetBallStatIcon(BallStatTypes type) const;
    const ItemRaritySetup* GetSetupForRarity(EntityRarity rarity) const;
    const ItemRaritySetup* GetSetupForBeginnerRarity() const;
    const ItemTypeSetup* GetSetupForType(EntityType type) const;
    const ExtraEffectSetup* GetSetupForExtraEffect(ExtraEffectType type) const;
};

class VisualArsenalSectionConfig : public Object {
public:
    ENUM_MEMBER(ArsenalSectionType, std::int32_t, None, BallPower, BallAccuracy, BallSpinning, BallNewbiew, Characters,
                Glasses, Gloves, Shoes, Accessory, Workout)
    struct ArsenalSectionData {
        ArsenalSectionType Type;
        std::string Title, Message;
    };
    std::vector<ArsenalSectionData> Sections;

    const ArsenalSectionData* GetDataForSection(ArsenalSectionType type) const;
};

class VisualItemFlowConfig : public Object {
public:
    ENUM_MEMBER(FlowType, std::int32_t, Silver, Gold, Followers, QuestPoint, Rating)
    struct FlowTypeData {
        FlowType Type;
        Ref<::Material> Material;
        bool UseTextureSheet = true;
        int TextureSheetCycles = 1;
    };
    std::vector<FlowTypeData> FlowData;

    Ref<Material> GetMaterialForType(FlowType type) const;
    bool UseTextureSheetForType(FlowType type) const;      // true for a type without an entry
    int TextureSheetCyclesForType(FlowType type) const;    // 1 for such a type

private:
    const FlowTypeData* Find(FlowType type) const;
};

struct AvatarData {
    std::string ID;
    Ref<Sprite> AvatarTexture;
};
class VisualPlayerConfig : public Object {
public:
    std::vector<::AvatarData> AvatarData, TutorialAvatarData;

    /// The first avatar for an id that nobody has.
    const ::AvatarData* GetAvatarData(const Text& id) const;
};

struct CharacterVisualData {
    std::string Id, PrefabPath;
    Ref<Engine::AnimatorTable> MMAnimatorController, InGameAnimatorController;    // in the main menu, in a match
};
class VisualCharacterConfig : public Object {
public:
    std::vector<CharacterVisualData> CharacterVisuals;

    const CharacterVisualData* GetDataForId(const Text& id) const;
};

/// Glows and gloss masks of the leagues, by the names of their pictures.
class VIsualNewLeagueConfig : public Object {
public:
    std::vector<Ref<Picture>> LeagueGlows, LeagueGlossMasks;

    Ref<Picture> GetLeagueTexture(const Text& name) const;
};

class VisualHSVConfig : public Object {
public:
    ENUM_MEMBER(HSVButtonType, std::int32_t, Red, Green, Blue, Violet, Grayscale)
    ENUM_MEMBER(HSVTowerType, std::int32_t, Blue = 1, Yellow, Purple)
    struct HSVButtonData {
        HSVButtonType Type;
        HSVSettings Settings;
    };
    struct HSVTowerData {
        HSVTowerType Type;
        HSVSettings Settings;
    };
    std::vector<HSVButtonData> ButtonData;
    std::vector<HSVTowerData> TowerData;

    HSVSettings GetHSVSettingForButton(HSVButtonType type) const;    // all 0 for a type without an entry
    HSVSettings GetHSVSettingForTower(HSVTowerType type) const;
};

struct SponsorVisualData {
    std::string ID, Name;
    Ref<Sprite> Texture;
};
class VisualSponsorConfig : public Object {
public:
    std::vector<SponsorVisualData> SponsorVisualDatas;

    const SponsorVisualData* GetSponsorData(const Text& id) const;
};

/// Something beside the road of fame, at one or more places.
struct FameDecorVisualData {
    Ref<Sprite> Decor;    // or
    Ref<Template> Prefab;
    std::vector<std::array<float, 4>> PositionOffset;    // x, y, scale, degrees
};
struct FameStepVisualData {
    std::string ID, Title;
    std::vector<FameDecorVisualData> Decors;
};
struct FameLevelVisualData {
    int ID = 0;
    std::string Title;
    Ref<Sprite> Background, Separator, Bridge;
    Color FameColor;
    std::vector<FameDecorVisualData> FamelevelDecors;
    std::vector<FameStepVisualData> FameStepVisualDatas;

    const FameStepVisualData* GetStepData(const Text& id) const;
};
class VisualFameLevelConfig : public Object {
public:
    Color LockedFameColor;
    std::vector<FameLevelVisualData> FameLevelVisualDatas;
    std::vector<FameDecorVisualData> StartFillerDecors, FinishFillerDecors;    // before the first, after the last

    const FameLevelVisualData* GetFameLvlData(int id) const;

    // For designers: one decoration becomes the other along the whole road. Without both nothing happens.
    Ref<Sprite> ExchangedImage;
    Ref<Template> ExchangedObject;
    void ReplaceImageWithGO();
    void ReplaceGOWithImage();    // objects are known by their names

private:
    std::vector<FameDecorVisualData*> AllDecors();
};

namespace Game {

struct AdjustEvents;

/// The one door to all of them.
class LocalConfigHolder : public Object {
public:
    static constexpr const char* DATA_PATH = "Assets/AssetBundles/Data/LocalConfigHolder.asset";

    Ref<::VisualRoomsConfig> VisualRoomsConfig;
    Ref<::VisualItemsConfig> VisualItemsConfig;
    Ref<::VisualArsenalSectionConfig> VisualArsenalSectionConfig;
    Ref<::VisualItemFlowConfig> VisualItemFlowConfig;
    Ref<::VisualPlayerConfig> VisualPlayerConfig;
    Ref<::VisualCharacterConfig> VisualCharacterConfig;
    Ref<::VIsualNewLeagueConfig> VisualNewLeagueConfig;
    Ref<::VisualHSVConfig> VisualHSVConfig;
    Ref<::VisualSponsorConfig> VisualSponsorConfig;
    Ref<::VisualFameLevelConfig> VisualFameLevelConfig;
    Ref<AdjustEvents> AdjustEventsConfig;

    static const Ref<LocalConfigHolder>& Default();    // loaded once
};

}    // namespace Game
