// How often people of any skill win in each room, by the settings in content/configs/ReplayControlOptions.json.
//     bench_opponents

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>

#include "match_rules/records/match_meta_data.h"
#include "match_rules/records/player_attributes.h"
#include "match_rules/records/player_match_data.h"
#include "match_rules/records/recorded_replay.h"
#include "match_rules/records/replay_turn_data.h"
#include "model/configs/match/rooms_config.h"
#include "server/new_player.h"
#include "server/opponents.h"
#include "server/recorded_frames.h"
#include "server/storage.h"
#include "server/world.h"
#include "support/temporary_folder.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Models;

namespace {

/// Throws what somebody has once thrown at such racks, and of several such matches the best one, or the worst.
struct Skill {
    const char* Name;
    int Matches;
    bool IsBest;
};
constexpr Skill Skills[] = {
    {"clumsy", 6, false}, {"slow hand", 3, false}, {"newcomer", 1, true}, {"practised", 3, true}, {"expert", 8, true}};

class Lane {
public:
    Lane() {
        for (const auto& file : std::filesystem::directory_iterator(CONTENT_FOLDER "/server/recorded_matches"))
            std::ranges::move(
                Server::FramesOf(file.path(),
                                 *Server::ReadRecord<ReplayRecording::RecordedReplay>(file.path())->MatchData),
                std::back_inserter(_frames));
    }
    int Bowl(const Skill& skill, const List<Ref<MatchPinLayout>>& racks) {
        Server::FramesByRack frames;
        for (const auto& rack : racks) {
            frames.emplace_back();
            for (const auto& frame : _frames)
                if (frame.Balls[0].Turn->PinLayout == rack->Layout) frames.back().push_back(&frame);
        }
        std::vector<int> scores(skill.Matches);
        std::ranges::generate(scores, [&] { return Server::Draw(frames, _random).Score; });
        return skill.IsBest ? std::ranges::max(scores) : std::ranges::min(scores);
    }

private:
    std::vector<Server::RecordedFrame> _frames;
    std::mt19937 _random{1};
};

}    // namespace

int main() {
    constexpr int Players = 40, Matches = 30, First = 5;
    const TemporaryFolder folder;
    Server::World world(CONTENT_FOLDER, folder.Path);
    Lane lane;
    const auto& rooms = world.Get<Configs::RoomsConfig>().RoomsGame;
    std::chrono::duration<double, std::milli> search{};
    std::printf("points, and won of the first %d matches in a room and of the next %d\n%10s", First, Matches - First,
                "");
    for (const auto& room : rooms) std::printf("          room %d", room->RoomId);
    for (const Skill& skill : Skills) {
        std::printf("\n%10s", skill.Name);
        for (const auto& room : rooms) {
            int first = 0, next = 0, points = 0;
            for (int i = 0; i < Players; ++i) {
                const auto player = Server::MakeNewPlayer(world, {}, {});
                for (int match = 0; match < Matches; ++match) {
                    const auto start = std::chrono::steady_clock::now();
                    const auto opponent = Server::FindOpponent(world, *player, *room, ControlType::Slingshot);
                    search += std::chrono::steady_clock::now() - start;
                    const int score = lane.Bowl(skill, opponent->MetaData->PinLayouts);
                    const bool isWon = score > opponent->MetaData->Score;
                    Server::Remember(*player, room->RoomId, score, isWon);
                    points += score;
                    (match < First ? first : next) += isWon;
                }
            }
            std::printf("%5d%4d%% %3d%%", points / Players / Matches, 100 * first / Players / First,
                        100 * next / Players / (Matches - First));
            std::fflush(stdout);
        }
    }
    std::printf("\nan opponent is found in %.1f ms\n",
                search.count() / double(std::size(Skills) * rooms.Count() * Players * Matches));
}
