#include "server/matches.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <set>

#include "engine/core/log.h"
#include "match_rules/analytic_events.h"
#include "match_rules/records/recorded_replay.h"
#include "match_rules/records/replay_turn_data.h"
#include "model/configs/match/rooms_config.h"
#include "server/recorded_frames.h"
#include "server/reports.h"
#include "server/storage.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Models;
using Shared::Messages::ReplayRecording::RecordedReplay;

namespace Server {
namespace {

constexpr const char* Ending = ".replay";
constexpr std::size_t MostRecorded = 100;

/// The rules tell a lot about each match; here only what is wrong matters.
class RulesLogger : public ILogger {
public:
    void Log(std::string_view) override {}
    void LogError(std::string_view message) override { Engine::LogError("match", message); }
    void LogWarning(std::string_view message) override { Engine::LogWarning("match", message); }
    void LogException(const std::exception& exception) override { Engine::LogError("match", exception.what()); }
};

std::vector<std::filesystem::path> FilesIn(const std::string& folder) {
    std::vector<std::filesystem::path> files;
    if (!std::filesystem::is_directory(folder)) return files;
    for (const auto& file : std::filesystem::directory_iterator(folder))
        if (file.path().extension() == Ending) files.push_back(file.path());
    return files;
}

/// Recorded matches bear the room, the player and the match in their names.
bool IsOf(const std::filesystem::path& file, const Text& playerId) {
    return file.filename().string().find(*playerId) != std::string::npos;
}

/// Once there are many, the oldest go.
void Tidy(const std::string& folder) {
    auto files = FilesIn(folder);
    if (files.size() <= MostRecorded) return;
    const auto oldest = std::min_element(files.begin(), files.end(), [](const auto& a, const auto& b) {
        return std::filesystem::last_write_time(a) < std::filesystem::last_write_time(b);
    });
    std::filesystem::remove(*oldest);
}

}    // namespace

Matches::Matches(std::string contentFolder, std::string dataFolder, Saves& saves)
    : _saves(saves),
      _reports(Make<Reports>(dataFolder + "/reports")),
      _recordedFolders{contentFolder + "/server/recorded_matches", dataFolder + "/recorded_matches"} {}

Ref<Matches::Running> Matches::Find(const Text& playerId) {
    const auto known = _running.find(*playerId);
    if (known != _running.end()) return known->second;
    try {
        const auto data = _saves.Read(Saves::Matches, *playerId);
        const auto kept = data ? Serializer().Decompress<KeptMatch>(*data) : nullptr;
        for (const auto& turn : kept ? kept->Players[0]->Replays : List<Ref<ReplayTurnData>>::Empty()) {
            turn->DeserializeInternals(Serializer());    // the rules ask when the ball was thrown
            turn->ForgetInternals();
        }
        return _running[*playerId] = kept ? Start(playerId, kept) : nullptr;
    } catch (const std::exception& error) {
        LogError("server", "a match that was going on is lost: ", error.what());
        return _running[*playerId] = nullptr;
    }
}

Ref<Matches::Running> Matches::Start(const Text& playerId, Ref<KeptMatch> match) {
    auto running = Make<Running>();
    running->Kept = std::move(match);
    running->Rules = Kesh::Match::MatchModule::Create(
        running->Kept->Players, {Make<RulesLogger>(), _reports, Kesh::Pylk::Serializer::Serializer::Create()}, false,
        0);
    running->Rules->Runtime.Sync(playerId, running->Kept->LastTurn, {}, running->Rules->Players);
    return _running[*playerId] = running;
}

void Matches::Save(const Text& playerId, Running& match) const {
    match.Kept->LastTurn = match.Rules->GetPlayerFrameData(playerId);
    _saves.Write(Saves::Matches, *playerId, Serializer().Compress(match.Kept));
}

void Matches::End(const Text& playerId) {
    _saves.Remove(Saves::Matches, *playerId);
    const Ref<Running> ended = std::exchange(_running[*playerId], nullptr);
    if (!ended) return;
    const auto& played = ended->Kept->Players[0];
    if (!played->MetaData->MatchData->IsCompleted) return;

    auto replay = Make<RecordedReplay>();
    replay->MatchData = played;
    replay->Id = ended->Rules->MatchId.ToText();
    const std::int32_t room = played->MetaData->RoomId;
    // Nobody waits for the disk here: a power cut may cost an opponent.
    const std::string path = Join(_recordedFolders[1], "/", room, "_", playerId, "_", replay->Id, Ending);
    std::filesystem::create_directories(_recordedFolders[1]);
    if (!(std::ofstream(path) << TextOf(Serializer().Compress(replay)) << std::flush)) std::filesystem::remove(path);
    Tidy(_recordedFolders[1]);
}

void Matches::Forget(const Text& playerId) {
    End(playerId);
    for (const auto& file : FilesIn(_recordedFolders[1]))
        if (IsOf(file, playerId)) std::filesystem::remove(file);
}

const Matches::Recorded& Matches::Read(const std::filesystem::path& file) {
    if (_recorded.size() > 3 * MostRecorded) _recorded.clear();    // many files have gone since
    const auto [known, isNew] = _recorded.try_emplace(file.string());
    if (!isNew) return known->second;
    try {
        const auto match = ReadRecord<RecordedReplay>(file.string())->MatchData;
        known->second = {match->MetaData, FramesOf(file.filename().string(), *match)};
    } catch (const std::exception& error) {
        LogError("server", "a recorded match cannot be read: ", error.what());
    }
    return known->second;
}

/// What has been thrown at such a rack in other rooms, with the followers that it would have won in this one.
std::vector<RecordedFrame> Matches::FramesFromElsewhere(const Configs::RoomsConfig& rooms, std::int32_t roomId,
                                                        const Text& notBy, const Text& rack) {
    const auto audienceOf = [&](std::int32_t id) {
        const auto room = rooms.GetRoomData(id);
        return room ? std::max(1, room->Audience) : 1;
    };
    std::vector<RecordedFrame> frames;
    for (const std::string& folder : _recordedFolders) {
        for (const auto& file : FilesIn(folder)) {
            if (IsOf(file, notBy)) continue;
            const Recorded& recorded = Read(file);
            if (!recorded.Player || recorded.Player->RoomId == roomId) continue;
            const double share = double(audienceOf(roomId)) / audienceOf(recorded.Player->RoomId);
            for (const RecordedFrame& frame : recorded.Frames) {
                if (frame.Balls[0].Turn->PinLayout != rack) continue;
                frames.push_back(frame);
                for (RecordedFrame::Ball& ball : frames.back().Balls) {
                    ball.Turn = Make<ReplayTurnData>(*ball.Turn);
                    ball.Turn->FamePoints = static_cast<std::int32_t>(ball.Turn->FamePoints * share);
                }
            }
        }
    }
    return frames;
}

Ref<PlayerMatchData> Matches::FindRecorded(const Configs::RoomsConfig& rooms, std::int32_t roomId, const Text& notBy,
                                           const List<Ref<MatchPinLayout>>& racks, std::mt19937& random) {
    std::vector<std::pair<std::string, Ref<MatchMetaData>>> cards;
    std::vector<RecordedFrame> frames;
    for (const std::string& folder : _recordedFolders) {
        for (const auto& file : FilesIn(folder)) {
            if (!file.filename().string().starts_with(Join(roomId, "_")) || IsOf(file, notBy)) continue;
            const Recorded& recorded = Read(file);
            if (recorded.Player) cards.emplace_back(file.string(), recorded.Player);
            frames.insert(frames.end(), recorded.Frames.begin(), recorded.Frames.end());
        }
    }
    if (cards.empty()) return nullptr;
    std::set<std::string> seen;
    for (const auto& rack : racks) {
        constexpr int Few = 8;
        if (!seen.insert(*rack->Layout).second) continue;
        const auto isSuch = [&](const RecordedFrame& frame) { return frame.Balls[0].Turn->PinLayout == rack->Layout; };
        if (std::ranges::count_if(frames, isSuch) < Few)
            std::ranges::move(FramesFromElsewhere(rooms, roomId, notBy, rack->Layout), std::back_inserter(frames));
    }

    Met& met = _met[notBy.OrEmpty()];
    if (cards.size() > 1) std::erase_if(cards, [&](const auto& card) { return card.first == met.LastCard; });
    const auto& [file, player] = cards[random() % cards.size()];
    met.LastCard = file;
    // Chance may make a champion of a beginner, or the same match again: then it tries once more.
    constexpr int Tries = 50, Spread = 10;    // points around what the player has once scored
    constexpr std::size_t Remembered = 100;
    MixedMatch mixed;
    for (int i = 0; i < Tries; ++i) {
        mixed = Mix(*player, frames, racks, random);
        if (!mixed.Match) return nullptr;
        const bool isLikely = std::abs(mixed.Match->MetaData->Score - player->Score) <= Spread;
        if (isLikely && std::ranges::find(met.Matches, mixed.Id) == met.Matches.end()) break;
    }
    met.Matches.push_back(mixed.Id);
    if (met.Matches.size() > Remembered) met.Matches.pop_front();
    return mixed.Match;
}

}    // namespace Server

RECORDS((Server::KeptMatch))
