/*
 * Answers a throw with a word, a sound and light, adding wall lights, a flash and confetti for a
 * feast. LookOf chooses word, colours, sound and duration from the result, and PlayThrowResultFX
 * starts them together. Update then fades the light on the lane and runs a separate, shorter wait,
 * after which it raises OnFXEnded. The match can therefore go on while the word is still to be
 * seen.
 */
#include "match_flow/hud/game_result_fx.h"

#include <algorithm>

#include "engine/scene/scene.h"
#include "engine/scene/time.h"
#include "gameplay/hall/wall_lights.h"
#include "gameplay/scene/confetti.h"

using namespace Engine;
using namespace Kit;
using Shared::Messages::ThrowResult;

namespace Game {
namespace {

struct CheerLook {
    const char* Word;    // none: the pins are told
    Tone Colors;
    SoundTypes Sound;
    float Seconds;
    bool IsFeast;    // with flash and confetti
};

constexpr Tone StrikeTone = MakeTone(0xfff08a, 0xffb31f, 0xf79a13, 0xb15a06, 0x7a1d0a);

constexpr float FeastSeconds = 1.35f, WordSeconds = 1.15f;    // until the next choice of ball comes

CheerLook LookOf(ThrowResult result) {
    switch (result) {
        case ThrowResult::Strike:
            return {"STRIKE!", StrikeTone, SoundTypes::StrikeFx, FeastSeconds, true};
        case ThrowResult::Spare:
            return {"SPARE!", Blue, SoundTypes::SpareFx, FeastSeconds, true};
        case ThrowResult::SpareAfterSplit:
            return {"SPLIT CLEARED!", Blue, SoundTypes::SpareFx, FeastSeconds, true};
        case ThrowResult::Split:
            return {"SPLIT", Violet, SoundTypes::SplitFX, WordSeconds, false};
        case ThrowResult::Miss:
        case ThrowResult::OpenMiss:
            return {"MISS", Grey, SoundTypes::MissFX, WordSeconds, false};
        case ThrowResult::Open:
            return {nullptr, Green, SoundTypes::OpenFX, WordSeconds, false};
        // Results without a case of their own are told by the number of pins, as an open one is.
        default:
            return {nullptr, Green, SoundTypes::NiceFx, WordSeconds, false};
    }
}

}    // namespace

Ref<GameResultFXHolder> GameResultFXHolder::Add(SceneObject& parent) {
    const Ref<GameResultFXHolder> holder = AddLayer(parent, "Cheers").Add<GameResultFXHolder>();
    SceneObject& root = holder->Host();
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    // Lights where the pins stand, no veils over all of the picture.
    holder->_flash = AddGlow(sheet, {-760, -340, 2600, 2600}, Color::Clear());
    holder->_shine = AddGlow(sheet, {-160, 1100, 1400, 720}, Color::Clear());
    holder->_word = CheerWord::Add(sheet, {30, 1240, 1020, 320});    // over the lane, below the pins
    // The confetti hangs on an object of its own instead of the sheet, so its place is given in
    // scene units.
    const Ref<SceneObject> deck = SceneObject::Create("Deck");
    deck->SetPosition({0, 1.2f, 18});
    holder->_confetti = Gameplay::AddConfetti(*deck, {1.8f, 0.2f, 0.8f});
    holder->_sound = root.Add<SoundBehaviour>();
    return holder;
}

void GameResultFXHolder::PlayThrowResultFX(ThrowResult result, int pinsDown, bool wasThrown) {
    constexpr float PauseAfter = 0.25f, FeastPause = 0.6f, WordPause = 0.4f;    // the word itself stays longer
    // Nothing is shown or played here, not even the word for lost time, but the wait still runs so
    // that OnFXEnded follows.
    if (result == ThrowResult::None) {
        _timeToEnd = PauseAfter;
        return;
    }
    const CheerLook look = LookOf(result);
    const std::string pins = std::to_string(pinsDown) + (pinsDown == 1 ? " PIN" : " PINS");
    // Lost time replaces only the word; sound and colours still come from the result. Otherwise a
    // missing word becomes the count, such as "1 PIN" or "7 PINS".
    const std::string told = !wasThrown ? "TIME IS UP!" : look.Word ? look.Word : pins;
    _sound->Play(look.Sound, false);
    _word->Show(told, look.Colors, look.IsFeast ? 1 : 0.6f, look.Seconds);
    Shine(look.Colors.Middle, look.Seconds);
    // A feast ends after 0.85 s although its word is given 1.35 s; other results end after 0.65 s
    // of 1.15 s.
    _timeToEnd = (look.IsFeast ? FeastPause : WordPause) + PauseAfter;
    if (look.IsFeast) LightUp(look.Colors.Middle, look.Seconds);
}

// Leaves _timeToEnd alone, so this cheer causes no OnFXEnded of its own and does not prolong a
// wait that is running.
void GameResultFXHolder::PlayTowerClearedFX() {
    _sound->Play(SoundTypes::StrikeFx, false);
    _word->Show("TOWER CLEARED!", StrikeTone, 1, FeastSeconds);
    Shine(StrikeTone.Middle, FeastSeconds);
    LightUp(StrikeTone.Middle, FeastSeconds);
}

void GameResultFXHolder::LightUp(Color tint, float seconds) {
    // A hall without wall lights still gets the flash and the confetti.
    if (const auto wall = Scenes::FindFirst<WallLights>()) wall->Shine(tint, seconds);
    Flash(tint);
    _confetti->Play();
}

void GameResultFXHolder::Shine(Color tint, float seconds) {
    _shine->SetTint(tint);
    // Update divides by _shineSeconds, so seconds must be above zero; the field starts at 1 for
    // the time before the first cheer.
    _shineSeconds = _shineLeft = seconds;
}

void GameResultFXHolder::Flash(Color tint) {
    Glow* flash = _flash.Get();
    const auto fade = TweenValue<Color>(
        flash, [flash] { return flash->Tint(); }, [flash](Color now) { flash->SetTint(now); }, tint.WithAlpha(0), 0.5f,
        Ease::OutQuad);
    // Begins halfway between the tint and white at 0.55 opacity, whatever the light shows at that
    // moment, and is gone after half a second.
    fade->SetStart(Lerp(tint, Color::White(), 0.5f).WithAlpha(0.55f));
    fade->Play();
}

void GameResultFXHolder::Update() {
    constexpr float Brightest = 0.6f;
    _shineLeft = std::max(0.0f, _shineLeft - Time::FrameSeconds());
    const float faded = 1 - _shineLeft / _shineSeconds;
    // Falls slowly at first, then faster: halfway through, faded is 0.5 and the alpha 0.6 * 0.75 =
    // 0.45. Once the time is over it stays 0.
    _shine->SetAlpha(Brightest * (1 - faded * faded));

    if (_timeToEnd <= 0) return;
    _timeToEnd -= Time::FrameSeconds();
    // Raised once for each wait, since the check above returns from the next frame on.
    if (_timeToEnd <= 0) OnFXEnded.Raise();
}

}    // namespace Game
