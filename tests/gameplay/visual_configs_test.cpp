/*
 * Checks how the look configs answer lookups, how decorations are swapped along the fame road, and
 * whether the default configs point at assets that load. The first two tests build small configs
 * in memory and need no runtime. The last one takes the default config holder and runs frames,
 * because the room scenes load over time.
 */
#include "gameplay/looks/visual_configs.h"

#include <gtest/gtest.h>

#include "engine/scene/data_asset.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene.h"

namespace {

TEST(VisualConfigs, TheFirstFittingEntryCounts) {
    const auto one = Make<Sprite>(Make<Picture>("one", 1, 1), Rect{{0, 0}, {1, 1}});
    const auto two = Make<Sprite>(Make<Picture>("two", 1, 1), Rect{{0, 0}, {1, 1}});

    VisualItemsConfig items;
    // Each list holds the same type twice with different pictures, which shows which entry wins.
    // Item stats give back "two", ball stats give back "one".
    items.ItemStatSetups = {{PlayerStatTypes::Loft, one}, {PlayerStatTypes::Loft, two}};
    items.BallStatSetups = {{BallStatTypes::Spin, one}, {BallStatTypes::Spin, two}};
    EXPECT_EQ(items.GetStatSetup(PlayerStatTypes::Loft), two);    // here the last one
    EXPECT_EQ(items.GetBallStatIcon(BallStatTypes::Spin), one);
    // No rarity was set up, so there is nothing to find and the answer is null.
    EXPECT_EQ(items.GetSetupForRarity(EntityRarity::Epic), nullptr);

    VisualPlayerConfig players;
    // With no avatars there is nothing to fall back on, hence null. Once there are some, an
    // unknown name gets the first of AvatarData, here "a", while "coach" is found among the
    // tutorial avatars.
    EXPECT_EQ(players.GetAvatarData("somebody"), nullptr);
    players.AvatarData = {{"a", one}};
    players.TutorialAvatarData = {{"coach", two}};
    EXPECT_EQ(players.GetAvatarData("coach")->AvatarTexture, two);
    EXPECT_EQ(players.GetAvatarData("somebody")->ID, "a");

    // Nothing is filled in from here on, so these are the answers of configs just as they are
    // constructed.
    const VisualItemFlowConfig flows;
    EXPECT_TRUE(flows.UseTextureSheetForType(VisualItemFlowConfig::FlowType::Gold));
    EXPECT_EQ(flows.TextureSheetCyclesForType(VisualItemFlowConfig::FlowType::Gold), 1);
    EXPECT_EQ(VisualHSVConfig().GetHSVSettingForTower(VisualHSVConfig::HSVTowerType::Yellow).Hue, 0);
}

TEST(VisualConfigs, ADecorationIsExchangedAlongTheWholeRoad) {
    const auto bush = Make<Sprite>(Make<Picture>("bush", 1, 1), Rect{{0, 0}, {1, 1}});
    const auto lamp = Make<Sprite>(Make<Picture>("lamp", 1, 1), Rect{{0, 0}, {1, 1}});
    VisualFameLevelConfig road;
    // Puts a bush in each of the four places decorations live: the start, the level, its step and
    // the finish. The lamp must survive the exchange, and the offset of 5 must survive the way
    // there and back.
    road.StartFillerDecors = road.FinishFillerDecors = {{bush}};
    road.FameLevelVisualDatas = {{.FamelevelDecors = {{bush}, {lamp}},
                                  .FameStepVisualDatas = {{.Decors = {{.Decor = bush, .PositionOffset = {{5}}}}}}}};
    // Counts entries that show the bush as a picture and have no prefab. Each comparison adds 0 or
    // 1, so the road begins with 1 + 1 + 1 + 1 = 4.
    const auto bushes = [&] {
        FameLevelVisualData& level = road.FameLevelVisualDatas[0];
        int count = 0;
        for (const auto* decors : {&road.StartFillerDecors, &level.FamelevelDecors,
                                   &level.FameStepVisualDatas[0].Decors, &road.FinishFillerDecors})
            for (const auto& decor : *decors) count += decor.Decor == bush && !decor.Prefab;
        return count;
    };
    road.ExchangedImage = bush;
    road.ReplaceImageWithGO();
    EXPECT_EQ(bushes(), 4) << "nobody has said by what";

    // With both the image and the object named, the exchange reaches all four lists.
    road.ExchangedObject = Make<Template>("Bush", [](SceneObject&) {});
    road.ReplaceImageWithGO();
    EXPECT_EQ(bushes(), 0);
    EXPECT_EQ(road.FameLevelVisualDatas[0].FamelevelDecors[1].Decor, lamp);
    road.ExchangedObject = Make<Template>("Bush", [](SceneObject&) {});    // another one of that name
    // The new template is a different object with the same name, so the way back must match by
    // name and not by identity.
    road.ReplaceGOWithImage();
    EXPECT_EQ(bushes(), 4);
    EXPECT_EQ(road.FameLevelVisualDatas[0].FameStepVisualDatas[0].Decors[0].PositionOffset[0][0], 5);
}

TEST(VisualConfigs, TheGamesOwnLooksAreAllThere) {
    // Has to be alive while the scenes load, since its frames are what the wait below runs.
    Runtime runtime;
    const Ref<Game::LocalConfigHolder> looks = Game::LocalConfigHolder::Default();
    // Prints the path on failure, because the loops would otherwise not tell which picture is
    // missing.
    const auto expectPicture = [](const std::string& path) { EXPECT_TRUE(Catalogue::Load<Picture>(path)) << path; };

    for (int id = 1; id <= 3; ++id) {
        const VisualRoomData* room = looks->VisualRoomsConfig->GetRoomData(id);
        // Stops the test here, as the next line reads through the pointer.
        ASSERT_NE(room, nullptr);
        expectPicture(room->HeaderVisualPath);
        const Ref<SceneLoad> load = Scenes::LoadAdditive(room->VisualSceneName);
        // Being done doesn't mean success, so the result is checked separately. A load that takes
        // over 5 seconds ends the test.
        ASSERT_TRUE(runtime.RunUntil([&] { return load->IsDone(); }, 5));
        EXPECT_TRUE(load->Loaded()) << room->VisualSceneName;
    }
    for (const auto& setup : looks->VisualItemsConfig->ItemClassSetups) {
        // These paths are read as data assets, unlike the room headers and type icons, which are
        // loaded as pictures.
        EXPECT_TRUE(Engine::ReadDataAsset(setup.Setup.CellBackPath)) << setup.ClassType;
        EXPECT_TRUE(Engine::ReadDataAsset(setup.Setup.ItemCardTitlePath)) << setup.ClassType;
        EXPECT_TRUE(Engine::ReadDataAsset(setup.Setup.ProgressFillPath)) << setup.ClassType;
    }
    for (const auto& setup : looks->VisualItemsConfig->ItemTypeSetups) expectPicture(setup.IconPlaceholderPath);
    for (const auto& setup : looks->VisualItemsConfig->ItemStatSetups) EXPECT_TRUE(setup.Icon);
    for (const auto& setup : looks->VisualItemsConfig->ExtraEffectSetups) EXPECT_TRUE(setup.Icon);
    for (const auto& avatar : looks->VisualPlayerConfig->AvatarData) EXPECT_TRUE(avatar.AvatarTexture) << avatar.ID;
    for (const auto& sponsor : looks->VisualSponsorConfig->SponsorVisualDatas) EXPECT_TRUE(sponsor.Texture);
    for (const auto& level : looks->VisualFameLevelConfig->FameLevelVisualDatas) EXPECT_TRUE(level.Background);
    EXPECT_TRUE(looks->VisualNewLeagueConfig->GetLeagueTexture("league_gloss"));
}

}    // namespace
