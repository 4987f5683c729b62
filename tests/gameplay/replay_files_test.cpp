// Recorded matches as files of the device.

#include <gtest/gtest.h>

#include <set>

#include "engine/platform/files.h"
#include "engine/scene/data_asset.h"
#include "foundation/files/file_utilities.h"
#include "gameplay/replay/replay_helper.h"
#include "match_rules/records/player_match_data.h"
#include "network/handlers/network_layer.h"
#include "support/temporary_folder.h"

namespace {

using Game::ReplayHelper;
using Shared::Messages::Models::PlayerMatchData;

class ReplayFiles : public testing::Test {
protected:
    ReplayFiles() : _before(Engine::PersistentFolder()) {
        Engine::SetContentFolder(CONTENT_FOLDER);
        Engine::SetPersistentFolder(_folder.Path);
        Engine::SetWallClock([] { return DateTime::At(2026, 12, 18, 9, 5); });
    }
    ~ReplayFiles() override {
        Engine::SetWallClock({});
        Engine::SetPersistentFolder(_before);
    }

    static Ref<PlayerMatchData> SomeMatch() {
        const auto match = ReplayHelper::LoadRecordedReplay("Replays/TutorialSecondStage/Slingshot")->MatchData;
        match->MetaData->Score = 87;
        match->MetaData->RoomId = 2;
        match->MetaData->PlayerData->PlayerId = "p1";
        match->MetaData->PinLayoutSequenceId = "s/1";
        return match;
    }

private:
    const TemporaryFolder _folder;
    const std::string _before;
};

TEST_F(ReplayFiles, AMatchIsNamedAfterItsDayAndComesBackWithItsTurns) {
    const auto recorded = ReplayHelper::StartRecording(SomeMatch());
    const std::string path = recorded->Save();
    EXPECT_TRUE(path.ends_with("/Replays/2026--12--18--MatchReplay__87_p1_2_s_1_18-12-2026_9-5.bytes")) << path;
    EXPECT_EQ(ReplayHelper::GetAllReplayFiles(), std::vector{path});
    const auto again = ReplayHelper::LoadRecordedReplay(path);
    ASSERT_TRUE(again);
    EXPECT_EQ(again->MatchData->Replays.Count(), SomeMatch()->Replays.Count());
    EXPECT_FALSE(again->MatchData->MetaData->PlayerData->Rackspot->BallsState.IsBlank());

    ReplayHelper::DeleteAllReplays();
    EXPECT_TRUE(ReplayHelper::GetAllReplayFiles().empty());
    EXPECT_FALSE(ReplayHelper::LoadRecordedReplay(path));
}

TEST_F(ReplayFiles, FilesOfTheFirstFormatAreReplacedAndDamagedOnesStay) {
    const auto packed = Client::Network::Handler::NetworkLayer::SerializerInstance()->Compress(SomeMatch());
    const std::string_view old{reinterpret_cast<const char*>(packed.data()), packed.size()};
    const auto write = [](const char* name, std::string_view bytes) {
        const std::string path = FileUtilities::CombinePathes(ReplayHelper::GetRootDirectory(), name);
        Files::Write(path, {bytes.data(), bytes.size()});
        return path;
    };
    const std::string damaged = write("damaged.bytes", old.substr(0, 40));
    const std::string olds[] = {write("old_1.bytes", old), write("old_2.bytes", old)};    // in the same minute
    const std::vector<std::string> listed = ReplayHelper::GetAllReplayFiles();
    ASSERT_EQ(listed.size(), 3u);
    EXPECT_EQ(std::set(listed.begin(), listed.end()).size(), 3u);
    for (const std::string& path : olds) EXPECT_FALSE(FileUtilities::IsFileExist(path));
    for (const std::string& path : listed) {
        if (path == damaged) continue;
        EXPECT_EQ(ReplayHelper::LoadRecordedReplay(path)->MatchData->MetaData->Score, 87) << path;
    }
}

}    // namespace
