#include "match_flow/hud/game_result_fx.h"

#include <algorithm>

#include "engine/scene/time.h"
#include "ui/kit/movement.h"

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

constexpr float FeastSeconds = 1.4f;    // the next choice of ball comes soon after

CheerLook LookOf(ThrowResult result) {
    switch (result) {
        case ThrowResult::Strike:
            return {"STRIKE!", StrikeTone, SoundTypes::StrikeFx, FeastSeconds, true};
        case ThrowResult::Spare:
            return {"SPARE!", Blue, SoundTypes::SpareFx, FeastSeconds, true};
        case ThrowResult::SpareAfterSplit:
            return {"SPLIT CLEARED!", Blue, SoundTypes::SpareFx, FeastSeconds, true};
        case ThrowResult::Split:
            return {"SPLIT", Violet, SoundTypes::SplitFX, 1.4f, false};
        case ThrowResult::Miss:
        case ThrowResult::OpenMiss:
            return {"MISS", Grey, SoundTypes::MissFX, 1.4f, false};
        case ThrowResult::Open:
            return {nullptr, Green, SoundTypes::OpenFX, 1.4f, false};
        default:
            return {nullptr, Green, SoundTypes::NiceFx, 1.4f, false};
    }
}

/// Paper that rains over the pin deck.
Ref<Particles> MakeConfetti() {
    static constexpr unsigned Colors[] = {0xffb627, 0x2fbf63, 0x3d7bff, 0xe8505b, 0xffffff};
    const Ref<SceneObject> rain = SceneObject::Create("Confetti");
    rain->SetPosition({0, 1.2f, 18});
    const auto addTo = [](SceneObject& object, unsigned color) {
        return object.Add<Particles>([&](Particles& paper) {
            paper.IsLooping = false;
            paper.PlaysWhenShown = false;
            paper.Duration = 0.8f;
            paper.RateOverTime = 90;
            paper.Shape = Particles::Emitter::Box;
            paper.ShapeScale = {1.8f, 0.2f, 0.8f};
            paper.Speed = {0, 0.4f};
            paper.Lifetime = {1.4f, 2.2f};
            paper.Size = {0.012f, 0.022f};
            paper.SizeMultiplier = {1, 0.6f};
            paper.Angle = {0, 360};
            paper.Spin = {-400, 400};
            paper.Acceleration = {0, -1.6f, 0};
            paper.Drag = 0.3f;
            paper.StartColor = Color::FromHex(color);
            paper.Materials = {Make<Material>("Particles/Blended")};
        });
    };
    for (std::size_t i = 1; i < std::size(Colors); ++i) {
        const Ref<SceneObject> color = rain->AddChild("Color");
        color->SetLocalAngles({0, 72 * static_cast<float>(i), 0});    // else all colours fly the same way
        addTo(*color, Colors[i]);
    }
    return addTo(*rain, Colors[0]);
}

/// They come from behind the pins, as the camera sees them after a throw, and lie below all that stands on the screen.
Ref<Engine::Rays> AddRaysOnWall(SceneObject& parent) {
    constexpr float WallFoot = 0.61f, Size = 2200;
    SceneObject& wall = AddLayer(parent, "Wall");
    wall.MoveToBack();
    Rectangle::On(wall)->SetAnchors({0, WallFoot}, {1, 1});
    wall.Add<Clip>();
    const Ref<Engine::Rays> rays = AddRays(wall, {}, Gold.Middle);
    Rectangle::On(rays->Host())->Place({0.5f, 0.5f}, {}, {Size, Size});
    Rectangle::On(rays->Host())->SetAnchors({0.5f, 0});
    rays->Host().SetActive(false);
    return rays;
}

}    // namespace

Ref<GameResultFXHolder> GameResultFXHolder::Add(SceneObject& parent) {
    const Ref<GameResultFXHolder> holder = AddLayer(parent, "Cheers").Add<GameResultFXHolder>();
    SceneObject& root = holder->Host();
    holder->_flash = AddLayer(root, "Flash").Add<Image>([](Image& image) { image.SetTint(Color::Clear()); });
    SceneObject& charge = AddLayer(root, "Charge");
    ComeIn(charge, Way::Fades);
    holder->_charge = charge.Add<Image>();
    charge.SetActive(false);
    SceneObject& hit = AddLayer(root, "Hit");
    hit.Add<Image>([](Image& image) { image.SetTint(Color::White().WithAlpha(0.18f)); });
    holder->_hit = hit.Add<HitBlink>([](HitBlink& blink) { blink.AnimationCurve = Curve::Linear(0, 0.15f, 0.15f, 0); });

    SceneObject& sheet = AddSheet(root, Edge::Middle);
    holder->_shine = AddGlow(sheet, {-160, 1100, 1400, 720}, Color::Clear());
    holder->_word = CheerWord::Add(sheet, {30, 1290, 1020, 320});          // over the lane, below the pins
    holder->_effectWord = CheerWord::Add(sheet, {150, 1050, 780, 240});    // above the rack
    holder->_rays = AddRaysOnWall(parent);
    holder->_confetti = MakeConfetti();
    holder->_sound = root.Add<SoundBehaviour>();
    return holder;
}

void GameResultFXHolder::PlayThrowResultFX(ThrowResult result, int pinsDown) {
    constexpr float PauseAfter = 0.25f, FeastPause = 0.6f, WordPause = 0.4f;    // the word itself stays longer
    if (result == ThrowResult::None) {
        _timeToEnd = PauseAfter;
        return;
    }
    const CheerLook look = LookOf(result);
    const std::string told = std::to_string(pinsDown) + (pinsDown == 1 ? " PIN" : " PINS");
    _sound->Play(look.Sound, false);
    _word->Show(look.Word ? look.Word : told, look.Colors, look.IsFeast ? 1 : 0.6f, look.Seconds);
    Shine(look.Colors.Middle, look.Seconds, look.IsFeast);
    _timeToEnd = (look.IsFeast ? FeastPause : WordPause) + PauseAfter;
    if (!look.IsFeast) return;
    Flash(look.Colors.Middle);
    _confetti->Play();
}

void GameResultFXHolder::PlayExtraEffectFX(ExtraEffectHelper::ExtraEffectType effect) {
    using Effect = ExtraEffectHelper::ExtraEffectType;
    if (effect == Effect::None) return;
    struct Look {
        const char* Word;
        Tone Colors;
        SoundTypes Sound;
    };
    const Look look = effect == Effect::Critical ? Look{"CRITICAL BALL!", Orange, SoundTypes::CritFX}
                      : effect == Effect::Focus  ? Look{"FOCUS!", Blue, SoundTypes::FocusFX}
                                                 : Look{"LUCKY THROW!", Green, SoundTypes::LuckFX};
    _sound->Play(look.Sound, false);
    _effectWord->Show(look.Word, look.Colors, 0.5f, 1.4f);
    ShowFullScreenFX(look.Colors.Middle);
}

/// The edges glow until the throw has been counted.
void GameResultFXHolder::ShowFullScreenFX(Color tint) {
    const Color clear = tint.WithAlpha(0);
    Gradient upwards;
    upwards.Colors = {{0, tint.WithAlpha(0.55f)}, {0.28f, clear}, {0.8f, clear}, {1, tint.WithAlpha(0.4f)}};
    _charge->SetColors(std::move(upwards));
    _charge->Host().SetActive(true);
}

void GameResultFXHolder::Shine(Color tint, float seconds, bool hasRays) {
    _shine->SetTint(tint);
    _rays->SetTint(tint);
    _rays->Host().SetActive(hasRays);
    _shineSeconds = _shineLeft = seconds;
}

void GameResultFXHolder::Flash(Color tint) {
    Image* flash = _flash.Get();
    const auto fade = TweenValue<Color>(
        flash, [flash] { return flash->Tint(); }, [flash](Color now) { flash->SetTint(now); }, tint.WithAlpha(0), 0.5f,
        Ease::OutQuad);
    fade->SetStart(Lerp(tint, Color::White(), 0.5f).WithAlpha(0.55f));
    fade->Play();
}

void GameResultFXHolder::Update() {
    constexpr float Brightest = 0.6f;
    _shineLeft = std::max(0.0f, _shineLeft - Time::FrameSeconds());
    const float faded = 1 - _shineLeft / _shineSeconds, light = Brightest * (1 - faded * faded);
    _shine->SetAlpha(light);
    _rays->SetAlpha(light);
    if (_shineLeft == 0) _rays->Host().SetActive(false);

    if (_timeToEnd <= 0) return;
    _timeToEnd -= Time::FrameSeconds();
    if (_timeToEnd <= 0) OnFXEnded.Raise();
}

}    // namespace Game
