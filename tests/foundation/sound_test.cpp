#include <gtest/gtest.h>

#include "engine/scene/runtime.h"
#include "foundation/config/player_storage.h"
#include "foundation/config/project_configuration.h"
#include "foundation/console/console.h"
#include "foundation/scheduling/director.h"
#include "foundation/sound/sound_manager.h"
#include "foundation/sound/sounds_data.h"
#include "support/log_watch.h"
#include "support/temporary_folder.h"

namespace {

class SoundTest : public testing::Test {
protected:
    SoundTest() { Engine::SetContentFolder(CONTENT_FOLDER); }
    ~SoundTest() override { Engine::SetContentFolder("content"); }

    TemporaryFolder Folder;
    Runtime Game;

    static SoundManager& Manager() { return SoundManager::Instance(); }
    static AudioSource& Music() { return Manager().Host().Find<SoundBehaviour>()->Source(); }
};

TEST_F(SoundTest, EverySoundHasAClip) {
    const LogWatch log;
    for (const SoundTypes type : EnumValues<SoundTypes>()) {
        if (type == SoundTypes::None) continue;
        const Ref<AudioClip> clip = SoundsData::Default()->GetAudioClipByType(type);
        ASSERT_TRUE(clip) << type;
        EXPECT_GT(clip->Seconds(), 0) << type;
    }
    EXPECT_TRUE(log.Entries().empty());
}

TEST_F(SoundTest, AMissingClipIsSilentOrAWarning) {
    const LogWatch log;
    SoundsData table;
    table.EmptySound = "Assets/sounds/empty.ogg";
    table.SoundDatas = {{SoundTypes::Win, nullptr}, {SoundTypes::Win, "Assets/sounds/win.ogg"}};
    EXPECT_EQ(table.GetAudioClipByType(SoundTypes::Win)->Name(), "Assets/sounds/win.ogg");
    EXPECT_EQ(table.GetAudioClipByType(SoundTypes::Lose)->Name(), "Assets/sounds/empty.ogg");
    ProjectConfiguration::Instance().UserDebugMode = DebugMode::user;
    EXPECT_FALSE(table.GetAudioClipByType(SoundTypes::Lose));
    EXPECT_EQ(log.Count("Cannot find clip for: Lose"), 2);
}

TEST_F(SoundTest, MusicGoesOnWhileItStaysTheSame) {
    Manager().PlayMusic(SoundTypes::MenuMusic);
    Game.RunFor(1);
    Manager().PlayMusic(SoundTypes::MenuMusic);
    EXPECT_NEAR(Music().Position(), 1, 0.05);

    Manager().SetMusicEnable(false);
    EXPECT_EQ(PlayerStorage::GetInt("musicEnable", 1), 0);
    Game.RunFor(1);
    EXPECT_FALSE(Music().IsPlaying());
    Manager().SetMusicEnable(true);
    EXPECT_TRUE(Music().IsPlaying());
    EXPECT_NEAR(Music().Position(), 1, 0.05);

    Manager().StopMusic();
    Manager().PlayMusic(SoundTypes::MenuMusic);
    EXPECT_NEAR(Music().Position(), 0, 0.05);
    Manager().PlayMusic(nullptr, SoundTypes::RoomMusic, 0.5f, true);    // no clip of the room's own
    EXPECT_EQ(Manager().Host().Find<SoundBehaviour>()->SoundType(), SoundTypes::MenuMusic);
}

TEST_F(SoundTest, SwitchesAreStoredAndHold) {
    PlayerStorage::SetInt("soundEnable", 0);
    const auto button = SceneObject::Create("Button")->Add<SoundBehaviour>();
    button->Play(SoundTypes::ButtonPress, false);
    EXPECT_FALSE(button->IsActive());
    Manager().PlayMusic(SoundTypes::MenuMusic);
    EXPECT_FALSE(Music().IsPlaying());

    Manager().SetMusicEnable(false);
    Manager().SetSoundEnable(true);
    EXPECT_EQ(PlayerStorage::GetInt("soundEnable"), 1);
    EXPECT_FALSE(Music().IsPlaying());
    Manager().PlayMusic(SoundTypes::Win);
    Manager().SetMusicEnable(true);
    EXPECT_TRUE(Music().IsPlaying());
    EXPECT_EQ(Music().Clip, SoundsData::Default()->GetAudioClipByType(SoundTypes::Win)) << "the piece of now";
    button->Play(SoundTypes::ButtonPress, false);
    EXPECT_TRUE(button->IsActive());
    Game.RunFor(0.2f);
    EXPECT_FALSE(button->IsActive());
}

TEST_F(SoundTest, PlaysOnEnabling) {
    const auto object = SceneObject::Create("Crowd");
    const auto crowd = object->Add<SoundBehaviour>([](SoundBehaviour& sound) {
        sound.PlayOnEnable = sound.Looped = true;
        sound.DefaultSoundType = SoundTypes::IngameMusic;
    });
    EXPECT_TRUE(crowd->IsActive());
    object->SetActive(false);
    EXPECT_FALSE(crowd->IsActive());
    object->SetActive(true);
    EXPECT_TRUE(crowd->IsActive());
}

TEST_F(SoundTest, ConsoleSetsTheVolume) {
    Manager().SetupConsoleCommand();
    const struct {
        const char* Line;
        float Volume;
    } cases[] = {{"MusicVolume 30", 0.3f}, {"MusicVolume 150", 1}, {"MusicVolume -5", 0}};
    for (const auto& c : cases) {
        Director::Instance().Console().HandleCommandExecution(c.Line);
        EXPECT_EQ(Music().Volume(), c.Volume) << c.Line;
    }
}

}    // namespace
