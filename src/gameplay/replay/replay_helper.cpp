/*
 * Keeps recorded matches as packed files, one for each match, in the replay folder of the device.
 * Loading looks there first and then among the files that came with the game. What does not unpack
 * as a recorded match is read as plain match data, saved in the present format, and the old file
 * removed. Listing all files loads each one, and so converts the old ones on the way.
 */
#include "gameplay/replay/replay_helper.h"

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <functional>

#include "engine/core/date_time.h"
#include "engine/core/log.h"
#include "engine/platform/files.h"
#include "engine/scene/content.h"
#include "foundation/files/file_utilities.h"
#include "foundation/resources/resource_system.h"
#include "foundation/util/format.h"
#include "match_rules/records/player_match_data.h"
#include "match_rules/records/replay_turn_data.h"
#include "network/handlers/network_layer.h"
#include "protocol/serializer/wire_error.h"

namespace Game {
namespace {

using Shared::Messages::Models::PlayerMatchData;
using Shared::Messages::Models::ReplayTurnData;

// Files go through the same serializer instance as the network layer, so a change to its setup
// also reaches what is saved and loaded here.
const Ref<Kesh::Pylk::Serializer::Serializer>& Packer() {
    return Client::Network::Handler::NetworkLayer::SerializerInstance();
}

/// One that came with the game.
std::optional<std::string> ReadShipped(const std::string& path) {
    // The engine's content comes first, the resource system second, and only if it exists. An
    // empty result from the latter counts as no file.
    if (const auto open = Engine::FindContent(path + ".bytes")) return std::string(open->Read().Bytes);
    if (!Client::ResourceSystem::Exists()) return std::nullopt;
    const auto file = Client::ResourceSystem::Instance()->LoadResourceFile(path + ".bytes");
    std::string bytes = file ? file->ReadAllBytes() : "";
    return bytes.empty() ? std::nullopt : std::optional(std::move(bytes));
}

/// Day and time as the files are named: "18-12-2026_9-5".
std::string Moment(DateTime now) {
    // Whole minutes of the day: 9:05:30 is 32730 seconds, so 545 minutes, which gives 9 and 5.
    // Numbers are not padded, so names do not sort by time.
    const auto minutes = static_cast<int>(now.TimeOfDay().TotalSeconds()) / 60;
    return Format("{0}-{1}-{2}_{3}-{4}", now.Day(), now.Month(), now.Year(), minutes / 60, minutes % 60);
}

/// The upload makes folders of double dashes, so that the matches of a day lie together.
std::string NameOf(const ReplayHelper::RecordedReplay& match) {
    const DateTime now = DateTime::UtcNow();
    const auto& head = *match.MatchData->MetaData;
    std::string name =
        Format("{0}--{1}--{2}--", now.Year(), now.Month(), now.Day()) +
        Format("MatchReplay_{0}_{1}_{2}_{3}_{4}_{5}", match.Id.OrEmpty(), head.Score,
               head.PlayerData->PlayerId.OrEmpty(), head.RoomId, head.PinLayoutSequenceId.OrEmpty(), Moment(now));
    // Ids come from the server, and must not lead into another folder.
    const auto isPlain = [](unsigned char letter) {
        return std::isalnum(letter) || letter == '.' || letter == '-' || letter == '_';
    };
    // Dashes must stay among the plain letters, since the double ones make the upload's folders.
    // An id like "a/b" becomes "a_b".
    std::ranges::replace_if(name, std::not_fn(isPlain), '_');
    return name;
}

std::string PathOf(const std::string& name) {
    return FileUtilities::CombinePathes(ReplayHelper::GetRootDirectory(), name + ".bytes");
}

}    // namespace

// Packing and unpacking makes a deep copy, so that what is recorded does not change the caller's
// match. MetaData and its PlayerData must be set, here and again when the file is named.
Ref<ReplayHelper::RecordedReplay> ReplayHelper::StartRecording(const Ref<PlayerMatchData>& match) {
    const auto copy = Packer()->Decompress<PlayerMatchData>(Bytes(Packer()->Compress(match)));
    const auto recorded = RecordedReplay::Create(copy, Make<ReplayHelperProxy>(), Packer());
    recorded->SetRackspotState(copy->MetaData->PlayerData->Rackspot);
    return recorded;
}

std::string ReplayHelper::GetRootDirectory() {
    const std::string folder = FileUtilities::GetFullPathToPersistentStorage("Replays");
    if (!FileUtilities::IsDirectoryExist(folder)) FileUtilities::CreateDirectory(folder);
    return folder;
}

// Changes the match it is given: Id becomes the file name without its ending, and CreatedDate the
// present moment in UTC.
std::string ReplayHelper::SaveRecordedReplay(const Ref<RecordedReplay>& recordedReplay) {
    const auto packed = Packer()->Compress(recordedReplay);
    recordedReplay->Id = NameOf(*recordedReplay);
    recordedReplay->CreatedDate = Moment(DateTime::UtcNow());
    const std::string path = PathOf(*recordedReplay->Id);
    Files::Write(path, {reinterpret_cast<const char*>(packed.data()), packed.size()});
    return path;
}

Ref<ReplayHelper::RecordedReplay> ReplayHelper::LoadRecordedReplay(const std::string& path, std::string* modifiedPath) {
    // Set at once, so that the caller has a path even when nothing is found or reading throws.
    if (modifiedPath) *modifiedPath = path;
    auto packed = Files::Read(path);
    if (!packed) packed = ReadShipped(path);
    if (!packed) return nullptr;
    // Only a view into `packed`, which must stay unchanged until both attempts to unpack are over.
    const std::span bytes(reinterpret_cast<const std::uint8_t*>(packed->data()), packed->size());
    try {
        // The present format is tried first, and a serialization error is the only sign of the
        // older one. The second attempt stands outside the try, so its error reaches the caller.
        return Packer()->Decompress<RecordedReplay>(bytes);
    } catch (const Kesh::Pylk::Serializer::SerializationError&) {
        LogInfo("replay", "Trying to recreate Recorded replay from PlayerMatchData");
    }
    const auto match =
        RecordedReplay::Create(Packer()->Decompress<PlayerMatchData>(bytes), Make<ReplayHelperProxy>(), Packer());
    // Two matches of one player may differ in nothing that the name tells.
    for (int other = 2; FileUtilities::IsFileExist(PathOf(NameOf(*match))); ++other) match->Id = std::to_string(other);
    const std::string saved = match->Save();
    // Only after Save has returned, so that an error while saving leaves the old file in place.
    // For a match that came with the game there may be no such file, which remove accepts.
    std::filesystem::remove(path);
    LogInfo("replay", "Saved at ", saved);
    if (modifiedPath) *modifiedPath = saved;
    return match;
}

std::vector<std::string> ReplayHelper::GetAllReplayFiles() {
    std::vector<std::string> paths;
    const std::string root = GetRootDirectory();
    for (const std::string& name : FileUtilities::GetAllFileNamesFromDirectory(root)) {
        std::string& path = paths.emplace_back(FileUtilities::CombinePathes(root, name));
        try {
            // The path goes in as a copy, because the same string is also the output and is
            // overwritten within the call. A file that cannot be read stays in the list under its
            // old path.
            LoadRecordedReplay(std::string(path), &path);
        } catch (const std::exception& error) {
            LogError("replay", name, " cannot be read, the others can: ", error.what());
        }
    }
    return paths;
}

// Subfolders go with all they hold. The folder itself stays, and is made first if it is missing,
// as the iterator would throw without it.
void ReplayHelper::DeleteAllReplays() {
    for (const auto& entry : std::filesystem::directory_iterator(GetRootDirectory()))
        std::filesystem::remove_all(entry.path());
}

void ReplayHelper::UpdateReplayVersion(const std::string& path) {
    const auto match = LoadRecordedReplay(path);
    if (!match) return;
    match->MatchData->MetaData->ReplayVersion = ReplayTurnData::REPLAY_VERSION;
    // The version stands in the head and in each turn, and ReplayPlayer refuses a turn whose own
    // version differs, so both must be set.
    for (const auto& turn : match->MatchData->Replays.OrEmpty()) turn->Version = ReplayTurnData::REPLAY_VERSION;
    SaveRecordedReplay(match);
}

}    // namespace Game
