/*
 * Checks that configuration, preferences and downloaded files reach the disk and come back, also
 * when a file is damaged or the disk is full. The fixture gives each test its own temporary
 * folder, which is also the persistent data path. Several tests open a Runtime, let it end and
 * open another to imitate two launches, so the second one shows what was really stored. LogWatch
 * counts the complaints, and FullDisk makes writes fail for as long as its scope lasts.
 */
#include <gtest/gtest.h>

#include "engine/core/device_facts.h"
#include "engine/platform/key_value_store.h"
#include "engine/platform/system.h"
#include "engine/scene/data_asset.h"
#include "engine/scene/runtime.h"
#include "foundation/config/call_support.h"
#include "foundation/config/inventory_new_item_helper.h"
#include "foundation/config/player_storage.h"
#include "foundation/config/project_configuration.h"
#include "foundation/config/settings.h"
#include "foundation/config/stored_names.h"
#include "foundation/files/md5_helper.h"
#include "foundation/files/persistent_data_path.h"
#include "support/full_disk.h"
#include "support/log_watch.h"
#include "support/temporary_folder.h"

namespace {

using Control = Shared::Messages::Models::ControlType;

class ConfigTest : public testing::Test {
protected:
    ConfigTest() { Engine::SetContentFolder(CONTENT_FOLDER); }
    // The content folder is an engine-wide setting, so it is put back for later tests, even after
    // a test that pointed it elsewhere.
    ~ConfigTest() override { Engine::SetContentFolder("content"); }

    TemporaryFolder Folder;
    // Built from Folder during member initialization, so it has to stay declared after it.
    std::string LocalPath = Folder.Path + "/config.xml";
};

/// What the game reads when it starts now.
Ref<ConfigurationData> Start() {
    // The runtime ends with this function, which makes every call a complete launch. The returned
    // reference keeps the data alive after that.
    const Runtime game;
    return ProjectConfiguration::Instance().StaticData;
}

TEST_F(ConfigTest, TheLocalFileWinsOverTheGamesOwn) {
    EXPECT_FALSE(Start()->UseVersiontoURLAddress);    // as the game's own file says
    {
        // The inner scope closes this game before Start opens the next, so the version can't
        // simply be found in a running instance.
        const Runtime game;
        ProjectConfiguration::Instance().StaticData->Version = "1.2.3";
        ProjectConfiguration::Instance().SaveConfig();
    }
    EXPECT_EQ(Start()->Version, "1.2.3");

    const std::string saved = *Files::Read(LocalPath);
    // A fresh ConfigurationData says developer here, so user shows that the game's own file was
    // loaded before the local one was written from it.
    EXPECT_TRUE(saved.starts_with("<ConfigurationData\n  DebugMode=\"user\"\n")) << saved;
    EXPECT_NE(saved.find("VersiontoURLAddress="), std::string::npos);
    EXPECT_EQ(saved.find("AppmetricaKey"), std::string::npos);    // absent
    EXPECT_EQ(saved.find("GeolocationKey"), std::string::npos);
}

TEST_F(ConfigTest, ReadsWhatIsThereAndKeepsTheRest) {
    // Attributes the local file lacks take the class defaults, not the values of the game's own
    // file: UseVersiontoURLAddress is true here but false in that file. Unknown attributes are
    // skipped, and 1 counts as true.
    Files::Write(LocalPath, R"(<ConfigurationData ControlType="Swipe" AdjustDevMode="1" Unknown="x"/>)");
    const auto data = Start();
    EXPECT_EQ(data->ControlType, Control::Swipe);
    EXPECT_TRUE(data->AdjustDevMode);
    EXPECT_TRUE(data->UseVersiontoURLAddress);
    EXPECT_EQ(data->DruskIosKey, "-");
    EXPECT_FALSE(data->AppmetricaKey.Has());
}

TEST_F(ConfigTest, ADamagedFileCostsOneErrorLineWithoutItsKeys) {
    // An impossible enum value, a text cut short, a foreign root element and an empty file. In the
    // first case the key itself is readable, yet the file is rejected as a whole and the game's
    // own one is used.
    for (const char* damaged : {R"(<ConfigurationData DruskIosKey="secret" ControlType="Kick"/>)",
                                R"(<ConfigurationData DruskIosKey="secret)", R"(<Other DruskIosKey="secret"/>)", ""}) {
        // Made anew in each pass, so the counts belong to one damaged text.
        const LogWatch log;
        Files::Write(LocalPath, damaged);
        EXPECT_FALSE(Start()->UseVersiontoURLAddress) << damaged;
        EXPECT_EQ(log.Count(Engine::LogKind::Error), 1) << damaged;
        EXPECT_EQ(log.Count("secret"), 0) << damaged;
    }

    std::filesystem::remove(LocalPath);
    Engine::SetContentFolder(Folder.Path);    // the game's own file is damaged too
    // This is the same path as LocalPath, so the local file and the game's own are both this
    // damaged one. With no readable source left, the defaults remain, among them version 0.0.0.
    Files::Write(Folder.Path + "/config.xml", R"(<ConfigurationData DruskIosKey="secret)");
    const LogWatch log;
    EXPECT_EQ(Start()->Version, "0.0.0");
    EXPECT_EQ(log.Count("secret"), 0);
}

TEST_F(ConfigTest, AFullDiskLeavesTheOldFile) {
    const Runtime game;
    ProjectConfiguration& configuration = ProjectConfiguration::Instance();
    configuration.StaticData->Version = "1.0.0";
    configuration.SaveConfig();

    const LogWatch log;
    configuration.StaticData->Version = "2.0.0";
    {
        const FullDisk full;
        configuration.SaveConfig();
    }
    // Read from the disk, because the data in memory already says 2.0.0. The failed save must
    // leave the earlier file whole and log one line.
    EXPECT_EQ(ConfigurationData::LoadData(LocalPath)->Version, "1.0.0");
    EXPECT_EQ(log.Count("Can't save config at path  "), 1);
}

TEST_F(ConfigTest, DictionaryBothWays) {
    ConfigurationData data;
    auto values = ConfigurationData::ToDictionary(data);
    // A key that is absent turns into an empty text in the dictionary.
    EXPECT_EQ(values["AppmetricaKey"], "");
    EXPECT_EQ(values["DebugMode"], "developer");

    const LogWatch log;
    // Kick is no control type and costs one error, while the other entries are still applied.
    ConfigurationData::ApplyDictionary({{"DebugMode", "user"}, {"ControlType", "Kick"}, {"Version", "3"}}, data);
    EXPECT_EQ(data.DebugMode, DebugMode::user);
    EXPECT_EQ(data.Version, "3");
    EXPECT_EQ(log.Count(Engine::LogKind::Error), 1);
}

TEST_F(ConfigTest, StoredListsAndSwitches) {
    using Texts = std::vector<std::string>;
    EXPECT_EQ(PlayerStorage::GetList("list"), Texts());
    PlayerStorage::SetList("list", {"a", "", "b"});
    // The entries are joined with a bar, so an empty one survives as two bars in a row.
    EXPECT_EQ(PlayerStorage::GetString("list"), "a||b");
    EXPECT_EQ(PlayerStorage::GetList("list"), (Texts{"a", "", "b"}));

    PlayerStorage::SetInt("switch", 2);
    // A stored 2 reads as false although the default is true; the default counts when the key is
    // missing.
    EXPECT_FALSE(PlayerStorage::GetBool("switch", true));
    EXPECT_TRUE(PlayerStorage::GetBool("missing", true));
}

TEST_F(ConfigTest, TokensLieApartAndGoWithTheRest) {
    // With no token stored, the device token falls back to the device identifier. DeleteAll must
    // bring that state back, whereas the other token becomes empty.
    const std::string own = PlayerStorage::GetToken(PlayerStorage::DeviceToken);
    EXPECT_EQ(own, DeviceIdentifier());
    PlayerStorage::SetToken(PlayerStorage::DeviceToken, "stored");
    PlayerStorage::SetToken(Game::Vocabulary::FB_TOKEN, "token");
    PlayerStorage::SetInt("DATA_VERSION", 5, true);
    // The whole file is compared, so a token that slipped into the preferences would show.
    EXPECT_EQ(Files::Read(Folder.Path + "/preferences.json"), R"({"DATA_VERSION":5})");

    PlayerStorage::DeleteAll();
    EXPECT_EQ(PlayerStorage::GetToken(PlayerStorage::DeviceToken), own);
    EXPECT_EQ(PlayerStorage::GetToken(Game::Vocabulary::FB_TOKEN), "");
    EXPECT_FALSE(PlayerStorage::HasKey("DATA_VERSION"));
}

TEST_F(ConfigTest, SettingsSaveThemselves) {
    // The file may not exist yet, hence the empty fallback.
    const auto stored = [&] { return Files::Read(Folder.Path + "/preferences.json").value_or(""); };
    {
        const Runtime game;
        EXPECT_FALSE(Settings::Vibration());
        // Merely reading the setting for the first time has written its default to the file.
        EXPECT_EQ(stored(), R"({"VibrationValue":0})");
        Settings::Vibration().Set(true);
        Settings::ControlType().Set(Control::Swipe);
    }
    // No save was called after the two Set calls, so these values prove that setting alone is
    // enough.
    const Runtime game;
    EXPECT_TRUE(Settings::Vibration());
    EXPECT_EQ(Settings::ControlType(), Control::Swipe);
    EXPECT_TRUE(Settings::IsChatEnabled());
}

TEST_F(ConfigTest, SeenItemsAreStoredInPieces) {
    InventoryNewItemHelper seen;
    for (int id = 0; id < 250; ++id) EXPECT_TRUE(seen.AddWatchedItem("ball" + std::to_string(id)));
    EXPECT_FALSE(seen.AddWatchedItem("ball7"));
    // The 250 ids fill three pieces numbered from 0. The last one, number 2, holds 50, which fits
    // pieces of 100: 100 + 100 + 50. The repeated ball7 adds nothing.
    EXPECT_EQ(PlayerStorage::GetInt("WatchedItemHoldersCount"), 3);
    EXPECT_EQ(PlayerStorage::GetList("WatchedItemHolder2").size(), 50u);

    // A second helper starts from what the first one stored. One unseen id, ball250, is enough for
    // IsAnyNew, and an empty list has none.
    const InventoryNewItemHelper again;
    EXPECT_FALSE(again.IsItemNew("ball249"));
    EXPECT_TRUE(again.IsAnyNew({"ball1", "ball250"}));
    EXPECT_FALSE(again.IsAnyNew({}));
}

TEST_F(ConfigTest, SupportMail) {
    const Runtime game;
    ProjectConfiguration::Instance().StaticData->SupportMail = "help@example.org";
    Engine::ChangeDevice().Model = "Phone";
    Engine::ChangeDevice().OperatingSystem = "OS 1";
    std::string opened;
    Engine::SetAddressOpener([&](const std::string& address) { opened = address; });
    UIUtils::CallSupport("p 1");
    // The opener refers to the local variable opened, so it is removed before that goes out of
    // scope.
    Engine::SetAddressOpener({});
    // Subject and body are percent-encoded, so the player id "p 1" arrives as p%201 and a line
    // break as %0A.
    EXPECT_EQ(opened,
              "mailto:help@example.org?subject=Ollendar%20Support%20Request&body=PlayerID%3A%20p%201%2C%20%0A"
              "BuildVersion%3A%200.0.0%2C%20%0ADevice%3A%20Phone%2C%20%0ADeviceOS%3A%20OS%201%0A%0A");
}

TEST_F(ConfigTest, DownloadedDataOutlivesAFullDisk) {
    EXPECT_EQ(PersistentDataPath::persistentDataPath(), Folder.Path);
    EXPECT_FALSE(PersistentDataPath::GetPersistentFile("Cache/balls").Has());
    EXPECT_TRUE(PersistentDataPath::SaveData("Cache/balls", "old"));
    {
        const FullDisk full;
        // A failed save is told by the return value, and the older content must stay readable.
        EXPECT_FALSE(PersistentDataPath::SaveData("Cache/balls", "new"));
    }
    EXPECT_EQ(Files::Read(*PersistentDataPath::GetPersistentFile("Cache/balls")), "old");
}

TEST(MD5Helper, Digests) {
    EXPECT_EQ(MD5Helper::GetMd5Hash("abc"), "900150983cd24fb0d6963f7d28e17f72");
    // The accented letter takes two bytes in UTF-8 but is hashed as a single question mark, so
    // texts that differ just in such letters share a digest. The overload for bytes takes them as
    // they are.
    EXPECT_EQ(MD5Helper::GetMd5Hash("caf\xc3\xa9"), MD5Helper::GetMd5Hash("caf?"));
    EXPECT_EQ(MD5Helper::GetMd5Hash(Bytes{0x61, 0x62, 0x63}), "900150983cd24fb0d6963f7d28e17f72");
}

}    // namespace
