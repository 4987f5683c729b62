#include "server/matches.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <functional>
#include <set>
#include <tuple>

#include "engine/core/log.h"
#include "match_rules/analytic_events.h"
#include "match_rules/records/recorded_replay.h"
#include "match_rules/records/replay_turn_data.h"
#include "model/configs/match/replay_selection.h"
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

/// The rules tell a lot about each match; here only what is wrong matters.
class RulesLogger : public ILogger {
public:
    void Log(std::string_view) override {}
    void LogError(std::string_view message) override { Engine::LogError("match", message); }
    void LogWarning(std::string_view message) override { Engine::LogWarning("match", message); }
    void LogException(const std::exception& exception) override { Engine::LogError("match", exception.what()); }
};

/// Recorded matches bear the room, the player and the match in their names. Without a room it gives all.
std::vector<std::filesystem::path> FilesIn(const std::string& folder, std::int32_t room = 0) {
    const std::string start = room == 0 ? "" : Join(room, "_");
    std::vector<std::filesystem::path> files;
    if (!std::filesystem::is_directory(folder)) return files;
    for (const auto& file : std::filesystem::directory_iterator(folder))
        if (file.path().extension() == Ending && file.path().filename().string().starts_with(start))
            files.push_back(file.path());
    return files;
}
bool IsOf(const std::filesystem::path& file, const Text& playerId) {
    return file.filename().string().find(*playerId) != std::string::npos;
}

/// The match that comes nearest to the score, and none of the latest as long as there are others.
DrawnMatch DrawNew(const FramesByRack& frames, int score, std::deque<std::string>& latest, std::mt19937& random) {
    constexpr int Tries = 500;
    constexpr std::size_t Remembered = 100;
    DrawnMatch best = Draw(frames, random);
    const auto rank = [&](const DrawnMatch& match) {
        return std::tuple(match.Frames.empty(), std::ranges::count(latest, match.Id()) > 0,
                          std::abs(match.Score - score));
    };
    for (int i = 0; i < Tries && rank(best) != std::tuple(false, false, 0); ++i)
        if (DrawnMatch other = Draw(frames, random); rank(other) < rank(best)) best = std::move(other);
    latest.push_back(best.Id());
    if (latest.size() > Remembered) latest.pop_front();
    return best;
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
        // Earlier servers kept what the opponent has thrown with the match.
        const bool isApart = kept && kept->Players[1]->Replays.IsBlank();
        if (const auto opponent = isApart ? _saves.Read(Saves::Opponents, *playerId) : std::nullopt)
            kept->Players[1]->Replays = Serializer().Decompress<PlayerMatchData>(*opponent)->Replays;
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
    const auto kept = Make<KeptMatch>(*match.Kept);
    Ref<PlayerMatchData>& opponent = kept->Players[1];
    // What the opponent has thrown takes most of the room and stays the same: it is written once.
    if (!std::exchange(match.IsOpponentKept, true))
        _saves.Write(Saves::Opponents, *playerId, Serializer().Compress(opponent));
    opponent = Make<PlayerMatchData>(*opponent);
    opponent->Replays = List<Ref<ReplayTurnData>>::Empty();
    _saves.Write(Saves::Matches, *playerId, Serializer().Compress(kept));
}

void Matches::End(const Text& playerId, const Configs::ReplayGameOptions& options) {
    for (const auto kind : {Saves::Matches, Saves::Opponents}) _saves.Remove(kind, *playerId);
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
    Tidy(room, played->MetaData->Score, options);
}

/// Once there are many of about that score, the oldest go.
void Matches::Tidy(std::int32_t room, int score, const Configs::ReplayGameOptions& options) {
    const auto band = options.FindSegment(score);
    std::vector<std::filesystem::path> cell;
    for (const auto& file : FilesIn(_recordedFolders[1], room)) {
        const auto& player = Read(file).Player;
        if (player && options.FindSegment(player->Score) == band) cell.push_back(file);
    }
    if (std::ssize(cell) < options.ReplaysInCellShrinkThreshold) return;
    std::ranges::sort(cell, std::greater(), [](const auto& file) { return std::filesystem::last_write_time(file); });
    for (std::size_t i = std::max(0, options.MaxReplaysInCell); i < cell.size(); ++i) Remove(cell[i]);
}

void Matches::Forget(const Text& playerId) {
    for (const auto kind : {Saves::Matches, Saves::Opponents}) _saves.Remove(kind, *playerId);
    _running.erase(*playerId);
    _met.erase(*playerId);
    for (const auto& file : FilesIn(_recordedFolders[1]))
        if (IsOf(file, playerId)) Remove(file);
}

void Matches::Remove(const std::filesystem::path& file) {
    std::filesystem::remove(file);
    _recorded.erase(file.string());
}

const Matches::Recorded& Matches::Read(const std::filesystem::path& file) {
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

Ref<PlayerMatchData> Matches::FindRecorded(const Configs::RoomsConfig& rooms, std::int32_t roomId, const Text& notBy,
                                           int score, const List<Ref<MatchPinLayout>>& racks, std::mt19937& random) {
    std::vector<Ref<MatchMetaData>> played;    // in that room
    FramesByRack frames(racks.Count());
    for (const std::string& folder : _recordedFolders)
        for (const auto& file : FilesIn(folder)) {
            if (IsOf(file, notBy)) continue;
            const Recorded& recorded = Read(file);
            if (recorded.Player && recorded.Player->RoomId == roomId) played.push_back(recorded.Player);
            for (const RecordedFrame& frame : recorded.Frames)
                for (std::size_t i = 0; i < racks.Count(); ++i)
                    if (frame.Balls[0].Turn->PinLayout == racks[i]->Layout) frames[i].push_back(&frame);
        }
    Met& met = _met[notBy.OrEmpty()];
    const DrawnMatch match = played.empty() ? DrawnMatch() : DrawNew(frames, score, met.Matches, random);
    if (match.Frames.empty()) return nullptr;

    // Whoever it was is known to bowl about as well. Of each player one match counts, however many there are.
    std::ranges::shuffle(played, random);
    std::set<std::string> people;
    std::erase_if(played, [&](const auto& player) { return !people.insert(*player->PlayerData->PlayerId).second; });
    constexpr std::size_t Alike = 4, Recent = 3;
    for (auto recent = met.People.rbegin(); recent != met.People.rend() && played.size() > 1; ++recent)
        std::erase_if(played, [&](const auto& player) { return player->PlayerData->PlayerId == *recent; });
    std::ranges::stable_sort(played, {}, [&](const auto& player) { return std::abs(player->Score - match.Score); });
    const auto& player = played[random() % std::min(Alike, played.size())];
    met.People.push_back(*player->PlayerData->PlayerId);
    if (met.People.size() > Recent) met.People.pop_front();
    return Tell(match, *player, racks, rooms);
}

}    // namespace Server

RECORDS((Server::KeptMatch))
