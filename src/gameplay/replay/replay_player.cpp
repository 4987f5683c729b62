/*
 * Plays a recorded turn in two tracks that share one clock. Commands go out when their time has
 * passed; frames begin once the clock passes the first frame's time, and from then on advance by
 * counted sub-steps, not by their times. So Update must come at the rate of the recording.
 * SetReplay comes before Play, and OnPlayerStop tells of the end.
 */
#include "gameplay/replay/replay_player.h"

#include <algorithm>
#include <map>

#include "foundation/util/math_extensions.h"
#include "gameplay/replay/replay_object_provider.h"
#include "match_rules/records/constants.h"

namespace Replayer {

using MathExtensions::MathExtensionMethods::FloatArrayToQuaternion;
using MathExtensions::MathExtensionMethods::FloatArrayToVector;
using Shared::Messages::Models::ReplayFrame;

ReplayPlayer::ReplayPlayer(Ref<ReplayObjectProvider> objectProvider) : _objectProvider(std::move(objectProvider)) {}

Ref<ReplayTurnData> ReplayPlayer::GetStrippedReplayData() const {
    return _replayData ? _replayData->GetStrippedData() : nullptr;
}

bool ReplayPlayer::IsValidReplayVersion() const {
    return _replayData && _replayData->Version == ReplayTurnData::REPLAY_VERSION;
}

void ReplayPlayer::Play() {
    if (_isPlayed) return;
    if (!IsValidReplayVersion()) {
        // Whoever waits for the end is told at once, as if the turn were over.
        OnPlayerStop.Raise();
        return;
    }
    Reset();
    _lastMove = FindLastMove();
    _isPlayed = true;
}

// Play calls this too, so a SpeedFactor must be set after Play to have an effect.
void ReplayPlayer::Reset() {
    _isPlayed = false;
    _currentFrame = _currentUICommandIndex = 0;
    _time = 0;
    _currentSlowdown = StepsPerFrame();
    SpeedFactor = 1;
}

/// A turn from elsewhere may lack its compression; then no frame was left out.
std::int32_t ReplayPlayer::StepsPerFrame() const {
    // With a compression of 3 and a slowdown of 2, each kept frame lasts 6 sub-steps. The least
    // compression of 1 also keeps the progress from dividing by zero.
    return SlowdownFactor * (_replayData ? std::max(_replayData->FrameCompression, 1) : 1);
}

void ReplayPlayer::Update(float deltaTime) {
    if (!_isPlayed) return;
    const Ref<ReplayPlayer> kept = this;    // at its end somebody may take another player
    _time += deltaTime;
    PlayFrames();
    SendCommands();
}

std::size_t ReplayPlayer::FindLastMove() const {
    constexpr float Noticed = 0.005f, Pit = -0.5f;    // metres
    std::map<ReplayObjectType, Vector3> places;
    std::size_t last = 0;
    const auto& frames = _replayData->GetFrames();
    for (std::size_t i = 0; i < frames.size(); ++i) {
        for (const auto& data : frames[i]->PositionDatas) {
            if (data->Position.Count() < 3) continue;    // damaged
            const Vector3 place = FloatArrayToVector(data->Position);
            const auto [known, isNew] = places.try_emplace(data->ObjectType, place);
            if (isNew || place.Y < Pit || (place - known->second).Length() < Noticed) continue;
            // Moves only when a shift is noticed, so slow drift adds up: at 0.002 a frame, the
            // third frame counts with 0.006. What lies in the pit never counts.
            known->second = place;
            last = i;
        }
    }
    return last;
}

void ReplayPlayer::HurryOn() {
    constexpr float Thinks = 0.8f, Rests = 0.4f;    // seconds that are left
    if (!_isPlayed || _replayData->GetFrames().empty()) return;
    const auto& frames = _replayData->GetFrames();
    const auto& commands = _replayData->GetCommands();
    const bool hasCommand = _currentUICommandIndex < commands.size();
    if (_time <= frames[0]->Time) {
        const float next =
            hasCommand ? std::min(commands[_currentUICommandIndex]->Time, frames[0]->Time) : frames[0]->Time;
        // The clock only goes forward: at 2 seconds, with the next command at 5, it jumps to 4.2.
        _time = std::max(_time, next - Thinks);
    } else if (!hasCommand && _currentFrame < frames.size() &&
               frames[_currentFrame]->Time > frames[_lastMove]->Time + Rests) {
        // Past the last frame, so that the next PlayFrames ends the turn and raises OnPlayerStop
        // as usual.
        _currentFrame = frames.size();
    }
}

void ReplayPlayer::PlayFrames() {
    const auto end = [this] {
        _isPlayed = false;
        OnPlayerStop.Raise();
    };
    constexpr float Longest = 2 * Shared::Messages::Constants::TURN_DURATION;    // whatever was recorded
    const auto& frames = _replayData->GetFrames();
    if (frames.empty() || _time > Longest) return end();
    if (_time <= frames[0]->Time) return;    // still aiming

    for (std::int32_t i = 0; i < SpeedFactor && _isPlayed; ++i) {
        if (_currentFrame >= frames.size()) return end();

        // The place in the turn moves on first, so that a damaged frame is passed over.
        const std::size_t frame = _currentFrame;
        _currentSlowdown = std::max(_currentSlowdown - 1, 0);
        // With 4 sub-steps a frame this gives 0.25, 0.5, 0.75 and 1, so the last one lands on the
        // next frame's pose.
        const float progress = 1 - static_cast<float>(_currentSlowdown) / static_cast<float>(StepsPerFrame());
        if (_currentSlowdown == 0) {
            ++_currentFrame;
            _currentSlowdown = StepsPerFrame();
        }
        MoveObjects(frame, progress);
    }
}

void ReplayPlayer::SendCommands() {
    // Holds the data while receivers run, as one of them may set another replay and `commands`
    // would dangle.
    const Ref<ReplayTurnData> data = _replayData;
    const auto& commands = data->GetCommands();
    while (_currentUICommandIndex < commands.size() && commands[_currentUICommandIndex]->Time < _time)
        OnCommandSended.Raise(commands[_currentUICommandIndex++]);
}

void ReplayPlayer::MoveObjects(std::size_t frameIndex, float progress) {
    const auto& frames = _replayData->GetFrames();
    const ReplayFrame& frame = *frames[frameIndex];
    // The last frame is its own successor, so things stay where it has them.
    const ReplayFrame& next = *frames[std::min(frameIndex + 1, frames.size() - 1)];
    for (const auto& data : frame.PositionDatas) {
        const Ref<Body> body = _objectProvider->GetBodyForType(data->ObjectType);
        if (!body) continue;

        Pose pose{FloatArrayToVector(data->Position), FloatArrayToQuaternion(data->Rotation)};
        // Frames may leave out what rests; a thing missing from the next one takes this frame's
        // pose without blending.
        if (const auto nextData = next.GetPositionDataForObjectType(data->ObjectType)) {
            pose.Position = Lerp(pose.Position, FloatArrayToVector(nextData->Position), progress);
            pose.Rotation = Nlerp(pose.Rotation, FloatArrayToQuaternion(nextData->Rotation), progress);
        }
        body->LeadTo(pose);
    }
}

}    // namespace Replayer
