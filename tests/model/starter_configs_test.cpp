/*
 * Holds the delivered configuration to what the game relies on: references between configs
 * resolve, each config survives serialization, ids and levels asked for by name exist, and looks,
 * cards and pictures cover the content. Most checks read the one set behind StarterConfigs(),
 * which is loaded on first use and then kept for the whole run. Tests that change a config or need
 * other files build a ConfigSet of their own, so that the common one stays as delivered.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>

#include "engine/core/json.h"
#include "model/configs/find.h"
#include "model/configs/match/pve_levels.h"
#include "model/configs/meta/leagues.h"
#include "model/configs/meta/seasons.h"
#include "model/configs/sheets/visual_tables.h"
#include "model/configs/template_configs.h"
#include "model/economy/season_templates.h"
#include "protocol/serializer/serializer.h"
#include "starter_content.h"

using namespace Shared::Messages::Configs;
using namespace Shared::Messages::Entities::Templates;

TEST(StarterConfigs, NameNothingThatIsMissing) {
    // Whoever adds or removes a kind of config has to change this number too.
    EXPECT_EQ(StarterConfigs().All().size(), 68u) << "a kind without a description cannot travel";
    for (const std::string& fault : StarterConfigs().Faults()) ADD_FAILURE() << fault;
}

TEST(StarterConfigs, TellWhichIdIsMissing) {
    // A set of its own, because the edits below write through GetConfig into the loaded objects
    // and would otherwise show up in the tests that follow.
    const ConfigSet configs(CONTENT_FOLDER "/configs");
    configs.GetConfig<PVELevelConfig>().PVELevels[0]->ChestId = "lost_chest";
    configs.GetConfig<RoomsConfig>().RoomsGame[1]->PinLayouts[0]->LayoutID = "Circle";
    // Index 4 holds level 5. Renumbered to 40 it leaves a gap, which is reported as the missing
    // level 'newbie_3 5'.
    configs.GetConfig<BallTemplateConfig>().Ball[2]->LevelParams[4]->Level = 40;
    // "44" is a number and "x" is not, so the fault quotes the one bad part and not the whole
    // text.
    configs.GetConfig<PVELevelConfig>().PVELevels[1]->Frames[0]->PinLayout[0]->Positions = "44,x";
    // Without the list no league can be found, not even league_1, which LeaguesConfig itself asks
    // for. Collecting the faults has to cope with the null list.
    configs.GetConfig<LeaguesConfig>().LeagueDescriptions = nullptr;

    const auto faults = configs.Faults();
    // Each text may stand anywhere among the faults, so further faults that follow from the same
    // edits do no harm.
    for (const char* fault :
         {"chest 'lost_chest' is missing, named by tower_1", "pin layout 'Circle' is missing, named by room 2",
          "level 'newbie_3 5' is missing, named by newbie_3", "league 'league_1' is missing, named by LeaguesConfig",
          "PVELevelConfig: 'x' is no whole number"})
        EXPECT_NE(std::find(faults.begin(), faults.end(), fault), faults.end()) << fault;
}

TEST(StarterConfigs, MayLieBesideAnEditorsCopies) {
    const std::string folder = testing::TempDir() + "configs_under_edit";
    std::filesystem::create_directory(folder);
    // The stream is a temporary that closes at the end of the statement, so the text is on disk
    // before ConfigSet reads the folder.
    std::ofstream(folder + "/PVESettingsConfig.json") << R"({"SaveProgressCost": 7})";
    for (const char* copy : {"/PVESettingsConfig.json~", "/PVESettingsConfig.bak", "/.PVESettingsConfig.json.swp"})
        std::ofstream(folder + copy) << "half a th";
    // The copies hold broken JSON, so 7 can only come from the real file. Their names end in
    // something other than .json, which is what sets them apart.
    EXPECT_EQ(ConfigSet(folder).GetConfig<PVESettingsConfig>().SaveProgressCost, 7u);

    // This name does end in .json but fits no config. It must be refused and not passed over, or a
    // misspelt file would silently leave its settings out.
    std::ofstream(folder + "/PveSettings.json") << "{}";
    EXPECT_THROW(ConfigSet{folder}, Error) << "a slip of the pen in the name";
    std::filesystem::remove_all(folder);
}

TEST(StarterConfigs, SurviveTheWayToTheClient) {
    const auto serializer = Shared::Messages::ISerializer::Create();
    for (const auto& config : StarterConfigs().All()) {
        const auto sent = serializer->Compress(config);
        // It is unpacked as the base type, so the bytes themselves have to tell which config they
        // hold.
        const auto arrived = serializer->Decompress<BaseConfig>(sent);
        EXPECT_EQ(arrived->ToString(), config->ToString());
        // Packing the arrived config again must give the same bytes, which also shows up
        // differences that the text form may not print.
        EXPECT_EQ(serializer->Compress(arrived), sent) << config->ToString();
    }
}

// Scripted matches, tutorials and profiles ask for these by name.
TEST(StarterConfigs, HoldWhatTheGameAsksForByName) {
    const auto& balls = StarterConfigs().GetConfig<BallTemplateConfig>();
    // Each pair is a ball's id and a level it must have; further levels are no fault.
    const std::pair<const char*, int> needed[] = {
        {"newbie_1", 1}, {"newbie_2", 1}, {"newbie_3", 1}, {"newbie_6", 1}, {"power_1", 1}, {"spin_1", 10},
        {"spin_2", 10},  {"spin_3", 10},  {"spin_4", 10},  {"spin_5", 10},  {"spin_6", 10}, {"trajectory_8", 10}};
    for (const auto& [id, level] : needed) {
        const auto& all = balls.Ball.Items();
        const auto ball = std::find_if(all.begin(), all.end(), [&](const auto& b) { return b->Id == id; });
        // An assertion that stops the test, since the iterator is dereferenced on the next line.
        ASSERT_NE(ball, all.end()) << id;
        EXPECT_TRUE((*ball)->GetLevelParam(level)) << id << " has no level " << level;
    }
    const auto gearLevel = [](const auto& templates, const char* id) {
        for (const auto& entry : templates)
            if (entry->Id == id) return entry->GetMaxLevel();
        // An unknown id counts as level 0 and so fails each of the lower bounds below, which start
        // at 1.
        return 0;
    };
    EXPECT_GE(gearLevel(StarterConfigs().GetConfig<GlassesTemplateConfig>().Glasses, "glasses_2"), 5);
    EXPECT_GE(gearLevel(StarterConfigs().GetConfig<ShoesTemplateConfig>().Shoes, "shoes_2"), 1);
    EXPECT_GE(gearLevel(StarterConfigs().GetConfig<ShoesTemplateConfig>().Shoes, "shoes_4"), 2);
    EXPECT_GE(gearLevel(StarterConfigs().GetConfig<AccessoryTemplateConfig>().Accessory, "medallions_3"), 3);
    EXPECT_GE(gearLevel(StarterConfigs().GetConfig<GlovesTemplateConfig>().Gloves, "gloves_2"), 4);
    EXPECT_GE(gearLevel(StarterConfigs().GetConfig<TrainingTemplateConfig>().Training, "workout_3"), 2);
    EXPECT_GE(gearLevel(StarterConfigs().GetConfig<CharacterTemplateConfig>().Characters, "character_1"), 3);

    std::set<std::string> chests;
    for (const auto& chest : StarterConfigs().GetConfig<ChestTemplateConfig>().Chests) chests.insert(*chest->Id);
    EXPECT_TRUE(chests.contains("season_pass_common_chest_room_1"));
    EXPECT_TRUE(chests.contains("win_newbie_chest_room_1"));
    EXPECT_TRUE(StarterConfigs().GetConfig<LeaguesConfig>().GetById("league_1"));
    EXPECT_EQ(StarterConfigs().GetConfig<PinLayoutConfig>().GetLayout("Classic")->Pattern,
              "44,33,35,22,24,26,11,13,15,17");
}

TEST(StarterConfigs, EverythingHasALookAndItemsHaveACard) {
    // The column is a pointer to a member, so one helper serves tables whose key is called id,
    // leagueid or For. Keys are dereferenced and must not be null.
    const auto idsOf = [](const auto& rows, auto column) {
        std::set<std::string> ids;
        for (const auto& row : rows) ids.insert(*((*row).*column));
        return ids;
    };
    const auto read = [](const std::string& name) {
        // A file that cannot be opened gives an empty text here, without an error of its own.
        std::ifstream file(CONTENT_FOLDER "/Data/ExportData/" + name + ".json");
        std::ostringstream text;
        text << file.rdbuf();
        return std::move(text).str();
    };
    const auto balls =
        idsOf(FromJson<Sheets::ballsVisual>(read("ballsVisual"))->dataArray, &Sheets::ballsVisualData::id);
    const auto gear =
        idsOf(FromJson<Sheets::notBallsVisual>(read("notBallsVisual"))->dataArray, &Sheets::notBallsVisualData::id);
    const auto seasons =
        idsOf(FromJson<Sheets::seasonsVisual>(read("seasonsVisual"))->dataArray, &Sheets::seasonsVisualData::id);
    const auto leagues = idsOf(FromJson<Sheets::LeagueVisualConfig>(read("LeagueVisualConfig"))->dataArray,
                               &Sheets::LeagueVisualConfigData::leagueid);
    const auto cards = idsOf(StarterConfigs().GetConfig<CardTemplateConfig>().Cards, &CardTemplate::For);

    for (const auto& config : StarterConfigs().All()) {
        const auto* list = dynamic_cast<const IEntityTemplateList*>(config.Get());
        // Configs that are no template lists fail the cast and are given an empty vector, so the
        // loop simply skips them.
        for (const auto& [id, entry] : list ? list->AsEnumerable() : std::vector<TemplatePair>{}) {
            const bool isBall = bool(entry.As<BallTemplate>()), isGear = bool(entry.As<GearTemplate>());
            // Other templates, such as chests and cards, are passed over here. Balls and gear are
            // looked up in separate visual tables but in the same set of cards.
            if (!isBall && !isGear) continue;
            EXPECT_TRUE((isBall ? balls : gear).contains(*id)) << id << " has no look";
            EXPECT_TRUE(cards.contains(*id)) << id << " has no card";
        }
    }
    for (const auto& chest : StarterConfigs().GetConfig<ChestTemplateConfig>().Chests) {
        const auto look = FindRow(StarterConfigs().GetConfig<ChestVisualConfig>().VisualTemplates,
                                  &ChestVisualTemplate::ChestId, chest->Id);
        // Stops the test, as the row is dereferenced below.
        ASSERT_TRUE(look) << chest->Id;
        // The chance in the visual config is a second copy of what the chest's own template works
        // out, so a change to the template's odds has to be carried over to it.
        EXPECT_EQ(look->NewCardDropChance, chest->GetNewCardChance())
            << chest->Id << " promises other odds than it has";
        // Icon and main texture lie in different folders, and both must exist as .png files.
        for (const std::string& picture : {"ItmIcons/" + *look->Icon, "ItmTextures/" + *look->MainTexture})
            EXPECT_TRUE(
                std::filesystem::exists(CONTENT_FOLDER "/AssetBundles/Textures/Items/Chests/" + picture + ".png"))
                << chest->Id << " has no picture " << picture;
    }
    // The check goes one way only: a visual row without a season, or below without a league,
    // passes.
    for (const auto& season : StarterConfigs().GetConfig<SeasonsConfig>().SeasonTemplates)
        EXPECT_TRUE(seasons.contains(*season->Id)) << season->Id;
    for (const auto& league : StarterConfigs().GetConfig<LeaguesConfig>().LeagueDescriptions)
        EXPECT_TRUE(leagues.contains(*league->Id)) << league->Id;
}
