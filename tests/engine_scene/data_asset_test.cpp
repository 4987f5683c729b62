/*
 * Loads records from JSON files in a temporary content folder and checks one that is there, one
 * that is missing and one with a misspelled field.
 */
#include "engine/scene/data_asset.h"

#include <gtest/gtest.h>

#include <unistd.h>

#include <filesystem>
#include <fstream>

namespace DataAssetTest {

struct LaneOil : Record {
    FIELDS((Meters, float))
};
const RegisterDataAsset<LaneOil> Oils;

}    // namespace DataAssetTest

using DataAssetTest::LaneOil;
RECORDS((LaneOil))

TEST(DataAsset, IsLoadedFromTheContentFolder) {
    // The content folder holds for the whole process, so the old one is put back at the end.
    const std::string before = Engine::ContentFolder();
    // The process number keeps test runs at the same time apart.
    const auto folder = std::filesystem::temp_directory_path() / ("bowling_content_" + std::to_string(getpid()));
    std::filesystem::create_directories(folder / "Data");
    std::ofstream(folder / "Data/Oil.json") << R"({"Meters": 12})";
    // An unknown field must throw, not leave Meters silently at its default.
    std::ofstream(folder / "Data/Typo.json") << R"({"Metres": 12})";
    Engine::SetContentFolder(folder);

    EXPECT_EQ(Catalogue::Load<LaneOil>("Assets/Data/Oil.asset")->Meters, 12);
    EXPECT_FALSE(Catalogue::Load<LaneOil>("Assets/Data/Water.asset"));
    EXPECT_THROW(Catalogue::Load<LaneOil>("Assets/Data/Typo.asset"), Error);

    Engine::SetContentFolder(before);
    std::filesystem::remove_all(folder);
}
