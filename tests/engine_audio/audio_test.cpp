#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/audio/audio_source.h"
#include "engine/audio/music_stream.h"
#include "engine/scene/data_asset.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene_object.h"

namespace {

class AudioTest : public testing::Test {
protected:
    AudioTest() {
        Engine::SetContentFolder(CONTENT_FOLDER);
        Source->Clip = Catalogue::Load<AudioClip>("Assets/sounds/ball_roll.ogg");    // 2.8 s
    }
    ~AudioTest() override { Engine::SetContentFolder("content"); }

    Runtime Game;
    Ref<SceneObject> Ball = SceneObject::Create("Ball");
    Ref<AudioSource> Source = Ball->Add<AudioSource>();
};

TEST_F(AudioTest, KnowsByTheClockWhetherItPlays) {
    ASSERT_TRUE(Source->Clip);
    EXPECT_NEAR(Source->Clip->Seconds(), 2.8f, 0.001f);
    EXPECT_FALSE(Source->IsPlaying());
    Source->Play();
    Game.RunFor(1);
    Source->Pause();
    EXPECT_FALSE(Source->IsPlaying());
    Game.RunFor(5);
    EXPECT_NEAR(Source->Position(), 1, 0.05);
    Source->Resume();
    Game.RunFor(1.7f);
    EXPECT_TRUE(Source->IsPlaying());
    Game.RunFor(0.2f);
    EXPECT_FALSE(Source->IsPlaying());

    Source->Loop = true;
    Source->Play();
    Game.RunFor(3);
    EXPECT_TRUE(Source->IsPlaying());
    Ball->SetActive(false);
    EXPECT_FALSE(Source->IsPlaying());

    Ball->SetActive(true);
    Source->Loop = false;
    Source->SetPitch(2);    // in half the time
    Source->Play();
    Game.RunFor(1.3f);
    EXPECT_TRUE(Source->IsPlaying());
    Game.RunFor(0.2f);
    EXPECT_FALSE(Source->IsPlaying());
}

/// With the sound library's stand-in for a loudspeaker.
TEST_F(AudioTest, EachSourceStopsOnlyItsOwnSound) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    ASSERT_TRUE(AudioDevice::Open());
    const Ref<AudioClip> clip = Source->Clip;
    const Engine::AudioVoice first = AudioDevice::Play(*clip, true, 1);
    EXPECT_TRUE(AudioDevice::IsSounding(first));
    AudioDevice::SetPaused(first, true);    // what is silent need not die away: its place is free at once
    AudioDevice::Stop(first);
    EXPECT_FALSE(AudioDevice::IsSounding(first));

    const Engine::AudioVoice second = AudioDevice::Play(*clip, true, 1);
    EXPECT_EQ(second.Place, first.Place);
    AudioDevice::Stop(first);    // its place sounds for another by now
    EXPECT_TRUE(AudioDevice::IsSounding(second));
    AudioDevice::Close();
    EXPECT_FALSE(AudioDevice::IsSounding(second));
}

/// A fresh one starts where the other has come round to.
TEST_F(AudioTest, MusicComesRoundToItsStart) {
    const Engine::FileData file = Source->Clip->Read();
    const auto played = Engine::MusicStream::Open(file, 44100), fresh = Engine::MusicStream::Open(file, 44100);
    ASSERT_TRUE(played && fresh);
    std::vector<short> whole(std::size_t(std::lround(Source->Clip->Seconds() * 44100)) * 2), again(44100), start(44100);
    played->Read(whole.data(), int(whole.size()));
    played->Read(again.data(), int(again.size()));
    fresh->Read(start.data(), int(start.size()));
    EXPECT_EQ(again, start);
    EXPECT_GT(*std::ranges::max_element(start), 500);
    EXPECT_FALSE(Engine::MusicStream::Open(file, 48000));
}

TEST_F(AudioTest, WhatIsNoSoundStaysSilent) {
    EXPECT_FALSE(Catalogue::Load<AudioClip>("Assets/sounds/nowhere.ogg"));
    for (const char* data : {"", "OggS", "OggS\x01vorbis", "RIFF", "RIFF....WAVEfmt data", "text"})
        EXPECT_EQ(Engine::SoundLength(data), 0) << data;
    Source->Clip = nullptr;
    Source->Play();
    EXPECT_FALSE(Source->IsPlaying());
}

}    // namespace
