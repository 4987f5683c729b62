/*
 * Writes a turn down as commands and frames on one clock that starts at zero with Record. Update
 * adds frames while the throw is being recorded, mostly of moving things only, and ApplyCommand
 * stamps what the controls send. Stop closes with a full frame, and GetReplayData compresses the
 * result before it hands it out.
 */
#include "gameplay/replay/replay_recorder.h"

#include "foundation/util/math_extensions.h"
#include "gameplay/replay/replay_object_provider.h"

namespace Replayer {

using MathExtensions::MathExtensionMethods::ToFloatArray;
using Shared::Messages::Models::ReplayFrame;
using Shared::Messages::Models::ReplayPositionData;

namespace {

/// What has fallen below this height is of no interest any more.
constexpr float LowestHeight = -5;

// Sleeping and kinematic bodies are left out, which keeps the frames between the full ones small.
bool IsOnTheMove(const ReplayObject& object) {
    const Ref<Body> body = object.BodyObject ? object.BodyObject->Find<Body>() : nullptr;
    return body && !body->IsAsleep() && !body->IsKinematic() && object.Object->Position().Y > LowestHeight;
}

}    // namespace

ReplayRecorder::ReplayRecorder(const Text& playerId, Ref<ReplayObjectProvider> objectProvider)
    : _objectProvider(std::move(objectProvider)), _replayData(Make<ReplayTurnData>(playerId)) {}

void ReplayRecorder::SetTurnInfo(std::uint8_t frame, std::uint8_t throwNumber) {
    _replayData->SetTurnInfo(frame, throwNumber);
}
void ReplayRecorder::SetPinLayout(const Text& layout) { _replayData->PinLayout = layout; }
void ReplayRecorder::SetThrowInfo(const Text& ballId) { _replayData->SetThrowInfo(ballId); }
void ReplayRecorder::SetPerfectThrow(bool isPerfect) { _replayData->IsPerfectThrow = isPerfect; }

void ReplayRecorder::Record() {
    if (_isRecorded) return;
    Reset();
    _isRecorded = true;
}

void ReplayRecorder::Reset() {
    _isThrowRecorded = _isRecorded = _isReplayDataReady = false;
    _time = 0;
    _replayData->Clear();
}

void ReplayRecorder::Update(float deltaTime) {
    if (!_isRecorded) return;
    // The first frame is full, as zero frames are held then; with a cycle of 10 so would be the
    // 11th and 21st. It is added before the clock moves, so it bears the time at which the step
    // begins.
    if (_isThrowRecorded) AddFrame(_replayData->GetFrames().size() % ADD_FULL_FRAME_CYCLE == 0);
    _time += deltaTime;
}

void ReplayRecorder::Stop() {
    if (!_isRecorded) return;
    _isThrowRecorded = _isRecorded = false;
    // Shows where everything active ended, also what came to rest long before.
    AddFrame(true);
}

Ref<ReplayTurnData> ReplayRecorder::GetReplayData() {
    Stop();
    // Compresses once only, however often the data is asked for; Reset allows it again. The caller
    // gets the recorder's own object, which the next Record clears.
    if (!_isReplayDataReady) _replayData->Compress();
    _isReplayDataReady = true;
    return _replayData;
}

void ReplayRecorder::ApplyCommand(const Ref<ReplayCommand>& command) {
    if (!_isRecorded) return;
    // Stamps the shared command itself, so other holders of it see this time too.
    command->Time = _time;
    _replayData->AddReplayCommand(command);
}

void ReplayRecorder::AddFrame(bool isFull) {
    const Ref<ReplayFrame> frame = Make<ReplayFrame>();
    frame->Time = _time;
    for (const ReplayObject& object : _objectProvider->GetAllObjects()) {
        if (!object.Object || !object.Object->IsActive() || (!isFull && !IsOnTheMove(object))) continue;
        frame->PositionDatas.Add(ReplayPositionData::Create(object.Type, ToFloatArray(object.Object->Position()),
                                                            ToFloatArray(object.Object->Angles())));
    }
    _replayData->AddReplayFrame(frame);
}

}    // namespace Replayer
