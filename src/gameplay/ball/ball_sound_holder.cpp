/*
 * Chooses and plays the sounds of a rolling ball as its contacts are reported. A pin hit is sorted
 * into soft, medium or hard by one of two measures, then played as a one-shot on the source of
 * that strength, or on the next source of the pool with its own volume and pitch. Lane and gutter
 * share one rolling source. After ToStopAllSound the handlers do nothing until ResetState, and
 * console switches change the ways of judging and playing while the game runs.
 */
#include "gameplay/ball/ball_sound_holder.h"

#include <cmath>

#include "engine/core/log.h"
#include "engine/math/random.h"
#include "foundation/util/format.h"
#include "foundation/util/math_extensions.h"

using namespace Engine;

namespace Game {
namespace {

using MathExtensions::MathExtensionMethods::MapValue;

// Metres a second between the softest and the hardest hit, and where the middle begins and ends.
constexpr float LowSpeed = 4, HighSpeed = 10;
// Shares of the span between the two speeds, not speeds. The comparison is strict, so a hit at
// exactly 0.3 is still soft and one at exactly 0.8 still medium.
constexpr float MediumFrom = 0.3f, HardFrom = 0.8f;

// The same for the other way of judging, in kilometres an hour.
constexpr float LowKilometres = 10, HighKilometres = 35;
// MiddleShare is a width, not a limit: medium ends at 0.25 + 0.5 = 0.75 of the range. With a
// multiplier of 1 that makes medium run from 16.25 to 28.75 km/h.
constexpr float SoftShare = 0.25f, MiddleShare = 0.5f;

// A pin that is hardly touched is hardly heard. From this speed on a hit has its whole loudness.
constexpr float FullSpeed = 6;

// How far apart pins sound, and the speed at which a ball rolls as it was recorded: a faster one sounds higher.
constexpr float LowestPin = 0.93f, HighestPin = 1.07f;
constexpr float RecordedSpeed = 7.3f;

}    // namespace

void BallSoundHolder::OnBallHitPin(const Contact& contact) {
    if (!_canPlay) return;
    const Hardness hardness = _useAlternateHardness ? DetermineHardness(contact) : JudgeBySpeed(contact);
    const struct {
        SoundTypes Type;
        const Handle<SoundBehaviour>& Source;
    } hits[] = {{SoundTypes::BallHitPinSoft, BallHitPinSoft},
                {SoundTypes::BallHitPinMedium, BallHitPinMedium},
                {SoundTypes::BallHitPinHard, BallHitPinHard}};
    // The value of Hardness is the index here, so the rows above must keep the order of the enum.
    const auto& hit = hits[static_cast<int>(hardness)];
    if (_useOneShot) {
        hit.Source->PlayOneShot(hit.Type, 1);
        return;
    }
    const Handle<SoundBehaviour>& source = NextOfPool();
    // A source that is still active when its turn comes again means that hits outrun the pool.
    // This is only logged; the source is used all the same.
    if (source->IsActive()) LogWarning("sound", "Oops!! Get already played!!");
    // The root lifts weak hits: 1.5 m/s is a quarter of FullSpeed but gives half the volume.
    source->Source().SetVolume(std::sqrt(contact.RelativeVelocity.Length() / FullSpeed));
    source->Source().SetPitch(Random::Between(LowestPin, HighestPin));
    source->Play(hit.Type, false);
}

BallSoundHolder::Hardness BallSoundHolder::JudgeBySpeed(const Contact& contact) const {
    const float multiplier = _useSoundMultiplier ? SoundMultiplier : 1;
    const float strength =
        MapValue(contact.RelativeVelocity.Length(), LowSpeed * multiplier, HighSpeed * multiplier, 0, 1);
    return strength > HardFrom ? Hardness::Hard : strength > MediumFrom ? Hardness::Medium : Hardness::Soft;
}

BallSoundHolder::Hardness BallSoundHolder::DetermineHardness(const Contact& contact) const {
    const float multiplier = _useSoundMultiplier ? SoundMultiplier : 1;
    // Only the part of the speed along the normal counts, whichever way the normal points. A
    // glancing hit at 10 m/s with 3 m/s along the normal gives 10.8 km/h, which is soft at a
    // multiplier of 1.
    const float speed = std::abs(Dot(contact.RelativeVelocity, contact.Normal)) * 3.6f;
    const float low = LowKilometres * multiplier, range = HighKilometres * multiplier - low;
    if (speed < low + range * SoftShare) return Hardness::Soft;
    return speed < low + range * (SoftShare + MiddleShare) ? Hardness::Medium : Hardness::Hard;
}

const Handle<SoundBehaviour>& BallSoundHolder::NextOfPool() {
    // The bounds check of at() comes before the modulo, so an empty pool throws here instead of
    // dividing by zero below.
    const auto& next = HitPool.at(_nextPlayed);
    _nextPlayed = (_nextPlayed + 1) % HitPool.size();
    return next;
}

void BallSoundHolder::OnBallHitTrack(const Contact& contact) {
    if (!_canPlay) return;
    BallRolling->Source().SetPitch(std::sqrt(contact.RelativeVelocity.Length() / RecordedSpeed));
    // Contacts may repeat while the ball rolls; a roll that already sounds is not started again,
    // only its pitch changes.
    if (!BallRolling->IsActive()) BallRolling->Play(SoundTypes::BallRollOnLane, false);
    BallRolling->PlayOneShot(SoundTypes::BallHitLane, 1);
}

void BallSoundHolder::OnBallHitGutter() {
    if (_canPlay && !BallRolling->IsActive()) BallRolling->Play(SoundTypes::BallRollInGutter, false);
}

void BallSoundHolder::OnBallRotated() {
    if (_canPlay) BallRolling->PlayOneShot(SoundTypes::BallRollSpeedUp, 0.25f);
}

void BallSoundHolder::ToStopAllSound() {
    _canPlay = false;
    BallRolling->Stop();
}

void BallSoundHolder::ResetState() {
    // The console switches and the place in the pool outlast a reset.
    _canPlay = true;
    SoundMultiplier = 1;
}

// ---- Switches for the sound's makers

void BallSoundHolder::OnActivated() {
    AddSwitch("SwitchSoundLogic", _useOneShot, [this] { return _useOneShot ? "Old sound logic" : "New sound logic"; });
    AddSwitch("SwitchSoundBySpeedMultiplier", _useSoundMultiplier, [this] {
        return _useSoundMultiplier ? "Use sound multiplier: " + FormatNumber(SoundMultiplier) : "No sound multiplier";
    });
    AddSwitch("SwitchHitHardnessDetection", _useAlternateHardness, [this] {
        return _useAlternateHardness ? "Use ALTERNATIVE hit hardness detection" : "Use DEFAULT hit hardness detection";
    });
}

void BallSoundHolder::AddSwitch(const char* command, bool& state, std::function<std::string()> label) {
    // The command keeps a reference to the flag, so pass a member of this object, not a local
    // variable.
    const auto added = Make<Console::ConsoleCommand>(command, "", Bind(this, [&state] { state = !state; }));
    added->SetLiveValue(this, std::move(label));
    _commands.Add({added});
}

}    // namespace Game
