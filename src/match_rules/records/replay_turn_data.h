#pragma once

#include <vector>

#include "engine/core/describe.h"
#include "engine/core/start_empty.h"

namespace Kesh::Pylk::Serializer {
class Serializer;
}

namespace Shared::Messages {

ENUM(ReplayCommandType, int32_t, None, OpenWindow, CloseWindow, AimBall, ThrowBall, SetRelease, SetMaxRelease,
     BallHitLane, ChangePreset, ChangeAimDirection, ChangeAimTwist, SetThrowVisual, LuckyPinToss, ExtraEffect)
ENUM(ReplayCommandState, int32_t, None, Start, Stop, Execute, Invoke)
/// The control that issued a command, and that obeys it when the turn is played back.
ENUM(ReplayCommandSource, int32_t, None, AimBallWindow, ReleaseWindow, ReleaseSetupWindow, PhysicEvent, PresetMonitor,
     ExtraEffectHelper)
ENUM(ReplayObjectType, int32_t, Pin1, Pin2, Pin3, Pin4, Pin5, Pin6, Pin7, Pin8, Pin9, Pin10, Ball)

}    // namespace Shared::Messages

namespace Shared::Messages::Models {

/// One input or event of a turn.
struct ReplayCommand : Record {
    BY_POSITION FIELDS((Type, ReplayCommandType), (State, ReplayCommandState), (Source, ReplayCommandSource),
                       (Parameters, List<float>),    // their meaning is the source's
                       (Time, float))                // seconds since the recording started
    ReplayCommand() = default;
    explicit ReplayCommand(ReplayCommandSource source) {
        Source = source;
        StartEmpty(Parameters);
    }
};

struct ReplayPositionData : Record {
    BY_POSITION FIELDS((ObjectType, ReplayObjectType), (Position, List<float>),    // x, y, z in the world
                       (Rotation, List<float>))                                    // degrees about x, y, z, 0 to 360

    static Ref<ReplayPositionData> Create(ReplayObjectType type, const List<float>& position,
                                          const List<float>& rotation);
    Ref<ReplayPositionData> Clone() const { return Make<ReplayPositionData>(*this); }
};

struct ReplaySoundData : Record {
    ENUM_MEMBER(SoundEventType, int32_t, PLAY, STOP)
    BY_POSITION FIELDS((ObjectType, ReplayObjectType), (SoundId, uint8_t), (EventType, SoundEventType))

    static Ref<ReplaySoundData> Create(ReplayObjectType type, uint8_t soundId, SoundEventType eventType);
    Ref<ReplaySoundData> Clone() const { return Make<ReplaySoundData>(*this); }
};

/// The scene at one moment: everything that is there, or only what has moved since the frame before.
struct ReplayFrame : Record {
    BY_POSITION FIELDS((PositionDatas, List<Ref<ReplayPositionData>>), (SoundEvents, List<Ref<ReplaySoundData>>),
                       (Time, float))    // seconds since the recording started
    ReplayFrame() { StartEmpty(PositionDatas, SoundEvents); }

    Ref<ReplayPositionData> GetPositionDataForObjectType(ReplayObjectType type) const;    // the first, or none
    void Check() const;    // throws for what no game can have recorded
    Ref<ReplayFrame> Clone() const;
};

struct ReplayCommandList : Record {
    BY_POSITION FIELDS((List, ::List<Ref<ReplayCommand>>))
    ReplayCommandList() { StartEmpty(List); }
};
struct ReplayFrameList : Record {
    BY_POSITION FIELDS((List, ::List<Ref<ReplayFrame>>))
    ReplayFrameList() { StartEmpty(List); }
};
struct ReplayBallList : Record {
    BY_POSITION FIELDS((List, ::List<int32_t>))
    ReplayBallList() { StartEmpty(List); }
};

/// One recorded ball. Its commands and frames travel packed, so that a turn can also travel light, with
/// its first and last frame only: these decide its result.
struct ReplayTurnData : Record {
    static constexpr uint8_t REPLAY_VERSION = 10;    // only turns of this version are played

    BY_POSITION FIELDS((Version, uint8_t), (PlayerId, Text), (Frame, uint8_t), (Throw, uint8_t), (BallId, Text),
                       (PinId, int32_t),               // carried, without meaning
                       (FrameCompression, int32_t),    // keeps every third frame for 3, all for -1
                       (FamePoints, int32_t), (CommandsData, AtMost<200'000, Bytes>),
                       (FramesData, AtMost<200'000, Bytes>),    // both together commonly take 20 KB
                       (FirstFrame, Ref<ReplayFrame>), (LastFrame, Ref<ReplayFrame>), (IsPerfectThrow, bool),
                       (PinLayout, Text))
    ReplayTurnData() { PinLayout = ""; }
    explicit ReplayTurnData(const Text& playerId);    // to record a turn of this player

    const std::vector<Ref<ReplayCommand>>& GetCommands() const { return _commands; }
    const std::vector<Ref<ReplayFrame>>& GetFrames() const { return _frames; }
    void AddReplayCommand(const Ref<ReplayCommand>& command) { _commands.push_back(command); }
    void AddReplayFrame(const Ref<ReplayFrame>& frame);
    void SetTurnInfo(uint8_t frameNumber, uint8_t throwNumber);
    void SetThrowInfo(const Text& ballId) { BallId = ballId; }
    void Clear();    // of what has been recorded

    /// Keeps every FrameCompression-th frame and the last. Sounds of dropped frames move to the next kept one.
    void Compress();
    /// Packs commands and frames …
    void SerializeInternals(const Kesh::Pylk::Serializer::Serializer& compressor);
    /// … and unpacks them. Throws when they are missing, damaged, or nothing that a game can have recorded.
    void DeserializeInternals(const Kesh::Pylk::Serializer::Serializer& compressor);
    /// Drops what lies packed as well, but for the moment of the throw, which the rules ask for.
    void ForgetInternals();

    /// A light copy for display, without commands.
    Ref<ReplayTurnData> GetStrippedData() const;

    List<int32_t> GetStartPinsUnIndices() const;    // all ten without a first frame
    List<int32_t> GetEndPinsUpIndices() const;      // the start pins without a last frame

private:
    std::vector<Ref<ReplayCommand>> _commands;
    std::vector<Ref<ReplayFrame>> _frames;
};

}    // namespace Shared::Messages::Models
