#include "match_rules/records/replay_turn_data.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/core/error.h"
#include "foundation/util/math_extensions.h"
#include "match_rules/records/constants.h"
#include "match_rules/records/match_module_helper.h"
#include "protocol/serializer/serializer.h"

namespace Shared::Messages::Models {

namespace {

using Kesh::Match::MatchModuleHelper::IsPinUp;
using MathExtensions::MathExtensionMethods::FloatArrayToVector;
using Sounds = std::vector<Ref<ReplaySoundData>>;

/// A later sound takes the place of an earlier one of the same kind and object.
void MergeSounds(Sounds& earlier, const Sounds& later) {
    for (const auto& sound : later) {
        std::erase_if(earlier, [&](const Ref<ReplaySoundData>& other) {
            return other->EventType == sound->EventType && other->ObjectType == sound->ObjectType;
        });
    }
    earlier.insert(earlier.end(), later.begin(), later.end());
}

// Turns come from other players' devices: what no game can have recorded is refused.

constexpr float LongestTurn = 2 * Constants::TURN_DURATION;    // with the ball on its way
constexpr std::size_t MostFrames = 3000;                       // one for each physics step
constexpr std::size_t MostCommands = 10'000;                   // a finger tells a hundred places a second

void CheckTime(float seconds) {
    if (!(seconds >= 0 && seconds <= LongestTurn)) throw Engine::Error("a recorded turn has an impossible time");
}
void CheckNumbers(const std::vector<float>& numbers) {
    constexpr float Largest = 10'000;
    for (const float number : numbers)
        if (!(std::abs(number) <= Largest)) throw Engine::Error("a recorded turn has an impossible number");
}
void CheckPlace(const List<float>& numbers) {
    if (numbers.Count() != 3) throw Engine::Error("a recorded turn has a place without three numbers");
    CheckNumbers(numbers.Items());
}

void Check(const ReplayCommand& command) {
    CheckTime(command.Time);
    CheckNumbers(command.Parameters.OrEmpty());
}

List<int32_t> StandingPins(const ReplayFrame& frame) {
    auto standing = List<int32_t>::Empty();
    for (const int32_t pin : Constants::AllPinsUpIndices) {
        const auto pose = frame.GetPositionDataForObjectType(static_cast<ReplayObjectType>(pin));
        if (pose && IsPinUp(FloatArrayToVector(pose->Position), FloatArrayToVector(pose->Rotation))) standing.Add(pin);
    }
    return standing;
}

}    // namespace

Ref<ReplayPositionData> ReplayPositionData::Create(ReplayObjectType type, const List<float>& position,
                                                   const List<float>& rotation) {
    auto data = Make<ReplayPositionData>();
    data->ObjectType = type;
    data->Position = position;
    data->Rotation = rotation;
    return data;
}

Ref<ReplaySoundData> ReplaySoundData::Create(ReplayObjectType type, uint8_t soundId, SoundEventType eventType) {
    auto data = Make<ReplaySoundData>();
    data->ObjectType = type;
    data->SoundId = soundId;
    data->EventType = eventType;
    return data;
}

Ref<ReplayPositionData> ReplayFrame::GetPositionDataForObjectType(ReplayObjectType type) const {
    const auto found = std::find_if(PositionDatas.begin(), PositionDatas.end(),
                                    [&](const Ref<ReplayPositionData>& data) { return data->ObjectType == type; });
    return found == PositionDatas.end() ? nullptr : *found;
}

void ReplayFrame::Check() const {
    constexpr std::size_t MostThings = Constants::PIN_COUNT + 1;    // with the ball
    constexpr std::size_t MostSounds = 2 * MostThings;              // one begins, one ends
    CheckTime(Time);
    if (PositionDatas.Count() > MostThings || SoundEvents.Count() > MostSounds)
        throw Engine::Error("a recorded turn shows more than there is on a lane");
    if (PositionDatas.Contains(nullptr) || SoundEvents.Contains(nullptr))
        throw Engine::Error("a recorded turn names no object");
    for (const auto& data : PositionDatas) {
        CheckPlace(data->Position);
        CheckPlace(data->Rotation);
    }
}

Ref<ReplayFrame> ReplayFrame::Clone() const {
    auto copy = Make<ReplayFrame>();
    copy->Time = Time;
    for (const auto& data : PositionDatas) copy->PositionDatas.Add(data->Clone());
    for (const auto& sound : SoundEvents) copy->SoundEvents.Add(sound->Clone());
    return copy;
}

ReplayTurnData::ReplayTurnData(const Text& playerId) : ReplayTurnData() {
    PlayerId = playerId;
    Version = REPLAY_VERSION;
}

void ReplayTurnData::AddReplayFrame(const Ref<ReplayFrame>& frame) {
    _frames.push_back(frame);
    LastFrame = frame;
    if (!FirstFrame) FirstFrame = frame;
}

void ReplayTurnData::SetTurnInfo(uint8_t frameNumber, uint8_t throwNumber) {
    Frame = frameNumber;
    Throw = throwNumber;
}

void ReplayTurnData::Clear() {
    _commands.clear();
    _frames.clear();
    CommandsData.Clear();
    FramesData.Clear();
    FirstFrame = nullptr;
    LastFrame = nullptr;
    FrameCompression = 1;
}

void ReplayTurnData::Compress() {
    std::vector<Ref<ReplayFrame>> kept;
    std::optional<Sounds> waiting;    // sounds since the last kept frame
    for (std::size_t i = 0; i < _frames.size(); ++i) {
        ReplayFrame& frame = *_frames[i];
        if (!frame.SoundEvents.IsBlank()) {
            if (!waiting) waiting.emplace();
            MergeSounds(*waiting, frame.SoundEvents.Items());
        }

        const bool isLast = i + 1 == _frames.size();
        const bool isDue = FrameCompression == 0 ? i == 0 : static_cast<std::int64_t>(i) % FrameCompression == 0;
        if (!isDue && !isLast) continue;

        if (waiting) frame.SoundEvents = *std::exchange(waiting, std::nullopt);
        kept.push_back(_frames[i]);
    }
    _frames = std::move(kept);
}

void ReplayTurnData::SerializeInternals(const Kesh::Pylk::Serializer::Serializer& compressor) {
    auto commands = Make<ReplayCommandList>();
    commands->List = _commands;
    CommandsData = Bytes(compressor.Compress(commands));

    auto frames = Make<ReplayFrameList>();
    frames->List = _frames;
    FramesData = Bytes(compressor.Compress(frames));
}

void ReplayTurnData::DeserializeInternals(const Kesh::Pylk::Serializer::Serializer& compressor) {
    const auto commands = compressor.Decompress<ReplayCommandList>(CommandsData);
    const auto frames = compressor.Decompress<ReplayFrameList>(FramesData);
    auto newCommands = commands->List.Items();    // both or, where one cannot be read, neither
    auto newFrames = frames->List.Items();
    std::erase(newCommands, nullptr);    // a peer may have left gaps
    std::erase(newFrames, nullptr);
    constexpr int32_t MostCompression = 50;
    if (FrameCompression > MostCompression) throw Engine::Error("a recorded turn leaves out too many frames");
    if (newFrames.empty()) throw Engine::Error("a recorded turn shows nothing");
    if (newFrames.size() > MostFrames || newCommands.size() > MostCommands)
        throw Engine::Error("a recorded turn has no end");
    for (const auto& command : newCommands) Check(*command);
    for (const auto& frame : newFrames) frame->Check();
    _commands = std::move(newCommands);
    _frames = std::move(newFrames);
    FirstFrame = _frames.front();
    LastFrame = _frames.back();
}

void ReplayTurnData::ForgetInternals() {
    std::erase_if(_commands, [](const auto& command) { return command->Type != ReplayCommandType::ThrowBall; });
    _commands.shrink_to_fit();
    _frames = {};
}

Ref<ReplayTurnData> ReplayTurnData::GetStrippedData() const {
    auto light = Make<ReplayTurnData>(*this);
    light->CommandsData.Clear();
    light->FramesData.Clear();
    light->_commands.clear();
    light->_frames.clear();
    if (!_frames.empty()) light->_frames = {_frames.front()->Clone(), _frames.back()->Clone()};
    return light;
}

List<int32_t> ReplayTurnData::GetStartPinsUnIndices() const {
    return FirstFrame ? StandingPins(*FirstFrame) : Constants::AllPinsUpIndices;
}

List<int32_t> ReplayTurnData::GetEndPinsUpIndices() const {
    return LastFrame ? StandingPins(*LastFrame) : GetStartPinsUnIndices();
}

}    // namespace Shared::Messages::Models

using namespace Shared::Messages::Models;

RECORDS((ReplayCommand), (ReplayPositionData), (ReplaySoundData), (ReplayFrame), (ReplayCommandList), (ReplayFrameList),
        (ReplayBallList), (ReplayTurnData))
