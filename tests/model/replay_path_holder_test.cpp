/*
 * Checks how a ReplayPathHolder fills an opponent's replay data from one of several files, and
 * what it leaves alone when a file cannot be used. A storage stub makes up a replay from the path
 * alone, so nothing is read from disk. The first test object, its opponent and the serializer are
 * carried through all steps, so each step relies on what the former left in the opponent.
 */
#include "model/configs/match/replay_path_holder.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "match_rules/records/player_match_data.h"
#include "match_rules/records/recorded_replay.h"
#include "match_rules/records/replay_turn_data.h"
#include "model/configs/match/predefined_replays.h"
#include "protocol/serializer/serializer.h"

using namespace Shared::Messages::Configs;
using namespace Shared::Messages::Models;
using namespace Shared::Messages::ReplayRecording;

namespace {

// The path chooses the outcome: null for the lost file, a replay without id or match data for the
// empty one, and otherwise a full replay of room 2.
struct TwoReplays : IReplayStorage {
    std::string SaveReplay(const Ref<RecordedReplay>&) override { return ""; }
    Ref<RecordedReplay> LoadReplay(const std::string& path) override {
        if (path == "replays/lost.rep") return nullptr;
        auto replay = Make<RecordedReplay>();
        if (path == "replays/empty.rep") return replay;
        replay->Id = path == "replays/first.rep" ? "first" : "second";
        replay->MatchData = Make<PlayerMatchData>();
        replay->MatchData->MetaData = Make<MatchMetaData>();
        replay->MatchData->MetaData->RoomId = 2;
        replay->MatchData->Replays = {Make<ReplayTurnData>()};
        return replay;
    }
};

}    // namespace

TEST(ReplayPathHolder, FillsAPreparedOpponentFromTheChosenFile) {
    const auto serializer = Shared::Messages::ISerializer::Create();
    const auto opponent = Make<ReplayData>();
    // Room 5 differs from the stub's room 2, which tells a kept value from a loaded one.
    opponent->RoomId = 5;
    ReplayPathHolder files({"replays/first.rep", "replays/second.rep", "replays/lost.rep"}, opponent,
                           Make<TwoReplays>(), serializer);
    EXPECT_EQ(files.SelectedIndex(), -1);

    // Index 2 is the lost file. The failure must come before any match data is written.
    EXPECT_THROW(files.SetPath(2), Error);
    EXPECT_FALSE(opponent->PlayerMatchData.Has());

    files.SetPath(0);
    EXPECT_EQ(opponent->Name, "first");
    EXPECT_EQ(opponent->RoomId, 5) << "what is set stays";
    files.SetPath(1);
    EXPECT_EQ(opponent->Name, "first") << "a filled opponent changes only with Reload";
    files.Reload();
    EXPECT_EQ(opponent->Name, "second");
    EXPECT_EQ(opponent->RoomId, 2);

    for (const char* path : {"replays/lost.rep", "replays/empty.rep"}) {
        // The name is set to the file's stem, "lost" or "empty", so that the holder finds its file
        // selected and Reload gets as far as loading it.
        opponent->Name = std::filesystem::path(path).stem().string();
        EXPECT_ANY_THROW(ReplayPathHolder({path}, opponent, Make<TwoReplays>(), serializer).Reload());
        EXPECT_EQ(opponent->RoomId, 2) << "what a file that is no good would fill stays";
    }
    // The loop has overwritten the name, and the last check below needs it to match
    // "a/second.rep".
    opponent->Name = "second";

    files.UpdateReplayVersion();
    // The opponent keeps its match packed, so the new version can be seen only after unpacking. It
    // has to stand in the metadata and in the turn record alike.
    const auto match = serializer->Decompress<PlayerMatchData>(opponent->PlayerMatchData);
    EXPECT_EQ(match->MetaData->ReplayVersion, ReplayTurnData::REPLAY_VERSION);
    EXPECT_EQ(match->Replays[0]->Version, ReplayTurnData::REPLAY_VERSION);
    // The selection comes from comparing the name with the files' stems. That takes neither
    // storage nor serializer, hence the two nulls.
    EXPECT_EQ(ReplayPathHolder({"a/second.rep"}, opponent, nullptr, nullptr).SelectedIndex(), 0);
}
